namespace Skelmoor.Debugging;

/// <summary>A mission that starts with a cutscene or with a speech by the driver.</summary>
/// <param name="open">called after the battle is built</param>
sealed class CutscenePage(int missionId, double screenshotDelaySeconds, Action<CanvasHudBattle>? open = null) : BattlePage
{
    static readonly CreatureType[] deck = [CreatureType.h_naked];

    /// <summary>An example speech for each element that the driver can point at, by the end of its text key.</summary>
    static readonly Dictionary<BalloonAppear.Selection, string> speeches = new()
    {
        [BalloonAppear.Selection.Empty] = "1.2",
        [BalloonAppear.Selection.WaterBar] = "1.3",
        [BalloonAppear.Selection.Barrel] = "4.1",
        [BalloonAppear.Selection.RageBar] = "4.2",
        [BalloonAppear.Selection.AimZombie] = "4.3",
        [BalloonAppear.Selection.Medkit] = "medkit.1",
        [BalloonAppear.Selection.MoraleIcon] = "morale.1",
        [BalloonAppear.Selection.EliteUnit] = "elite.1",
        [BalloonAppear.Selection.FinalWave] = "finalbar.1",
        [BalloonAppear.Selection.RageButton] = "minigun.1",
        [BalloonAppear.Selection.Rising] = "rising.1",
    };

    public static IEnumerable<NamedPage> Pages =>
    [
        new("cutscene:Set2Boss", () => new CutscenePage(210, 4)),
        .. CreatePages("speech", speeches.Keys, selection => new CutscenePage(106, 10, hud => Speak(hud, selection))),
    ];

    public override double ScreenshotDelaySeconds => screenshotDelaySeconds;

    public override void Build()
    {
        var stage = StartBattle(missionId, deck);
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        open?.Invoke(hud);
    }

    static void Speak(CanvasHudBattle hud, BalloonAppear.Selection selection)
    {
        var balloon = hud.DriverMenu.Balloon;
        balloon.BalloonDescId = "balloon.tutorial_" + speeches[selection];

        // numbers that some of the speeches contain
        balloon.SetBarrelHireCost(20);
        balloon.SetRageBarText(50);
        balloon.SetMinigunRageCost(WaterManager.MaxRage);

        hud.SetPanelsVisible([hud.TopLeftPanels], areShown: false);
        hud.Stripes.Show(animate: true);
        hud.DriverMenu.BeginDriverAppearing(selection);
    }
}

/// <summary>The introduction to a set, over the map.</summary>
sealed class SetIntroductionPage(int setId) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
        CreatePages("present", Enumerable.Range(start: 2, count: 7), setId => new SetIntroductionPage(setId));

    public override double ScreenshotDelaySeconds => 10;

    protected override void Open() => Menus.Present<CutsceneMenu>(menu => menu.Init(setId));
}
