namespace Skelmoor;

/// <summary>A product's category, and its name within that category.</summary>
public readonly record struct ProductId(ProductId.ProductCategory Category, string ShortId)
{
    public enum ProductCategory
    {
        None, PremPack, CoinPack, CoinBundle, UnitBundle, ValuePack, OneShopBox, Deals, Tickets, Safe, UnitSkinBundle, Pumpkin, XmasGifts,
    }

    const char Separator = '+';

    public static readonly ProductId StarterSale = new(ProductCategory.UnitBundle, nameof(StarterSale));

    public bool IsNull => Category == ProductCategory.None;

    /// <summary>Reads "PremPack+1". "Heist" alone is a bundle with people, and "ValuePack3" a value pack.</summary>
    public static ProductId Parse(string text)
    {
        string[] parts = text.Split(Separator);
        var id = parts.Length switch
        {
            2 => new ProductId(ParseCategory(parts[0]), parts[1]),
            1 when text.StartsWith(nameof(ProductCategory.ValuePack), StringComparison.OrdinalIgnoreCase) =>
                new ProductId(ProductCategory.ValuePack, text[nameof(ProductCategory.ValuePack).Length..]),
            1 => new ProductId(ProductCategory.UnitBundle, text),
            _ => throw new FormatException("ProductId parse failed, tokens:" + parts.Length),
        };
        return id.ShortId != "" ? id : throw new FormatException("shortId is empty");
    }

    static ProductCategory ParseCategory(string name) =>
        EnumUtils.TryParseStored(name, out ProductCategory category, ignoreCase: true)
            ? category
            : throw new FormatException($"unknown product category: {name}");

    public static bool TryParse(string text, out ProductId id)
    {
        try
        {
            id = Parse(text);
            return true;
        }
        catch (FormatException error)
        {
            Log.Warning($"ProductId.TryParse failed to parse '{text}': {error.Message}");
            id = default;
            return false;
        }
    }

    public override string ToString() => $"{Category}{Separator}{ShortId}";
}
