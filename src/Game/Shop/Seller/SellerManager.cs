using System.Globalization;

namespace Skelmoor;

/// <summary>The seller. Each day he has new deals, dearer with every purchase, and coins to buy things with.</summary>
public sealed partial class SellerManager() : CommonReader("seller_")
{
    public const int FreeSlotIndex = 0;
    public const string FeatureKey = "Feature.Seller";

    /// <summary>Three rows of the stall.</summary>
    const int MostSlots = 9;

    readonly PossibleRewards possibleRewards = new("seller_drop2", new SimpleRewardGenerator(), TextKinds.Deal);

    /// <summary>What the player has sold today, by the name of the item or part.</summary>
    readonly SortedDictionary<string, int> buyCounts = new(StringComparer.Ordinal);
    QuestReward[] sellSlots = [];
    int[] sellCounts = [];
    DateTime today;
    int buyPercentStep, sellPercentStep;

    /// <summary>What the seller has paid today minus what he took; below 0 if he took more.</summary>
    int moneySpentBySellerToday;

    public static SellerManager Instance { get; } = new();

    /// <summary>The deals were drawn anew.</summary>
    public event Action ItemsChanged = delegate { };

    public event Action TradesChanged = delegate { };

    public int SlotCount { get; private set; }

    /// <summary>What a common box costs in a deal.</summary>
    public QuestReward PackCoinsCost { get; private set; } = new();

    /// <summary>The shutter has gone up on today's deals.</summary>
    public bool DidAnimateNewDeals { get; set; }

    public bool IsSellerUnlocked => !FeaturesLocker.Instance.IsLocked(FeatureKey);
    public bool HasFreeDeal => !IsSellsLimitReached(FreeSlotIndex);

    /// <summary>Reason enough for a red mark on the shop.</summary>
    public bool HasNews => IsSellerUnlocked && (DealsIndicator.IsActive || HasFreeDeal);

    /// <summary>So many things he still buys today, if his money lasts.</summary>
    public int PurchasesLeft => Math.Max(0, Limit.CountItemsForBuy - buyCounts.Values.Sum());

    public int MoneyLeft => Math.Max(0, Limit.CoinsForBuy - moneySpentBySellerToday);
    public TimeSpan TimeRemainingUntilItemsRefresh => Today.AddDays(1) - Now;

    public bool HaveTargetsForPlayerSell => PricesOfSpares.Any();
    public bool AllTargetsToPlayerSellLockedByLimit => PricesOfSpares.All(IsBuyLimitReachedForPrice);
    public bool PlayerCanSellSomething => IsSellerUnlocked && !AllTargetsToPlayerSellLockedByLimit;

    /// <summary>The day whose deals are on the stall.</summary>
    DateTime Today => StoredDate.Begin(ref today, Now).Date;

    static DateTime Now => ConfigAndDateLoader.TrustedDate;
    static SellerLimits.LimitData Limit => SellerLimits.Instance.GetCurrentRankLimit();
    static NewIndicatorsManager.Indicator DealsIndicator => NewIndicatorsManager.Instance.Get(NewIndicatorsManager.KeySellerDeals)!;

    IEnumerable<QuestReward> PricesOfSpares => ItemStorage.Instance.AvailableInventory.Select(it => GetBuyFromPlayerPrice(it.Item))
        .Concat(CarPartsManager.Instance.GetStackFreeParts().Keys.Select(GetBuyFromPlayerPrice));

    /// <summary>Once at the start.</summary>
    public void Init()
    {
        var raise = Shop.Instance.RaiseNotificationUpdated;
        ItemsChanged += raise;
        TradesChanged += raise;
        DealsIndicator.StateChanged += (_, _) => raise();
        FeaturesLocker.Instance.FeatureLockingChanged[FeaturesLocker.FeatureTypes.Seller] += _ => raise();
        ConfigAndDateLoader.Instance.NTPDateChanged += OnDateChanged;
    }

    /// <summary>New deals are news for the map. Under an open window they wait, for it may lead to one of yesterday's.</summary>
    void OnDateChanged(DateTime now)
    {
        if (MenuManager.Instance is { AllMenusAreClosedAndNotBusy: true })
            CheckDateForGenerateSlots(now);
    }

