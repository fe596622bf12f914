using System.Diagnostics.CodeAnalysis;
using System.Text;
using System.Text.Json;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <param name="ImageUrl">the address of a picture, or of a video</param>
public sealed record SerializedNews(string? ImageUrl, string? Title, string? Info,
    string? Status, DateTime Date, SerializedLinkButton?[]? Buttons);

public sealed record SerializedLinkButton(string? Url, string? Caption);

/// <summary>Loads the news feed and its pictures, opens its links, and marks new entries.</summary>
public sealed class NewsManager : ISaveable
{
    public const string FeatureKey = "Feature.News";

    // More entries would slow the screen down.
    const int MaxNews = 50;

    const string LastSeenNewsVersionKey = "NewsManager.LastSeen";

    static readonly TimeSpan newsLifetime = TimeSpan.FromHours(4);
    static readonly JsonSerializerOptions jsonOptions = new() { PropertyNameCaseInsensitive = true };

    readonly ImagesCache cache = new();
    DateTime lastNewsRefresh;
    bool isLoading;

    /// <summary>The last version of the game whose news were marked as new.</summary>
    int lastSeenNewsVersion;

    /// <summary>Raised when the feed has been loaded, or loading has failed.</summary>
    public event Action DownloadFinished = delegate { };

    public static NewsManager Instance { get; } = new();

    public static bool IsNeedShowFeature => !FeaturesLocker.Instance.IsLocked(FeatureKey);
    public static string NewsUrl => $"https://{NewsService.Host}/{(Game.IsProduction ? "news" : "news-test")}/news.json";

    /// <summary>The news; null until loaded, or if loading has failed.</summary>
    public IReadOnlyList<SerializedNews>? News { get; private set; }

    /// <summary>Whether the last download has ended, successfully or not.</summary>
    public bool IsDownloadFinished { get; private set; }

    /// <summary>Loads the feed, unless it is already loading or was loaded in the last few hours.</summary>
    public void StartLoadingNews()
    {
        var now = ConfigAndDateLoader.BestKnownDate;
        if (isLoading)
            Log.Warning("NewsManager - News are already loading");
        else if (News != null && now <= StoredDate.CorrectFutureStart(ref lastNewsRefresh, now) + newsLifetime)
            Log.Warning("NewsManager - News are already loaded and cached, not loading news");
        else
            Game.Instance.RunRoutineOnSceneObject(UpdateNewsInternal());
    }

    IEnumerator<float> UpdateNewsInternal()
    {
        News = null;
        IsDownloadFinished = false;
        isLoading = true;
        Log.Info("NewsManager - requesting news.json from " + NewsUrl);
        yield return Timing.WaitFor(CoDownload("NewsManager", NewsUrl, logSuffix: "", ReadFeed));

        IsDownloadFinished = true;
        isLoading = false;
        Log.SafeInvoke(DownloadFinished);
        Log.Info("NewsManager - Update news completed");
    }

    void ReadFeed(byte[] body)
    {
        string text = Encoding.UTF8.GetString(body);
        try
        {
            News = ParseJSON(text);
            lastNewsRefresh = ConfigAndDateLoader.BestKnownDate;
        }
        catch (JsonException error)
        {
            Log.Warning($"NewsManager - Invalid JSON response. Response: {text}; error: {error.Message}");
        }
    }

    public static List<SerializedNews> ParseJSON(string json)
    {
        var entries = JsonSerializer.Deserialize<SerializedNews?[]>(json, jsonOptions) ?? [];
        // leaves out null entries
        return [.. entries.OfType<SerializedNews>().Take(MaxNews)];
    }

    /// <param name="logSuffix">what is downloaded, for warnings; begins with " for ", unless it is empty</param>
    /// <param name="onLoaded">receives the file; not called on failure</param>
    static IEnumerator<float> CoDownload(string logTag, string address, string logSuffix, Action<byte[]> onLoaded)
    {
        // A delay that lets developers see the loading state.
        if (!Game.IsProduction)
            yield return Timing.WaitForSeconds(GameRandom.GetFloat(1, 3));

        if (!NativeSettings.IsWebUrl(address))
        {
            Log.Warning($"{logTag} - not a web address: {address}");
            yield break;
        }

        using var request = new ServiceRequest("GET", address);
        request.Send();
        yield return Timing.WaitUntilDone(request);

        var response = request.Response;
        if (response.Code == 200)
            onLoaded(response.Body);
        else if (response.Code == 0)
            Log.Warning($"{logTag} - Request error: {response.Error}{logSuffix}. ResponseCode: {response.Code}");
        else
            Log.Warning($"{logTag} - Invalid HTTP response code{logSuffix}: {response.Code}");
    }

    /// <summary>Marks the news as new, once per version that has any.</summary>
    public void CheckNewsForNewVersion()
    {
        if (lastSeenNewsVersion >= Game.ApplicationVersionInt || !WebConfigParams.Instance.CurrentVersionHasNews)
            return;

        NewIndicatorsManager.Instance.Activate(NewIndicatorsManager.KeyNews);
        lastSeenNewsVersion = Game.ApplicationVersionInt;
    }

    public void ClearImageCache() => cache.WipeCache();

    public Texture2DRetriever GetTextureRetriever(string imageUrl) => new(cache, imageUrl);

    /// <summary>Opens a link in the browser. Only web addresses are accepted, because the feed is untrusted.</summary>
    public static void HandleLinkClick(string url)
    {
        Log.Info("NewsManager - User clicked link " + url);
        NativeSettings.OpenUrl(url);
    }

    /// <summary>Extracts a video's id from its URL: from a short link, or after "v=".</summary>
    public static bool TryGetVideoId(string? url, [NotNullWhen(true)] out string? videoId)
    {
        string shortHost = SettingsFile.GetString("addresses.VideoShortLinkHost");
        if (shortHost != "" && url?.Split(shortHost + "/") is [_, var path])
            videoId = path.Split('?')[0];
        else
            videoId = url?.Split("v=") is [_, var query, ..] ? query.Split('&')[0] : null;

        return videoId != null;
    }

    public static string HQThumbnailLink(string videoId) => $"https://{LocalServices.ThumbnailsHost}/vi/{videoId}/hqdefault.jpg";

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(LastSeenNewsVersionKey, lastSeenNewsVersion);

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => lastSeenNewsVersion = loaderServer.LoadItem(LastSeenNewsVersionKey, 0);

    public sealed class Texture2DRetriever(ImagesCache cache, string url)
    {
        /// <summary>The picture; null if it couldn't be loaded. The caller releases it.</summary>
        public Texture? Result { get; private set; }

        public IEnumerator<float> Retrieve(bool useCache)
        {
            if (useCache && cache.LoadFromCache(url) is { } cached)
                Result = Decode(cached);

            if (Result != null)
                yield break;

            yield return Timing.WaitFor(CoDownload("NewsManager.Texture2DRetriever", url, " for " + url, body =>
            {
                Result = Decode(body);
                if (useCache && Result != null)
                    cache.SaveToCache(body, url);
            }));
        }

        Texture? Decode(byte[] file)
        {
            var texture = Pixels.Decode(file)?.ToTexture(url);
            if (texture == null)
                Log.Warning("NewsManager.Texture2DRetriever - failed to convert response to Texture2D, exception: unreadable image " + url);

            return texture;
        }
    }
}
