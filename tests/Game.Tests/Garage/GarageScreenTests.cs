namespace Skelmoor.Tests;

public sealed class GarageScreenTests : OnMapTest
{
    static BusManager Bus => BusManager.Instance;
    static CarPartsManager Parts => CarPartsManager.Instance;

    BusUpgradeMenu Open()
    {
        Tap(MapController.Instance.Buttons.BusUpgradeButton);
        var garage = WaitFor<BusUpgradeMenu>();
        Hand.Wait(60);
        return garage;
    }

    static BusSlotButton GetSlot(BusUpgradeMenu garage, string id) => garage.SlotButtons.Single(it => it.SlotID == id);

    static bool ShowsText(Component container, string text) =>
        container.Object.GetInChildren<TextV2>().Any(it => it.IsActiveInScene && it.Text == text);

    void Choose(BusSlotButton slot, Func<PutItemPanel.CollectableItemsWrapper, bool> wanted)
    {
        Tap(slot);
        Tap(WaitFor<PutItemMenu>().Object.GetInChildren<PutItemPanel>().First(it => wanted(it.ItemObject)));
        WaitFor<BusUpgradeMenu>();
    }

    [Fact]
    public void The_second_bus_level_needs_the_second_rank_costs_its_price_and_unlocks_a_slot()
    {
        Give("Coins 100");

        var garage = Open();
        int coins = Wallet.Coins;
        int price = Bus.UpgradeCost.CurrencyAmount;
        int health = Bus.Durability;
        Tap(garage, $"{price}");
        Assert.Equal((1, coins), (Bus.Level, Wallet.Coins));
        Assert.True(ShowsText(garage, $"{health}"));
        Assert.False(GetSlot(garage, "Step1").IsActiveInScene);

        Seconds(0.5f);
        while (RankStorage.Instance.PlayerLevel < 2)
            Give("xp 10");

        Tap(garage, $"{price}");
        Assert.Equal((2, coins - price), (Bus.Level, Wallet.Coins));
        Assert.True(Bus.Durability > health && ShowsText(garage, $"{Bus.Durability}"));
        Assert.True(GetSlot(garage, "Step1").IsActiveInScene);
    }

    [Fact]
    public void Two_quick_presses_buy_one_level_and_none_if_the_price_has_just_been_uncovered()
    {
        ReachRank(10);
        Give("Coins 5000");

        var garage = Open();
        var priceButton = garage.Object.GetInChildren<GreenButton>().Single(it => it.CostNameplate != null);

        int PressTwiceAndCountLevels(Action press, int framesBetween, int stepsPerFrame = 1)
        {
            int before = Bus.Level;
            press();
            Frames(framesBetween, stepsPerFrame);
            press();
            Seconds(0.5f);
            return Bus.Level - before;
        }

        // within 0.3 seconds, or 18 frames, a second press is taken for a double click
        Assert.Equal(1, PressTwiceAndCountLevels(() => Tap(priceButton), framesBetween: 8));
        Assert.Equal(1, PressTwiceAndCountLevels(() => Tap(priceButton), framesBetween: 14));
        Assert.Equal(2, PressTwiceAndCountLevels(() => Tap(priceButton), framesBetween: 30));
        // also on a slow machine, with ten frames per second
        Assert.Equal(2, PressTwiceAndCountLevels(() => Tap(priceButton), framesBetween: 5, stepsPerFrame: 6));

        EventSystem.Select(priceButton.Object);
        Assert.Equal(1, PressTwiceAndCountLevels(() => Press(Key.Enter), framesBetween: 8));
        Assert.Equal(2, PressTwiceAndCountLevels(() => Press(Key.Enter), framesBetween: 30));

        // disappears with the first press
        var cover = priceButton.Object.AddBlueButton("", TextAnchor.MiddleCenter, 0, 0, 172, 48);
        cover.Clicked = () => cover.Object.Active = false;
        Assert.Equal(0, PressTwiceAndCountLevels(() => Tap(priceButton), 8));
    }

    [Fact]
    public void A_player_who_presses_three_times_per_second_buys_a_level_with_each_press_at_ten_frames_per_second()
    {
        ReachRank(10);
        Give("Coins 50000");
        var garage = Open();
        EventSystem.Select(garage.Object.GetInChildren<GreenButton>().Single(it => it.CostNameplate != null).Object);

        for (int i = 0; i < 9; i++)
        {
            Input.Press(Key.Enter);
            Frames(1, steps: 6);
            Input.Release(Key.Enter);
            Frames(2, steps: 6);
        }

        Assert.Equal(10, Bus.Level);
    }

    /// <summary>A slot that is cut off at the edge of the screen takes no clicks.</summary>
    [Fact]
    public void The_last_slot_of_the_best_bus_is_on_the_screen()
    {
        Bus.Level = BusManager.MaxLevel;
        // with only one kind of plate, the slot wouldn't ask
        Parts.AddOwnedPart(CarPartId.Window1);
        Parts.AddOwnedPart(CarPartId.Window2);
        Tap(Open().SlotButtons[^1]);
        WaitFor<PutItemMenu>();
    }

