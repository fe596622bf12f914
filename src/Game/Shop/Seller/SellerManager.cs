using System.Globalization;

namespace Skelmoor;

/// <summary>The seller. Each day he has new deals, which cost more after each purchase, and coins to buy items and parts.</summary>
public sealed partial class SellerManager() : CommonReader("seller_")
{
    /// <summary>The slot of the deal that costs nothing.</summary>
    public const int FreeSlotIndex = 0;

    public const string FeatureKey = "Feature.Seller";

    /// <summary>The maximum number of deals: three full rows of cards.</summary>
    const int MaxSlots = 9;

    readonly PossibleRewards possibleRewards = new("seller_drop2", new SimpleRewardGenerator(), TextKinds.Deal);

    // In the names of these fields and of the limits, the seller buys and sells, not the player.

    /// <summary>How many of each item and part the player has sold today, by name.</summary>
    readonly SortedDictionary<string, int> buyCounts = new(StringComparer.Ordinal);

    /// <summary>Today's deals.</summary>
    QuestReward[] sellSlots = [];

    /// <summary>How often the player has bought each deal today.</summary>
    int[] sellCounts = [];

    DateTime today;

    /// <summary>How much less the seller pays, and how much more he charges, after each trade of the same kind; in percent.</summary>
    int buyPercentStep, sellPercentStep;

    /// <summary>The coins that the seller has paid today minus those he received; can be negative.</summary>
    int moneySpentBySellerToday;

    public static SellerManager Instance { get; } = new();

    /// <summary>Raised when there are new deals.</summary>
    public event Action ItemsChanged = delegate { };

    /// <summary>Raised when the player has bought a deal or sold something.</summary>
    public event Action TradesChanged = delegate { };

    public int SlotCount { get; private set; }

    /// <summary>The price of a common box in a deal.</summary>
    public QuestReward PackCoinsCost { get; private set; } = new();

    /// <summary>Whether the player has seen the shutter open for today's deals.</summary>
    public bool DidAnimateNewDeals { get; set; }

    public bool IsSellerUnlocked => !FeaturesLocker.Instance.IsLocked(FeatureKey);

    /// <summary>Whether the deal that costs nothing is still available today.</summary>
    public bool HasFreeDeal => !IsSellsLimitReached(FreeSlotIndex);

    /// <summary>Whether the seller causes a red mark on the shop.</summary>
    public bool NeedNotification => IsSellerUnlocked && (DealsIndicator.IsActive || HasFreeDeal);

    /// <summary>How many items and parts the seller still buys today, if he has enough coins.</summary>
    public int PlayerSalesLeft => Math.Max(0, Limit.CountItemsForBuy - buyCounts.Values.Sum());

    /// <summary>The coins that the seller can still spend today.</summary>
    public int MoneyLeft => Math.Max(0, Limit.CoinsForBuy - moneySpentBySellerToday);

    public TimeSpan TimeRemainingUntilItemsRefresh => Now.Date.AddDays(1) - Now;

    /// <summary>The items that the player can sell.</summary>
    public static List<InventoryItem> ItemsForSellToSeller => ItemStorage.Instance.AvailableInventory;

    /// <summary>The car parts that the player can sell, with the number of each.</summary>
    public static OrderedDictionary<CarPartId, int> CarPartsForSellToSeller => CarPartsManager.Instance.GetStackFreeParts();

    /// <summary>Whether the player has anything to sell.</summary>
    public bool HaveTargetsForPlayerSell => PlayerSellPrices.Any();

    /// <summary>Whether the seller buys nothing more today. Also true if the player has nothing to sell.</summary>
    public bool AllTargetsToPlayerSellLockedByLimit => PlayerSellPrices.All(IsBuyLimitReachedForPrice);

    /// <summary>Whether the seller would still buy something today.</summary>
    public bool PlayerCanSellSomething => IsSellerUnlocked && !AllTargetsToPlayerSellLockedByLimit;

