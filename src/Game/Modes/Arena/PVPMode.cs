using static Skelmoor.GameController;

namespace Skelmoor;

/// <summary>
/// An arena fight: two stored decks fight automatically until one is gone. Each rival of a series has his own battle; the series is kept
/// in the settings.
/// </summary>
public sealed class PVPMode : BattleMode
{
    const float BusShadowZ = 7;

    /// <summary>Distance from the middle of the road beyond which units don't jump back.</summary>
    const float MaxDodgeX = 230;

    static readonly Vector3 ownBusPosition = new(-164, 141, 145), rivalsBusPosition = new(164, 141, 145);

    PVPBattleJudge judge = null!;

    /// <summary>Null without a window.</summary>
    PVPBattleGui? gui;

    public override Mode Id => Mode.PvP;
    public override AudioPlayer.MusicTrack? Music => null;

    /// <summary>Null, because a mission only provides the road.</summary>
    public override MissionInfo? Mission => null;

    public override bool HasPvpRightTeam => true;
    public override bool CountsDownToFinalWave => false;
    public override bool CanHumansBeElite => false;
    public override bool GrantsRageForKills => false;
    public override bool IsBusOnRoad => false;
    public override bool FindsTargetsEverywhere => true;
    public override bool WalksWithoutTarget => false;
    public override bool RisesImmediately => true;
    public override bool AllowsStandoff => false;
    public override bool IsTalkative => true;
    public override bool HasCustomOpening => true;

    /// <summary>True, because here the letterbox stripes only announce the rival.</summary>
    public override bool CanPauseInLetterbox => true;

    static PVPBattleSettings Series => GameController.Settings.PVPSettings!;
    static bool IsRoomFight => Series.CurrentMode == PVPBattleSettings.BattleMode.Room;

    bool IsWon => Battle.IsTeamWon(UnitTeam.Left);

    public override bool IsBuffAvailable(BuffManager.Type type) => false;

    // The medkits of IF come too late to matter, and only one of the Marines is allowed.
    public override IReadOnlyList<UnitSet> UselessSets { get; } =
        [UnitSet.Mechanics, UnitSet.Rednecks, UnitSet.Builders, UnitSet.TMF, UnitSet.North, UnitSet.IF, UnitSet.Marines];

    public override bool IsControllable(UnitTeam team) => false;

    public override bool MustWalk(ZombieBehaviour zombie) => true;

    public override bool HasRoomToDodge(CommonUnitBehaviour unit, Vector2 landing) => MathF.Abs(unit.XZ.X) < MaxDodgeX;

    public override UnitTeam GetSpawnTeamForUnit(CreatureType spawnVisualType, UnitTeam corpseTeam) =>
        UnitsManager.IsAnyHumanPerson(spawnVisualType) ? corpseTeam : UnitTeam.Neutral;

    /// <summary>Always throws, because here a unit's type doesn't determine its side.</summary>
    public override UnitTeam GetTeamForUnitExceptPvp(CreatureType visualType) =>
        throw new InvalidOperationException($"{nameof(GetTeamForUnitExceptPvp)} called in PvP");

    public override void CreateTeams()
    {
        Battle.Blocked = true;
        judge = Battle.Object.Add(new PVPBattleJudge());
        judge.PVPTeamWin += team => Battle.End(team == UnitTeam.Left ? BattleStateEnum.LeftTeamWon : BattleStateEnum.RightTeamWon);

        var ownDeck = Series.CurrentPlayerDeck;
        var rivalDeck = Series.CurrentEnemy.Deck;
        CreatureUpgradesProvider ownUpgrades = GameController.Settings.IsTestBattle
            ? new CreatureUpgradesProvider.FromServerDeck(ownDeck)
            : new CreatureUpgradesProvider.FromCurrentUserWithSkins(ownDeck);
        // Despite its name, CreateZombieSpawner serves any side without a base.
        Battle.LeftTeam = Battle.CreateZombieSpawner(UnitTeam.Left, ownUpgrades);
        Battle.RightTeam = Battle.CreateZombieSpawner(UnitTeam.Right, new CreatureUpgradesProvider.FromServerDeck(rivalDeck));
        Battle.InitNeutralSpawner();
        SpawnDeck(Battle.LeftTeam, ownDeck);
        SpawnDeck(Battle.RightTeam, rivalDeck);

        if (!GameController.Settings.IsTestBattle)
            Battle.Object.Add(new PVPInBattleItemsController(Series.CurrentLeague, Series.CurrentEnemy.UserId));
    }

