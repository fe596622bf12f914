using Skelmoor.SaveGame;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Provides all timed offers with their configuration, saves and the date.</summary>
public sealed class DiscountsManager : CommonReader, ISaveable
{
    const float SecondsBetweenChecks = 1;

    public static DiscountsManager Instance { get; } = new();

    /// <summary>The trusted date, unless a developer has set a different one for offers.</summary>
    public static DateTime Now
    {
        get
        {
            if (Game.IsProduction)
                return ConfigAndDateLoader.BestKnownDate;

            var settings = Settings.Instance.LocalSave;
            return settings.IsDebugDiscounts ? settings.DebugDiscountsTime : ConfigAndDateLoader.BestKnownDate;
        }
    }

    public DiscountValuePackService ValuePackService { get; } = new();
    public DiscountShopBundleService ShopBundleService { get; } = new();
    public DiscountSkinService SkinService { get; } = new();

    public OrderedDictionary<Discount.ServiceType, BaseDiscountService> Services { get; } = [];

    DiscountsManager() : base("discount_")
    {
        foreach (var service in (BaseDiscountService[])[ValuePackService, ShopBundleService, SkinService])
            Services[service.ServiceType] = service;
    }

    public void Init()
    {
        ProductsManager.Instance.ProductProvided += OnProductProvided;
        RankStorage.Instance.LevelGained += () => ProcessDiscounts(Discount.ProcessReasons.LevelUp);
    }

    /// <summary>Ends and starts the timed offers that are due.</summary>
    public void ProcessDiscounts(Discount.ProcessReasons reason) => ForEach(service => service.Process(reason, Now));

    /// <summary>Calls <see cref="ProcessDiscounts"/> every second while the owner exists.</summary>
    public void BeginCheckingTimers(Component owner) => owner.RunRoutineOnSceneObject(CoCheckTimers());

    IEnumerator<float> CoCheckTimers()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(SecondsBetweenChecks);
            ProcessDiscounts(Discount.ProcessReasons.CheckTimer);
        }
    }

    void OnProductProvided(Product product)
    {
        if (ShopBundleService.Current?.Element.ProductId == product.Id)
            ProcessDiscounts(Discount.ProcessReasons.ShopBundleBought);
        if (product.Category == ProductId.ProductCategory.ValuePack)
            ValuePackService.OnProductProvided(product, Now);
    }

    public void DebugProcessSkinsDiscount(SkinnedCreature skin)
    {
        SkinService.DebugSkinnedCreature = skin;
        SkinService.Process(Discount.ProcessReasons.Debug, Now);
    }

    /// <summary>Returns the remaining time of an offer; zero if it isn't running.</summary>
    /// <param name="productId">null for the current offer</param>
    public TimeSpan GetTimeLeft(Discount.ServiceType serviceType, ProductId? productId = null)
    {
        var service = Services[serviceType];
        if (service.Current is not { } offer || service.CorrectEnd(Now) is not { } end)
            return TimeSpan.Zero;

        bool isOnOffer = productId == null || productId == offer.Element.ProductId;
        return isOnOffer && end > Now ? end - Now : TimeSpan.Zero;
    }

    /// <summary>Whether the current bundle contains this unit.</summary>
    public bool IsOnOffer(CreatureType unit) => ShopBundleService.CurrentProduct?.Reward.Units.Contains(unit) == true;

    void ForEach(Action<BaseDiscountService> action)
    {
        foreach (var service in Services.Values)
            action(service);
    }

    public override void ClearLoadedItems() => ForEach(service => service.ConfigClear());

    public override bool LoadItems(ConfigValues dict)
    {
        ForEach(service => service.ConfigLoad(dict));
        return true;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) => ForEach(service => service.OnSave(saverServer));

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => ForEach(service => service.OnLoad(loaderServer));
}
