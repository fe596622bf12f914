namespace Skelmoor;

/// <summary>The WallMart event: an endless stream of zombies. The player's units that get past them may send back coins.</summary>
public sealed class WallMartCoinsDropController : BaseEventController
{
    public override GameController.Mode Id => GameController.Mode.WallMart;
    public override Color? OverlayColor => Color.FromHex("4e9496");

    public override bool FinalWaveLoops => true;

    static WallMartReader Config => WeeklyEventManager.Instance.Config.GetReader<WallMartReader>();

    /// <summary>Zombies walk without stopping until they are on the road.</summary>
    public override bool MustWalk(ZombieBehaviour zombie) => zombie.XZ.X > GameController.BarricadePosition.X;

    public override void BuildStage(BattleStage stage)
    {
        stage.Background.InitEvent("wallMart", "wallMart1-foreground");
        stage.Background.AddBackground("wallMart/wallMart1-background");
    }

    protected override IReadOnlyList<CommonEventCounter> CreateEventCounters() => [new KillEventCounter()];

    protected override void Init(TeamContent team) =>
        Battle.UnitRegister.LeftUnitAdded += unit => (unit as CommonUnitBehaviour)?.RanAwayFromBattleField += OnRanAway;

    protected override void SpawnWaves(ZombieSpawner spawner) =>
        spawner.BeginSpawn(
            Config.StartWave, spawnUnderRoad: "", ConcatenateWaves(Config.Waves), Config.FinalWave, missionTimeSeconds: 0);

    void OnRanAway(CommonUnitBehaviour unit)
    {
        unit.RanAwayFromBattleField -= OnRanAway;
        if (Battle.IsInProgress && Battle.Dice.Percent() < Config.OnHumanRunAwayCoinsDropChance)
            FxLoot.Create(unit.XYZ with { X = GetRandomLootX() }, BattleLoot.InBattleItemType.Coins, Config.OnHumanRunAwayCoinsCount);
    }
}
