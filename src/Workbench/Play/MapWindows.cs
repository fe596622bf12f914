using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Opens windows from the gallery over the map of a running game.</summary>
static class MapWindows
{
    /// <summary>Name prefixes of the pages to skip, and why. If a reason is wrong, players may meet errors in these windows.</summary>
    static readonly Dictionary<string, string> skippedPages = new()
    {
        ["developer"] = "no player has these",
        ["quest:other-game"] = "there is no other game",
        ["quest:rate"] = "there is no page to rate it on",
        ["week:result"] = "belongs over a battle",
    };

    public static IReadOnlyList<string> Names =>
        [.. Gallery.GetPageNamesOfType<MapPage>().Where(page => !skippedPages.Keys.Any(page.StartsWith))];

    /// <summary>
    /// Whether an error comes from a page of the gallery, and not from the game. Some pages expect a new player and an empty map.
    /// </summary>
    public static bool IsGalleryFault(Exception error)
    {
        var namespaces = new StackTrace(error).GetFrames().Select(it => it.GetMethod()?.DeclaringType?.Namespace ?? "");
        string? innermostOfOurs = namespaces.FirstOrDefault(it => it.StartsWith(nameof(Skelmoor), StringComparison.Ordinal));
        return innermostOfOurs == typeof(MapPage).Namespace;
    }

    /// <summary>Creates a page and prepares the player for it. No screen may be open.</summary>
    /// <returns>null if the page can't be opened for this player</returns>
    public static MapPage? TryPrepare(string name)
    {
        var page = (MapPage)Gallery.CreatePage(name);
        try
        {
            page.Prepare();
            return page;
        }
        catch (Exception)
        {
            // the page expects a different player; a test opens each page with its own, and finds errors of the game
            return null;
        }
    }

    /// <returns>false if the page can't be opened over this map. It may leave a window half open</returns>
    public static bool TryOpen(MapPage page)
    {
        try
        {
            page.OpenOver(MapController.Instance);
            return true;
        }
        catch (Exception error)
        {
            if (!IsGalleryFault(error))
                Log.Exception(error);

            return false;
        }
    }
}
