/*
 * Turns a currency code into a culture that can format prices, such as "USD" into en-US, which
 * writes 4.99 as $4.99. A fixed table pairs each currency with one culture, and a dictionary built
 * from it once serves the lookups. A lookup that fails gives null instead of an exception, and
 * InApp then shows the plain number and code. The two search methods at the end bypass the table
 * and go through the cultures installed on the machine.
 */
using System.Globalization;

namespace Skelmoor;

/// <summary>Finds the culture for formatting prices in a currency.</summary>
public static class InAppPriceFormatter
{
    /// <param name="Code">the culture's locale number</param>
    public sealed record CultureData(int Code, string ISO4217, string Name);

    /// <summary>
    /// Must stay above GeneratedCultures, because static initializers run in textual order and that
    /// one reads this array. Each currency may occur only once: ToDictionary throws on a duplicate
    /// key, which would make the whole class unusable.
    /// </summary>
    static readonly CultureData[] cultures =
    [
        new(3076, "HKD", "zh-HK"), new(1031, "EUR", "de-DE"), new(1033, "USD", "en-US"), new(1050, "HRK", "hr-HR"),
        new(1038, "HUF", "hu-HU"), new(1057, "IDR", "id-ID"), new(1037, "ILS", "he-IL"), new(1081, "INR", "hi-IN"),
        new(7177, "ZAR", "en-ZA"), new(3081, "AUD", "en-AU"), new(1048, "RON", "ro-RO"), new(1049, "RUB", "ru-RU"),
        new(1026, "BGN", "bg-BG"), new(1041, "JPY", "ja-JP"), new(1046, "BRL", "pt-BR"), new(1053, "SEK", "sv-SE"),
        new(4100, "SGD", "zh-SG"), new(4105, "CAD", "en-CA"), new(2055, "CHF", "de-CH"), new(1042, "KRW", "ko-KR"),
        new(13322, "CLP", "es-CL"), new(2052, "CNY", "zh-CN"), new(9226, "COP", "es-CO"), new(1087, "KZT", "kk-KZ"),
        new(1054, "THB", "th-TH"), new(1029, "CZK", "cs-CZ"), new(1055, "TRY", "tr-TR"), new(1028, "TWD", "zh-TW"),
        new(1030, "DKK", "da-DK"), new(2058, "MXN", "es-MX"), new(1086, "MYR", "ms-MY"), new(1066, "VND", "vi-VN"),
        new(1136, "NGN", "ig-NG"), new(2068, "NOK", "nn-NO"), new(5129, "NZD", "en-NZ"), new(1106, "GBP", "cy-GB"),
        new(10250, "PEN", "es-PE"), new(1124, "PHP", "fil-PH"), new(1056, "PKR", "ur-PK"), new(1045, "PLN", "pl-PL"),
    ];

    public static IReadOnlyDictionary<string, CultureData> GeneratedCultures { get; } = cultures.ToDictionary(it => it.ISO4217);

    /// <returns>null if the currency isn't in the table, or this machine doesn't support the culture</returns>
    public static CultureInfo? GetGeneratedCultureByISO4217(string code)
    {
        // The match is exact and case-sensitive, so "usd" finds nothing, while
        // SearchCulturesByISO4217 ignores case.
        if (!GeneratedCultures.TryGetValue(code, out var row))
            return null;

        try
        {
            var culture = CultureInfo.GetCultureInfo(row.Code);
            // A different name is only logged; the culture found by number is still returned.
            if (culture.Name != row.Name)
                Log.Warning($"Failed to get runtime culture: Culture generated, but name is invalid: {culture.Name} {row.Name}");

            return culture;
        }
        catch (CultureNotFoundException error)
        {
            Log.Warning("Failed to get runtime culture: " + error.Message);
            return null;
        }
    }

    /// <summary>Returns all specific cultures of this machine with their regions.</summary>
    public static IEnumerable<(CultureInfo Culture, RegionInfo Region)> GetSystemCultureRegionPairs() =>
        CultureInfo.GetCultures(CultureTypes.SpecificCultures).Select(culture => (culture, new RegionInfo(culture.Name)));

    /// <summary>
    /// Evaluated lazily, so each enumeration walks the installed cultures again. A shared currency
    /// such as EUR can yield several cultures, where the table holds only de-DE.
    /// </summary>
    public static IEnumerable<CultureInfo> SearchCulturesByISO4217(string code) => GetSystemCultureRegionPairs()
        .Where(pair => pair.Region.ISOCurrencySymbol.Equals(code, StringComparison.OrdinalIgnoreCase))
        .Select(pair => pair.Culture);
}
