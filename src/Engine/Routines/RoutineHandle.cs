namespace Skelmoor.Skedra;

/// <summary>Stands for a routine that was started, to stop it or to wait for it. The default value stands for none.</summary>
public readonly record struct RoutineHandle
{
    internal RoutineHandle(Routine? routine) => Routine = routine;

    internal Routine? Routine { get; }

    public int Id => Routine?.Id ?? 0;

    /// <summary>Whether there is a routine. It may have ended since.</summary>
    public bool IsValid => Routine != null;

    public override string ToString() => $"ID:{Id}";
}