    /// <summary>The day of the current deals. Corrected if it is in the future because the clock was set back.</summary>
    DateTime Today => StoredDate.CorrectFutureStart(ref today, Now).Date;

    static DateTime Now => ConfigAndDateLoader.BestKnownDate;
    static SellerLimits.LimitData Limit => SellerLimits.Instance.GetCurrentRankLimit();
    static NewIndicatorsManager.Indicator DealsIndicator => NewIndicatorsManager.Instance.Get(NewIndicatorsManager.KeySellerDeals)!;

    /// <summary>The seller's prices for everything that the player can sell.</summary>
    IEnumerable<QuestReward> PlayerSellPrices
    {
        get
        {
            var itemPrices = ItemsForSellToSeller.Select(it => GetBuyFromPlayerPrice(it.Item));
            var partPrices = CarPartsForSellToSeller.Keys.Select(GetBuyFromPlayerPrice);
            return itemPrices.Concat(partPrices);
        }
    }

    /// <summary>Starts updating the deals when the date changes, and the shop's red mark.</summary>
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
        // An open window may refer to one of yesterday's deals.
        if (MenuManager.Instance is { AllMenusAreClosedAndNotBusy: true })
            CheckDateForGenerateSlots(now);
    }

    public override bool LoadItems(ConfigValues dict)
    {
        possibleRewards.LoadItems(dict);
        var values = dict.WithPrefix(ItemPrefix);
        buyPercentStep = values.GetInt("buyPercentStep", min: 0, max: 100);
        sellPercentStep = values.GetInt("sellPercentStep", min: 0, max: 100);
        // The configuration calls the common box a military kit.
        PackCoinsCost = QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, values.GetInt("militaryKit", min: 1));
        SlotCount = values.GetInt("slotCount", min: 1, max: MaxSlots);
        return true;
    }

    public override void ClearLoadedItems() => possibleRewards.ClearLoadedItems();

    /// <summary>
    /// Picks new deals if the date has advanced, and returns whether it has. If the clock was set back, the deals stay until the next day.
    /// </summary>
    public bool CheckDateForGenerateSlots(DateTime? date = null)
    {
        var day = (date ?? Now).Date;
        if (day <= Today)
            return false;

        GenerateSellSlots(day);
        return true;
    }

    /// <summary>Picks the deals of this day, and resets the trades.</summary>
    public void GenerateSellSlots(DateTime day)
    {
        const DropManager.RandomSeed seed = DropManager.RandomSeed.Common;
        today = day;

        var rows = possibleRewards.GenerateList(SlotCount, seed);
        // Decides the random items and parts in these rows.
        sellSlots = [.. PossibleRewards.Resolve(rows, seed, avoidRepeatedItems: true)];

        sellCounts = new int[SlotCount];
        buyCounts.Clear();
        moneySpentBySellerToday = 0;
        DidAnimateNewDeals = false;

        NewIndicatorsManager.Instance.Activate(NewIndicatorsManager.KeySellerDeals);
        Log.SafeInvoke(ItemsChanged);
    }

    /// <summary>Returns the contents of a deal.</summary>
    public QuestReward GetSellSlotInfo(int slot) => sellSlots[slot].Clone();

    /// <summary>Returns the current price of a deal; empty for the free one.</summary>
    public QuestReward GetSellToPlayerPrice(int slot)
    {
        if (slot == FreeSlotIndex)
            return new QuestReward();

        var basePrice = QuestRewardCalcPrice.CalcPrice(sellSlots[slot]);
        return AdjustPrice(basePrice, sellCounts[slot], sellPercentStep, direction: +1);
    }

    /// <summary>Returns a deal as a product at its current price. After a sale call <see cref="RegisterDealBought"/>.</summary>
    public Product GetDeal(int slot) => new(
        new ProductId(ProductId.ProductCategory.Deals, slot.ToString(CultureInfo.InvariantCulture)),
        ProductCost.FromReward(GetSellToPlayerPrice(slot)), GetSellSlotInfo(slot));

    /// <summary>Returns how often the player can still buy this deal today.</summary>
    public int GetSellsLeft(int slot) => Math.Max(0, Limit.CountItemsForSell - sellCounts[slot]);

    /// <summary>Whether the player can't buy this deal again today.</summary>
    public bool IsSellsLimitReached(int slot) => GetSellsLeft(slot) == 0;

    /// <summary>Counts a deal as bought, and adds its price to the seller's coins.</summary>
    public void RegisterDealBought(int slot)
    {
        // Before the deal is counted, because that raises the price.
        moneySpentBySellerToday -= GetSellToPlayerPrice(slot).Currencies.GetValueOrDefault(InGameCurrencies.Coins);
        sellCounts[slot]++;
        Log.SafeInvoke(TradesChanged);
    }

    /// <summary>Whether an available deal contains what the caller needs.</summary>
    public bool HasRewardToSell(Func<CollectableItem, bool>? isItemNeeded, Func<QuestReward, bool>? isRewardSuitable) =>
        FindDealSlot(isItemNeeded, isRewardSuitable) != null;

    /// <summary>Returns the slot of the first available deal that contains what the caller needs, or null.</summary>
    public int? FindDealSlot(Func<CollectableItem, bool>? isItemNeeded, Func<QuestReward, bool>? isRewardSuitable)
    {
        // An open window may have kept yesterday's deals, but the shop will show today's.
        CheckDateForGenerateSlots();

        foreach (var (slot, deal) in sellSlots.Index())
        {
            if (IsSellsLimitReached(slot))
                continue;

            bool isSuitable = isRewardSuitable != null && isRewardSuitable(deal);
            bool hasNeededItem = isItemNeeded != null && deal.Items.Keys.Any(isItemNeeded);
            if (isSuitable || hasNeededItem)
                return slot;
        }

        return null;
    }

    /// <summary>Returns the seller's price for one more of these.</summary>
    public QuestReward GetBuyFromPlayerPrice(CollectableItem item) => GetBuyFromPlayerPrice(item.Id, item.BuyPrice);

    /// <inheritdoc cref="GetBuyFromPlayerPrice(CollectableItem)"/>
    public QuestReward GetBuyFromPlayerPrice(CarPartId part) => GetBuyFromPlayerPrice(part.ToString(), GetBasePrice(part));

    QuestReward GetBuyFromPlayerPrice(string name, QuestReward basePrice) =>
        AdjustPrice(basePrice, buyCounts.GetValueOrDefault(name), buyPercentStep, direction: -1);

    /// <summary>Whether the seller can't buy anything more today, or not at this price.</summary>
    public bool IsBuyLimitReachedForPrice(QuestReward price) =>
        PlayerSalesLeft == 0 || MoneyLeft < price.CurrencyAmount;

    /// <summary>Counts an item or part as sold. The caller has already taken it from the player and paid him.</summary>
    /// <param name="name">the name of the item or part; the seller pays less for the next one</param>
    public void RegisterItemSoldToSeller(string name, QuestReward price)
    {
        buyCounts[name] = buyCounts.GetValueOrDefault(name) + 1;
        moneySpentBySellerToday += price.CurrencyAmount;
        Log.SafeInvoke(TradesChanged);
    }

    static QuestReward GetBasePrice(CarPartId part) => CarPartsManager.Instance.GetCarPartInfo(part, error: true)!.BuyPrice;

    /// <summary>Returns the price after this many trades. Steps are rounded up; a falling price stops at 1.</summary>
    /// <param name="direction">+1 if the price rises, -1 if it falls</param>
    static QuestReward AdjustPrice(QuestReward price, int steps, int percent, int direction)
    {
        int amount = price.CurrencyAmount;
        for (int i = 0; i < steps; i++)
            amount += direction * (int)MathF.Ceiling(percent / 100f * amount);

        return QuestRewardFactory.FromCurrency(price.CurrencyType, direction < 0 ? Math.Max(1, amount) : amount);
    }
}
