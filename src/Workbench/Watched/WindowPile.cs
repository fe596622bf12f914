using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Opens every window of the map that the gallery knows over whatever is open, at random moments and among random clicks. The one on top
/// must be there to be seen.
/// </summary>
sealed class WindowPile(Dice dice, Finger finger, PlayWatch watch)
{
    const int Rounds = 4, MostClicks = 3, LongestRest = 60;

    /// <summary>By then a window has come.</summary>
    const int FramesToCome = 45;

    /// <summary>How often the player takes his time.</summary>
    const float Patience = 0.4f;

    /// <summary>How often a window goes that lies under others.</summary>
    const float Leaving = 0.2f;

    const int FramesOfArrival = 1200;

    /// <summary>By the beginnings of their names, and why.</summary>
    static readonly Dictionary<string, string> notMetOnMap = new()
    {
        ["card:skins"] = "shows a coat that nobody sells",
        ["developer"] = "no player has these",
        ["quest:other-game"] = "there is no other game",
        ["quest:rate"] = "there is no page to rate it on",
        ["week:result"] = "lies over a battle",
    };

    readonly RandomInput hand = new(dice, finger);

    /// <summary>A page has failed halfway, and left a window half open.</summary>
    bool isSpoilt;

    public void Play(Action<Action> goToMap)
    {
        watch.HasPatron = true;
        foreach (string page in Enumerable.Repeat(Windows, Rounds).SelectMany(Shuffle))
        {
            if (isSpoilt || Game.Instance.SceneController is not MapController { PreparingForBattleLoad: false } || SceneSwitcher.Instance.IsLoading)
                Arrive(goToMap);
            Open(page);
            if (dice.Happens(Leaving))
                CloseBelow();
            for (int clicks = dice.Next(0, MostClicks + 1); clicks > 0; clicks--)
                hand.Move();
            finger.Wait(dice.Next(0, LongestRest));
            if (dice.Happens(Patience))
                LookAtTop(page);
        }
    }

    /// <summary>As an offer does when what was bought has landed.</summary>
    static void CloseBelow()
    {
        var menus = MenuManager.Instance;
        if (menus?.CurrentMenu is { } top && menus.GetMenuBelow(top) is { Locked: false } below)
            below.RaiseMenuClosed();
    }

    static List<string> Windows =>
        [.. Gallery.PagesOfKind<MapPage>().Where(static page => !notMetOnMap.Keys.Any(it => page.StartsWith(it, StringComparison.Ordinal)))];

    IEnumerable<string> Shuffle(List<string> pages) => pages.OrderBy(_ => dice.Next(0, int.MaxValue));

    void Arrive(Action<Action> goToMap)
    {
        isSpoilt = false;
        goToMap(static () => { });
        for (int i = 0; i < FramesOfArrival && !WholeGame.IsMapIdle; i++)
            finger.Wait();
    }

    /// <summary>Some pages count on a new player and a map without windows. That is no fault of the game.</summary>
    void Open(string name)
    {
        var page = (MapPage)Gallery.Make(name);
        try
        {
            page.PrepareFor(MapController.Instance);
        }
        catch (Exception)
        {
            return;
        }
        try
        {
            page.OpenOver();
        }
        catch (Exception error)
        {
            isSpoilt = true;
            if (!IsOfPage(error))
                Log.Exception(error);
        }
    }

    static bool IsOfPage(Exception error) => new StackTrace(error).GetFrames().Select(static it => it.GetMethod()?.DeclaringType?.Namespace)
        .First(static space => space?.StartsWith(nameof(Skelmoor), StringComparison.Ordinal) == true) == typeof(MapPage).Namespace;

    void LookAtTop(string page)
    {
        var top = MenuManager.Instance?.CurrentMenu;
        finger.Wait(FramesToCome);
        if (top != null && MenuManager.Instance?.CurrentMenu == top && !top.IsRendering)
            watch.Add($"{top.MenuName} lies on top and can't be seen, after {page}");
    }
}