    static void SpawnDeck(TeamContent team, IReadOnlyList<ServerUnit> deck)
    {
        team.SetDeckFromUnitUpgradesProvider(deck.Select(it => it.CreatureType));

        foreach (var unit in deck)
        {
            var position = PVPManager.GetUnitPosition(unit.Position, team.Team);
            team.Spawner.SpawnUnit(new Spawner.Options(unit.CreatureType, position.X, position.Z, Spawner.Options.UnsetLevel));
        }
    }

    /// <summary>Adds the road, and two buses that take no part in the fight. A rival's bus always has the same random load.</summary>
    public override void BuildStage(BattleStage stage)
    {
        stage.Background.InitRoadOnly(GameController.Settings.Mission);
        BusPresenter.Create(stage.Object, BusShadowZ).Object.Position = ownBusPosition;

        var rival = Series.CurrentEnemy;
        var random = new Random(StableHash.Compute(rival.UserId));
        var roof = (Money: random.Next(2500), Stamina: random.Next(20), Items: random.Next(2, 55));
        var bus = BusPresenter.Template.Create(stage.Object, rivalsBusPosition).Require<BusPresenter>();
        bus.SpawnBus(rival.BusPaint, rival.EquippedParts, roof);
        bus.Object.Scale = new Vector2(-1, 1);
        bus.Skin.ShowMirroredDestinationSign();
    }

    public override void BuildPausePanel(SceneObject panel)
    {
        panel.AddIcon("arena/tag", TextAnchor.MiddleCenter, 0, 18, scale: 1.3f);
        string league = Texts.Format("gui.menu.pvp.league", Series.CurrentLeague).ToLocalUpper();
        panel.AddCaption(league, TextAnchor.LowerCenter, 0, 30, maxWidth: 206, size: 20);
    }

    public override void BuildHud(CanvasHudBattle hud)
    {
        gui = PVPBattleGui.Add(hud, Series);
        gui.GivenUp += SkipRival;
    }

    /// <summary>Starts the fight at once if there is no window, because then there is no announcement to wait for.</summary>
    public override void Begin()
    {
        if (gui == null)
            Battle.Blocked = false;
    }

    void SkipRival()
    {
        judge.Enabled = false;
        GoToNextRival(isRivalDefeated: false);
    }

    void GoToNextRival(bool isRivalDefeated) => Battle.ExitFromBattle(restart: true, beforeFade: () => Series.NextBattle(isRivalDefeated));

    public override void RecordResult()
    {
        if (!IsWon)
            PVPManager.Instance.LoseCount++;
        if (IsRoomFight && Series.IsLastBattle)
            Series.FinishLastBattle(IsWon);

        if (GameController.Settings.IsTestBattle)
            return;

        IEnumerable<string> beatenUserIds = IsWon ? [Series.CurrentEnemy.UserId] : [];
        PVPManager.Instance.SaveFightResult(Series, [.. Series.NewDefeatedUserIds.Union(beatenUserIds)], isCompleted: Series.IsLastBattle);
    }

    public override IEnumerator<float> CoEndScenario()
    {
        PreventRising();
        bool isShown = gui == null;
        gui?.ShowBattleResult(Battle.BattleState, () => isShown = true);
        return TimedWait.CoAwait("the winner's name", () => isShown);
    }

    /// <summary>Prevents corpses from rising behind the result.</summary>
    void PreventRising()
    {
        foreach (var team in (UnitTeam[])[UnitTeam.Left, UnitTeam.Right, UnitTeam.Neutral])
            Battle.CorpseManager.LockZombieResurrection(team, this);

        foreach (var corpse in Battle.CorpseManager.Corpses)
            corpse.PreventSpawning();
    }

    public override void PresentResult(MenuManager menus)
    {
        if (!Series.IsLastBattle)
        {
            GoToNextRival(IsWon);
            return;
        }

        gui?.Object.Active = false;

        menus.Present<EndPVPBattleMenu>(menu =>
        {
            if (IsRoomFight)
                menu.RoomFightInit(Series.PrevDefeatedUserIds, Series.NewDefeatedUserIds, IsWon);
            else
                menu.UserFightInit(Battle.BattleState);
        });
    }

    public override string LeaveWarning => IsRoomFight ? Texts.Get("gui.menu.pause.losesTags") : base.LeaveWarning;

    /// <summary>Reports an abandoned series. The wins so far count, but pay nothing.</summary>
    public override void Abandon()
    {
        if (!IsRoomFight || Series.WonBattles.Count == 0)
            return;

        PVPManager.Instance.SaveFightResult(Series, Series.NewDefeatedUserIds, isCompleted: false);
        PVPManager.Instance.ReportFight();
    }
}
