namespace Skelmoor.Skedra;

/// <summary>
/// What the starter of a routine keeps of it. The default value stands for no routine; a handle never comes to mean another one.
/// </summary>
public readonly record struct RoutineHandle
{
    internal RoutineHandle(Routine? routine) => Routine = routine;

    internal Routine? Routine { get; }

    public int Id => Routine?.Id ?? 0;

    /// <summary>A routine was started; it may have ended since.</summary>
    public bool IsValid => Routine != null;

    public override string ToString() => $"ID:{Id}";
}
