namespace Skelmoor.Workbench;

/// <summary>
/// Spends what a player earns as most do: on people whom the next missions are balanced for, then on the bus, then on whoever is weakest.
/// He doesn't run ahead of the missions, so what he has left over shows how generous the game is.
/// </summary>
sealed class Shopper
{
    /// <summary>Bought from the seller when one is missing for a level.</summary>
    const int ItemPrice = 150;

    /// <summary>What a day's boxes hold, by rank.</summary>
    static readonly int[] boxCoins = [15, 20, 30, 45, 70, 100, 150, 215, 320, 470, 700, 1025, 1500];

    IReadOnlyList<CreatureType> deck = [];

    /// <summary>How much the seller still sells today.</summary>
    int deals;

    static int Coins => MoneyManager.Instance.Coins;

    IEnumerable<CreatureType> Owned => deck.Where(UnitsManager.Instance.IsUnitOwned);

    public double DeckLevel => Owned.Average(static unit => UnitsManager.GetPersonOrItemLevel(unit));

    public void Prepare(MissionInfo mission)
    {
        var plan = MissionPlan.Of(mission);
        deck = plan.Deck;
        foreach (var unit in deck.Where(UnitsManager.Instance.CanBuyUnitForInGameCurrencyNow))
            UnitsManager.Instance.SetUnitOwned(unit, () => Pay(UnitsManager.Instance.GetCost(unit)));
        while (BusManager.Instance.UpgradeAvailable && BusManager.Instance.Level <= plan.Level)
            BusManager.Instance.Upgrade();
        bool isBuying = true;
        while (isBuying)
            isBuying = WeakestFirst(plan.Level).Any(LevelUp);
    }

    IEnumerable<CreatureType> WeakestFirst(int highest) =>
        Owned.Where(unit => UnitsManager.GetPersonOrItemLevel(unit) <= highest).OrderBy(UnitsManager.GetPersonOrItemLevel);

    /// <summary>Boxes, notices and the tombola bring something every day, and the seller has new things.</summary>
    public void EndDay()
    {
        int rank = RankStorage.Instance.PlayerLevel;
        int coins = boxCoins[Math.Min(rank, boxCoins.Length) - 1] * 3 / 2;
        QuestReward.Parse($"Coins {coins};RandomItems 6").Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        deals = 2 + rank / 2;
    }

    static void Pay(QuestReward cost) => MoneyManager.Instance.RemoveCurrency(cost, "campaign");

    /// <summary>False if he can't.</summary>
    bool LevelUp(CreatureType unit)
    {
        if (UnitsManager.IsHumanItem(unit))
        {
            if (!BattleItemUpgradeManager.Instance.HasResourcesForBattleItemUpgrade(unit))
                return false;
            BattleItemUpgradeManager.Instance.Upgrade(unit);
            return true;
        }
        var slots = ItemStorage.Instance.UnitReservedItems;
        for (int slot = 0; slot < UnitUpgradeManager.UpgradeSlotCount; slot++)
        {
            if (slots.GetItem(unit, slot) == null && FindItem(unit, slot) is { } item)
                slots.AddItem(unit, item, slot);
        }
        return UnitUpgradeManager.Instance.Upgrade(unit, slots);
    }

    /// <summary>The best free one that fits; if there is none, the seller has a plain one.</summary>
    CollectableItem? FindItem(CreatureType unit, int slot)
    {
        var stat = UnitUpgradeManager.GetUpgradeTypeForSlot(slot, UnitsManager.Instance.GetCreature(unit)!);
        var free = ItemStorage.Instance.AvailableInventory.Select(static it => it.Item).Where(item => item.GetValue(stat) > 0);
        if (free.MaxBy(item => item.GetValue(stat)) is { } best)
            return best;
        if (deals == 0 || Coins < ItemPrice)
            return null;
        deals--;
        Pay(QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, ItemPrice));
        var bought = ItemStorage.Instance.GetAbstractItem(stat, ItemStorage.MinItemLevel, throwIfUnknown: true)!;
        ItemStorage.Instance.AddItem(bought.Id, 1);
        return bought;
    }
}
