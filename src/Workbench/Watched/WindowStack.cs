using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Opens every map window in the gallery on top of those already open, at random moments and between random clicks. The top one must be
/// visible.
/// </summary>
sealed class WindowStack(Dice dice, Finger finger, PlayMonitor monitor)
{
    const int Rounds = 4, MaxClicks = 3, MaxIdleFrames = 60;

    /// <summary>Frames until a window has appeared.</summary>
    const int OpeningFrames = 45;

    /// <summary>The chance of checking that the top window is visible.</summary>
    const float CheckChance = 0.4f;

    /// <summary>The chance of closing the window below the top one.</summary>
    const float CloseBelowChance = 0.2f;

    const int ArrivalFrames = 1200;

    readonly RandomInput input = new(dice, finger);

    /// <summary>Whether a page failed, and may have left a window half open.</summary>
    bool hasFailed;

    static bool IsOnMap =>
        Game.Instance.SceneController is MapController { PreparingForBattleLoad: false } && !SceneSwitcher.Instance.IsLoading;

    public void Play(Action<Action> goToMap)
    {
        monitor.SkipsAmountChecks = true;

        monitor.IsIgnored = error =>
        {
            bool isGalleryFault = MapWindows.IsGalleryFault(error);
            hasFailed |= isGalleryFault;
            return isGalleryFault;
        };

        for (int round = 0; round < Rounds; round++)
        {
            var pages = new List<(string Name, MapPage Page)>();
            // before the map is created, because no player changes like this under open windows
            ReturnToMap(goToMap, betweenScenes: () => pages.AddRange(PreparePages()));

            foreach (var (name, page) in pages)
            {
                if (hasFailed || !IsOnMap)
                    ReturnToMap(goToMap, betweenScenes: () => { });

                Open(name, page);
            }
        }
    }

    /// <summary>Creates the pages in random order, and prepares the player for all of them.</summary>
    IEnumerable<(string Name, MapPage Page)> PreparePages()
    {
        foreach (string name in MapWindows.Names.OrderBy(_ => dice.Next(0, int.MaxValue)))
        {
            if (MapWindows.TryPrepare(name) is { } page)
                yield return (name, page);
        }
    }

    void Open(string name, MapPage page)
    {
        hasFailed = !MapWindows.TryOpen(page);
        if (!hasFailed && dice.Chance(CloseBelowChance))
            CloseBelow();

        for (int clicks = dice.Next(0, MaxClicks + 1); clicks > 0 && !hasFailed; clicks--)
            input.Move();

        finger.Wait(dice.Next(0, MaxIdleFrames));
        if (dice.Chance(CheckChance))
            CheckTop(name);
    }

    /// <summary>Closes the window below the top one, as an offer does once the purchase has arrived.</summary>
    static void CloseBelow()
    {
        var menus = MenuManager.Instance;
        if (menus?.CurrentMenu is { } top && menus.GetMenuBelow(top) is { Locked: false } below)
            below.RaiseMenuClosed();
    }

    void ReturnToMap(Action<Action> goToMap, Action betweenScenes)
    {
        hasFailed = false;
        goToMap(betweenScenes);
        for (int i = 0; i < ArrivalFrames && !WholeGame.IsMapIdle; i++)
            finger.Wait();
    }

    void CheckTop(string page)
    {
        var top = MenuManager.Instance?.CurrentMenu;
        finger.Wait(OpeningFrames);
        if (top != null && MenuManager.Instance?.CurrentMenu == top && !top.IsRendering)
            monitor.ReportFault($"{top.MenuName} is on top but invisible, after {page}");
    }
}
