namespace Skelmoor.Tests;

/// <summary>
/// What the cards of a battle do when used by mouse, touch and keyboard. The keys 1 to 3 choose the cards of the deck, 7 fires the minigun,
/// arrows move an item that is being placed, and space drops it.
/// </summary>
public sealed class HireCardTests : BottomRowTest
{
    readonly List<CreatureType> droppedItems = [];

    public HireCardTests() => Events.Instance.ActionHired += droppedItems.Add;

    Vector2 MiddleOf(CreatureType unit) => MiddleOf(CardOf(unit));

    DropAreaViewer Marker => Hud.Object.FindChild("drop area")!.Require<DropAreaViewer>();

    /// <summary>The pointer position that holds an item over this place on the road.</summary>
    Vector2 PointerOver(float x, float z) =>
        Hud.BattleCamera.ToScreen(new Vector2(x, ApplySpriteOffsetY.Get(z) + DropAreaViewer.PointerHeight));

    [Fact]
    public void A_pressed_card_responds_in_the_same_frame_and_its_unit_is_on_the_road_within_a_second()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        new SceneObject("sounds").Add<SoundManager>().Init();
        BeginWithCards();

        var click = SoundManager.TryGetSoundManager<SoundsCommon>()!.SourceLoot;
        int water = Water.Water.Resource;
        var position = MiddleOf(OwnedUnit);
        Assert.False(click.IsPlaying);

        Hand.Press(position.X, position.Y);
        Assert.True(click.IsPlaying);
        Assert.Equal(CommonHireButton.VerticalOffset, CardOf(OwnedUnit).Object.FindChild("face")!.Rect.AnchoredPosition.Y);
        Hand.Release();

