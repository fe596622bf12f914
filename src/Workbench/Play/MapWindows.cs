using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>The gallery's windows, opened over a map that is being played.</summary>
static class MapWindows
{
    /// <summary>Pages that are left out, by the beginnings of their names, and why.</summary>
    static readonly Dictionary<string, string> notMetOnMap = new()
    {
        ["card:skins"] = "shows a coat that nobody sells",
        ["developer"] = "no player has these",
        ["quest:other-game"] = "there is no other game",
        ["quest:rate"] = "there is no page to rate it on",
        ["week:result"] = "lies over a battle",
    };

    public static IReadOnlyList<string> Names =>
        [.. Gallery.PagesOfKind<MapPage>().Where(static page => !notMetOnMap.Keys.Any(page.StartsWith))];

    /// <summary>Whether an error comes from a page, and not from the game: some pages count on a new player and a bare map.</summary>
    public static bool IsFaultOfPage(Exception error) =>
        new StackTrace(error).GetFrames().Select(static it => it.GetMethod()?.DeclaringType?.Namespace ?? "")
            .FirstOrDefault(static it => it.StartsWith(nameof(Skelmoor), StringComparison.Ordinal)) == typeof(MapPage).Namespace;

    /// <returns>false if the page can't be had over this map; it may have left a window half open</returns>
    public static bool TryOpen(string name)
    {
        var page = (MapPage)Gallery.Make(name);
        try
        {
            page.PrepareFor(MapController.Instance);
        }
        catch (Exception)
        {
            // it finds another player than it wants
            return false;
        }
        try
        {
            page.OpenOver();
            return true;
        }
        catch (Exception error)
        {
            if (!IsFaultOfPage(error))
                Log.Exception(error);
            return false;
        }
    }
}