    public override bool LoadItems(ConfigValues dict)
    {
        possibleRewards.LoadItems(dict);
        var values = dict.Family(ItemPrefix);
        buyPercentStep = values.Whole("buyPercentStep", min: 0, max: 100);
        sellPercentStep = values.Whole("sellPercentStep", min: 0, max: 100);
        PackCoinsCost = QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, values.Whole("militaryKit", min: 1));
        SlotCount = values.Whole("slotCount", min: 1, max: MostSlots);
        return true;
    }

    public override void ClearLoadedItems() => possibleRewards.ClearLoadedItems();

    /// <summary>
    /// Draws new deals if a later day has come. A clock that is set back brings none, and today's then last until tomorrow.
    /// </summary>
    public bool CheckDateForGenerateSlots(DateTime? date = null)
    {
        var day = (date ?? Now).Date;
        if (day <= Today)
            return false;
        GenerateSellSlots(day);
        return true;
    }

    public void GenerateSellSlots(DateTime day)
    {
        const DropManager.RandomSeed seed = DropManager.RandomSeed.Common;
        today = day;
        sellSlots = [.. PossibleRewards.Resolve(possibleRewards.GenerateList(SlotCount, seed), seed, excludeItems: true)];
        sellCounts = new int[SlotCount];
        buyCounts.Clear();
        moneySpentBySellerToday = 0;
        DidAnimateNewDeals = false;
        NewIndicatorsManager.Instance.Activate(NewIndicatorsManager.KeySellerDeals);
        Log.Guard(ItemsChanged);
    }

    public QuestReward GetSellSlotInfo(int slot) => sellSlots[slot].Clone();

    /// <summary>Empty for the free one.</summary>
    public QuestReward GetDealPrice(int slot) =>
        slot == FreeSlotIndex ? new() : Stepped(QuestRewardCalcPrice.CalcPrice(sellSlots[slot]), sellCounts[slot], sellPercentStep, +1);

    /// <summary>A deal at its present price, as the shop sells it. After a sale call <see cref="RegisterDealBought"/>.</summary>
    public Product GetDeal(int slot) => new(
        new ProductId(ProductId.ProductCategory.Deals, slot.ToString(CultureInfo.InvariantCulture)),
        ProductCost.InGame(GetDealPrice(slot)), GetSellSlotInfo(slot));

    public bool IsSellsLimitReached(int slot) => sellCounts[slot] >= Limit.CountItemsForSell;

    /// <summary>What was paid for it goes into the seller's till.</summary>
    public void RegisterDealBought(int slot)
    {
        moneySpentBySellerToday -= GetDealPrice(slot).Currencies.GetValueOrDefault(InGameCurrencies.Coins);
        sellCounts[slot]++;
        Log.Guard(TradesChanged);
    }

    /// <summary>Whether a deal that can still be had brings what the caller looks for.</summary>
    public bool HasRewardToSell(Func<CollectableItem, bool>? isItemNeeded, Func<QuestReward, bool>? isRewardSuitable) =>
        FindDeal(isItemNeeded, isRewardSuitable) != null;

    /// <returns>the slot of the first such deal; none if there is none today</returns>
    public int? FindDeal(Func<CollectableItem, bool>? isItemNeeded, Func<QuestReward, bool>? isRewardSuitable)
    {
        foreach (var (slot, deal) in sellSlots.Index())
        {
            if (!IsSellsLimitReached(slot)
                && (isRewardSuitable?.Invoke(deal) == true || (isItemNeeded != null && deal.Items.Keys.Any(isItemNeeded))))
                return slot;
        }
        return null;
    }

    /// <summary>What the seller pays for one more.</summary>
    public QuestReward GetBuyFromPlayerPrice(CollectableItem item) => GetBuyFromPlayerPrice(item.Id, item.BuyPrice);

    /// <inheritdoc cref="GetBuyFromPlayerPrice(CollectableItem)"/>
    public QuestReward GetBuyFromPlayerPrice(CarPartId part) => GetBuyFromPlayerPrice(part.ToString(), BasePriceOf(part));

    QuestReward GetBuyFromPlayerPrice(string name, QuestReward basePrice) =>
        Stepped(basePrice, buyCounts.GetValueOrDefault(name), buyPercentStep, -1);

    public bool IsBuyLimitReachedForPrice(QuestReward price) =>
        PurchasesLeft == 0 || MoneyLeft < price.CurrencyAmount;

    public void RegisterItemSoldToSeller(string name, QuestReward price)
    {
        buyCounts[name] = buyCounts.GetValueOrDefault(name) + 1;
        moneySpentBySellerToday += price.CurrencyAmount;
        Log.Guard(TradesChanged);
    }

    static QuestReward BasePriceOf(CarPartId part) => CarPartsManager.Instance.GetCarPartInfo(part, error: true)!.BuyPrice;

    /// <summary>Every step is rounded up, in the seller's favour. But he takes nothing for nothing.</summary>
    static QuestReward Stepped(QuestReward price, int steps, int percent, int direction)
    {
        int amount = price.CurrencyAmount;
        for (int i = 0; i < steps; i++)
            amount += direction * (int)MathF.Ceiling(percent / 100f * amount);
        return QuestRewardFactory.FromCurrency(price.CurrencyType, direction < 0 ? Math.Max(1, amount) : amount);
    }
}
