namespace Skelmoor;

/// <summary>The locks that keep the dead of a side from coming back as zombies.</summary>
public sealed partial class CorpseManager
{
    readonly Dictionary<UnitTeam, HashSet<object>> zombieResurrectionLockers = [];

    /// <summary>Raised with the responsible locks when a zombie is kept from rising.</summary>
    public event Action<IReadOnlyCollection<object>, FxCreatureCorpse> ZombieResurrectionDenied = delegate { };

    public void LockZombieResurrection(UnitTeam team, object locker)
    {
        if (!zombieResurrectionLockers.TryGetValue(team, out var lockers))
        {
            lockers = [];
            zombieResurrectionLockers[team] = lockers;
        }

        lockers.Add(locker);
    }

    public void UnlockZombieResurrection(UnitTeam team, object locker) => zombieResurrectionLockers.GetValueOrDefault(team)?.Remove(locker);

    public bool IsZombieResurrectionLocked(UnitTeam team) => zombieResurrectionLockers.GetValueOrDefault(team)?.Count > 0;
}
