using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The corn farm event: each barricade is followed by a stronger one, until the bus is destroyed or the time is up. Only bandits count.
/// </summary>
public sealed class CornFarmBarricadeController : BaseEventController
{
    const float SecondsUntilPickUp = 1.5f;

    /// <summary>Counts killed bandits.</summary>
    sealed class CornFarmScoreController : KillEventCounter
    {
        public override string IconName => WeeklyEventHead.GetIconName(EventTypes.CornFarm);

        protected override bool Counts(CommonUnitBehaviour unit) =>
            !UnitsManager.IsHumanPersonOrItem(unit.CreatureType) && !UnitsManager.IsZombie(unit.CreatureType);
    }

    /// <summary>Null until the battle begins.</summary>
    EventBillBehaviour? gunner;

    /// <summary>Null without a window.</summary>
    CountdownBanner? clock;

    public override GameController.Mode Id => GameController.Mode.CornFarm;
    public override Color? OverlayColor => Color.FromHex("a26937");
    public override bool NeedDefaultNeutralTeam => true;
    public override bool HaveRightBase => true;
    public override bool HasBandits => true;
    public override bool CountsDownToFinalWave => false;

    public int CurrentBarricadeLevel { get; private set; } = 1;

    static GeneralReader Config => WeeklyEventManager.Instance.Config;

    CornFarmReader.BarricadeLevelData Level => Config.CornFarm.GetLevel(CurrentBarricadeLevel);

    protected override IReadOnlyList<CommonEventCounter> CreateEventCounters() => [new CornFarmScoreController()];

    public override void BuildStage(BattleStage stage) => stage.Background.InitEvent("cornFarm", "cornFarm1");

    public override void BuildHud(CanvasHudBattle hud)
    {
        base.BuildHud(hud);
        clock = CountdownBanner.Add(hud.Canvas, "weeklyevent.menu.timer.Timeleft", TextAnchor.UpperRight, FinalWaveUI.CountdownX);
    }

    protected override TeamContent CreateCustomRightTeam()
    {
        RecreateBarricade();
        return Battle.RightTeam;
    }

    protected override void SpawnWaves(ZombieSpawner spawner) =>
        spawner.BeginSpawn(startWave: "", spawnUnderRoad: "", mainWave: Level.Wave, finalWave: "", missionTimeSeconds: 0);

    public override void Begin()
    {
        base.Begin();

        // The gunner has his own spawner, because he stays when a barricade and its spawner are removed.
        var gunnerTeam = Battle.CreateZombieSpawner(UnitTeam.Right, CreatureUpgradesProvider.Zombie);
        gunner = EventBillBehaviour.Add(gunnerTeam.Spawner);
        UpdateGunnerStats(Level);

        RoutineHandle? timeLimitRoutine = Battle.RunRoutineOnSceneObject(CoTimeLimit(), Segment.FixedStep);
        Battle.BattleEnded += () => Timing.KillAndNull(ref timeLimitRoutine);

        if (clock != null)
            clock.RunRoutineOnSceneObject(CoShowClock(clock), Segment.FixedStep);
    }

    /// <summary>Creates the barricade of the current level.</summary>
    void RecreateBarricade()
    {
        var barricade = Battle.CreateBarricade();
        barricade.BaseDestroyed += OnBarricadeDestroyed;
        barricade.InitCornFarmBarricade(CurrentBarricadeLevel, Level.BarricadeHP);
    }

    void OnBarricadeDestroyed()
    {
        Battle.ZombieSpawner.Stop();

        var destroyedLevel = Level;
        if (!GameController.Settings.IsTestBattle)
        {
            DropLoot();
            var manager = WeeklyEventManager.Instance;
            manager.BarricadeLevelsPassed = Math.Max(manager.BarricadeLevelsPassed ?? 0, CurrentBarricadeLevel);
        }

        CurrentBarricadeLevel++;
        RecreateBarricade();
        SpawnWaves(Battle.ZombieSpawner);

        // From the second barricade on, the gunner is one level behind it.
        UpdateGunnerStats(destroyedLevel);
    }

    void UpdateGunnerStats(CornFarmReader.BarricadeLevelData row) =>
        gunner?.UpdateStats(new EventBillBehaviour.Stats(
            row.BanditBillCooldown, row.BanditBillGrenadeCooldown, row.BanditBillDamage, row.BanditBillGrenadeDamage,
            row.BanditBillShootingDuration));

    void DropLoot()
    {
        var reward = QuestReward.Parse(Level.Reward);
        reward.Resolve(DropManager.RandomSeed.Common, excludeRewards: null);

        foreach (var (item, count) in reward.Items)
            FxLootItem.Create(new Vector3(GetRandomLootX(), 0, ZombieSpawner.GetConstRandomZ()))
                .Init(item, count, SecondsUntilPickUp, giveItemOnOpen: true);
    }

    /// <summary>Ends the attempt when its time is up, with the same warnings as before the end of the event.</summary>
    IEnumerator<float> CoTimeLimit()
    {
        var remaining = Config.CornFarm.MaxAttemptTime;
        foreach (var warning in Config.BattleWarnings.Where(it => it < Config.CornFarm.MaxAttemptTime))
        {
            yield return Timing.WaitForSeconds((float)(remaining - warning).TotalSeconds);
            remaining = warning;

            string title = Texts.Get("weeklyevent.menu.timer.Timeleft");
            WarningMessageManager.ShowMessage(Texts.FormatLabel(title, TimeUtils.GetShortDurationText(remaining)),
                WECommonBattleController.WarningSeconds);
        }

        yield return Timing.WaitForSeconds((float)remaining.TotalSeconds);
        EndEarly("timeUp");
    }

    IEnumerator<float> CoShowClock(CountdownBanner banner)
    {
        int totalSeconds = (int)Config.CornFarm.MaxAttemptTime.TotalSeconds;
        double end = Clock.Fixed + totalSeconds;
        for (int secondsLeft = totalSeconds; secondsLeft >= 0; secondsLeft--)
        {
            if (!Battle.IsInProgress)
                yield break;

            banner.Show(TimeUtils.GetFormatTimerTextMS(TimeSpan.FromSeconds(secondsLeft)), secondsLeft);
            double nextSecond = end - (secondsLeft - 1);
            while (!Clock.HasReached(nextSecond))
                yield return Timing.WaitForFrame;
        }
    }
}
