using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How screens open: now, when others have gone, or in their turn.</summary>
public sealed partial class MenuManager
{
    /// <summary>Actions that open the waiting screens. One is called each time that another screen has gone.</summary>
    readonly Queue<Action> menusActionsQueueOnClose = new();

    /// <summary>Screens that were opened out of the queue and haven't gone yet.</summary>
    readonly List<Type> showingEnqueuedMenus = [];

    /// <summary>
    /// Opens the screen over all others. If it is open under some of them it comes to the top for its new subject, and closing it leads
    /// back to where the player was.
    /// </summary>
    /// <param name="initializer">tells the screen what it is about, before it shows</param>
    /// <returns>the screen; null if it is on top already</returns>
    public T? Present<T>(Action<T>? initializer = null, PresentMenuOptions options = PresentMenuOptions.None) where T : CommonMenu =>
        (T?)Present(typeof(T), initializer == null ? null : menu => initializer((T)menu), options);

    public CommonMenu? Present(Type type, Action<CommonMenu>? initializer, PresentMenuOptions options)
    {
        var priority = GetCommonMenuPriority(type);
        bool isHighWanted = options.HasFlag(PresentMenuOptions.HighPriority);
        if (priority == MenuPriority.Normal && isHighWanted)
            throw new InvalidOperationException("Normal priority menus can not be opened with high priority");
        if (priority == MenuPriority.High && !isHighWanted)
            throw new InvalidOperationException("high priority menus can not be opened without PresentMenuOptions.HighPriority flag");

        if (EventSystem.IsDelivering)
            options |= PresentMenuOptions.AskedFor;
        if (options.HasFlag(PresentMenuOptions.HideTopMenu))
        {
            var menu = GetMenu(type);
            HideTopMenu(() => DoPresent(type, initializer, options), priority, willPresentAnotherMenu: true);
            return menu;
        }
        if (options.HasFlag(PresentMenuOptions.HideAllMenus))
        {
            var menu = GetMenu(type);
            HideMenus([.. OpenOf(priority)], () => DoPresent(type, initializer, options));
            return menu;
        }
        return DoPresent(type, initializer, options);
    }

    CommonMenu? DoPresent(Type type, Action<CommonMenu>? initializer, PresentMenuOptions options)
    {
        // A screen that ends with its scene has gone too, but none follows it.
        if (Destroyed)
            return null;
        var menu = GetMenu(type);
        if (menu.IsShowing && GetCurrentMenu(GetCommonMenuPriority(type)) == menu)
        {
            Log.Warning("Menu is already showing: " + menu.Object);
            return null;
        }
        if (menu.IsShowing)
            TakeOut(menu);
        busyCounter++;
        menu.MenuClosed += OnMenuClosed;
        Show(menu, initializer, options);
        return menu;
    }

    void Show(CommonMenu menu, Action<CommonMenu>? initializer, PresentMenuOptions options)
    {
        var open = OpenOf(GetCommonMenuPriority(menu.GetType()));
        // Enter must not reach a button that no pointer can.
        menu.HoldersBefore = EventSystem.Holders;
        EventSystem.Select(null);
        // The first time, the screen is put together here.
        menu.Object.Active = true;
        // The screen may have closed while another covered it.
        menu.IsRendering = true;
        var covered = menu.FadeImage == null ? null : LastWithFade(open);
        covered?.BlurFade?.PreventNextDestroy();
        menu.Object.Sibling = int.MaxValue;
        SinkFlights();
        CurrentMenu?.FocusLost();
        open.Add(menu);
        menu.Unlock();
        menu.LetBeSeen(options.HasFlag(PresentMenuOptions.AskedFor));
        initializer?.Invoke(menu);
        menu.InternalShow(options);
        // Before the focus: a new screen that has become pointless closes itself there, and the covered one shows again.
        covered?.IsRendering = false;
        menu.Focus();
        ShowBarsForMenu();
        ResetFingers();
        RaiseOpenMenusChanged();
    }

    /// <summary>
    /// Moves icons that still fly, and the safe that waits for them, below the new screen. The next flight is on top again.
    /// </summary>
    void SinkFlights()
    {
        if (FlyingMoney.Object.Sibling <= parents[0].Sibling)
            return;
        FlyingMoney.Object.Sibling = parents[0].Sibling;
        MoveBarToBack(Bar.SafeBar);
    }

    /// <summary>
    /// Opens the screen when the next one has closed, so that a closing screen can name its successor. It waits even if none is open.
    /// </summary>
    public void EnqueuePresent<T>(Action<T>? initializer = null,
        PresentMenuOptions options = PresentMenuOptions.None) where T : CommonMenu =>
        menusActionsQueueOnClose.Enqueue(() =>
        {
            showingEnqueuedMenus.Add(typeof(T));
            Present(initializer, options);
        });

    /// <summary>Waits until no screen is open and nothing flies to its bar. Then a screen that opens by itself disturbs nobody.</summary>
    public IEnumerator<float> CoAwaitQuiet()
    {
        while (!AllMenusAreClosedAndNotBusy || !FlyingMoney.IsIdle)
            yield return Timing.WaitForFrame;
    }

    /// <summary>Opens the screen, and ends when it has gone with all that wanted to follow it.</summary>
    public IEnumerator<float> CoPresentMenuAndWaitUntilFinished<T>(
        Action<T>? initializer = null, PresentMenuOptions options = PresentMenuOptions.None) where T : CommonMenu
    {
        if (Present(initializer, options) is not { } menu)
            yield break;
        while (!menu.IsGone || menusActionsQueueOnClose.Count > 0 || showingEnqueuedMenus.Count > 0)
            yield return Timing.WaitForFrame;
    }
}
