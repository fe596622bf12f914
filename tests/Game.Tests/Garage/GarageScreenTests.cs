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

    static BusSlotButton SlotOf(BusUpgradeMenu garage, string id) => garage.SlotButtons.Single(it => it.SlotID == id);

    static bool Shows(Component place, string text) => place.Object.GetInChildren<TextV2>().Any(it => it.Running && it.Text == text);

    void Choose(BusSlotButton slot, Func<PutItemPanel.CollectableItemsWrapper, bool> wanted)
    {
        Tap(slot);
        Tap(WaitFor<PutItemMenu>().Object.GetInChildren<PutItemPanel>().First(it => wanted(it.ItemObject)));
        WaitFor<BusUpgradeMenu>();
    }

    [Fact]
    public void The_second_bus_level_needs_the_second_rank_costs_its_price_and_opens_a_slot()
    {
        Give("Coins 100");
        var garage = Open();
        int coins = Wallet.Coins;
        int price = Bus.UpgradeCost.CurrencyAmount;
        int health = Bus.Durability;
        Tap(garage, $"{price}");
        Assert.Equal((1, coins), (Bus.Level, Wallet.Coins));
        Assert.True(Shows(garage, $"{health}"));
        Assert.False(SlotOf(garage, "Step1").Running);

        Seconds(0.5f);
        while (RankStorage.Instance.PlayerLevel < 2)
            Give("xp 10");
        Tap(garage, $"{price}");
        Assert.Equal((2, coins - price), (Bus.Level, Wallet.Coins));
        Assert.True(Bus.Durability > health && Shows(garage, $"{Bus.Durability}"));
        Assert.True(SlotOf(garage, "Step1").Running);
    }

    [Fact]
    public void Two_quick_presses_buy_one_level_and_none_if_the_price_has_just_been_uncovered()
    {
        ReachRank(10);
        Give("Coins 5000");
        var garage = Open();
        var price = garage.Object.GetInChildren<GreenButton>().Single(static it => it.CostNameplate != null);

        int CountLevels(Action press, int framesBetween)
        {
            int before = Bus.Level;
            press();
            Frames(framesBetween);
            press();
            Seconds(0.5f);
            return Bus.Level - before;
        }

        Assert.Equal((1, 1, 2), (CountLevels(() => Tap(price), 8), CountLevels(() => Tap(price), 14), CountLevels(() => Tap(price), 30)));
        EventSystem.Select(price.Object);
        Assert.Equal(1, CountLevels(static () => Press(Key.Enter), 8));
        var cover = price.Object.AddBlueButton("", TextAnchor.MiddleCenter, 0, 0, 172, 48);
        cover.Clicked = () => cover.Object.Active = false;
        Assert.Equal(0, CountLevels(() => Tap(price), 8));
    }

    [Fact]
    public void A_new_part_marks_its_slot_and_a_tap_there_fits_or_removes_it()
    {
        Bus.Level = BusManager.MaxLevel;
        var shutter = Parts.AddOwnedPart(CarPartId.Window1);
        var garage = Open();
        var slot = Assert.Single(garage.SlotButtons, static it => it.HasNewMark);
        Tap(slot);
        Assert.True(Shows(slot, "+8"));
        Assert.DoesNotContain(garage.SlotButtons, static it => it.HasNewMark);
        Assert.Contains(garage.Object.GetInChildren<CarPartBase>(), it => it.OwnedPart == shutter);

        Tap(slot);
        Assert.Equal([shutter], Parts.GetFreeParts());
        Assert.DoesNotContain(garage.Object.GetInChildren<CarPartBase>(), it => it.OwnedPart == shutter);
    }

    [Fact]
    public void Wheels_and_paint_can_be_replaced_and_only_a_change_asks_for_a_sync()
    {
        Parts.AddOwnedPart(CarPartId.BusWheels3);
        PaintManager.Instance.UnlockPaint(PaintManager.Paint.red, raiseEvent: true);
        var garage = Open();
        Choose(SlotOf(garage, "Wheel1"), static it => it.Part == CarPartId.BusWheels1);
        Assert.False(garage.NeedSyncOnHide);

        Choose(SlotOf(garage, "Wheel1"), static it => it.Part == CarPartId.BusWheels3);
        Choose(SlotOf(garage, "Paint1"), static it => it.Paint == PaintManager.Paint.red);
        var shown = garage.Object.GetInChildren<BusPresenter>().Single();
        Assert.Equal((PaintManager.Paint.red, CarPartId.BusWheels3), (shown.Skin.Paint, shown.Wheels!.OwnedPart.Id));
        Assert.Equal(CarPartId.BusWheels1, Assert.Single(Parts.GetFreeParts()).Id);
        Assert.True(garage.NeedSyncOnHide);
    }

    [Fact]
    public void Coins_lie_on_the_roof_of_the_bus_from_500_on()
    {
        Give($"Coins {499 - Wallet.Coins}");
        var load = Open().Object.GetInChildren<BusRoof_ItemsHolder>().Single();
        Assert.Equal(0, CoinPiles());
        Give("Coins 1");
        Assert.Equal(1, CoinPiles());
        load.SetupForceItems(money: 2000, stamina: 0, items: 0);
        Assert.Equal(2, load.Items.Count(static pile => pile.Running));

        int CoinPiles() => load.Items.Count(static pile => pile is { Running: true, Type: BusRoof_ItemsHolder.ItemType.coins });
    }
}
