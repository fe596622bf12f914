using System.Globalization;
using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>A running offer, as it is saved.</summary>
/// <param name="OnCompleteCooldown">the pause between this offer and the next</param>
public sealed record DiscountSaving(Discount.IElement Element, DateTime ExpectedEnd, TimeSpan OnCompleteCooldown)
{
    public DateTime ExpectedEnd { get; set; } = ExpectedEnd;

    /// <summary>Whether the player has seen the offer.</summary>
    public bool IsWatched { get; set; }

    public JsonObject CreateJObject() => new()
    {
        ["CurrentType"] = Element.DiscountType.ToString(),
        ["CurrentData"] = Element.Serialize(),
        ["ExpectedEnd"] = ExpectedEnd.Ticks,
        ["OnCompleteCooldown"] = OnCompleteCooldown.ToString("c", CultureInfo.InvariantCulture),
        ["IsViewed"] = IsWatched,
    };

    /// <summary>Reads a saved offer. Logs a warning and returns null if it is damaged or its product is no longer sold.</summary>
    /// <param name="serviceName">the class whose offer it is, for the log</param>
    public static DiscountSaving? Load(JsonObject? savedOffer, string serviceName)
    {
        if (savedOffer == null)
            return null;

        string[] parts = $"{savedOffer["CurrentData"]}".Split(';', StringSplitOptions.RemoveEmptyEntries);
        if (LoadElement($"{savedOffer["CurrentType"]}", parts, serviceName) is { } element
            && ReadDate($"{savedOffer["ExpectedEnd"]}") is { } end
            && TimeSpan.TryParse($"{savedOffer["OnCompleteCooldown"]}", CultureInfo.InvariantCulture, out var cooldown))
            return new DiscountSaving(element, end, cooldown) { IsWatched = $"{savedOffer["IsViewed"]}" == "true" };

        Log.Warning("Saved offer not loaded: " + savedOffer.ToJsonString());
        return null;
    }

    static DateTime? ReadDate(string text)
    {
        bool isNumber = long.TryParse(text, CultureInfo.InvariantCulture, out long ticks);
        // Durations are added to the date, which must not overflow.
        bool isPlausible = ticks >= 0 && ticks < DateTime.MaxValue.Ticks / 2;
        return isNumber && isPlausible ? new DateTime(ticks, DateTimeKind.Utc) : null;
    }

    static Discount.IElement? LoadElement(string typeName, string[] parts, string serviceName)
    {
        if (!EnumUtils.TryParseStored(typeName, out Discount.ElementType type, ignoreCase: true) || parts.Length == 0)
            return null;
        if (!ProductId.TryParse(parts[0], out var id))
            return null;

        if (!ProductsManager.Instance.TryGetProduct(id, out var product, showWarning: true))
        {
            Log.Warning($"{serviceName}, Current not loaded, invalid ProductId:{id}");
            return null;
        }

        if (type == Discount.ElementType.ShopBundle && parts.Length != 2)
        {
            Log.Warning("Expected tokens count = 2, content: " + string.Join(';', parts));
            return null;
        }

        return type switch
        {
            Discount.ElementType.ShopBundle when int.TryParse(parts[1], CultureInfo.InvariantCulture, out int tier) =>
                new DiscountElementShopBundle(product, tier),
            Discount.ElementType.ValuePack => FindValuePack(id),
            Discount.ElementType.Simple => new DiscountElementSimple(id),
            _ => null,
        };
    }

    static DiscountElementValuePack? FindValuePack(ProductId id)
    {
        var pack = DiscountsManager.Instance.ValuePackService.GetValuePack(id);
        if (pack == null)
            Log.Warning($"Could not find ValuePack {id}");

        return pack;
    }
}
