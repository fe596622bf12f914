using static Skelmoor.CreatureType;

namespace Skelmoor;

/// <summary>
/// The rage event: people run for the bus, chased by zombies, and each one who reaches the door scores a point. The player can't hire
/// units, and only has the items on the roof rack and the gunner's grenades.
/// </summary>
public sealed class RageEventController : BaseEventController
{
    readonly RageScoreController survivorCounter = new();
    ZombieSpawner humanSpawner = null!;

    public override GameController.Mode Id => GameController.Mode.Rage;
    public override IReadOnlyList<CreatureType> Deck { get; } = [item_barrel, item_red_barrel, item_molotov, item_nitrogen, item_turret];

    public override float? GrenadeCooldown => Config.GrenadeCooldown;

    static RageReader Config => WeeklyEventManager.Instance.Config.Rage;

    public override bool IsBuffAvailable(BuffManager.Type type) => type == BuffManager.Type.EnergyDrink;

    /// <summary>Zombies walk without stopping until they are on the road.</summary>
    public override bool MustWalk(ZombieBehaviour zombie) => zombie.XZ.X > GameController.BarricadePosition.X;

    /// <summary>Whether the runner is on the road, where the player can help.</summary>
    public override bool CanExplodeAt(ICommonBehaviour target) => target.XZ.X < GameController.BarricadePosition.X;

    public override void BuildStage(BattleStage stage) => stage.Background.InitEvent("rage", "rage1");

    protected override IReadOnlyList<CommonEventCounter> CreateEventCounters() => [survivorCounter];

    protected override void Init(TeamContent team)
    {
        team.WaterManager.Rage.Resource = Config.StartRageValue;
        humanSpawner = new SceneObject("survivors", Battle.ManagersParent).Add<ZombieSpawner>();
        humanSpawner.InitZombieSpawner(new ZombieSpawner.ZombieSpawnerInitOptions
        {
            Team = UnitTeam.Left,
            UnitUpgradesProvider = GameController.Settings.PlayerUpgrades,
        });

        humanSpawner.UnitSpawned += unit =>
        {
            if (unit is RageEventHumanBehaviour runner)
                runner.HumanAchievesBusDoor += _ => survivorCounter.AddSurvivor();
        };

        Battle.BattleEnded += humanSpawner.Stop;
    }

    protected override void SpawnWaves(ZombieSpawner spawner)
    {
        humanSpawner.BeginSpawn(startWave: "", spawnUnderRoad: "", mainWave: Config.HumanWaves, finalWave: "", missionTimeSeconds: 0);
        spawner.BeginSpawn(
            Config.StartWave, spawnUnderRoad: "", ConcatenateWaves(Config.Waves), finalWave: "", missionTimeSeconds: 0);
    }

    /// <summary>Shows rage in place of water, which can't buy anything here.</summary>
    public override void BuildHud(CanvasHudBattle hud)
    {
        base.BuildHud(hud);
        // A rage bar is also a water bar.
        var water = hud.ResourceBars.GetInChildren<WaterBar>().First(it => it is not RageBar).Object;
        var rage = hud.ResourceBars.GetInChildren<RageBar>().First().Object;
        water.Active = false;
        rage.Rect.AnchoredPosition = water.Rect.AnchoredPosition;
    }
}

/// <summary>Counts the people who have reached the bus.</summary>
public sealed class RageScoreController : CommonEventCounter
{
    public override string IconName => WeeklyEventHead.GetIconName(EventTypes.Rage);

    public void AddSurvivor()
    {
        if (IsCounting)
            ScoreInCurrentBattle++;
    }
}
