using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Cards under a scripted hand, in a battle without a window.</summary>
public sealed class HireCardTests : BattleTest
{
    readonly Hand hand = new();
    UnitsPanel panel = null!;

    static WaterManager Water => Battle.LeftTeam.WaterManager!;

    /// <summary>The deck is the wild swimmer alone, who costs less than the bus has at the start.</summary>
    void BeginWithCards()
    {
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        _ = new FontsController();
        Begin();
        new SceneObject("events").Add<TwoFingerInputModule>();
        var eye = new SceneObject("eye").Add<Camera>();
        panel = new SceneObject("interface").Add(new CanvasHudBattle { BattleCamera = eye }).UnitsPanel;
        Steps(1);
    }

    Vector2 MiddleOf(CreatureType unit)
    {
        var card = panel.FindButton(unit)!.Object;
        return card.Canvas!.Camera!.ToScreen(card.Rect!.ToWorld(new Vector2(0.5f)));
    }

    [Fact]
    public void A_click_on_a_card_brings_somebody_out_of_the_bus_within_a_second()
    {
        BeginWithCards();
        Battle.CooldownManager!.ForceCooldownEnd(CreatureType.h_naked);
        Seconds(3);
        int water = Water.Water.Resource;
        var at = MiddleOf(CreatureType.h_naked);

        hand.Press(at.X, at.Y);
        Assert.True(panel.FindButton(CreatureType.h_naked)!.IsPressed);
        hand.Release();

        Assert.True(Water.Water.Resource < water);
        Assert.False(Battle.CooldownManager.IsCooldownOver(CreatureType.h_naked));
        Seconds(1);
        Assert.Contains(Battle.LeftTeam.TeamUnits, static it => it.CreatureType == CreatureType.h_naked);
    }
}