    [Fact]
    public void A_new_part_marks_its_slot_and_a_tap_on_the_slot_fits_or_removes_it()
    {
        Bus.Level = BusManager.MaxLevel;

        var plate = Parts.AddOwnedPart(CarPartId.Window1);
        var garage = Open();
        var slot = Assert.Single(garage.SlotButtons, it => it.HasNewMark);
        Tap(slot);

        // the shield of the plate, and that it may be lost
        string explanation = Texts.Get("shop.productInfo.CarParts.plate");
        Assert.True(ShowsText(slot, "+8") && ShowsText(garage, explanation));
        Assert.DoesNotContain(garage.SlotButtons, it => it.HasNewMark);
        Assert.Contains(garage.Object.GetInChildren<CarPartBase>(), it => it.OwnedPart == plate);

        // a quick second tap would be taken for a double click
        Seconds(0.5f);
        Tap(slot);
        Seconds(0.5f);
        Assert.Equal([plate], Parts.GetFreeParts());
        Assert.False(ShowsText(slot, "+8") || ShowsText(garage, explanation));
        Assert.DoesNotContain(garage.Object.GetInChildren<CarPartBase>(), it => it.OwnedPart == plate);
    }

    [Fact]
    public void A_drag_beside_the_open_chooser_only_closes_it()
    {
        Bus.Level = BusManager.MaxLevel;
        var plate = Parts.AddOwnedPart(CarPartId.Window1);

        var garage = Open();
        var slots = garage.SlotButtons.Where(it => Bus.Slots[it.SlotID].ButtonType == BusSlotButton.ButtonType.Shield).ToList();
        Tap(slots[0]);
        Seconds(0.5f);
        Tap(slots[2]);
        WaitFor<PutItemMenu>();

        var (start, end) = (GetCenter(slots[1]), GetCenter(slots[0]));
        Hand.Press(start.X, start.Y).MoveBy(end.X - start.X, end.Y - start.Y, frames: 12).Release();
        WaitFor<BusUpgradeMenu>();
        Assert.Same(plate, slots[0].CurrentPart);
    }

    [Fact]
    public void A_flue_leaves_the_destination_of_the_bus_readable()
    {
        Bus.Level = BusManager.MaxLevel;
        Parts.AddOwnedPart(CarPartId.TopPipe2);

        var garage = Open();
        Tap(GetSlot(garage, "TopPipe1"));
        var flue = garage.Object.GetInChildren<CarPartBase>().Single(it => it.Id == CarPartId.TopPipe2).Object;
        var blind = flue.Parent.FindChild("blind-home")!;
        Assert.True(blind.SiblingIndex > flue.SiblingIndex);
    }

    [Fact]
    public void A_mark_at_the_end_of_the_row_is_in_view_when_the_garage_opens()
    {
        // a small window, in which the row has to scroll
        Screen.Fit(1024, 640);
        Seconds(2);

        Bus.Level = BusManager.MaxLevel;
        foreach (var taken in Bus.Slots.Values.Where(it => it.ButtonType == BusSlotButton.ButtonType.Shield).SkipLast(1))
            Parts.EquipPart(Bus.CurrentBus, Parts.AddOwnedPart(CarPartId.Window1), taken.AvailablePositionIDs[0]);

        Parts.AddOwnedPart(CarPartId.Window2);
        var slot = Assert.Single(Open().SlotButtons, it => it.HasNewMark).Object;
        // the mark is at the slot's upper right corner
        Assert.True(slot.GetInParents<ScrollRect>()!.Viewport.Contains(slot.Rect.ToWorld(Vector2.One)));
    }

    [Fact]
    public void Wheels_and_paint_can_be_replaced_and_only_a_change_requests_a_sync()
    {
        Parts.AddOwnedPart(CarPartId.BusWheels3);
        PaintManager.Instance.UnlockPaint(PaintManager.Paint.red, raiseEvent: true);

        var garage = Open();
        Choose(GetSlot(garage, "Wheel1"), it => it.Part == CarPartId.BusWheels1);
        Assert.False(garage.NeedSyncOnHide);

        Choose(GetSlot(garage, "Wheel1"), it => it.Part == CarPartId.BusWheels3);
        Choose(GetSlot(garage, "Paint1"), it => it.Paint == PaintManager.Paint.red);

        var shown = garage.Object.GetInChildren<BusPresenter>().Single();
        Assert.Equal((PaintManager.Paint.red, CarPartId.BusWheels3), (shown.Skin.Paint, shown.Wheels!.OwnedPart.Id));
        Assert.Equal(CarPartId.BusWheels1, Assert.Single(Parts.GetFreeParts()).Id);
        Assert.True(garage.NeedSyncOnHide);
    }

    [Fact]
    public void Coins_are_shown_on_the_roof_of_the_bus_from_500_on()
    {
        Give($"Coins {499 - Wallet.Coins}");

        var roof = Open().Object.GetInChildren<BusRoof_ItemsHolder>().Single();
        Assert.Equal(0, CountCoinPiles());
        Give("Coins 1");
        Assert.Equal(1, CountCoinPiles());

        // a second pile
        roof.SetupForceItems(money: 2000, stamina: 0, items: 0);
        Assert.Equal(2, roof.Items.Count(pile => pile.IsActiveInScene));

        int CountCoinPiles() => roof.Items.Count(pile => pile is { IsActiveInScene: true, Type: BusRoof_ItemsHolder.ItemType.coins });
    }
}
