using System.Globalization;

namespace Skelmoor;

/// <summary>The seller. Each day he has new deals, dearer with every purchase, and coins to buy things with.</summary>
public sealed partial class SellerManager() : CommonReader("seller_")
{
    public const int FreeSlotIndex = 0;
    public const string FeatureKey = "Feature.Seller";

    /// <summary>As many as fill three rows.</summary>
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

    /// <summary>Raised when new deals have been drawn.</summary>
    public event Action ItemsChanged = delegate { };

    /// <summary>Raised when the player has bought a deal or sold something.</summary>
    public event Action TradesChanged = delegate { };

    public int SlotCount { get; private set; }

    /// <summary>What a common box costs in a deal.</summary>
    public QuestReward PackCoinsCost { get; private set; } = new();

    /// <summary>Whether the player has seen the shutter go up on today's deals.</summary>
    public bool DidAnimateNewDeals { get; set; }

    public bool IsSellerUnlocked => !FeaturesLocker.Instance.IsLocked(FeatureKey);
    public bool HasFreeDeal => !IsSellsLimitReached(FreeSlotIndex);

    /// <summary>Whether the seller is worth a red mark on the shop.</summary>
    public bool HasNews => IsSellerUnlocked && (DealsIndicator.IsActive || HasFreeDeal);

    /// <summary>How many things the seller still buys today, if his money lasts.</summary>
    public int PurchasesLeft => Math.Max(0, Limit.CountItemsForBuy - buyCounts.Values.Sum());

    public int MoneyLeft => Math.Max(0, Limit.CoinsForBuy - moneySpentBySellerToday);
    public TimeSpan TimeRemainingUntilItemsRefresh => Today.AddDays(1) - Now;

    /// <summary>Whether the player has anything to spare.</summary>
    public bool HaveTargetsForPlayerSell => PricesOfSpares.Any();

    /// <summary>Whether the seller buys nothing more today. Also true if the player has nothing to spare.</summary>
    public bool AllTargetsToPlayerSellLockedByLimit => PricesOfSpares.All(IsBuyLimitReachedForPrice);

    public bool PlayerCanSellSomething => IsSellerUnlocked && !AllTargetsToPlayerSellLockedByLimit;

    /// <summary>The day whose deals are on the stall.</summary>
    DateTime Today => StoredDate.Begin(ref today, Now).Date;

    static DateTime Now => ConfigAndDateLoader.TrustedDate;
    static SellerLimits.LimitData Limit => SellerLimits.Instance.GetCurrentRankLimit();
    static NewIndicatorsManager.Indicator DealsIndicator => NewIndicatorsManager.Instance.Get(NewIndicatorsManager.KeySellerDeals)!;

    IEnumerable<QuestReward> PricesOfSpares => ItemStorage.Instance.AvailableInventory.Select(it => GetBuyFromPlayerPrice(it.Item))
        .Concat(CarPartsManager.Instance.GetStackFreeParts().Keys.Select(GetBuyFromPlayerPrice));

    /// <summary>Begins to draw new deals when the date changes, and to keep the shop's red mark up to date.</summary>
    public void Init()
    {
        var raise = Shop.Instance.RaiseNotificationUpdated;
        ItemsChanged += raise;
        TradesChanged += raise;
        DealsIndicator.StateChanged += (_, _) => raise();
        FeaturesLocker.Instance.FeatureLockingChanged[FeaturesLocker.FeatureTypes.Seller] += _ => raise();
        ConfigAndDateLoader.Instance.NTPDateChanged += OnDateChanged;
    }

