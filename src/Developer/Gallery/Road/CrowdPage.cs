using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>A simulated mission, the same each time, to check whether units can be told apart on a crowded road.</summary>
sealed class CrowdPage(int missionId) : BattlePage
{
    /// <summary>Three missions of the first set and a late one of each other set, with a typical player's level and deck.</summary>
    static readonly Dictionary<int, (int Level, CreatureType[] Deck)> plans = new()
    {
        [104] = (0, [h_naked, h_farmer, h_cop, h_builder, item_barrel]),
        [105] = (0, [h_naked, h_farmer, h_cop, h_builder, item_barrel]),
        [110] = (2, [h_naked, h_farmer, h_cop, h_builder, item_barrel]),
        [212] = (6, [h_naked, h_builder, h_chopper, h_farmer, h_judi, item_barrel]),
        [310] = (7, [h_naked, h_jailer, h_chopper, h_charlotte, h_judi, item_barrel]),
        [410] = (9, [h_naked, h_jailer, h_chopper, h_charlotte, h_judi, item_barrel]),
        [512] = (10, [h_naked, h_jailer, h_berserker, h_charlotte, h_cop, item_barrel]),
        [610] = (11, [h_naked, h_guard, h_berserker, h_charlotte, h_sniper, item_barrel]),
        [712] = (12, [h_naked, h_jailer, h_berserker, h_glenn, h_medic, item_barrel]),
        [812] = (13, [h_naked, h_jailer, h_berserker, h_charlotte, h_cop, item_barrel]),
    };

    public static IEnumerable<NamedPage> Pages => CreatePages("crowd", plans.Keys, id => new CrowdPage(id));

    public override double ScreenshotDelaySeconds => 40;

    public override void Build()
    {
        // the same fight each time, unless a tool has chosen another seed
        GameController.Seed ??= missionId;
        // hide the arrows of the tutorials
        TutorialStorage.Instance.PassAll();

        var (level, deck) = plans[missionId];
        GameController.Settings.PlayerUpgrades = new SimulatedUpgrades(level);
        var stage = StartBattle(missionId, deck);
        // the battle has taken the seed, and the next page may use another
        GameController.Seed = null;

        GiveUnits(deck);
        var hud = new SceneObject("interface", Root).Add(new CanvasHudBattle { BattleCamera = stage.Camera });
        BattleScreens.Add(hud, stage.Camera);
        new CardPlayer(GameController.Instance, CardPlayer.Policy.Thinking, deck, seed: 0).Start();
    }
}
