/*
 * Starts a battle with six owned people and a stock of buffs, and can use one buff at once.
 * GiveBuffs is separate from Build and public, so other pages can fill the stock too.
 */
using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A battle in which people support each other, with buffs.</summary>
/// <param name="usedBuff">the buff used at the start</param>
sealed class BuffsPage(BuffManager.Type usedBuff) : BattlePage
{
    static readonly CreatureType[] deck = [h_farmer, h_hero, h_cop, h_guard, h_builder, h_saw];

    public static IEnumerable<NamedPage> Pages =>
    [
        new("buffs", () => new BuffsPage(BuffManager.Type.None)),
        new("buffs:rain", () => new BuffsPage(BuffManager.Type.ImprovedGenerator)),
    ];

    public override double ScreenshotDelaySeconds => 7;

    public static void GiveBuffs()
    {
        // Claims the feature only if it is still locked, so a player who already has it is left
        // alone.
        if (!BuffManager.Instance.IsFeatureAvailable)
            FeaturesLocker.Instance.ClaimFeature("Feature.Buffs");

        // a different amount of each
        foreach (var (index, type) in BuffManager.All.Index())
            BuffManager.Instance.AddBuffToStorage(type, index + 1);
    }

    public override void Build()
    {
        // Comes first because it loads the configuration and creates the controller whose
        // BuffActionsManager is used below.
        var stage = StartBattle(106, deck);
        GiveUnits(deck);
        GiveBuffs();
        new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });

        if (usedBuff != BuffManager.Type.None)
            GameController.Instance.BuffActionsManager.OnBuffClicked(usedBuff);
    }
}
