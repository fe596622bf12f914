using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Downloads newer texts than the built-in ones, applies them immediately, and caches them for later language changes.</summary>
public sealed partial class LocalizationManager
{
    const string FunctionCacheName = "LambdaL10n";

    static readonly TimeSpan downloadTimeout = TimeSpan.FromSeconds(25);

    /// <summary>
    /// Placeholders and separators. They must match the built-in text's, or the code that fills or splits it would throw.
    /// </summary>
    [GeneratedRegex(@"\{[^{}]*\}|[{}]|" + Separator)]
    private static partial Regex Placeholders { get; }

    bool isDownloading;

    static string CacheFolder => Path.Combine(DataFolder.Path, "L10n");

    /// <summary>Returns the part after the URL's last "/", without the query; empty if there is no "/".</summary>
    public static string GetShortUrlFromFullUrl(string url)
    {
        string path = url.Split('?')[0];
        return path.Contains('/') ? path[(path.LastIndexOf('/') + 1)..] : "";
    }

    /// <param name="forProduction">whether to use the URL from the configuration instead of the cloud function</param>
    /// <param name="force">whether to download a table even if it is already cached</param>
    /// <param name="callback">
    /// called once, with success and a message; after a failure the old texts stay, unless only saving the new ones failed
    /// </param>
    public void DownloadAndApplyNewL10n(bool forProduction, bool force, Action<bool, string> callback)
    {
        if (isDownloading)
        {
            callback(false, "Another download is in progress");
            return;
        }

        string url = WebConfigParams.Instance.L10nUrlProd;
        string cacheName = forProduction ? GetShortUrlFromFullUrl(url) : FunctionCacheName;
        if (!PublishedFiles.IsSafeFileName(cacheName))
        {
            callback(false, "empty L10nUrl");
            return;
        }

        bool isCached = cacheName == LocalSave.SavedCacheName;
        if (isCached && !force && TryApplyCache(CurrentLanguage))
        {
            Log.Info($"Localization is up to date ({cacheName}), not downloading");
            callback(true, "Applied from previously downloaded l10n file");
            return;
        }

        if (isCached && force)
            Log.Info($"Localization is up to date ({cacheName}), but force flag is true, downloading...");

        Game.Instance.RunRoutineOnSceneObject(CoDownload(forProduction ? url : null, cacheName, callback), Segment.Realtime);
    }

    /// <param name="url">null calls the cloud function</param>
    IEnumerator<float> CoDownload(string? url, string cacheName, Action<bool, string> callback)
    {
        isDownloading = true;

        var download = new Download();
        var request = new JsonObject { ["Ver"] = Game.ApplicationVersionInt, ["Cmd"] = "GetGzippedL10n" };
        if (url != null)
        {
            Log.Info("CoDownloadL10nHttp " + url);
            yield return Timing.WaitFor(download.CoGet(url, downloadTimeout, errorFormat: "{1} code:{2} error:{0}"));
        }
        else
            yield return Timing.WaitFor(download.CoCall("L10n", PublishedFiles.TextsFunction, "prod", request, downloadTimeout));

        isDownloading = false;

        if (download.Bytes is not { } packed || !ApplyGzippedL10n(packed, CurrentLanguage))
        {
            string message = "L10n failed, " + (download.Error ?? "the table is broken");
            Log.Warning(message);
            callback(false, message);
        }
        else if (SaveL10nToFile(cacheName, packed))
            callback(true, "L10n downloaded, applied and cached");
        else
            callback(false, "L10n file error");
    }

    bool TryApplyCache(Language language)
    {
        try
        {
            string name = LocalSave.SavedCacheName;
            if (!PublishedFiles.IsSafeFileName(name))
                return false;

            byte[] packed = File.ReadAllBytes(Path.Combine(CacheFolder, name));
            return ApplyGzippedL10n(packed, language);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning("The cached texts can't be read: " + error.Message);
            return false;
        }
    }

    /// <summary>Applies a compressed table. Returns false if it is damaged, incomplete or incompatible.</summary>
    bool ApplyGzippedL10n(byte[] packed, Language language)
    {
        try
        {
            var table = new LocalizationTable(Download.Unpack(new MemoryStream(packed)));
            var builtInTexts = new LocalizationTable(Assets.ReadBytes(Resource)).GetTexts((LanguageCode)language);
            if (builtInTexts.Keys.FirstOrDefault(key => !table.Has(key)) is { } missingKey)
                throw new InvalidDataException("missing key " + missingKey);

            CheckTexts(builtInTexts, table.GetTexts((LanguageCode)language));
            ApplyTable(table, language);
            Log.Info($"ApplyGzippedL10n done, lang:{language}, {currentDict.Count} values");

            return true;
        }
        catch (Exception error) when (error is InvalidDataException or JsonException or InvalidOperationException)
        {
            Log.Warning("ApplyGzippedL10n failed: " + error.Message);
            return false;
        }
    }

    static void CheckTexts(OrderedDictionary<string, string> builtInTexts, OrderedDictionary<string, string> newTexts)
    {
        foreach (var (key, text) in builtInTexts)
        {
            if (!newTexts.TryGetValue(key, out string? other))
                continue;

            bool hasSamePlaceholders = GetPlaceholders(text).SequenceEqual(GetPlaceholders(other));
            bool isOtherCulture = key == nameof(LanguageCultureName) && other != text;
            if (!hasSamePlaceholders || isOtherCulture)
                throw new InvalidDataException($"{key} is incompatible with the built-in text: {other}");
        }
    }

    static IEnumerable<string> GetPlaceholders(string text) =>
        Placeholders.Matches(text).Select(it => it.Value).Distinct().Order(StringComparer.Ordinal);

    /// <summary>Saves the table, and only then deletes older ones.</summary>
    bool SaveL10nToFile(string cacheName, byte[] packed)
    {
        try
        {
            var folder = Directory.CreateDirectory(CacheFolder);
            AtomicFile.Write(Path.Combine(CacheFolder, cacheName), packed);
            LocalSave.SavedCacheName = cacheName;

            foreach (var oldFile in folder.GetFiles().Where(it => it.Name != cacheName))
                oldFile.Delete();

            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error("The texts can't be cached: " + error.Message);
            return false;
        }
    }
}
