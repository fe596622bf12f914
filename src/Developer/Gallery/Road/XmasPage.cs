using Skelmoor.Skedra;
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>The Xmas event while units are being placed, in its first fight, and before a later wave.</summary>
sealed class XmasPage(double screenshotDelaySeconds, bool isFighting = false, int wave = 1) : GalleryPage
{
    public static IEnumerable<NamedPage> Pages =>
    [
        new("xmas", () => new XmasPage(2)),
        new("xmas:fight", () => new XmasPage(5, isFighting: true)),
        new("xmas:wave5", () => new XmasPage(10, wave: 5)),
    ];

    public override double ScreenshotDelaySeconds => screenshotDelaySeconds;

    /// <summary>Prepares an unrecorded battle against two basic units, for a player who owns ten.</summary>
    internal static void PrepareBattle()
    {
        FreshStart.LoadPlayer();
        var units = UnitsManager.Instance;
        foreach (var unit in units.CollectableHumanPeople.Take(10).Concat(units.HumanItems.Take(2)))
            units.SetUnitOwned(unit.UnitId);

        GameController.Settings.SetWeeklyEvent(GameController.Mode.Xmas);
        GameController.Settings.Deck = [];
        XmasEventController.GetTestRival = wave =>
            new WEXmasDeck([new(h_naked, Position: 3, SkinId: 0), new(h_farmer, Position: 9, SkinId: 0)], wave) { Nick = "Mrs Pargeter" };
    }

    public override void Build()
    {
        LoadConfig();
        PrepareBattle();

        var battle = Root.Add<GameController>();

        // the battle has its own camera
        Camera.Enabled = false;

        var stage = Root.Add<BattleStage>();
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        battle.RunRoutineOnSceneObject(CoPlaceUnits((XmasEventController)battle.BattleMode), Segment.Realtime);
    }

    IEnumerator<float> CoPlaceUnits(XmasEventController mode)
    {
        while (mode.Waves == null || !mode.Waves.IsInStrategyMode)
            yield return Timing.WaitForFrame;

        if (wave > 1)
            yield return Timing.WaitFor(CoSkipTo(wave, mode.Waves));

        foreach (var (card, cell) in mode.Waves.Buttons.Zip([2, 11, 13]))
            mode.Waves.Cells.Put(card, mode.Waves.Cells.Cells[cell]);

        if (isFighting)
            mode.Waves.StartBattle();
    }

    static IEnumerator<float> CoSkipTo(int wave, WaveGameplayController waves)
    {
        waves.StartBattle();
        // a wave that isn't won is repeated
        waves.CurrentWave = wave - 1;
        waves.ForceWaveEnd();

        while (!waves.IsInStrategyMode)
            yield return Timing.WaitForFrame;
    }
}
