using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A campaign mission: the bus against a barricade, or against the last boss.</summary>
public sealed class CampaignMode : BattleMode
{
    const float SecondsBeforeResult = 0.4f, MusicFadeSeconds = 3;

    /// <summary>Seconds before the victory music, while the barricade blows up.</summary>
    const float SecondsBeforeVictoryMusic = 1.1f;

    public override GameController.Mode Id => GameController.Mode.Campaign;
    public override Color? OverlayColor => Mission.CameraOverlayColor;

    public override int Stars => MissionsStorage.GetStarCountForBusHP(Battle.HumanBase.HealthPoints.CurrentInPercent, Mission);

    public IntroController IntroController { get; private set; } = null!;

    public override MissionInfo Mission => GameController.Settings.Mission;

    public override bool IsArrivalSilent => IntroController.IsIntroSequenceStarted;

    bool IsWon => Battle.IsTeamWon(UnitTeam.Left);

    public override void CreateTeams()
    {
        // First, because every spawned unit needs the weather.
        Battle.Weather = new SceneObject("weather", Battle.ManagersParent).Add<WeatherManager>();
        Battle.Weather.Init(Mission);
        InitCampaignTeams();

        Battle.CutsceneManager = new CutsceneManager(Battle.Object);
        IntroController = new IntroController(Battle);
        Battle.InitHiring(GameController.Settings.PlayerDeck);
        // After the cooldowns have been created, because some synergies shorten them.
        Battle.LeftTeam.SetDeckFromUnitUpgradesProvider(GameController.Settings.PlayerDeck);

        Battle.ExtraCarsManager = new ExtraCarsManager(Mission, Battle.Object);
        MissionObjectsManager.SpawnObjects(Mission, new SceneObject("MissionObjectsHolder", Battle.Object));

        if (Mission.IsCephalopodaMission)
        {
            Battle.RightTeam.TeammateDied += EndIfBossDied;
            // raised at the end of the dying animation
            Battle.UnitRegister.UnitDied += unit => Battle.AreRightExplosionsFinished |= IsLastBoss(unit);
        }

        if (!GameController.Settings.IsTestBattle)
            MissionsStorage.Instance.LastPlayedMissionId = Mission.Id;
    }

    void InitCampaignTeams()
    {
        Battle.InitHumanBus();

        if (Mission.IsCephalopodaMission)
            Battle.InitNoBarricadeEventZombieSpawner();
        else if (GameController.IsBanditsTruckMission())
            Battle.InitBanditsTruck(UnitTeam.Right);
        else
            InitBarricade();

        Battle.InitNeutralSpawner();
    }

    void InitBarricade()
    {
        var barricade = Battle.CreateBarricade();
        barricade.InitCampaignBarricade();
        Battle.EndWhenBaseFalls(barricade, UnitTeam.Right);
    }

    public override void BuildStage(BattleStage stage)
    {
        stage.Background.InitCampaign(Mission);
        Battle.Weather!.BuildVisuals(stage.Camera);
        stage.Object.Add(new AmbientSounds(Mission.SetId));
        SittingCrowsPlace.TrySpawn(stage.Object);

        if (Mission.IsCephalopodaMission)
            FxCephalopodaEggs.AddTo(stage.Object);

        // Only the first set has trees.
        if (Mission.SetId == 1)
            stage.Object.Add(new LeafManager { Camera = stage.Camera });
    }

    public override void Begin()
    {
        if (Battle.HudOrNull != null && GameController.Settings is { IsTestBattle: false, SkipsTutorials: false })
            Battle.TutorialManager.Init();

        // Most missions have no intro, and start at once.
        if (!IntroController.StartIntro(Battle.LeftTeam.WaterManager, StartCampaignBattle))
        {
            StartCampaignBattle();
            SendDriverOut();
        }

        Battle.TutorialManager.OnStart();
        Events.Instance.RaiseBattleStart(Mission.Id);
    }

    /// <summary>Starts the waves and the cards' cooldowns.</summary>
    public void StartCampaignBattle()
    {
        Battle.CooldownManager.InitCooldowns();
        if (!IntroController.IsIntroSequenceStarted)
            Battle.ZombieSpawner.SpawnRandomZombies();

        Battle.ZombieSpawner.BeginSpawn(Mission);
    }

    /// <summary>Makes the driver get off, say her lines, and get back on.</summary>
    void SendDriverOut()
    {
        if (Mission.Driver is not { } state || Battle.LeftTeam.BattleBus is not BattleBus bus)
            return;

        var driver = bus.DriverMoveFromBus;
        driver.ChangeState(state);
        driver.DriverActionsCompleted += driver.Fallback;
        driver.Object.Active = true;
    }

