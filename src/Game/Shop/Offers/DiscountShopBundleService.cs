using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Reasons = Skelmoor.Discount.ProcessReasons;

namespace Skelmoor;

/// <summary>
/// The main offer: a bundle for a limited time, then a pause, then the next bundle. After a purchase the next one follows immediately.
/// </summary>
public sealed class DiscountShopBundleService() : BaseDiscountService(Prefix + "Current", NewIndicatorsManager.KeyShopBundleOffer)
{
    public const int DefaultTier = 1;

    const string Prefix = "DiscountManager.SBTiers_", BannerKey = "DiscountManager.SBRequireAgressiveBanner";

    DiscountSequenceCostTiers sequence = new([], []);
    TimeSpan duration, cooldown;
    int minStars;

    public override Discount.ServiceType ServiceType => Discount.ServiceType.ShopBundle;

    /// <summary>The ids of the bundles offered in this round.</summary>
    public HashSet<int> ShowedDiscountsIds_CurrentIteration { get; private set; } = [];

    public int CurrentTier { get; private set; } = DefaultTier;

    /// <summary>The earliest start of the next offer; null during an offer, and before the first.</summary>
    public DateTime? CooldownCompleteDate { get; private set; }

    /// <summary>All bundles that can be offered, for developers.</summary>
    public IReadOnlyList<DiscountSequenceItem> Bundles => sequence.Bundles;
    public IReadOnlyList<DiscountSequenceItem> LastChances => sequence.AlternativeSequence;

    /// <summary>Whether the offer opens automatically when the player next enters the map, because he hasn't seen it.</summary>
    public bool RequireAggressiveBanner { get; private set; }

    public void MarkAsWatched()
    {
        Current?.IsWatched = true;
        RequireAggressiveBanner = false;
    }

    protected override TimeSpan GetDuration(DiscountSaving offer) => duration;

    protected override void OnProcess(Reasons reason, DateTime now)
    {
        if (Current is { } offer && CorrectEnd(now) is { } end)
        {
            bool isRunning = offer.Element.IsAvailable && now < end;
            if (isRunning)
                return;

            // A purchase ends the offer early.
            var actualEnd = now < end ? now : end;
            CooldownCompleteDate = actualEnd + offer.OnCompleteCooldown;
            Current = null;
        }

        // There is no offer to open now, unless the next one starts below.
        RequireAggressiveBanner = false;

        bool isRegularCheck = reason is Reasons.MapLoader or Reasons.CheckTimer;
        int stars = StarsManager.Instance.Stars ?? 0;
        if (reason == Reasons.ShopBundleBought)
            StartNext(Discount.SelectNextReasons.Purchase, now);
        else if (isRegularCheck && IsCooldownOver(now) && stars >= minStars)
            StartNext(Discount.SelectNextReasons.CooldownComplete, now);
    }

    bool IsCooldownOver(DateTime now)
    {
        if (CooldownCompleteDate is not { } storedEnd)
            return true;

        var end = StoredDate.CorrectDistantEnd(ref storedEnd, cooldown, now);
        CooldownCompleteDate = storedEnd;
        return now >= end;
    }

    void StartNext(Discount.SelectNextReasons reason, DateTime now)
    {
        if (sequence.SelectNext(CurrentTier, ShowedDiscountsIds_CurrentIteration, reason) is not { } item)
            return;

        Current = new DiscountSaving(item.Element, now + duration, cooldown);
        CooldownCompleteDate = null;
        ShowedDiscountsIds_CurrentIteration.Add(item.ID);
        CurrentTier = item.Tier;
        RequireAggressiveBanner = true;
    }

    public override void ConfigClear() => sequence = new([], []);

    public override void ConfigLoad(ConfigValues table)
    {
        var rows = table.WithPrefix("discount_");
        duration = rows.GetTimeSpan("bundle_duration", min: TimeSpan.FromMinutes(1));
        cooldown = rows.GetTimeSpan("bundle_cooldown");
        minStars = rows.Optional.GetInt("bundle_minStars", 0, min: 0);
        sequence = new DiscountSequenceCostTiers(
            LoadShopBundleTiers(rows, "shopBundles"), LoadShopBundleTiers(rows, "lastChanceConvertion"));
    }

    static List<DiscountSequenceItem> LoadShopBundleTiers(ConfigValues rows, string list)
    {
        var items = new List<DiscountSequenceItem>();
        foreach (int id in rows.GetParsed(list, ParseIds, kind: "list of numbers") ?? [])
        {
            if (items.Exists(it => it.ID == id))
            {
                rows.ReportFault(list, "DiscountEssence detected id duplicate. Id: " + id);
            }
            else if (ReadProduct(rows, $"product_{id}") is { } product)
            {
                int tier = rows.GetInt($"product_{id}_tier", min: 1);
                items.Add(new DiscountSequenceItem(id, new DiscountElementShopBundle(product, tier)));
            }
        }

        return items;
    }

    static int[] ParseIds(string text) => [.. SavedLists.ParseStrings(text, ' ').Select(ContentNumber.ParseInt)];

    public override void OnSave(ISaver saver)
    {
        base.OnSave(saver);
        if (ShowedDiscountsIds_CurrentIteration.Count > 0)
            saver.SaveItem(Prefix + "Iteration", SavedLists.ToJson(ShowedDiscountsIds_CurrentIteration));
        if (CurrentTier != DefaultTier)
            saver.SaveItem(Prefix + "Tier", CurrentTier);
        if (CooldownCompleteDate is { } date)
            saver.SaveItem(Prefix + "CooldownCompleteDate", date);
        if (RequireAggressiveBanner)
            saver.SaveItem(BannerKey, true);
    }

    public override void OnLoad(ILoader loader)
    {
        base.OnLoad(loader);
        ShowedDiscountsIds_CurrentIteration = [.. SavedLists.FromJson<int>(loader.LoadItem(Prefix + "Iteration", (JsonArray?)null))];
        CurrentTier = loader.LoadItem(Prefix + "Tier", DefaultTier);
        CooldownCompleteDate = loader.LoadItem(Prefix + "CooldownCompleteDate", out DateTime date, default) ? date : null;
        RequireAggressiveBanner = loader.LoadItem(BannerKey, false);
    }
}
