using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Cards under a scripted hand, in a battle without a window.</summary>
public sealed class HireCardTests : BattleTest
{
    const CreatureType Swimmer = CreatureType.h_naked, Barrel = CreatureType.item_barrel;

    readonly Hand hand = new();
    readonly List<CreatureType> dropped = [];
    CanvasHudBattle hud = null!;

    static WaterManager Water => Battle.LeftTeam.WaterManager!;

    void BeginWithCards()
    {
        _ = new FontsController();
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        UnitsManager.Instance.SetUnitOwned(Barrel);
        Begin(deck: [Swimmer, Barrel]);
        new SceneObject("events").Add<TwoFingerInputModule>();
        var eye = new SceneObject("eye") { Position = new Vector3(0, BackgroundManager.EyeHeight, 0) }.Add<Camera>();
        hud = new SceneObject("interface").Add(new CanvasHudBattle { BattleCamera = eye });
        Events.Instance.ActionHired += dropped.Add;
        Seconds(3);
        Battle.CooldownManager!.ForceCooldownEnd(Swimmer);
        Battle.CooldownManager.ForceCooldownEnd(Barrel);
        Water.Rage.Resource = 50;
        Steps(1);
    }

    public override void Dispose()
    {
        Events.Instance.ActionHired -= dropped.Add;
        UnitsManager.Instance.CleanupBeforeOnLoad();
        base.Dispose();
    }

    CommonHireButton CardOf(CreatureType unit) => hud.UnitsPanel.FindButton(unit)!;

    Vector2 MiddleOf(CreatureType unit)
    {
        var card = CardOf(unit).Object;
        return card.Canvas!.Camera!.ToScreen(card.Rect!.ToWorld(new Vector2(0.5f)));
    }

    /// <summary>On the screen.</summary>
    Vector2 Road(float x, float z) => hud.BattleCamera.ToScreen(new Vector2(x, ApplySpriteOffsetY.Get(z)));

    [Fact]
    public void A_click_on_a_card_brings_somebody_out_of_the_bus_within_a_second()
    {
        BeginWithCards();
        int water = Water.Water.Resource;
        var at = MiddleOf(Swimmer);

        hand.Press(at.X, at.Y);
        Assert.True(CardOf(Swimmer).IsPressed);
        hand.Release();

        Assert.True(Water.Water.Resource < water);
        Assert.False(CardOf(Swimmer).CanBuyCard());
        Seconds(1);
        Assert.Contains(Battle.LeftTeam.TeamUnits, static it => it.CreatureType == Swimmer);
    }

    [Theory]
    [InlineData("drag", 40, true)]
    [InlineData("drag", 400, false)]
    [InlineData("tap, tap", 40, true)]
    [InlineData("tap, other card, tap", 40, false)]
    [InlineData("key, tap", 40, true)]
    public void A_barrel_lands_where_it_is_dragged_or_where_the_road_is_tapped_after_its_card(string how, float depth, bool lands)
    {
        BeginWithCards();
        var card = MiddleOf(Barrel);
        var road = Road(50, depth);
        switch (how)
        {
            case "drag":
                hand.Press(card.X, card.Y).MoveBy(road.X - card.X, road.Y - card.Y, 5).Release();
                break;
            case "key, tap":
                Input.Press(Key.D2);
                hand.Wait().Tap(road.X, road.Y);
                break;
            default:
                hand.Tap(card.X, card.Y);
                if (how.Contains("other card"))
                {
                    var other = MiddleOf(Swimmer);
                    hand.Tap(other.X, other.Y);
                }
                hand.Tap(road.X, road.Y);
                break;
        }
        Assert.Equal(lands, dropped.Contains(Barrel));
        Assert.Equal(lands, Water.Rage.Resource < 50);
        Assert.False(hud.Scroll.BlockingSemaphore.IsBlocked);
    }

    [Fact]
    public void Who_holds_a_barrel_when_the_battle_is_decided_keeps_it()
    {
        BeginWithCards();
        Vector2 card = MiddleOf(Barrel), road = Road(50, 40);
        hand.Press(card.X, card.Y).MoveBy(road.X - card.X, road.Y - card.Y, 5);
        var barricade = Battle.ZombieBase!;
        AttackManager.DoAttack(barricade, barricade, barricade.HealthPoints.Total, DamageType.Melee, 1, static it => it.DamagePastShield = true);
        hand.Release();
        Assert.Empty(dropped);
        Assert.False(hud.Scroll.BlockingSemaphore.IsBlocked);
    }

    [Fact]
    public void A_card_follows_its_price_and_the_gun_in_the_roof()
    {
        BeginWithCards();
        Water.Water.Resource = 3;
        Assert.False(CardOf(Swimmer).CanBuyCard());
        Battle.LeftTeam.CostManager.GetCost(Swimmer).ChangeCost(3, null);
        Assert.True(CardOf(Swimmer).CanBuyCard());

        var gun = hud.UnitsPanel.MinigunButton;
        Water.Rage.Resource = 98;
        Assert.False(gun.Object.Active);
        Water.Rage.Resource = 99;
        Assert.Equal((true, false), (gun.Object.Active, gun.CanBuyCard()));
        Water.Rage.Resource = 100;
        gun.Tap();
        // It spends all the temper, so nobody else gets any.
        Assert.Equal((false, false), (gun.Object.Active, CardOf(Barrel).CanBuyCard()));
        Seconds(12);
        Assert.Equal((0, XRayManager.SpecialsType.Default), (Water.Rage.Resource, XRayManager.Instance.ActiveSpecial));
    }
}
