namespace Skelmoor;

/// <summary>Opens links with the game's own URL scheme. Links received from outside wait until the map is ready.</summary>
public sealed class DeeplinkManager
{
    public const string UrlScheme = "qlvnkorv";

    const string UrlPrefix = UrlScheme + "://deeplinks?", ArgsPrefix = "id=";

    static readonly Dictionary<string, Action> handlers = new()
    {
        ["h_carol#1"] = DiscountSkinService.HandleDeepLinkCarol1,
        ["h_cop#1"] = DiscountSkinService.HandleDeepLinkCop1,
        ["menu_event_halloween"] = OpenEvent,
        ["menu_event_xmas"] = OpenEvent,
        ["menu_news"] = () => MenuManager.Instance.Present<NewsMenu>(),
    };

    string? pendingUrl;

    public event Action LinkReceived = delegate { };

    public static DeeplinkManager Instance { get; } = new();

    static void OpenEvent() => MapLoader.OpenMenu(MapLoader.RequestedMenu.LeaderboardMenu);

    /// <summary>Stores a link until the map is ready, replacing any earlier one.</summary>
    public void OnLinkReceived(string url)
    {
        Log.Info("DeeplinkManager.OnLinkReceived " + url);
        pendingUrl = url;
        Log.SafeInvoke(LinkReceived);
    }

    /// <summary>Opens the pending link, if any.</summary>
    /// <returns>true if there was a link, even if it couldn't be opened</returns>
    public bool HandleLink()
    {
        if (pendingUrl is not { Length: > 0 } url)
            return false;

        pendingUrl = null;
        HandleLink(url);
        return true;
    }

    public static void HandleLink(string url)
    {
        Log.Info("DeeplinkManager.HandleLink " + url);

        if (!url.StartsWith(UrlPrefix, StringComparison.Ordinal))
            HandleErrorLink(url, "Unsupported urlPrefix");
        else if (!url.StartsWith(UrlPrefix + ArgsPrefix, StringComparison.Ordinal))
            HandleErrorLink(url, "Unsupported argsPrefix:" + ArgsPrefix);
        else
            RunHandler(url, url[(UrlPrefix + ArgsPrefix).Length..]);
    }

    static void RunHandler(string url, string key)
    {
        if (!handlers.TryGetValue(key, out var handler))
        {
            HandleErrorLink(url, "Unsupported ID:" + key);
            return;
        }

        Log.Info($"DeeplinkManager.HandleLink found handler {key} for {url}");
        handler();
    }

    static void HandleErrorLink(string url, string reason) => Log.Info($"Link {url} failed silently with reason: {reason}");
}
