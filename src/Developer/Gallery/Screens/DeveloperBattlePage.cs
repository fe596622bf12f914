/*
 * Runs a battle with its interface and opens the debug panel on top, then presses the panel's own
 * button to switch to developer mode. DebugManager has to be added to the interface before Build
 * can look it up below the canvas.
 */
namespace Skelmoor.Debugging;

/// <summary>The developer's panel over a battle.</summary>
sealed class DeveloperBattlePage : BattlePage
{
    static readonly CreatureType[] deck = [CreatureType.h_farmer, CreatureType.h_cop];

    public static IEnumerable<NamedPage> Pages => [new("developer:battle", () => new DeveloperBattlePage())];

    public override double ScreenshotDelaySeconds => 3;

    public override void Build()
    {
        var stage = StartBattle(missionId: 106, deck);
        GiveUnits(deck);
        Settings.Instance.LocalSave.DebugSimulation = true;
        Settings.Instance.LocalSave.IsDebugEffectsOn = true;

        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        DebugManager.Add(hud);

        // Single throws unless exactly one panel is found. Inactive objects are included because
        // the panel may not be active until the next statement.
        var panel = hud.Canvas.GetInChildren<DebugManager>(includeInactive: true).Single();
        panel.Panel.Active = true;

        // the panel would cover the wave's name
        hud.Canvas.GetInChildren<FinalWaveUI>().Single().Object.Active = false;

        // turns developer mode on, which adds its buttons
        panel.Rows.AddedButtons.Find(it => it.Name.StartsWith("Developer")).Press();
    }
}
