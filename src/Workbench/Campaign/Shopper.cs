namespace Skelmoor.Workbench;

/// <summary>
/// Spends what the traveller earns, and never thinks far: first whoever fills an empty seat, then the bus, then the weakest card.
/// He stops where a usual player stands; only then does he buy somebody better for a seat, and saves the rest.
/// </summary>
sealed class Shopper(Career career)
{
    /// <summary>Levels that he likes to be ahead of what the missions ask for.</summary>
    const double Lead = 0.7;

    static readonly ItemStorage items = ItemStorage.Instance;

    static SellerManager Seller => SellerManager.Instance;

    /// <param name="last">the farthest mission that he has won</param>
    public void BuyFor(MissionInfo last)
    {
        Buy(DeckWishes.FirstForEachSeat);
        double usual = UsualLevel(last);
        while (BusManager.Instance.UpgradeAvailable && BusManager.Instance.Level < Math.Round(usual) + 1)
            BusManager.Instance.Upgrade();
        while (Lagging().Any(TryRaise)) { }
        if (!Lagging().Any(UnitsManager.IsCollectableHumanPerson))
            Buy(DeckWishes.All);

        IEnumerable<CreatureType> Lagging() => DeckWishes.Favourites
            .Where(unit => UnitsManager.GetPersonOrItemLevel(unit) < Math.Round(usual + Lead)).OrderBy(UnitsManager.GetPersonOrItemLevel);
    }

    static void Buy(IEnumerable<CreatureType> wanted)
    {
        foreach (var unit in wanted.Where(UnitsManager.Instance.CanBuyUnitForInGameCurrencyNow))
        {
            var cost = UnitsManager.Instance.GetCost(unit);
            UnitsManager.Instance.SetUnitOwned(unit, () => MoneyManager.Instance.RemoveCurrency(cost, $"{unit}"));
        }
    }

    /// <summary>Where the people of a usual player stand there, mostly between two levels. It rises faster at first.</summary>
    static double UsualLevel(MissionInfo mission)
    {
        const int mainMissions = 80;
        // the side missions lie beside the fifth and the ninth
        int place = (mission.Id % 100) switch { 11 => 5, 12 => 9, var main => main };
        int number = (mission.SetId - 1) * 10 + place;
        return MissionPlan.LastLevel * Math.Pow(number / (double)mainMissions, 0.72);
    }

    bool TryRaise(CreatureType unit)
    {
        if (UnitsManager.IsHumanItem(unit))
        {
            bool isPossible = BattleItemUpgradeManager.Instance.HasResourcesForBattleItemUpgrade(unit);
            if (isPossible)
                BattleItemUpgradeManager.Instance.Upgrade(unit);
            return isPossible;
        }
        while (!UnitUpgradeManager.HasItemsForLevelUp(unit, items) && TryDeal(unit)) { }
        if (!UnitUpgradeManager.Instance.HasResourcesForPersonUpgrade(unit))
            return false;
        for (int slot = 0; slot < UnitUpgradeManager.UpgradeSlotCount; slot++)
            items.UnitReservedItems.AddItem(unit, BestFor(unit, slot), slot);
        if (!UnitUpgradeManager.Instance.Upgrade(unit, items.UnitReservedItems))
            return false;
        career.NoteLevel(unit);
        return true;
    }

    /// <summary>The cheapest that has an item which he lacks, and only if the level itself can be paid then.</summary>
    static bool TryDeal(CreatureType unit)
    {
        if (!Seller.IsSellerUnlocked || UnitUpgradeManager.Instance.IsMaxLevelReached(unit))
            return false;
        int spare = MoneyManager.Instance.Coins - UnitUpgradeManager.Instance.GetUpgradeCost(unit).CurrencyAmount;
        var lacking = Enumerable.Range(0, UnitUpgradeManager.UpgradeSlotCount).Select(slot => StatOf(unit, slot))
            .Where(static stat => items.AvailableInventory.TrueForAll(it => it.Item.GetValue(stat) == 0)).ToList();
        var deals = Enumerable.Range(0, Seller.SlotCount).Where(slot => !Seller.IsSellsLimitReached(slot) && PriceOf(slot) <= spare
            && Seller.GetSellSlotInfo(slot).Items.Keys.Any(item => lacking.Contains(item.GetPrimaryStat())));
        return deals.OrderBy(PriceOf).Any(BuyDeal);

        static int PriceOf(int slot) => Seller.GetDealPrice(slot).Currencies[InGameCurrencies.Coins];
    }

    public static bool BuyDeal(int slot)
    {
        bool isPaid = ProductsManager.Instance.RequestPayment(Seller.GetDeal(slot));
        if (isPaid)
            Seller.RegisterDealBought(slot);
        return isPaid;
    }

    static UnitUpgradeManager.UpgradeType StatOf(CreatureType unit, int slot) =>
        UnitUpgradeManager.GetUpgradeTypeForSlot(slot, UnitsManager.Instance.GetCreature(unit)!);

    static CollectableItem BestFor(CreatureType unit, int slot)
    {
        var stat = StatOf(unit, slot);
        return items.AvailableInventory.Select(static it => it.Item).Where(item => item.GetValue(stat) != 0)
            .MaxBy(item => item.GetValue(stat))!;
    }
}
