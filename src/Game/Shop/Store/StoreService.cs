using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The game's interface to the store. It knows the products there and their prices, handles payments, and tells the <see
/// cref="ProductsManager"/> what to deliver.
/// </summary>
public sealed class StoreService() : CommonReader("iap_"), ISaveable
{
    const string CountKey = "StoreService.BoughtIAPCount";

    /// <summary>The store's products, in the order of the game's products.</summary>
    readonly List<InApp> inApps = [];

    /// <summary>The store's ids from all rows, until it is known which ones the products use.</summary>
    readonly Dictionary<StoreProductId, StoreSpecificId> unfilteredIds = [];

    /// <summary>The products that the player is paying for.</summary>
    readonly List<StoreProductId> activeRealPayments = [];
    IBlocker? blocker;
    bool isRequestingPrices;

    public static StoreService Instance { get; } = new();

    public event Action<InApp> ProductInfoReceived = delegate { };

    /// <summary>
    /// Raised after a payment. The listener has to deliver the product synchronously, because the game is saved right after.
    /// </summary>
    public event Action<StoreProductId> PurchaseReceived = delegate { };

    /// <summary>The store; null until the configuration has loaded.</summary>
    public IStore? Store { get; private set; }

    public int BoughtIAPCount { get; private set; }
    public bool DidReceiveAnyPrice { get; private set; }

    /// <summary>Connects to the store when the configuration has loaded, and disconnects when the game quits.</summary>
    public void Init()
    {
        Game.Instance.ApplicationQuitting += Dispose;
        ConfigAndDateLoader.Instance.Loaded += () => Connect(new StoreFake());
    }

    internal void Connect(IStore store)
    {
        if (Store != null)
            throw new InvalidOperationException("Store != null");

        Store = store;
        store.ProductInfoReceived += OnProductInfoReceived;
        store.ItemPurchased += OnRealStoreItemPurchased;
        store.PaymentFailed += OnRealStorePaymentFailed;
        store.RestorePurchasesFinished += Unblock;
    }

