using System.Globalization;
using System.Text.Json;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// The game's texts in the player's language, by key. Also selects fonts for the language. The other parts store the player's language and
/// download newer texts.
/// </summary>
public sealed partial class LocalizationManager
{
    /// <summary>The source of a table: the built-in one, or a newer cached one if available.</summary>
    public enum AssetLocation { Resources, PreferCache }

    const string Resource = "texts/localization.json";
    const string Separator = "###";

    OrderedDictionary<string, string> currentDict = [];
    string?[] languageNames = [];
    readonly HashSet<string> missingKeys = [];

    public static LocalizationManager Instance { get; } = new();

    /// <summary>Raised after the new texts are loaded. Open screens keep the old ones until their scene is reloaded.</summary>
    public event Action CurrentLanguageChanged = delegate { };

    /// <summary>Loads the texts. Called once at startup.</summary>
    public void Init()
    {
        for (var code = LanguageCode.en; code < LanguageCode.Count; code++)
        {
            if (!SystemLanguageToCode.Values.Contains(code))
                throw new InvalidOperationException($"SystemLanguageToCode must contain {code}");
        }

        LoadLanguage(CurrentLanguage, AssetLocation.Resources);
    }

    /// <summary>Returns the text for a key. If there is none, logs that once and returns the key.</summary>
    public string Get(string key)
    {
        if (currentDict.TryGetValue(key, out string? text))
            return text;

        if (missingKeys.Add(key))
            Log.Error("translation not found for key: " + key);

        return key;
    }

    /// <summary>Inserts the arguments into the key, not into the text, and returns the text for that key.</summary>
    public string Get(string format, params object[] args) => Get(string.Format(CultureInfo.InvariantCulture, format, args));

    /// <summary>Returns the parts of a text separated by "###".</summary>
    public string[] GetSplit(string key) => Get(key).Split(Separator);

    public bool Contains(string key) => currentDict.ContainsKey(key);

    public List<string> GetLoadingTips() => [.. GetGroupKeys("tip.loading.").Select(Get)];

    public int GetGroupCount(string prefix) => GetGroupKeys(prefix).Length;

    /// <summary>Returns all keys with this prefix, in the order of the table.</summary>
    public string[] GetGroupKeys(string prefix) => [.. currentDict.Keys.Where(key => key.StartsWith(prefix, StringComparison.Ordinal))];

    /// <summary>Returns the language's own name for itself.</summary>
    public string? GetLanguageText(LanguageCode code) => languageNames[(int)code];

    public string LanguageCultureName => Get("LanguageCultureName");

    /// <summary>The culture for formatting numbers and dates.</summary>
    public CultureInfo Culture => CultureInfo.GetCultureInfo(LanguageCultureName);

    /// <summary>Formats a fraction as a percentage in the player's language. No line breaks between the number and its sign.</summary>
    public string Percent(float share) => share.ToString("P0", Culture).Replace(' ', '\u00a0');

    /// <summary>Loads the texts of a language, and selects the fonts of its script.</summary>
    public void LoadLanguage(Language language, AssetLocation location)
    {
        if (!Assets.HasFile(Resource))
            throw new InvalidOperationException("Cannot open localization from Resources");

        bool canUseCache = location == AssetLocation.PreferCache && SettingsFile.IsOn("online.texts");
        if (!canUseCache || !TryApplyCache(language))
            Apply(Assets.ReadBytes(Resource), language);

        if (FontsController.Instance is { } fonts)
            fonts.CurrentLibraryType = FontsController.GetLibraryTypeByLanguageCode((LanguageCode)language);
    }

    /// <summary>Loads the texts from a table. If it is damaged, returns false and keeps the old ones.</summary>
    internal bool Apply(ReadOnlySpan<byte> json, Language language)
    {
        try
        {
            ApplyTable(new LocalizationTable(json), language);
            return true;
        }
        catch (JsonException error)
        {
            Log.Error("Cannot open localization: " + error.Message);
            return false;
        }
    }

    void ApplyTable(LocalizationTable table, Language language)
    {
        currentDict = table.GetTexts((LanguageCode)language);
        languageNames = table.GetLanguageNames();
        missingKeys.Clear();
    }
}
