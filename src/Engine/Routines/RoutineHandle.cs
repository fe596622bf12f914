namespace Skelmoor.Skedra;

/// <summary>A handle to a started routine, to stop it or wait for it. The default value refers to none.</summary>
public readonly record struct RoutineHandle
{
    internal RoutineHandle(Routine? routine) => Routine = routine;

    internal Routine? Routine { get; }

    public int Id => Routine?.Id ?? 0;

    /// <summary>Whether the handle refers to a routine, which may have ended since.</summary>
    public bool IsValid => Routine != null;

    public override string ToString() => $"ID:{Id}";
}
