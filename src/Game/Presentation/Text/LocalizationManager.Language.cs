using System.Globalization;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Stores the player's language: his own choice, or the system's language.</summary>
public sealed partial class LocalizationManager : ISaveable
{
    LocalSaveData? localSave;

    public static string EnglishCodeString => nameof(LanguageCode.en);

    /// <summary>Whether new players start in English instead of the system's language.</summary>
    public static bool EnglishByDefault => false;

    /// <summary>The languages by their system names. Unspecified Chinese is treated as simplified.</summary>
    public static IReadOnlyDictionary<string, LanguageCode> SystemLanguageToCode { get; } = new Dictionary<string, LanguageCode>
    {
        ["en"] = LanguageCode.en,
        ["fr"] = LanguageCode.fr,
        ["de"] = LanguageCode.de,
        ["it"] = LanguageCode.it,
        ["pt"] = LanguageCode.br,
        ["ru"] = LanguageCode.ru,
        ["zh"] = LanguageCode.zhs,
        ["zh-Hans"] = LanguageCode.zhs,
        ["es"] = LanguageCode.es,
        ["zh-Hant"] = LanguageCode.zht,
        ["ja"] = LanguageCode.ja,
        ["ko"] = LanguageCode.ko,
        ["tr"] = LanguageCode.tr,
    };

    /// <summary>The player's language. Setting it loads the new texts; the caller must reload the scene to show them.</summary>
    public Language CurrentLanguage
    {
        get => (Language)LocalSave.CurrentLanguage;
        set
        {
            if (CurrentLanguage == value)
                return;

            LocalSave.CurrentLanguage = (LanguageCode)value;
            LoadLanguage(value, AssetLocation.PreferCache);
            Log.SafeInvoke(CurrentLanguageChanged);
        }
    }

    public LanguageCode CurrentLanguageCode => LocalSave.CurrentLanguage;

    LocalSaveData LocalSave => localSave ??= new LocalSaveData(SaveGameService.Instance.LocalLoader);

    public static LanguageCode GetDefaultLanguage() => GetLanguageCode(CultureInfo.CurrentUICulture);

    /// <summary>Returns the game's language for a culture; English if it isn't supported.</summary>
    internal static LanguageCode GetLanguageCode(CultureInfo culture)
    {
        for (; culture.Name != ""; culture = culture.Parent)
        {
            if (SystemLanguageToCode.TryGetValue(culture.Name, out var code))
                return code;
        }

        return LanguageCode.en;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) => LocalSave.Save(saverLocal);

    public void CleanupBeforeOnLoad() { }

    /// <summary>Reads the language, but only once: it belongs to this machine, so loading another profile doesn't change it.</summary>
    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => localSave ??= new LocalSaveData(loaderLocal);

    internal sealed class LocalSaveData
    {
        const string LanguageKey = "LocalizationManager.CurrentLanguage";
        const string CacheKey = "LocalizationManager.SavedCacheName";

        /// <summary>The code for Chinese in old saves, from before there were two variants.</summary>
        const string LegacyChinese = "zh";

        public LanguageCode CurrentLanguage { get; set; }

        /// <summary>The file name of a newer table; empty if there is none.</summary>
        public string SavedCacheName { get; set; }

        public LocalSaveData(ILoader loader)
        {
            string? storedLanguage = loader.LoadItem(LanguageKey, (string?)null);
            CurrentLanguage = Parse(storedLanguage) ?? GetDefaultLanguage();
            SavedCacheName = loader.LoadItem(CacheKey, "") ?? "";
        }

        internal static LanguageCode? Parse(string? stored)
        {
            if (LegacyChinese.Equals(stored, StringComparison.OrdinalIgnoreCase))
                return LanguageCode.zhs;
            if (stored == null || !EnumUtils.TryParse(stored, out LanguageCode code) || code >= LanguageCode.Count)
                return null;

            return code;
        }

        public void Save(ISaver saver)
        {
            saver.SaveItem(LanguageKey, CurrentLanguage.ToString());
            saver.SaveItem(CacheKey, SavedCacheName);
        }
    }
}
