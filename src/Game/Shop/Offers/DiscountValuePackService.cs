using Skelmoor.SaveGame;
using Reasons = Skelmoor.Discount.ProcessReasons;

namespace Skelmoor;

/// <summary>
/// Offers value packs, each of which can be bought once. A new rank offers its own pack immediately; the others are repeated after a pause.
/// </summary>
public sealed class DiscountValuePackService() : BaseDiscountService(Prefix + "Current", NewIndicatorsManager.KeyValuePacks)
{
    const string Prefix = "DiscountManager.VP";

    readonly List<DiscountElementValuePack> allValuePacks = [];
    List<string> boughtValuePacks = [];
    TimeSpan expirationTime, cooldownTime;

    /// <summary>The highest rank whose pack has been offered.</summary>
    int lastLevel;

    /// <summary>The end of the pause after the current or last offer.</summary>
    DateTime cooldownEnd;

    public override Discount.ServiceType ServiceType => Discount.ServiceType.ValuePack;

    public bool CanBuyProduct(ProductId productId) => !boughtValuePacks.Contains(productId.ShortId);

    public DiscountElementValuePack? GetValuePack(ProductId productId) => allValuePacks.Find(pack => pack.ProductId == productId);

    public TimeSpan GetRemainingTime() => DiscountsManager.Instance.GetTimeLeft(ServiceType);

    protected override TimeSpan GetDuration(DiscountSaving offer) => expirationTime;

    protected override void OnProcess(Reasons reason, DateTime now)
    {
        if (reason is not (Reasons.MapLoader or Reasons.CheckTimer or Reasons.LevelUp))
            return;

        if (Current is { } offer && CorrectEnd(now) is { } end && now >= end)
        {
            cooldownEnd = end + offer.OnCompleteCooldown;
            Current = null;
        }

        int level = RankStorage.Instance.PlayerLevel;
        if (level > lastLevel)
        {
            lastLevel = level;
            OfferRandomPack(pack => pack.RequiredLevel == level, now);
        }

        // A new rank only offers its own pack.
        if (reason == Reasons.LevelUp)
            return;

        var nextStart = StoredDate.CorrectDistantEnd(ref cooldownEnd, expirationTime + cooldownTime, now);
        if (now >= nextStart)
            OfferRandomPack(pack => pack.RequiredLevel <= level, now);
    }

    /// <summary>Offers one of the unsold packs that match. Does nothing if there is none.</summary>
    void OfferRandomPack(Predicate<DiscountElementValuePack> matches, DateTime now)
    {
        var packs = allValuePacks.FindAll(pack => pack.IsAvailable && matches(pack));
        if (packs.Count == 0)
            return;

        var chosenPack = DropManager.GenerateDrop(packs.Count, i => packs[i], _ => 1)!;
        Current = new DiscountSaving(chosenPack, now + expirationTime, cooldownTime);
        cooldownEnd = Current.ExpectedEnd + cooldownTime;
    }

    /// <summary>Marks a pack as bought. If it is the current offer, ends it and starts the pause.</summary>
    public void OnProductProvided(Product product, DateTime now)
    {
        if (CanBuyProduct(product.Id))
            boughtValuePacks.Add(product.ShortId);

        // The shop still sells a pack that has run out. That doesn't end the next offer.
        if (Current?.Element.ProductId != product.Id)
            return;

        Current = null;
        cooldownEnd = now + cooldownTime;
        RaiseChanged();
    }

    public override void ConfigClear() => allValuePacks.Clear();

    public override void ConfigLoad(ConfigValues table)
    {
        var rows = table.WithPrefix("discount_valuePack_");
        expirationTime = rows.GetTimeSpan("duration", min: TimeSpan.FromMinutes(1));
        cooldownTime = rows.GetTimeSpan("cooldown");

        for (int number = 0; CommonReader.GetValues(table, "discountVP_" + number, warn: false) is { } row; number++)
        {
            if (ReadProduct(row, "ProductId") is not { } product)
                continue;

            int valuePercent = row.GetInt("Value", min: 100);
            int requiredLevel = row.GetInt("Level", min: 1, max: WebConfigParams.Instance.MaxPlayerRank);
            allValuePacks.Add(new DiscountElementValuePack(product.Id, valuePercent, requiredLevel));
        }
    }

    public override void OnSave(ISaver saver)
    {
        base.OnSave(saver);
        saver.SaveItem(Prefix + "LastLevel", lastLevel);
        saver.SaveItem(Prefix + "Bought", string.Join(',', boughtValuePacks));
        saver.SaveItem(Prefix + "CDEnd", cooldownEnd);
    }

    public override void OnLoad(ILoader loader)
    {
        base.OnLoad(loader);
        lastLevel = loader.LoadItem(Prefix + "LastLevel", 0);
        boughtValuePacks = [.. SavedLists.ParseStrings(loader.LoadItem(Prefix + "Bought", ""), ',')];
        cooldownEnd = Current == null ? loader.LoadItem(Prefix + "CDEnd", DateTime.MinValue) : Current.ExpectedEnd + cooldownTime;
    }
}
