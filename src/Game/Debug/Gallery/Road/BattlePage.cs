/*
 * Shared groundwork for pages with a battle. Begin loads the config, writes mode, mission and deck
 * into GameController.Settings, and only then adds the controller and the stage. Derived pages
 * call it from their Build and may use Own and Fell.
 */
using Skelmoor.SaveGame;

namespace Skelmoor.Debugging;

/// <summary>A page on which a battle runs.</summary>
abstract class BattlePage : GalleryPage
{
    protected BattleStage Begin(int missionId, IReadOnlyList<CreatureType> deck)
    {
        ReadConfig();
        GameController.Settings.Mode = GameController.Mode.Campaign;
        GameController.Settings.Mission = MissionsStorage.Instance.GetMission(missionId);
        GameController.Settings.Deck = deck;
        Root.Add<GameController>();
        // The battle is seen through the stage's camera; Gallery.Open turns this one on again for
        // the next page.
        Camera.Enabled = false;
        return Root.Add<BattleStage>();
    }

    /// <summary>On their cards there is no lock.</summary>
    protected static void Own(IEnumerable<CreatureType> units)
    {
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        foreach (var unit in units)
            UnitsManager.Instance.SetUnitOwned(unit);
    }

    /// <summary>
    /// One blow worth the base's total health, dealt by the base to itself and past its shield.
    /// </summary>
    protected static void Fell(CommonBaseBehaviour it) =>
        AttackManager.DoAttack(it, it, it.HealthPoints.Total, DamageType.Melee, 1, static o => o.DamagePastShield = true);
}