    /// <summary>
    /// Ends the battle at the last blow against the boss who takes the place of the barricade. He sinks for some seconds, in which the
    /// player could otherwise leave without his win.
    /// </summary>
    void EndIfBossDied(CommonUnitBehaviour unit)
    {
        if (IsLastBoss(unit))
            Battle.End(GameController.BattleStateEnum.LeftTeamWon);
    }

    static bool IsLastBoss(ICommonBehaviour unit) => unit.Creature is { } creature && creature.Template.Traits.ReplacesBase;

    public override void RecordResult()
    {
        var missions = MissionsStorage.Instance;
        if (!IsWon)
        {
            missions.AddMissionLossOrExit(Mission.Id);
            return;
        }

        // Before the win is recorded, which raises the chances.
        Battle.BattleLoot.CalcActualMissionReward(Mission);
        Battle.BattleLoot.ActualMissionItemsReward!.SaveItemIndicesToGiveAfterMission();
        missions.NeedGiveExtraCarReward = Battle.ExtraCarsManager!.NeedExtraCarReward;
        missions.AddMissionWin(Mission.Id, Stars);
    }

    public override string LeaveWarning =>
        GameController.Settings.HasNoFuelCost ? base.LeaveWarning : Texts.Format("gui.menu.pause.losesFuel", Mission.FuelPrice);

    public override void Abandon() => MissionsStorage.Instance.AddMissionLossOrExit(Mission.Id);

    public override IEnumerator<float> CoEndScenario()
    {
        if (!IsWon)
            AudioPlayer.Instance.FadeOut(MusicFadeSeconds);
        else if (Mission.IsCephalopodaMission)
            AudioPlayer.Instance.FadeTo(AudioPlayer.MusicTrack.Menu, MusicFadeSeconds);
        else
            AudioPlayer.Instance.FadeOutAndPlay(AudioPlayer.MusicTrack.Victory, SecondsBeforeVictoryMusic);

        return IsWon ? CoHumansWonScenario() : CoZombiesWonScenario();
    }

    IEnumerator<float> CoHumansWonScenario()
    {
        // After the last boss the road ends: there is no loot, and the bus stays.
        yield return Timing.WaitFor(Mission.IsCephalopodaMission ? CoFinalScene() : CoVictoryScene());
        yield return Timing.WaitForSeconds(SecondsBeforeResult);
        // From now on, nothing attacks the bus.
        Battle.UnitRegister.UnregisterUnit(Battle.HumanBase);
    }

    /// <summary>The last boss sinks, and the campaign's final scene follows.</summary>
    IEnumerator<float> CoFinalScene()
    {
        yield return Timing.WaitFor(TimedWait.CoAwait("the last boss", () => Battle.AreRightExplosionsFinished));
        yield return Timing.WaitFor(FinalCutScene.CoStartScene(Battle, BusBoarding.CoBoard));
    }

    /// <summary>The enemies give up, people cheer and board, the barricade falls and drops its loot, and the bus drives through.</summary>
    IEnumerator<float> CoVictoryScene()
    {
        Battle.RunRoutineOnSceneObject(EnemyRout.CoSpread(Battle), Segment.FixedStep);
        foreach (var unit in Battle.LeftTeam.TeamUnits.ToArray())
            (unit as CommonHumanBehaviour)?.MoveAwayFromBusWay();

        bool isLootShown = false, isEverybodyAboard = false;
        Battle.RunRoutineOnSceneObject(BusBoarding.CoBoard(Battle, () => isEverybodyAboard = true), Segment.FixedStep);
        Battle.VictoryLootPresenter!.Finished += () => isLootShown = true;
        Battle.VictoryLootPresenter.PresentLoot(Battle.ZombieBase.XYZ);
        yield return Timing.WaitFor(TimedWait.CoAwait(
            "barricade, loot or people", () => Battle.AreRightExplosionsFinished && isLootShown && isEverybodyAboard));
        (Battle.LeftTeam.Base as BusBehaviour)?.BeginVictoryMove();
    }

    IEnumerator<float> CoZombiesWonScenario() => TimedWait.CoAwait("the bus", () => Battle.AreLeftExplosionsFinished);

    public override void PresentResult(MenuManager menus)
    {
        if (IsWon)
            menus.Present<VictoryMenu>(menu => menu.Init());
        else
            menus.Present<DefeatMenu>(menu => menu.Init(isCampaign: true));
    }
}
