namespace Skelmoor;

/// <summary>
/// Tracks all units and items on the road, separately for each side, and raises events about them. A unit leaves the register with the
/// fatal blow, and is listed as dying while its death clip plays.
/// </summary>
public sealed partial class UnitRegister
{
    readonly SlotSet<ICommonBehaviour> leftUnits = [];
    readonly SlotSet<ICommonBehaviour> rightUnits = [];
    readonly SlotSet<ICommonBehaviour> neutralUnits = [];
    readonly SlotSet<ICommonUnitBehaviour> dyingUnits = [];
    readonly HashSet<ICommonBehaviour> subscribedUnits = [];

    /// <summary>How many units of each side are on their way to the road, such as parachutists. The side isn't beaten yet then.</summary>
    readonly Dictionary<UnitTeam, int> delayedSpawnCounts = [];

    public event Action<ICommonBehaviour> LeftUnitAdded = delegate { };
    public event Action<ICommonBehaviour> RightUnitAdded = delegate { };
    public event Action<ICommonBehaviour> NeutralUnitAdded = delegate { };
    public event Action<ICommonBehaviour> LeftUnitRemoved = delegate { };
    public event Action<ICommonBehaviour> RightUnitRemoved = delegate { };
    public event Action<ICommonBehaviour> NeutralUnitRemoved = delegate { };
    public event Action<ICommonBehaviour> UnitAdded = delegate { };
    public event Action<ICommonBehaviour> UnitRemoved = delegate { };

    /// <summary>Raised when the unit's death clip is over.</summary>
    public event Action<ICommonBehaviour> UnitDied = delegate { };
    public event CommonBehaviour.AnimationChangedDelegate AnimationChanged = delegate { };
    public event WasAttackedDelegate UnitWasAttacked = delegate { };

    /// <summary>Whether the player has sent a unit that wakes the zombies waiting on the road.</summary>
    public bool HumanUnitHired { get; set; }

    public SlotSet<ICommonBehaviour> LeftUnits => leftUnits;
    public SlotSet<ICommonBehaviour> RightUnits => rightUnits;
    public SlotSet<ICommonBehaviour> NeutralUnits => neutralUnits;

    /// <summary>Units whose death clip is playing.</summary>
    public SlotSet<ICommonUnitBehaviour> DyingUnits => dyingUnits;

    /// <summary>All medkits on the road. They add and remove themselves.</summary>
    public SlotSet<MedkitBehaviour> Medkits { get; } = [];

    public IEnumerable<ICommonBehaviour> Units => leftUnits.Concat(rightUnits).Concat(neutralUnits);

    public SlotSet<ICommonBehaviour> GetUnits(UnitTeam team) => team switch
    {
        UnitTeam.Left => leftUnits,
        UnitTeam.Right => rightUnits,
        _ => neutralUnits,
    };

    /// <summary>Returns all enemies of this side.</summary>
    public Enemies GetUnitsForOtherTeam(UnitTeam team) => team switch
    {
        UnitTeam.Left => new Enemies(rightUnits, neutralUnits),
        UnitTeam.Right => new Enemies(leftUnits, neutralUnits),
        UnitTeam.Neutral => new Enemies(leftUnits, rightUnits),
        _ => throw new ArgumentOutOfRangeException(nameof(team), team, "has no enemies"),
    };

    public int CountUnitsForTeam(UnitTeam team, CreatureType creatureType)
    {
        int count = 0;
        foreach (var unit in GetUnits(team))
        {
            if (unit.CreatureType == creatureType)
                count++;
        }

        return count;
    }

    public void RegisterUnit(CommonBehaviour unit)
    {
        if (unit.Type == UnitType.None)
            throw new InvalidOperationException("UnitType not set");

        if (GetUnits(unit.Team).Add(unit))
        {
            Subscribe(unit);
            UnitAdded(unit);
            var raiseTeamEvent = PickByTeam(unit.Team, LeftUnitAdded, RightUnitAdded, NeutralUnitAdded);
            raiseTeamEvent(unit);
        }

        if (WakesZombies(unit))
            HumanUnitHired = true;
    }

    /// <summary>Subscribes to the unit's events, unless that was done before: a unit may leave the road and come back.</summary>
    void Subscribe(ICommonBehaviour unit)
    {
        if (!subscribedUnits.Add(unit))
            return;

        unit.WasAttacked += OnWasAttacked;
        unit.Died += OnDied;
        unit.AnimationChanged += (behaviour, hash) => AnimationChanged(behaviour, hash);
    }

    static bool WakesZombies(CommonBehaviour unit)
    {
        var type = unit.CreatureType;
        if (UnitsManager.IsBase(type) || !UnitsManager.IsHumanPersonOrItem(type) || !unit.IsDeployed)
            return false;

        var template = UnitsManager.Instance.GetCreature(type);
        bool isSilent = template != null && UnitAbilitiesManager.IsSilent(template);
        return !isSilent;
    }

    public void UnregisterUnit(CommonBehaviour unit)
    {
        // A unit that was never initialised has no side.
        if (unit.SpawnInfo == null || !GetUnits(unit.Team).Remove(unit))
            return;

        var raiseTeamEvent = PickByTeam(unit.Team, LeftUnitRemoved, RightUnitRemoved, NeutralUnitRemoved);
        raiseTeamEvent(unit);
        GameController.Instance.GetTeam(unit.Team).RaiseUnitRemoved(unit);
        UnitRemoved(unit);
    }

    static T PickByTeam<T>(UnitTeam team, T left, T right, T neutral) => team switch
    {
        UnitTeam.Left => left,
        UnitTeam.Right => right,
        _ => neutral,
    };

    /// <summary>Called when the unit's death clip begins.</summary>
    public void RegisterDyingUnit(ICommonUnitBehaviour unit) => dyingUnits.Add(unit);

    void OnWasAttacked(ICommonBehaviour? dealer, ICommonBehaviour attacked,
        int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        UnitWasAttacked(dealer, attacked, damage, dmgType, dmgDirX, options);
        GameController.Instance.GetTeam(attacked.Team).RaiseUnitWasAttacked(attacked);
        if (dealer != null && attacked.IsDead)
            GameController.Instance.GetTeam(dealer.Team).RaiseKilledByTeammate(attacked, dealer);
    }

    void OnDied(ICommonBehaviour deadUnit, bool disintegrated)
    {
        if (deadUnit is ICommonUnitBehaviour unit)
            dyingUnits.Remove(unit);

        subscribedUnits.Remove(deadUnit);
        UnitDied(deadUnit);
    }

    /// <summary>Records that a unit is on its way to the road.</summary>
    public void RegisterUnitWithDelayedSpawn(UnitTeam team) => delayedSpawnCounts[team] = GetUnitsCountWithDelayedSpawn(team) + 1;

    public void UnregisterUnitWithDelayedSpawn(UnitTeam team)
    {
        int count = GetUnitsCountWithDelayedSpawn(team);
        if (count == 0)
            throw new InvalidOperationException("Already no units with pending spawn");

        delayedSpawnCounts[team] = count - 1;
    }

    /// <summary>Returns how many units of this side are on their way to the road.</summary>
    public int GetUnitsCountWithDelayedSpawn(UnitTeam team) => delayedSpawnCounts.GetValueOrDefault(team);
}
