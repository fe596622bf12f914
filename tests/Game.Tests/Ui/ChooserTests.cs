namespace Skelmoor.Tests;

public sealed class ChooserTests : HudTest
{
    PutItemMenu Open(PutItemMenuOptions options)
    {
        var chooser = Menus.Present<PutItemMenu>(menu => menu.Init(options))!;
        Frames(30);
        return chooser;
    }

    [Fact]
    public void The_item_chooser_lists_the_best_item_first_with_its_chance_and_reports_the_tapped_one()
    {
        var items = ItemStorage.Instance.AllItems.Order().ToList();
        // in the order of the items below, so the best one has 5%
        var options = new PutItemMenuOptions { Chances = [80, 5] };
        options.SetItems([new InventoryItem(items[^1], 1), new InventoryItem(items[0], 1)]);

        var chooser = Open(options);
        CollectableItem? chosenItem = null;
        chooser.ItemSelected += (_, entry, _) => chosenItem = entry.Item;

        var first = chooser.Object.GetInChildren<PutItemPanel>()[0];
        Tap(first);
        Assert.Same(items[0], chosenItem);
        Assert.Contains("5%", Read(first));

        chosenItem = null;
        Press(Key.Enter);
        Assert.Same(items[0], chosenItem);
    }

    [Fact]
    public void The_item_chooser_names_the_unit_that_uses_the_last_item()
    {
        FreshStart.LoadPlayer();
        var bread = ItemStorage.Instance.GetAbstractItem("item_bread", throwIfUnknown: true)!;
        ItemStorage.Instance.AddItem(bread.Id, 1);
        ItemStorage.Instance.UnitReservedItems.AddItem(CreatureType.h_builder, bread, position: 0);

        var chooser = Open(new PutItemMenuOptions { IsItemFromBattleNeeded = item => item == bread });
        Assert.Contains(UnitsManager.GetLocalizedName(new SkinnedCreature(CreatureType.h_builder, 0)), string.Join(' ', Read(chooser)));
    }

    [Theory]
    [InlineData(Corners.CornerType.Bottom, -1)]
    [InlineData(Corners.CornerType.Top, 1)]
    public void A_long_item_chooser_at_the_edge_stays_on_the_screen(Corners.CornerType corner, int side)
    {
        var screen = Canvas.Rect;
        var options = new PutItemMenuOptions { Corner = corner, ArrowPosition = new Vector2(side * (screen.Size.X / 2 - 20), 0) };
        options.SetParts(CarPartsManager.PartsExpectingInConfig);

        var view = Open(options).Object.GetInChildren<ScrollRect>().Single().Viewport;
        Assert.True(screen.Contains(view.ToWorld(Vector2.Zero)) && screen.Contains(view.ToWorld(Vector2.One)));
    }
}
