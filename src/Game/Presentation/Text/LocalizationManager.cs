using System.Globalization;
using System.Text.Json;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// The game's texts in the player's language, by key. It also chooses the fonts that have the language's letters. The other part
/// remembers the language.
/// </summary>
public sealed partial class LocalizationManager
{
    /// <summary>Where a table comes from: the game's own, or a newer one if there is any.</summary>
    public enum AssetLocation { Resources, PreferCache }

    const string Resource = "texts/localization.json";
    const string Separator = "###";

    OrderedDictionary<string, string> currentDict = [];
    string?[] languageNames = [];
    readonly HashSet<string> missed = [];

    public static LocalizationManager Instance { get; } = new();

    /// <summary>Screens that are shown keep their texts until their scene is loaded again.</summary>
    public event Action CurrentLanguageChanged = delegate { };

    /// <summary>Once at the start.</summary>
    public void Init()
    {
        for (var code = LanguageCode.en; code < LanguageCode.Count; code++)
        {
            if (!SystemLanguageToCode.Values.Contains(code))
                throw new InvalidOperationException($"SystemLanguageToCode must contain {code}");
        }
        LoadLanguage(CurrentLanguage, AssetLocation.Resources);
    }

    /// <summary>The key itself if there is no such text, which is logged once.</summary>
    public string Get(string key)
    {
        if (currentDict.TryGetValue(key, out string? text))
            return text;
        if (missed.Add(key))
            Log.Error("translation not found for key: " + key);
        return key;
    }

    /// <summary>Puts the arguments into the key, not into the text.</summary>
    public string Get(string format, params object[] args) => Get(string.Format(CultureInfo.InvariantCulture, format, args));

    /// <summary>The parts of a text that holds several.</summary>
    public string[] GetSplit(string key) => Get(key).Split(Separator);

    public bool Contains(string key) => currentDict.ContainsKey(key);

    public List<string> GetLoadingTips() => [.. GetGroupKeys("tip.loading.").Select(Get)];

    public int GetGroupCount(string prefix) => GetGroupKeys(prefix).Length;

    /// <summary>All keys that begin so, in the order of the table.</summary>
    public string[] GetGroupKeys(string prefix) => [.. currentDict.Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal))];

    /// <summary>What the language calls itself.</summary>
    public string? GetLanguageText(LanguageCode code) => languageNames[(int)code];

    public string LanguageCultureName => Get("LanguageCultureName");

    /// <summary>How the language writes numbers and dates.</summary>
    public CultureInfo Culture => CultureInfo.GetCultureInfo(LanguageCultureName);

    /// <summary>As the language writes it; no line ends between the number and its sign.</summary>
    public string Percent(float share) => share.ToString("P0", Culture).Replace(' ', '\u00a0');

    public void LoadLanguage(Language language, AssetLocation location)
    {
        if (!Assets.Has(Resource))
            throw new InvalidOperationException("Cannot open localization from Resources");
        if (location == AssetLocation.Resources || !SettingsFile.IsOn("online.texts") || !TryApplyCache(language))
            Apply(Assets.ReadBytes(Resource), language);
        if (FontsController.Instance is { } fonts)
            fonts.CurrentLibraryType = FontsController.GetLibraryTypeByLanguageCode((LanguageCode)language);
    }

    /// <summary>False if the table is broken; then the last one stays.</summary>
    internal bool Apply(ReadOnlySpan<byte> json, Language language)
    {
        try
        {
            Take(new LocalizationTable(json), language);
            return true;
        }
        catch (JsonException error)
        {
            Log.Error("Cannot open localization: " + error.Message);
            return false;
        }
    }

    void Take(LocalizationTable table, Language language)
    {
        currentDict = table.In((LanguageCode)language);
        languageNames = table.LanguageNames();
        missed.Clear();
    }
}
