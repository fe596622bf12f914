using System.Globalization;
using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>An offer that runs, in the form in which it outlives the program.</summary>
/// <param name="OnCompleteCooldown">the pause after it</param>
public sealed record DiscountSaving(Discount.IElement Element, DateTime ExpectedEnd, TimeSpan OnCompleteCooldown)
{
    public DateTime ExpectedEnd { get; set; } = ExpectedEnd;
    public bool IsWatched { get; set; }

    public JsonObject CreateJObject() => new()
    {
        ["CurrentType"] = Element.DiscountType.ToString(),
        ["CurrentData"] = Element.Serialize(),
        ["ExpectedEnd"] = ExpectedEnd.Ticks,
        ["OnCompleteCooldown"] = OnCompleteCooldown.ToString("c", CultureInfo.InvariantCulture),
        ["IsViewed"] = IsWatched,
    };

    /// <summary>
    /// None, with a warning, if it is damaged or its product is no longer sold. The rest of the save is as good as before.
    /// </summary>
    public static DiscountSaving? Load(JsonObject? saved)
    {
        if (saved == null)
            return null;
        if (LoadElement($"{saved["CurrentType"]}",
            $"{saved["CurrentData"]}".Split(';', StringSplitOptions.RemoveEmptyEntries)) is { } element
            && long.TryParse($"{saved["ExpectedEnd"]}", CultureInfo.InvariantCulture, out long end)
                && end >= 0 && end < DateTime.MaxValue.Ticks / 2
            && TimeSpan.TryParse($"{saved["OnCompleteCooldown"]}", CultureInfo.InvariantCulture, out var cooldown))
            return new DiscountSaving(element, new DateTime(end, DateTimeKind.Utc),
                cooldown) { IsWatched = $"{saved["IsViewed"]}" == "true" };
        Log.Warning("Saved offer not loaded: " + saved.ToJsonString());
        return null;
    }

    static Discount.IElement? LoadElement(string typeName, string[] words)
    {
        if (!EnumNames.TryParseStored(typeName, out Discount.ElementType type, ignoreCase: true) || words.Length == 0
            || !ProductId.TryParse(words[0], out var id) || !ProductsManager.Instance.TryGetProduct(id, out var product, showWarning: true))
            return null;
        return type switch
        {
            Discount.ElementType.ShopBundle when words.Length == 2 && int.TryParse(words[1], CultureInfo.InvariantCulture, out int tier) =>
                new DiscountElementShopBundle(product, tier),
            Discount.ElementType.ValuePack => DiscountsManager.Instance.ValuePackService.GetValuePack(id),
            Discount.ElementType.Simple => new DiscountElementSimple(id),
            _ => null,
        };
    }
}
