namespace Skelmoor;

/// <summary>
/// The root of a battle: its sides, its managers, its clock. The other parts of this class build a battle, keep its speed and pauses,
/// and end it.
/// </summary>
public sealed partial class GameController : SceneController, IFixedStep
{
    public enum BattleStateEnum { InProgress, LeftTeamWon, RightTeamWon }

    /// <summary>The depth of the road on which people walk.</summary>
    public const float RoadMinZ = 0, RoadMaxZ = 92, RoadMiddleZ = 46;

    public const float DefaultBusBorderX = -187, DefaultBarricadeBorderX = 238, DefaultBarricadePositionX = 241;

    /// <summary>One value each that decides a fight comes from here, so that the same number gives the same fight.</summary>
    public Dice Dice { get; private set; } = null!;

    /// <summary>The seed of the next battle's dice; without one it draws its own.</summary>
    public static int? Seed { get; set; }

    /// <summary>Missing outside a battle; code that may outlive one asks whether it exists.</summary>
    public static GameController Instance { get; private set; } = null!;

    /// <summary>Whether they have units in this battle or not.</summary>
    public static IReadOnlyList<UnitTeam> Sides { get; } = [UnitTeam.Left, UnitTeam.Right, UnitTeam.Neutral];

    public static Vector3 BarricadePosition => new(DefaultBarricadePositionX, 0, 0);

    /// <summary>Raised in each fixed step, when the battle has done its own part of it.</summary>
    public event Action FixedStepEvent = delegate { };

    public BattleMode BattleMode { get; private set; } = null!;
    public BattleStateEnum BattleState { get; private set; }

    /// <summary>Fixed steps so far.</summary>
    public int Tick { get; private set; }
    public bool WasFinalWave { get; private set; }

    public TeamContent LeftTeam { get; internal set; } = null!;
    public TeamContent RightTeam { get; internal set; } = null!;
    public TeamContent? NeutralTeam { get; internal set; }
    public CommonCar? BattleBus { get; private set; }
    public CommonBaseBehaviour? HumanBase => LeftTeam.Base;
    public CommonBaseBehaviour? ZombieBase => RightTeam.Base;
    public ZombieSpawner? ZombieSpawner => RightTeam.Spawner as ZombieSpawner;

    /// <summary>What serves the whole battle hangs below it.</summary>
    public SceneObject ManagersParent => Object;

    public UnitRegister UnitRegister { get; private set; } = null!;
    public LootRegister LootRegister { get; private set; } = null!;
    public CorpseManager CorpseManager { get; private set; } = null!;
    public BattleSpecialPowerManager BattleSpecialPowerManager { get; private set; } = null!;
    public BuffActionsManager BuffActionsManager { get; private set; } = null!;
    public FireManager FireManager { get; private set; } = null!;
    public FireZonesTracker FireZonesTracker { get; private set; } = null!;
    public FreezeManager FreezeManager { get; private set; } = null!;
    public BillReferenceManager BillReferenceManager { get; private set; } = null!;
    public BattleLoot BattleLoot { get; private set; } = null!;
    public TutorialManager TutorialManager { get; private set; } = null!;
    public BattleEffects BattleEffects { get; private set; } = null!;
    public AoeStorage_Templates AoeTemplates { get; private set; } = null!;

    // In the campaign and in weekly events alone; code for other modes asks first.
    public CooldownManager? CooldownManager { get; private set; }
    public HireDesk? HireDesk { get; private set; }
    public NoiseManager? NoiseManager { get; private set; }
    public PushManager? PushManager { get; private set; }
    public PoisonManager? PoisonManager { get; private set; }
    public MoraleV2Manager? MoraleV2Manager { get; private set; }
    public VictoryLootPresenter? VictoryLootPresenter { get; private set; }

    /// <summary>Plays the cutscenes of the campaign; other modes have none.</summary>
    public CutsceneManager? CutsceneManager { get; internal set; }
    // In the campaign alone.
    public WeatherManager? Weather { get; internal set; }
    public ExtraCarsManager? ExtraCarsManager { get; internal set; }

    readonly Dictionary<UnitTeam, TeamDamageModificationManager> damageModifications =
        Sides.ToDictionary(static side => side, static _ => new TeamDamageModificationManager());

    double battleStartTime;

    /// <summary>How long the battle has lasted, in seconds of fixed time.</summary>
    public double BattleDuration => Clock.Fixed - battleStartTime;

    public TeamContent GetTeam(UnitTeam team) => team switch
    {
        UnitTeam.Left => LeftTeam,
        UnitTeam.Right => RightTeam,
        UnitTeam.Neutral => NeutralTeam!,
        _ => throw new ArgumentOutOfRangeException(nameof(team), team, "no side of a battle"),
    };

    public TeamContent GetOtherTeam(UnitTeam team) => team switch
    {
        UnitTeam.Right => LeftTeam,
        UnitTeam.Left => RightTeam,
        _ => throw new ArgumentOutOfRangeException(nameof(team), team, "has no other side"),
    };

    /// <summary>They outlast what the side defends: units behind the next barricade are hit just as hard.</summary>
    public TeamDamageModificationManager GetDamageModifications(UnitTeam team) => damageModifications[team];

    public bool IsTeamWon(UnitTeam team) =>
        team == UnitTeam.Left && BattleState == BattleStateEnum.LeftTeamWon
            || team == UnitTeam.Right && BattleState == BattleStateEnum.RightTeamWon;

    public IEnumerable<TeamContent> PlayableTeams
    {
        get
        {
            if (LeftTeam is { } left)
                yield return left;
            if (RightTeam is { } right)
                yield return right;
            if (NeutralTeam is { } neutral)
                yield return neutral;
        }
    }

    /// <summary>No unit of that side stands, comes, or will rise again.</summary>
    public bool AllUnitsDead(UnitTeam team)
    {
        foreach (var unit in UnitRegister.GetUnits(team))
        {
            if (unit.Type != UnitType.Base && !UnitsManager.IsHumanItem(unit.CreatureType))
                return false;
        }
        if (CorpseManager.HaveCorpsesWaitingResurrectToSameTeam(team) || UnitRegister.GetUnitsCountWithDelayedSpawn(team) > 0)
            return false;
        foreach (var dying in UnitRegister.DyingUnits)
        {
            if (dying.Team == team && !dying.Disintegrated && CorpseManager.WillUnitResurrectToSameFaction(dying.SpawnInfo))
                return false;
        }
        return true;
    }

    public void OnFixedStep()
    {
        if (Tick++ == 0)
            BeginBattle();
        MoraleV2Manager?.Update(Tick);
        BuffActionsManager.OnFixedStep();
        FixedStepEvent();
    }
}
