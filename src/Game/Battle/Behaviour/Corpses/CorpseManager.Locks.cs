namespace Skelmoor;

/// <summary>Some can see to it that the dead of a side don't come back as zombies.</summary>
public sealed partial class CorpseManager
{
    readonly Dictionary<UnitTeam, HashSet<object>> zombieResurrectionLockers = [];

    /// <summary>Somebody stays dead. With it come all who saw to that.</summary>
    public event Action<IReadOnlyCollection<object>, FxCreatureCorpse> ZombieResurrectionDenied = delegate { };

    public void LockZombieResurrection(UnitTeam team, object locker)
    {
        if (!zombieResurrectionLockers.TryGetValue(team, out var lockers))
            zombieResurrectionLockers[team] = lockers = [];
        lockers.Add(locker);
    }

    public void UnlockZombieResurrection(UnitTeam team, object locker) => zombieResurrectionLockers.GetValueOrDefault(team)?.Remove(locker);

    public bool IsZombieResurrectionLocked(UnitTeam team) => zombieResurrectionLockers.GetValueOrDefault(team)?.Count > 0;
}
