using System.Runtime.CompilerServices;

namespace Skelmoor;

/// <summary>The root of a battle: its sides, its managers, its clock.</summary>
public sealed partial class GameController : SceneController, IFixedStepHandler
{
    public enum BattleStateEnum { InProgress, LeftTeamWon, RightTeamWon }

    /// <summary>Depths of the road's near edge, far edge and middle.</summary>
    public const float RoadMinZ = 0, RoadMaxZ = 92, RoadMiddleZ = 46;

    /// <summary>Where the free road begins and ends, and where the barricade is.</summary>
    public const float DefaultBusBorderX = -187, DefaultBarricadeBorderX = 238, DefaultBarricadePositionX = 241;

    /// <summary>The source of all randomness that affects the fight, so that the same seed gives the same fight.</summary>
    public Dice Dice { get; private set; } = null!;

    /// <summary>For tools and tests: the seed of the next battle's dice. If null, each battle chooses its own.</summary>
    public static int? Seed { get; set; }

    /// <summary>The current battle; null outside of one. Code that may outlive a battle checks whether this exists.</summary>
    public static GameController Instance { get; private set; } = null!;

    /// <summary>All sides, including those that this battle doesn't have.</summary>
    public static IReadOnlyList<UnitTeam> AllTeams { get; } = [UnitTeam.Left, UnitTeam.Right, UnitTeam.Neutral];

    public static Vector3 BarricadePosition => new(DefaultBarricadePositionX, 0, 0);

    /// <summary>Raised in each fixed step, after the battle has done its own part.</summary>
    public event Action FixedStepEvent = delegate { };

    public BattleMode BattleMode { get; private set; } = null!;
    public BattleStateEnum BattleState { get; private set; }

    /// <summary>Whether neither side has won yet.</summary>
    public bool IsInProgress => BattleState == BattleStateEnum.InProgress;

    /// <summary>How many fixed steps the battle has taken.</summary>
    public int Tick { get; private set; }
    public bool WasFinalWave { get; private set; }

    public TeamContent LeftTeam { get; internal set; } = null!;
    public TeamContent RightTeam { get; internal set; } = null!;
    public TeamContent? NeutralTeam { get; internal set; }

    // Not every mode has all of these. Code that runs in other modes asks the team.
    public CommonCar BattleBus => LeftTeam.BattleBus ?? throw Missing();
    public CommonBaseBehaviour HumanBase => LeftTeam.Base ?? throw Missing();
    public CommonBaseBehaviour ZombieBase => RightTeam.Base ?? throw Missing();
    public ZombieSpawner ZombieSpawner => RightTeam.Spawner as ZombieSpawner ?? throw Missing();

    static InvalidOperationException Missing([CallerMemberName] string member = "") => new($"This battle has no {member}.");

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

    /// <summary>Whether the player hires units, as in the campaign and the weekly events.</summary>
    public bool HasHiring { get; private set; }

    // Only battles with hiring have these. Code for other modes checks first.
    public CooldownManager CooldownManager { get; private set; } = null!;
    public HireDesk HireDesk { get; private set; } = null!;
    public NoiseManager? NoiseManager { get; private set; }
    public PushManager? PushManager { get; private set; }
    public PoisonManager? PoisonManager { get; private set; }
    public MoraleV2Manager? MoraleV2Manager { get; private set; }
    public VictoryLootPresenter? VictoryLootPresenter { get; private set; }

    // Only the campaign has these.
    public CutsceneManager? CutsceneManager { get; internal set; }
    public WeatherManager? Weather { get; internal set; }
    public ExtraCarsManager? ExtraCarsManager { get; internal set; }

    readonly Dictionary<UnitTeam, TeamDamageModificationManager> damageModifications =
        AllTeams.ToDictionary(team => team, _ => new TeamDamageModificationManager());

    double battleStartTime;

    /// <summary>Duration of the battle so far, in seconds of fixed time.</summary>
    public double BattleDuration => Clock.Fixed - battleStartTime;

    public TeamContent GetTeam(UnitTeam team) => team switch
    {
        UnitTeam.Left => LeftTeam,
        UnitTeam.Right => RightTeam,
        UnitTeam.Neutral => NeutralTeam!,
        _ => throw new ArgumentOutOfRangeException(nameof(team), team, "isn't a side of a battle"),
    };

    public TeamContent GetOtherTeam(UnitTeam team) => team switch
    {
        UnitTeam.Right => LeftTeam,
        UnitTeam.Left => RightTeam,
        _ => throw new ArgumentOutOfRangeException(nameof(team), team, "has no other side"),
    };

    /// <summary>Returns the multipliers on the damage that this side takes. They stay when its team is replaced.</summary>
    public TeamDamageModificationManager GetDamageModifications(UnitTeam team) => damageModifications[team];

    public bool IsTeamWon(UnitTeam team) => BattleState switch
    {
        BattleStateEnum.LeftTeamWon => team == UnitTeam.Left,
        BattleStateEnum.RightTeamWon => team == UnitTeam.Right,
        _ => false,
    };

    /// <summary>The sides that have been set up so far.</summary>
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

    /// <summary>Whether this side has no unit that is alive, on its way, or going to rise again. Bases and items don't count.</summary>
    public bool AllUnitsDead(UnitTeam team)
    {
        foreach (var unit in UnitRegister.GetUnits(team))
        {
            if (unit.Type != UnitType.Base && !UnitsManager.IsHumanItem(unit.CreatureType))
                return false;
        }

        return UnitRegister.GetUnitsCountWithDelayedSpawn(team) == 0 && !WillAnyUnitRise(team);
    }

    /// <summary>Whether a dead or dying unit of this side will rise and continue to fight for it.</summary>
    public bool WillAnyUnitRise(UnitTeam team)
    {
        if (CorpseManager.HaveCorpsesWaitingResurrectToSameTeam(team))
            return true;

        foreach (var dying in UnitRegister.DyingUnits)
        {
            bool leavesCorpse = dying.Exists() && !dying.Disintegrated;
            if (leavesCorpse && dying.Team == team && CorpseManager.WillUnitResurrectToSameFaction(dying.SpawnInfo))
                return true;
        }

        return false;
    }

    public void OnFixedStep()
    {
        Tick++;
        if (Tick == 1)
            BeginBattle();

        MoraleV2Manager?.Update(Tick);
        BuffActionsManager.OnFixedStep();
        FixedStepEvent();
    }
}
