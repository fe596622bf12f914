using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Reasons = Skelmoor.Discount.ProcessReasons;

namespace Skelmoor;

/// <summary>Offers skins for the player's people, in turn. Two are only sold on a few days in November.</summary>
public sealed class DiscountSkinService() : BaseDiscountService(Prefix + "currentdiscount", NewIndicatorsManager.KeySkinOffers)
{
    /// <param name="FirstDay">the day in November on which the offer starts</param>
    /// <param name="LastDay">the day in November on which the offer ends</param>
    sealed record LimitedOfferData(SkinnedCreature Skin, int FirstDay, int LastDay)
    {
        const int November = 11;

        public TimeSpan Duration => TimeSpan.FromDays(LastDay - FirstDay + 1);

        public bool IsOn(DateTime now) => now.Month == November && now.Day >= FirstDay && now < EndDate(now);

        public DateTime EndDate(DateTime now) => new(now.Year, November, LastDay, 23, 59, 59, DateTimeKind.Utc);
    }

    const string Prefix = "unitskins.";

    static readonly LimitedOfferData[] limitedOffers =
    [
        new(new SkinnedCreature(CreatureType.h_cop, 1), FirstDay: 1, LastDay: 4),
        new(new SkinnedCreature(CreatureType.h_carol, 1), FirstDay: 20, LastDay: 24),
    ];

    /// <summary>The skins offered in this round.</summary>
    HashSet<SkinnedCreature> showedOffers = [];

    /// <summary>The end of the current or last offer, when the pause before the next one begins.</summary>
    DateTime offerEndDate;

    public override Discount.ServiceType ServiceType => Discount.ServiceType.Skin;

    /// <summary>The skin to offer next, for developers.</summary>
    public SkinnedCreature DebugSkinnedCreature { get; set; }

    static WebConfigParams Params => WebConfigParams.Instance;

    /// <summary>The skins of all units, except for the default ones.</summary>
    public static IEnumerable<SkinnedCreature> AvailableSkinnedCreatures =>
        Params.AvailableUnitSkins.SelectMany(it => it.Value.Select(skin => new SkinnedCreature(it.Key, skin)));

    /// <summary>The skins that are offered all year, in turn.</summary>
    public static IEnumerable<SkinnedCreature> RegularSkins => AvailableSkinnedCreatures.Except(limitedOffers.Select(it => it.Skin));

    public static bool IsPurchasable(SkinnedCreature skin) => UnitsManager.Instance.IsUnitOwned(skin.CreatureType)
        && ProductsManager.Instance.HasUnitSkinBundle(skin)
        && !UnitSkinsManager.Instance.IsSkinOwned(skin)
        && AvailableSkinnedCreatures.Contains(skin);

    /// <summary>Only logs that a link to one of the limited offers was opened.</summary>
    public static void HandleDeepLinkCarol1() => Log.Info($"{nameof(DiscountSkinService)} {nameof(HandleDeepLinkCarol1)}");

    /// <inheritdoc cref="HandleDeepLinkCarol1"/>
    public static void HandleDeepLinkCop1() => Log.Info($"{nameof(DiscountSkinService)} {nameof(HandleDeepLinkCop1)}");

    protected override TimeSpan GetDuration(DiscountSaving offer) => FindLimitedOffer(offer)?.Duration ?? Params.UnitSkinOfferDuration;

    static LimitedOfferData? FindLimitedOffer(DiscountSaving offer) =>
        Array.Find(limitedOffers, it => it.Skin.ToString() == offer.Element.ProductId.ShortId);

    protected override void OnProcess(Reasons reason, DateTime now)
    {
        if (reason == Reasons.SkinBought)
        {
            Current = null;
            offerEndDate = now;
        }
        else if (reason == Reasons.Debug)
        {
            ActivateOffer(DebugSkinnedCreature, now + Params.UnitSkinOfferDuration);
        }
        else if (reason is Reasons.MapLoader or Reasons.LevelUp or Reasons.CheckTimer)
        {
            UpdateOffer(now);
        }
    }

    void UpdateOffer(DateTime now)
    {
        if (RankStorage.Instance.PlayerLevel < Params.UnitSkinsMinRank)
        {
            Current = null;
            return;
        }

        CheckExpiration(now);
        if (Current != null)
            return;

        if (Array.Find(limitedOffers, it => it.IsOn(now) && IsPurchasable(it.Skin)) is { } limitedOffer)
            ActivateOffer(limitedOffer.Skin, limitedOffer.EndDate(now));
        else if (IsCooldownOver(now))
            SetupNewRegularOffer(now);
    }

    bool IsCooldownOver(DateTime now) => now - StoredDate.CorrectFutureStart(ref offerEndDate, now) >= Params.UnitSkinOfferCooldown;

    void CheckExpiration(DateTime now)
    {
        if (Current is not { } offer)
            return;

        var end = CorrectEnd(now) ?? now;
        var limitedOffer = FindLimitedOffer(offer);
        // Developers can try out a limited offer on any day.
        bool isOutOfSeason = limitedOffer != null && limitedOffer.Skin != DebugSkinnedCreature && !limitedOffer.IsOn(now);
        if (now < end && !isOutOfSeason)
            return;

        // A limited offer that runs outside its days isn't followed by a pause.
        offerEndDate = now < end ? DateTime.MinValue : end;
        Current = null;
    }

    void SetupNewRegularOffer(DateTime now)
    {
        var candidates = RegularSkins.Where(IsPurchasable).ToList();
        if (candidates.Count == 0)
            return;

        if (showedOffers.IsSupersetOf(candidates))
            showedOffers.Clear();

        candidates.RemoveAll(showedOffers.Contains);

        int index = candidates.FindIndex(it => it.ToString() == Params.PreferredUnitSkinOffer);
        if (index < 0)
            index = GameRandom.Shared.Next(candidates.Count);

        ActivateOffer(candidates[index], now + Params.UnitSkinOfferDuration);
    }

    void ActivateOffer(SkinnedCreature skin, DateTime end)
    {
        var bundle = new ProductId(ProductId.ProductCategory.UnitSkinBundle, skin.ToString());
        bool isForSale = ProductsManager.Instance.TryGetProduct(bundle, out _, showWarning: true);
        Current = isForSale ? new DiscountSaving(new DiscountElementSimple(bundle), end, Params.UnitSkinOfferCooldown) : null;
        offerEndDate = end;
        showedOffers.Add(skin);
    }

    public override void OnSave(ISaver saver)
    {
        base.OnSave(saver);
        saver.SaveItem(Prefix + "offerexpired", offerEndDate);
        saver.SaveItem(Prefix + "showedskins",
            SavedLists.ToJson(showedOffers.Select(it => it.ToString()).Order(StringComparer.Ordinal)));
        // Only older versions read this item.
        saver.SaveItem(Prefix + "currentoffer", "");
    }

    public override void OnLoad(ILoader loader)
    {
        base.OnLoad(loader);
        offerEndDate = loader.LoadItem(Prefix + "offerexpired", DateTime.MinValue);
        var shownSkins = SavedLists.FromJson<string>(loader.LoadItem(Prefix + "showedskins", (JsonArray?)null)).ToList();
        showedOffers = [.. AvailableSkinnedCreatures.Where(skin => shownSkins.Contains(skin.ToString()))];
    }
}
