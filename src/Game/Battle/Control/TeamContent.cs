namespace Skelmoor;

/// <summary>One side of a battle: its spawner, its base, its resources, and events about its units.</summary>
public sealed class TeamContent
{
    /// <summary>Raised when a unit of this side is killed. It is still in the register.</summary>
    public event Action<CommonUnitBehaviour> TeammateDied = delegate { };
    public event Action<CommonBehaviour> TeammateRemoved = delegate { };

    /// <summary>Raised with the victim and the unit of this side that killed it.</summary>
    public event Action<ICommonBehaviour, ICommonBehaviour> KilledByTeammate = delegate { };
    public event Action<ICommonBehaviour> TeammateWasAttacked = delegate { };

    public UnitTeam Team { get; }
    public Spawner Spawner { get; }
    public CommonBaseBehaviour? Base { get; }

    /// <summary>The side's resources. Throws for sides that hire no units.</summary>
    public WaterManager WaterManager => WaterManagerOrNull ?? throw new InvalidOperationException($"The side {Team} hires no units.");

    public WaterManager? WaterManagerOrNull { get; }
    public CommonCar? BattleBus { get; }
    public BattleSynergyManager BattleSynergyManager { get; } = new();

    /// <summary>All units and items of this side. The set changes as they come and go.</summary>
    public SlotSet<ICommonBehaviour> TeamUnits { get; }
    public BattleHireCostManager CostManager { get; } = new();
    public TeamDamageModificationManager DamageModificationManager => GameController.Instance.GetDamageModifications(Team);

    public TeamContent(
        UnitTeam team, Spawner spawner, CommonBaseBehaviour? @base = null, WaterManager? waterManager = null, CommonCar? battleBus = null)
    {
        Team = team;
        Spawner = spawner;
        Base = @base;
        WaterManagerOrNull = waterManager;
        BattleBus = battleBus;
        TeamUnits = GameController.Instance.UnitRegister.GetUnits(team);
    }

    /// <summary>Sets the deck, with each unit in its current skin.</summary>
    public void SetDeckFromUnitUpgradesProvider(IEnumerable<CreatureType> deck) =>
        SetDeck(Spawner.UnitUpgradesProvider.GetSkinnedCreatures(deck));

    public void SetDeck(IEnumerable<SkinnedCreature> deck) => BattleSynergyManager.SetDeck(this, deck);

    public void RaiseUnitDied(CommonUnitBehaviour unit) => TeammateDied(unit);

    public void RaiseUnitRemoved(CommonBehaviour unit) => TeammateRemoved(unit);

    public void RaiseUnitWasAttacked(ICommonBehaviour unit) => TeammateWasAttacked(unit);

    public void RaiseKilledByTeammate(ICommonBehaviour victim, ICommonBehaviour dealer) => KilledByTeammate(victim, dealer);
}