    void OnDateChanged(DateTime now)
    {
        // An open window may lead to one of yesterday's deals.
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

    /// <summary>Draws new deals if a later day has come, and returns whether it has. A clock that is set back brings none.</summary>
    public bool CheckDateForGenerateSlots(DateTime? date = null)
    {
        var day = (date ?? Now).Date;
        if (day <= Today)
            return false;
        GenerateSellSlots(day);
        return true;
    }

    /// <summary>Draws the deals of this day, and forgets what was traded before.</summary>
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

    /// <summary>Returns what a deal brings.</summary>
    public QuestReward GetSellSlotInfo(int slot) => sellSlots[slot].Clone();

    /// <summary>Returns what a deal costs now; nothing for the free one.</summary>
    public QuestReward GetDealPrice(int slot)
    {
        if (slot == FreeSlotIndex)
            return new QuestReward();
        var basePrice = QuestRewardCalcPrice.CalcPrice(sellSlots[slot]);
        return Stepped(basePrice, sellCounts[slot], sellPercentStep, +1);
    }

    /// <summary>Returns a deal at its present price, as the shop sells it. After a sale call <see cref="RegisterDealBought"/>.</summary>
    public Product GetDeal(int slot) => new(
        new ProductId(ProductId.ProductCategory.Deals, slot.ToString(CultureInfo.InvariantCulture)),
        ProductCost.InGame(GetDealPrice(slot)), GetSellSlotInfo(slot));

    public bool IsSellsLimitReached(int slot) => sellCounts[slot] >= Limit.CountItemsForSell;

    /// <summary>Counts a deal as bought, and puts its price into the seller's till.</summary>
    public void RegisterDealBought(int slot)
    {
        moneySpentBySellerToday -= GetDealPrice(slot).Currencies.GetValueOrDefault(InGameCurrencies.Coins);
        sellCounts[slot]++;
        Log.Guard(TradesChanged);
    }

    /// <summary>Whether a deal that can still be had brings what the caller looks for.</summary>
    public bool HasRewardToSell(Func<CollectableItem, bool>? isItemNeeded, Func<QuestReward, bool>? isRewardSuitable) =>
        FindDeal(isItemNeeded, isRewardSuitable) != null;

    /// <summary>Returns the slot of the first deal that can still be had and suits the caller; null if there is none.</summary>
    public int? FindDeal(Func<CollectableItem, bool>? isItemNeeded, Func<QuestReward, bool>? isRewardSuitable)
    {
        foreach (var (slot, deal) in sellSlots.Index())
        {
            if (IsSellsLimitReached(slot))
                continue;
            if (isRewardSuitable?.Invoke(deal) == true || (isItemNeeded != null && deal.Items.Keys.Any(isItemNeeded)))
                return slot;
        }
        return null;
    }

    /// <summary>Returns what the seller pays for one more of these.</summary>
    public QuestReward GetBuyFromPlayerPrice(CollectableItem item) => GetBuyFromPlayerPrice(item.Id, item.BuyPrice);

    /// <inheritdoc cref="GetBuyFromPlayerPrice(CollectableItem)"/>
    public QuestReward GetBuyFromPlayerPrice(CarPartId part) => GetBuyFromPlayerPrice(part.ToString(), BasePriceOf(part));

    QuestReward GetBuyFromPlayerPrice(string name, QuestReward basePrice) =>
        Stepped(basePrice, buyCounts.GetValueOrDefault(name), buyPercentStep, -1);

    /// <summary>Whether the seller can't buy anything more today, or not at this price.</summary>
    public bool IsBuyLimitReachedForPrice(QuestReward price) =>
        PurchasesLeft == 0 || MoneyLeft < price.CurrencyAmount;

    /// <summary>Counts a thing as sold. The caller has taken it from the player, and paid him.</summary>
    /// <param name="name">of the item or part; the seller pays less for the next one</param>
    public void RegisterItemSoldToSeller(string name, QuestReward price)
    {
        buyCounts[name] = buyCounts.GetValueOrDefault(name) + 1;
        moneySpentBySellerToday += price.CurrencyAmount;
        Log.Guard(TradesChanged);
    }

    static QuestReward BasePriceOf(CarPartId part) => CarPartsManager.Instance.GetCarPartInfo(part, error: true)!.BuyPrice;

    /// <summary>Returns the price after this many trades. Steps are rounded up, and the seller pays at least 1.</summary>
    /// <param name="direction">+1 if the price rises, -1 if it falls</param>
    static QuestReward Stepped(QuestReward price, int steps, int percent, int direction)
    {
        int amount = price.CurrencyAmount;
        for (int i = 0; i < steps; i++)
            amount += direction * (int)MathF.Ceiling(percent / 100f * amount);
        return QuestRewardFactory.FromCurrency(price.CurrencyType, direction < 0 ? Math.Max(1, amount) : amount);
    }
}
