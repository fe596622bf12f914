namespace Skelmoor.Workbench;

/// <summary>
/// Spends the campaign player's earnings on the first item of a wish list, and saves up if that is too expensive. So the player's progress
/// at each mission only depends on the prices.
/// </summary>
sealed class Shopper(CampaignHistory history)
{
    /// <param name="Buy">returns false if something is missing that can't be bought right now</param>
    sealed record PlannedPurchase(string Name, QuestReward Price, Func<bool> Buy);

    static readonly ItemStorage items = ItemStorage.Instance;

    static SellerManager Seller => SellerManager.Instance;
    static IEnumerable<CreatureType> AllUnits => UnitsManager.Instance.HumanUnits.Select(it => it.UnitId);

    /// <summary>What the player saves coins for, with its price; null if there is nothing left to buy.</summary>
    public string? SavingGoal { get; private set; }

    public Supplies Supplies { get; } = new();

    /// <summary>Buys wishes until the next one is too expensive. Coins and prem are saved separately.</summary>
    public void Spend()
    {
        SavingGoal = null;

        bool savesPrem = false;
        while (BuyNext()) { }

        Supplies.RecordBattle();

        // returns false if nothing can be bought
        bool BuyNext()
        {
            foreach (var purchase in PlannedPurchases)
            {
                bool isInPrem = purchase.Price.CurrencyType == InGameCurrencies.Prem;
                bool isSaving = isInPrem ? savesPrem : SavingGoal != null;
                if (isSaving)
                    continue;

                if (MoneyManager.Instance.CanPayCost(purchase.Price))
                {
                    if (purchase.Buy())
                        return true;
                }
                else if (isInPrem)
                    savesPrem = true;
                else
                    SavingGoal = $"{purchase.Name} {purchase.Price.CurrencyAmount}";
            }

            return false;
        }
    }

    /// <summary>Everything that the player's rank and bus allow, the most wanted first.</summary>
    IEnumerable<PlannedPurchase> PlannedPurchases
    {
        get
        {
            var levels = PlanLevels(DeckPreferences.Favourites).ToList();
            int levelPrice = levels.Count == 0 ? 0 : levels[0].Price.CurrencyAmount;
            return
            [
                .. PlanCards(DeckPreferences.FirstPeople),
                // other cards only if they cost no more than the next level
                .. PlanCards(AllUnits).Where(it => it.Price.CurrencyAmount <= levelPrice),
                .. IsBusLevelDue ? PlanBusLevels() : [],
                .. levels,
                .. PlanBusLevels(),
                .. PlanPowers(DeckPreferences.Favourites),
                .. PlanCards(DeckPreferences.All),
                .. PlanCards(AllUnits),
                .. PlanLevels(AllUnits.Where(UnitsManager.Instance.IsUnitOwned)),
            ];
        }
    }

    static IEnumerable<PlannedPurchase> PlanCards(IEnumerable<CreatureType> wanted) => wanted
        .Where(it => UnitsManager.Instance.CanGetLockedUnitByInGameCurrency(UnitsManager.GetTemplate(it)))
        .Select(it => new PlannedPurchase($"{it}", UnitsManager.Instance.GetCost(it), () => Hire(it)));

    static bool Hire(CreatureType unit)
    {
        var cost = UnitsManager.Instance.GetCost(unit);
        return UnitsManager.Instance.SetUnitOwned(unit, () => MoneyManager.Instance.RemoveCurrency(cost, $"{unit}"));
    }

    /// <summary>Whether the bus is less than two levels ahead of the deck's weakest card. No unit can outgrow the bus.</summary>
    static bool IsBusLevelDue => DeckPreferences.Favourites.Min(UnitsManager.GetPersonOrItemLevel) >= BusManager.Instance.Level - 1;

    static IEnumerable<PlannedPurchase> PlanBusLevels()
    {
        var bus = BusManager.Instance;
        if (!bus.MaxLevelReached && bus.UpgradeAvailableByRank)
            yield return new PlannedPurchase($"bus^{bus.Level + 1}", bus.UpgradeCost, () => UpgradeBus());
    }

    static bool UpgradeBus()
    {
        BusManager.Instance.Upgrade();
        return true;
    }

    /// <summary>The next level of each card, the weakest first.</summary>
    IEnumerable<PlannedPurchase> PlanLevels(IEnumerable<CreatureType> cards) => cards
        .Where(it => UnitsManager.GetPersonOrItemLevel(it) < BusManager.Instance.Level && !IsGolden(it))
        .OrderBy(UnitsManager.GetPersonOrItemLevel)
        .Select(PlanNextLevel);

    PlannedPurchase PlanNextLevel(CreatureType card)
    {
        int level = UnitsManager.GetPersonOrItemLevel(card) + 1;
        return new PlannedPurchase($"{card}^{level}", GetLevelPrice(card), () => TryLevelUp(card));
    }

