using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A mission of the first set that plays itself, always in the same way, to see whether its crowd can be read.</summary>
sealed class CrowdPage(int missionId) : BattlePage
{
    static readonly CreatureType[] deck = [h_naked, h_farmer, h_cop, h_builder, item_barrel];

    public static IEnumerable<NamedPage> Pages => Family("crowd", [104, 105, 110], static id => new CrowdPage(id));

    public override double SecondsBeforeShot => 40;

    public override void Build()
    {
        GameController.Seed ??= missionId;
        var stage = Begin(missionId, deck);
        GameController.Seed = null;
        Own(deck);
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        _ = new CardPlayer(GameController.Instance, CardPlayer.Policy.Plain, deck, seed: 0);
    }
}
