using static Skelmoor.BusManager;

namespace Skelmoor.Tests;

/// <summary>The bus between battles: its levels, its parts and its paints.</summary>
public sealed class GarageTests : PlayerTest
{
    /// <summary>Numbers of positions on the bus.</summary>
    const int LastWindowPosition = 9, PipePosition = 11;

    static BusManager Bus => BusManager.Instance;
    static CarPartsManager Parts => CarPartsManager.Instance;

    static IEnumerable<string> UnlockedSlots => Bus.Slots.Values.Where(slot => slot.IsUnlocked).Select(slot => slot.ID);

    static OwnedPart AddAndFit(CarPartId id, int position)
    {
        var part = Parts.AddOwnedPart(id);
        Parts.EquipPart(CarId.Bus1, part, new CarPartPositionId(position));
        return part;
    }

    [Fact]
    public void A_bus_level_costs_coins_unlocks_slots_and_upgrades_golden_people()
    {
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_guard);
        Assert.Equal(["Paint1", "Wheel1", "Shield1"], UnlockedSlots);

        int cost = Bus.UpgradeCost.CurrencyAmount, health = Bus.Durability;
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, cost + 1000);

        // the second level needs the second rank
        Assert.Throws<InvalidOperationException>(Bus.Upgrade);
        RankStorage.Instance.AddXP(RankStorage.Instance.RequiredXP);

        int expectedHealth = Bus.GetFeatureValue(Feature.Durability, FeatureSource.BusLevel, FeatureLevel.Next);
        Bus.Upgrade();
        Assert.Equal((2, 1000, expectedHealth), (Bus.Level, MoneyManager.Instance.Coins, Bus.Durability));
        Assert.True(Bus.Durability > health);
        Assert.Equal(2, UnitUpgradeManager.Instance.GetRecord(CreatureType.h_guard)!.CurrentRank);
        Assert.False(Bus.UpgradeAvailable);

        SaveAndLoad();
        Assert.Equal(2, Bus.Level);
        Assert.Contains("Step1", UnlockedSlots);
    }

    [Fact]
    public void Parts_stay_where_they_were_fitted_unless_their_slot_is_locked()
    {
        Parts.EquipPartsWithoutPosition(CarId.Bus1, CarPartPositionsStorage.Positions);

        var plate = AddAndFit(CarPartId.Window1, LastWindowPosition);
        var pipe = AddAndFit(CarPartId.Pipe4, PipePosition);
        Parts.AddOwnedPart(CarPartId.Pipe2);
        Assert.Equal((plate.Info!.Shield, pipe.Info!.Durability),
            (Bus.Shield, Bus.GetFeatureValue(Feature.Durability, FeatureSource.PlacedParts, FeatureLevel.Current)));
        // the paint, then each part and its position
        Assert.Equal("[0,81,13,21,9,4,11]", GetBusInfoForPVPServer().ToJsonString());

        // a bus of the first level has no slot for pipes
        SaveAndLoad();
        Parts.TakeOutPartsInLockedSlots();
        Assert.Equal(["BusWheels1 Bus1 13 0", "Window1 Bus1 9 0", "Pipe4 None -1 0", "Pipe2 None -1 0"],
            Parts.GetOwnedParts(_ => true).Select(part => part.SaveToString()));
    }

    [Fact]
    public void Unknown_parts_in_a_save_are_skipped_and_the_others_loaded()
    {
        // part, car, position, and whether it is new
        LoadItem("CarPartsManager.OwnedParts", "Window2 Bus1 9 0;;Kettle None -1 1;Pipe1 None;Pipe1 None -1 1;PipeEnd None -1 1");
        Assert.Equal(["Window2 Bus1 9 0", "Pipe1 None -1 1", "BusWheels1 Bus1 -1 0"],
            Parts.GetOwnedParts(_ => true).Select(part => part.SaveToString()));
        TakeErrorLines("car part");
    }

    /// <summary>At the bus's first level, parts fit only into one window and the wheels.</summary>
    [Theory]
    [InlineData(CarPartId.Window1, false, true)]
    [InlineData(CarPartId.Window1, true, false)]
    [InlineData(CarPartId.Pipe1, false, false)]
    [InlineData(CarPartId.BusWheels1, false, false)]
    [InlineData(CarPartId.BusWheels2, false, true)]
    public void A_new_part_is_marked_if_it_can_be_fitted_now(CarPartId id, bool isWindowTaken, bool isMarked)
    {
        Parts.EquipPartsWithoutPosition(CarId.Bus1, CarPartPositionsStorage.Positions);
        if (isWindowTaken)
            AddAndFit(CarPartId.Window2, LastWindowPosition);

        var part = Parts.AddOwnedPart(id);
        Assert.Equal((isMarked, isMarked), (part.IsNew, Bus.IsRedMarkActive));
    }

    [Fact]
    public void Boxes_and_deals_never_contain_the_wheels_that_every_bus_has()
    {
        var drawnParts = Enumerable.Range(0, 500)
            .Select(_ => Parts.GetRandomDetail(except: [], [ItemType.CommonItem], DropManager.RandomSeed.Common)).ToHashSet();
        Assert.Contains(CarPartId.BusWheels2, drawnParts);
        Assert.DoesNotContain(CarPartId.BusWheels1, drawnParts);
    }

    [Fact]
    public void Random_paints_exclude_those_on_sale_and_run_out()
    {
        var paints = PaintManager.Instance;
        int count = paints.GetRandomPaintsCountReadyToUnlock();
        Assert.Equal((count, 0), (paints.TryReserveToUnlock(99), paints.GetRandomPaintsCountReadyToUnlock()));
        paints.CancelReserve(count);

        var reward = QuestReward.Parse($"RandomPaints {count + 1}");
        reward.Resolve(DropManager.RandomSeed.Common, []);

        // a part replaces the paint that is too many
        Assert.Equal(1, reward.CarParts.Values.Sum());
        reward.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        paints.Current = PaintManager.Paint.gray;

        SaveAndLoad();
        Assert.Equal([PaintManager.Paint.yellow, PaintManager.Paint.deepBlue, PaintManager.Paint.gray, PaintManager.Paint.retroSchool],
            paints.UnlockedPaints);
        Assert.Equal((PaintManager.Paint.gray, true), (paints.Current, Bus.IsRedMarkActive));
        Assert.Throws<InvalidOperationException>(() => paints.Current = PaintManager.Paint.red);
    }
}