    internal void Dispose()
    {
        if (Store == null)
            return;

        Store.ProductInfoReceived -= OnProductInfoReceived;
        Store.ItemPurchased -= OnRealStoreItemPurchased;
        Store.PaymentFailed -= OnRealStorePaymentFailed;
        Store.RestorePurchasesFinished -= Unblock;
        Store.Dispose();
        Store = null;
    }

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (_, row) in GetValuesByIncrement(dict, startValue: 1))
        {
            string ios = row.GetString("ios");
            string android = row.GetString("gplay", ios);
            unfilteredIds.Add(new StoreProductId(row.GetString("name")), new StoreSpecificId(Utils.Platform.IsAndroid ? android : ios));
        }

        return true;
    }

    public override void PostLoadItems()
    {
        var costs = ProductsManager.Instance.Products.Select(product => product.Cost.IapProductId);
        foreach (var id in costs.Where(id => !id.IsNone).Distinct())
        {
            if (!unfilteredIds.TryGetValue(id, out var specificId))
                throw new KeyNotFoundException($"Unknown store product \"{id}\": no {ItemPrefix} row has this name.");

            inApps.Add(new InApp(id, specificId));
        }

        unfilteredIds.Clear();
    }

    public override void ClearLoadedItems()
    {
        inApps.Clear();
        unfilteredIds.Clear();
    }

    public InApp? GetInAppById(StoreProductId id) => inApps.Find(it => it.ProductId == id);

    public InApp? GetInAppById(StoreSpecificId id) => inApps.Find(it => it.StoreSpecificId == id);

    public string GetDebugPricesText() => string.Join('\n', inApps);

    /// <summary>Sets the screen that blocks input during a payment. Only the map has one.</summary>
    public void SetBlocker(IBlocker? newBlocker) => blocker = newBlocker;

    public bool CanMakePayments() => Store?.CanMakePayments() ?? false;

    public bool CanRestorePurchases() => Store?.CanRestorePurchases() ?? false;

    public void RequestPrices()
    {
        Log.Info("RequestPrices");

        if (Store == null || isRequestingPrices)
        {
            Log.Info("RequestPrices ignored");
            return;
        }

        isRequestingPrices = true;

        string[] ids = [.. inApps.Select(it => it.StoreSpecificId.StringValue)];
        bool[] areConsumable = [.. inApps.Select(_ => true)];
        Store.RequestPrices(ids, areConsumable);
    }

    public void CancelRequestPrices()
    {
        isRequestingPrices = false;
        Store?.CancelRequestPrices();
    }

    void OnProductInfoReceived(string storeSpecificId, string iso4217, double price)
    {
        isRequestingPrices = false;
        if (GetInAppById(new StoreSpecificId(storeSpecificId)) is not { } inApp)
            return;

        inApp.CurrencyISO4217 = iso4217;
        inApp.Price = price;
        DidReceiveAnyPrice = true;
        Log.SafeInvoke(ProductInfoReceived, inApp);
    }

    public void RequestPayment(StoreProductId id)
    {
        if (!CanMakePayments())
        {
            NativeAlert.Instance.Show(Texts.Get("store.payments.unavailable"));
            return;
        }

        if (GetInAppById(id) is not { } inApp)
            return;

        if (activeRealPayments.Contains(id))
        {
            WarningMessageManager.ShowMessage(Texts.Get("store.inProgress"), showTime: 0.5f);
            Log.Info($"RequestPayment {id}: already buying");
            return;
        }

        blocker?.IsBlocked = true;
        activeRealPayments.Add(id);
        Store!.RequestPayment(inApp.StoreSpecificId.StringValue);
    }

    public void RestorePurchases()
    {
        if (Store == null)
            return;

        blocker?.IsBlocked = true;
        Store.RestorePurchases();
    }

    void Unblock() => blocker?.IsBlocked = false;

    /// <summary>Delivers a paid product, even if the payment was made in an earlier session.</summary>
    void OnRealStoreItemPurchased(string storeSpecificId, string transactionId)
    {
        if (GetInAppById(new StoreSpecificId(storeSpecificId)) is not { } inApp)
        {
            Log.Warning("Unknown IAP storeSpecificProductId: " + storeSpecificId);
            return;
        }

        Log.Info($"StoreService, product '{inApp.ProductId}' purchased by store.");
        PurchaseReceived(inApp.ProductId);
        OnRealStorePaymentFullyFinished(inApp, transactionId, purchased: true);
    }

    void OnRealStorePaymentFailed(string storeSpecificId, string transactionId, IStore.StoreError error)
    {
        Log.Info($"StoreService.OnRealStorePaymentFailed productId={storeSpecificId}, transactionId={transactionId} error:{error}");
        if (GetInAppById(new StoreSpecificId(storeSpecificId)) is { } inApp)
            OnRealStorePaymentFullyFinished(inApp, transactionId, purchased: false);
    }

    void OnRealStorePaymentFullyFinished(InApp inApp, string transactionId, bool purchased)
    {
        // Without a confirmation, the store delivers the product again after a restart.
        if (Game.Instance.IsCrashed)
            return;

        var id = inApp.ProductId;
        bool wasRequested = activeRealPayments.Remove(id);
        Log.Info($"StoreService.OnRealStorePaymentFullyFinished {id} transactionId={transactionId} purchased:{purchased} " +
            $"realPaymentWasRequested:{wasRequested}");

        if (purchased)
        {
            BoughtIAPCount++;
            SaveGameService.Instance.SaveUserData("OnRealStorePaymentFullyFinished, purchased " + id);
            StoreCoolDown.Start();
            // Last, because the store won't deliver the product again after this.
            Store!.FinalizeSuccessfulPayment(inApp.StoreSpecificId.StringValue, transactionId);
        }

        if (wasRequested && activeRealPayments.Count == 0)
            Unblock();
        if (wasRequested)
            SyncManager.Instance.Synchronize(force: false);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(CountKey, BoughtIAPCount);

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => BoughtIAPCount = loaderServer.LoadItem(CountKey, 0);
}