        Assert.True(Water.Water.Resource < water);
        Assert.False(CardOf(OwnedUnit).CanBuyCard());
        Seconds(1);
        Assert.Contains(Battle.LeftTeam.TeamUnits, it => it.CreatureType == OwnedUnit);
    }

    [Theory]
    [InlineData("drag", 40, true)]
    [InlineData("drag", 400, false)]
    [InlineData("tap, drag", 40, true)]
    [InlineData("drag, key of another card", 40, true)]
    [InlineData("drag, other window", 40, false)]
    [InlineData("tap, drag on the road, other window", 40, false)]
    [InlineData("tap, tap", 40, true)]
    [InlineData("tap, other card, tap", 40, false)]
    [InlineData("tap, same card, tap", 40, false)]
    [InlineData("tap, pause, tap", 40, false)]
    [InlineData("flick", 40, true)]
    [InlineData("drag and away in one slow frame", 40, true)]
    [InlineData("tap, tap and away in one slow frame", 40, true)]
    [InlineData("key, tap", 40, true)]
    public void A_barrel_lands_where_it_is_dragged_or_where_the_road_is_tapped_after_its_card(string how, float depth, bool lands)
    {
        BeginWithCards();

        var card = MiddleOf(Barrel);
        var road = PointerOver(50, depth);
        switch (how)
        {
            case "tap, drag":
                Tap(card);
                goto case "drag";
            case "drag":
                Hand.Press(card.X, card.Y).MoveBy(road.X - card.X, road.Y - card.Y, frames: 5).Release();
                break;
            case "drag, key of another card":
                Hand.Press(card.X, card.Y).MoveBy(road.X - card.X, road.Y - card.Y, frames: 5);
                Press(Key.D1);
                Hand.Release();
                break;
            case "drag, other window":
                Hand.Press(card.X, card.Y).MoveBy(road.X - card.X, road.Y - card.Y, frames: 5).SwitchWindow();
                break;
            case "tap, drag on the road, other window":
                Tap(card);
                Hand.Press(road.X - 20, road.Y).MoveBy(20, 0).SwitchWindow();
                break;
            case "flick":
                // the pointer is over the road only at the moment of the release
                Hand.Press(card.X, card.Y).MoveBy(-400, -30);
                Input.Release(road);
                Hand.Wait();
                break;
            case "drag and away in one slow frame":
                Input.Press(card);
                Input.Release(road);
                Hand.Hover(card.X, card.Y);
                break;
            case "tap, tap and away in one slow frame":
                Tap(card);
                Input.Press(road);
                Input.Release(road);
                Hand.Hover(card.X, card.Y);
                break;
            case "key, tap":
                Press(Key.D2);
                Tap(road);
                break;
            default:
                Tap(card);
                if (how.Contains("card"))
                    Tap(MiddleOf(how.Contains("same") ? Barrel : OwnedUnit));

                // Escape pauses the battle
                if (how.Contains("pause"))
                    Press(Key.Escape, frames: 2);

                Tap(road);
                break;
        }

        Assert.Equal(lands, droppedItems.Contains(Barrel));
        Assert.Equal(lands, Water.Rage.Resource < 50);

        // a drag moves the road again, not an item
        Assert.False(Hud.Scroll.BlockingSemaphore.IsBlocked);
    }

    [Fact]
    public void A_barrel_can_be_placed_and_the_minigun_fired_with_keys_alone()
    {
        BeginWithCards();

        Vector3? position = null;
        ((ActionHireButton)CardOf(Barrel)).ActionHired += (_, at) => position = at;
        Press(Key.D2);
        Press(Key.Right, frames: 90);
        Press(Key.Down, frames: 30);
        Press(Key.Space);
        Assert.Equal(new Vector3(Marker.MaxX, 0, DropAreaViewer.MinZ), position);

        Water.Rage.Resource = WaterManager.MaxRage;
        Press(Key.D7);
        Assert.Equal(XRayManager.SpecialsType.Minigun, XRayManager.Instance.ActiveSpecial);
    }

    void ShowMarker(CreatureType type) => Marker.Show(type, canBuyCardFunction: () => true);

    [Fact]
    public void The_drop_marker_stays_when_the_pointer_leaves_the_road_a_little()
    {
        BeginWithCards();

        var inside = PointerOver(50, 40);
        var beside = PointerOver(Marker.MaxX + 30, 40);
        Input.Move(beside);
        ShowMarker(Barrel);
        Assert.False(Marker.IsVisible);
        Hand.Hover(inside.X, inside.Y).Hover(beside.X, beside.Y);
        Assert.True(Marker.IsVisible);
        Assert.Equal(Marker.MaxX, Marker.GetFinalPosition().X);
    }

    [Fact]
    public void Every_item_that_can_be_dropped_has_a_marker()
    {
        BeginWithCards();

        CreatureType[] types = [.. Enum.GetValues<CreatureType>().Where(UnitsManager.IsSpawnedByDropArea)];
        var looks = types.Select(type =>
        {
            ShowMarker(type);
            return string.Join('+', Marker.Object.GetInChildren<SpriteRenderer>().Select(it => it.Sprite?.Name));
        });
        Assert.Distinct(looks.ToList());
        Assert.Throws<InvalidOperationException>(() => ShowMarker(OwnedUnit));
    }

    [Fact]
    public void A_unit_that_is_not_owned_cannot_be_hired()
    {
        BeginWithCards();
        Water.Water.Resource = WaterManager.MaxWater;
        Tap(MiddleOf(UnownedUnit));
        Press(Key.D3);
        Assert.Equal(WaterManager.MaxWater, Water.Water.Resource);
    }

    [Fact]
    public void A_barrel_held_when_the_battle_is_decided_is_not_spent()
    {
        BeginWithCards();

        var card = MiddleOf(Barrel);
        var road = PointerOver(50, 40);
        Hand.Press(card.X, card.Y).MoveBy(road.X - card.X, road.Y - card.Y, frames: 5);
        DestroyBase(Battle.ZombieBase);
        Hand.Release();
        Assert.Empty(droppedItems);
        Assert.False(Hud.Scroll.BlockingSemaphore.IsBlocked);
    }

    [Fact]
    public void A_card_can_be_bought_as_soon_as_its_price_allows_and_not_while_the_minigun_needs_the_rage()
    {
        BeginWithCards();
        Water.Water.Resource = 3;
        Assert.False(CardOf(OwnedUnit).CanBuyCard());
        Battle.LeftTeam.CostManager.GetCost(OwnedUnit).ChangeCost(newValue: 3, sender: null);
        Assert.True(CardOf(OwnedUnit).CanBuyCard());

        // the minigun costs 100, and its button appears a little earlier
        var minigunButton = Hud.UnitsPanel.MinigunButton;
        Water.Rage.Resource = 98;
        Assert.False(minigunButton.Object.Active);
        Water.Rage.Resource = 99;
        Assert.True(minigunButton.Object.Active);
        Assert.False(minigunButton.CanBuyCard());
        Water.Rage.Resource = 100;
        minigunButton.Tap();

        // the minigun uses up all rage, so no item can be bought
        Assert.False(minigunButton.Object.Active);
        Assert.False(CardOf(Barrel).CanBuyCard());
        Seconds(XRayManager.Instance.Specials[XRayManager.SpecialsType.Minigun].ActionTime + 2);
        Assert.Equal((0, XRayManager.SpecialsType.Default), (Water.Rage.Resource, XRayManager.Instance.ActiveSpecial));
    }
}
