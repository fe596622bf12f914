/*
 * Sets up a room battle against three identical rivals and then brings it to the moment that the
 * page shows. Build prepares the player, the rival and the battle settings before it adds the
 * controller, the stage and the interface. After 0.1 seconds it runs the page's action, which may
 * start the fight, win it, press the back key or present the end screen. Without an action the
 * battle stays as it is before the start.
 */
using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>The first of three arena fights in a series, or the screen at its end.</summary>
/// <param name="ownedCount">how many people the player has</param>
/// <param name="teamSize">how many of them fight</param>
sealed class ArenaFightPage(
    double screenshotDelaySeconds, Action<CanvasHudBattle>? open = null, int ownedCount = 12, int teamSize = 6) : GalleryPage
{
    /// <summary>
    /// The last two pages differ from "arena-fight:lost" only in the player's people: none are
    /// owned, or three fight instead of six.
    /// </summary>
    public static IEnumerable<NamedPage> Pages =>
    [
        new("arena-fight:waiting", () => new ArenaFightPage(2)),
        new("arena-fight:fight", () => new ArenaFightPage(8, StartFight)),
        new("arena-fight:pause", () => new ArenaFightPage(2, _ => MenuManager.Instance.BackKeyPressed())),
        new("arena-fight:tag", () => new ArenaFightPage(3.2, StartAndWin)),
        new("arena-fight:end", () => new ArenaFightPage(4, _ => End(defeatedRivalCount: 2))),
        new("arena-fight:lost", () => new ArenaFightPage(2.5, _ => End(defeatedRivalCount: 0))),
        new("arena-fight:lost:best", () => new ArenaFightPage(2.5, _ => End(defeatedRivalCount: 0), ownedCount: 0)),
        new("arena-fight:lost:few", () => new ArenaFightPage(2.5, _ => End(defeatedRivalCount: 0), teamSize: 3)),
    ];

    public override double ScreenshotDelaySeconds => screenshotDelaySeconds;

    public override void Build()
    {
        LoadConfig();
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople.Take(ownedCount))
            UnitsManager.Instance.SetUnitOwned(person.UnitId);

        Settings.Instance.PlayerName = "Maud Teasel";

        var rival = new PVPEnemy(
            "a", "Mrs Pargeter", CreateUnits(h_berserker, h_guard, h_naked, h_sniper, h_carlos), PaintManager.Paint.gray,
            [new(CarPartId.BusWheels1, 13), new(CarPartId.Pipe1, 11)], AlreadyDefeated: false);
        // The team is cut from the end: with a size of 3, the builder, the chopper and the jailer
        // fight, in cells 7, 11 and 14. A size above 6 still gives six people.
        var own = CreateUnits([.. new[] { h_builder, h_chopper, h_jailer, h_farmer, h_judi, h_medic }.Take(teamSize)]);
        GameController.Settings.SetPVP(
            new PVPBattleSettings(PVPBattleSettings.BattleMode.Room, own, [rival, rival, rival], instaPromoteWins: 3, currentLeague: 2),
            isTestBattle: true);
        // Added only once the PVP settings are complete, the same order as in
        // BattlePage.StartBattle.
        Root.Add<GameController>();

        // the battle has its own camera
        Camera.Enabled = false;

        var stage = Root.Add<BattleStage>();
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        // the series would continue in another scene
        hud.Canvas.GetInChildren<BattleScreens>()[0].Remove();
        // The actions search the interface and the running battle for their parts, so they wait
        // until these have been set up.
        Timing.CallDelayed(0.1f, () => open?.Invoke(hud), Root);
    }

    /// <summary>
    /// Pairs people with cells by position. There are six cells, so a seventh person would cause an
    /// index error.
    /// </summary>
    static List<ServerUnit> CreateUnits(params CreatureType[] people)
    {
        // each person's cell in the grid
        int[] cells = [7, 11, 14, 4, 9, 1];
        return [.. people.Select((type, i) => new ServerUnit(type, cells[i], SkinId: 0) { UnitLevel = 5 })];
    }

    static void StartFight(CanvasHudBattle hud) => hud.Canvas.GetInChildren<PVPBattleGui>()[0].OnTapToStart();

    static void StartAndWin(CanvasHudBattle hud)
    {
        StartFight(hud);
        // Loops over a copy, because a unit that dies may leave the team's list during the loop.
        foreach (var unit in GameController.Instance.RightTeam.TeamUnits.ToArray())
            AttackManager.DoAttackPastShield(dealer: null, unit, 9999, DamageType.Fire, dmgDirX: 1);
    }

    /// <summary>Shows the screen at the end of a series, without calling a service or giving rewards.</summary>
    static void End(int defeatedRivalCount)
    {
        // Hides the controls of the fight, which would otherwise remain on the screen along with
        // the end menu.
        GameController.Instance.Hud.Canvas.GetInChildren<PVPBattleGui>()[0].Object.Active = false;

        var menu = MenuManager.Instance.Present<EndPVPBattleMenu>()!;
        // Zero means that the series was lost against the first rival, which has a screen of its
        // own. Any other count appears in the headline above the tags.
        if (defeatedRivalCount == 0)
            menu.RoomFightInit([], [], lastRivalDefeated: false);
        else
        {
            string headline = Texts.FormatLabel(Texts.GetUpper("gui.menu.pvp.endBattle.Wins"), defeatedRivalCount);
            // The reward is a fixed example for display and doesn't depend on the count.
            menu.ShowTags(headline, defeatedRivalCount, QuestReward.Parse("Coins 160"));
        }
    }
}
