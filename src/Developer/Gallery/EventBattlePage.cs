/*
 * Offers a page for each weekly event mode, whose Build fills the shared managers and the battle
 * settings before it adds the battle scene to the page's root.
 */
namespace Skelmoor.Debugging;

/// <summary>The battle of a weekly event, with its interface. Its result isn't recorded.</summary>
sealed class EventBattlePage(GameController.Mode mode) : GalleryPage
{
    public static IEnumerable<NamedPage> Pages => Enum.GetValues<GameController.Mode>().Where(GameController.IsWeeklyEventMode)
        .Select(mode => new NamedPage($"event-battle:{mode}".ToLowerInvariant(), () => new EventBattlePage(mode)));

    public override double ScreenshotDelaySeconds => 8;

    public override void Build()
    {
        LoadConfig();
        FreshStart.LoadPlayer();

        var units = UnitsManager.Instance;
        // Units that the loaded player already owns are skipped.
        foreach (var unit in units.HumanUnits)
        {
            if (!units.IsUnitOwned(unit.UnitId))
                units.SetUnitOwned(unit.UnitId);
        }

        // The mode and the deck go into static settings rather than into this page, so they must
        // be set before the scene is added.
        GameController.Settings.SetWeeklyEvent(mode);
        GameController.Settings.Deck = [CreatureType.h_naked, CreatureType.h_farmer, CreatureType.h_builder, CreatureType.h_cop];

        // the battle has its own camera
        Camera.Enabled = false;
        Root.Add<BattleScene>();
    }
}