    /// <summary>The powers of people at the highest level.</summary>
    static IEnumerable<PlannedPurchase> PlanPowers(IEnumerable<CreatureType> people) => people
        .Where(it => SpecialPowerManager.Instance.IsSpecialPowerAvailable(it)
            && !SpecialPowerManager.Instance.IsSpecialPowerBought(it)
            && UnitsManager.GetPersonOrItemLevel(it) == WebConfigParams.Instance.MaxBusLevel)
        .Select(it => new PlannedPurchase($"the power of {it}", SpecialPowerManager.SpecialPowerCost, () => BuyPower(it)));

    static bool BuyPower(CreatureType person)
    {
        MoneyManager.Instance.RemoveCurrency(SpecialPowerManager.SpecialPowerCost, $"{person}");
        SpecialPowerManager.Instance.SetSpecialPowerOpen(person, isOpened: true);
        return true;
    }

    static bool IsGolden(CreatureType unit) =>
        UnitsManager.GetTemplate(unit).UpgradeCategory == CreatureTemplate.CreatureUpgradeCategory.Golden;

    static QuestReward GetLevelPrice(CreatureType unit) => UnitsManager.IsHumanItem(unit)
        ? BattleItemUpgradeManager.Instance.GetUpgradeCost(unit)
        : UnitUpgradeManager.Instance.GetUpgradeCost(unit);

    bool TryLevelUp(CreatureType unit)
    {
        if (UnitsManager.IsHumanItem(unit))
        {
            BattleItemUpgradeManager.Instance.Upgrade(unit);
            return true;
        }

        while (!UnitUpgradeManager.HasItemsForLevelUp(unit, items) && TryBuyDeal(unit)) { }

        if (!UnitUpgradeManager.Instance.HasResourcesForPersonUpgrade(unit))
        {
            Supplies.RecordMissing(GetMissingStats(unit));
            return false;
        }

        for (int slot = 0; slot < UnitUpgradeManager.UpgradeSlotCount; slot++)
            items.UnitReservedItems.AddItem(unit, GetBestItem(unit, slot), slot);

        if (!UnitUpgradeManager.Instance.Upgrade(unit, items.UnitReservedItems))
            return false;

        history.RecordLevel(unit);
        return true;
    }

    /// <summary>Buys the cheapest deal with an item that the unit lacks, if the player can still pay for the level.</summary>
    static bool TryBuyDeal(CreatureType unit)
    {
        if (!Seller.IsSellerUnlocked)
            return false;

        int spareCoins = MoneyManager.Instance.Coins - UnitUpgradeManager.Instance.GetUpgradeCost(unit).CurrencyAmount;
        var missingStats = GetMissingStats(unit);
        var deals = Enumerable.Range(0, Seller.SlotCount)
            .Where(slot => !Seller.IsSellsLimitReached(slot) && GetPrice(slot) <= spareCoins && HasMissingItem(slot));
        foreach (int slot in deals.OrderBy(GetPrice))
        {
            if (BuyDeal(slot))
                return true;
        }

        return false;

        static int GetPrice(int slot) => Seller.GetSellToPlayerPrice(slot).Currencies[InGameCurrencies.Coins];

        bool HasMissingItem(int slot) =>
            Seller.GetSellSlotInfo(slot).Items.Keys.Any(item => missingStats.Contains(item.GetPrimaryStat()));
    }

    static List<UnitUpgradeManager.UpgradeType> GetMissingStats(CreatureType unit)
    {
        var wanted = Enumerable.Range(0, UnitUpgradeManager.UpgradeSlotCount).Select(slot => GetStat(unit, slot));
        return [.. wanted.Where(stat => items.AvailableInventory.TrueForAll(it => it.Item.GetValue(stat) == 0))];
    }

    /// <summary>Buys the seller's deal in this slot if the player can pay for it.</summary>
    public static bool BuyDeal(int slot)
    {
        bool isPaid = ProductsManager.Instance.RequestPayment(Seller.GetDeal(slot));
        if (isPaid)
            Seller.RegisterDealBought(slot);

        return isPaid;
    }

    static UnitUpgradeManager.UpgradeType GetStat(CreatureType unit, int slot) =>
        UnitUpgradeManager.GetUpgradeTypeForSlot(slot, UnitsManager.GetTemplate(unit));

    static CollectableItem GetBestItem(CreatureType unit, int slot)
    {
        var stat = GetStat(unit, slot);
        var fitting = items.AvailableInventory.Select(it => it.Item).Where(it => it.GetValue(stat) != 0);
        return fitting.MaxBy(it => it.GetValue(stat))!;
    }
}
