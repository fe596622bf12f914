using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Opens every map window in the gallery on top of those already open, at random moments and between random clicks. The top one must be
/// visible.
/// </summary>
sealed class WindowPile(Dice dice, Finger finger, PlayWatch watch)
{
    const int Rounds = 4, MostClicks = 3, LongestRest = 60;

    /// <summary>Frames until a window has appeared.</summary>
    const int FramesToCome = 45;

    /// <summary>The chance of checking that the top window is visible.</summary>
    const float ChanceToLook = 0.4f;

    /// <summary>The chance of closing the window below the top one.</summary>
    const float ChanceToCloseBelow = 0.2f;

    const int FramesOfArrival = 1200;

    readonly RandomInput hand = new(dice, finger);

    /// <summary>Whether a page failed, and may have left a window half open.</summary>
    bool isSpoilt;

    static bool IsOnMap =>
        Game.Instance.SceneController is MapController { PreparingForBattleLoad: false } && !SceneSwitcher.Instance.IsLoading;

    public void Play(Action<Action> goToMap)
    {
        watch.HasPatron = true;
        watch.IsExcused = error =>
        {
            bool isOfPage = MapWindows.IsFaultOfPage(error);
            isSpoilt |= isOfPage;
            return isOfPage;
        };
        for (int round = 0; round < Rounds; round++)
        {
            foreach (string page in MapWindows.Names.OrderBy(_ => dice.Next(0, int.MaxValue)))
            {
                if (isSpoilt || !IsOnMap)
                    Arrive(goToMap);
                Open(page);
            }
        }
    }

    void Open(string page)
    {
        isSpoilt = !MapWindows.TryOpen(page);
        if (!isSpoilt && dice.Happens(ChanceToCloseBelow))
            CloseBelow();
        for (int clicks = dice.Next(0, MostClicks + 1); clicks > 0 && !isSpoilt; clicks--)
            hand.Move();
        finger.Wait(dice.Next(0, LongestRest));
        if (dice.Happens(ChanceToLook))
            LookAtTop(page);
    }

    /// <summary>Closes the window below the top one, as an offer does once the purchase has arrived.</summary>
    static void CloseBelow()
    {
        var menus = MenuManager.Instance;
        if (menus?.CurrentMenu is { } top && menus.GetMenuBelow(top) is { Locked: false } below)
            below.RaiseMenuClosed();
    }

    void Arrive(Action<Action> goToMap)
    {
        isSpoilt = false;
        goToMap(static () => { });
        for (int i = 0; i < FramesOfArrival && !WholeGame.IsMapIdle; i++)
            finger.Wait();
    }

    void LookAtTop(string page)
    {
        var top = MenuManager.Instance?.CurrentMenu;
        finger.Wait(FramesToCome);
        if (top != null && MenuManager.Instance?.CurrentMenu == top && !top.IsRendering)
            watch.Add($"{top.MenuName} lies on top and can't be seen, after {page}");
    }
}
