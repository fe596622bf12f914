using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Opening screens: immediately, after others have closed, or from a queue.</summary>
public sealed partial class MenuManager
{
    /// <summary>Actions that open the queued screens. One is called whenever a screen has closed.</summary>
    readonly Queue<Action> menusActionsQueueOnClose = new();

    /// <summary>Screens opened from the queue that haven't closed yet.</summary>
    readonly List<Type> showingEnqueuedMenus = [];

    /// <summary>
    /// Opens the screen on top of all others. If it is already open further down, it moves to the top with its new content, and closing it
    /// leads back to where the player was.
    /// </summary>
    /// <param name="initializer">sets up the screen before it is shown</param>
    /// <returns>the screen; null if it is already on top</returns>
    public T? Present<T>(Action<T>? initializer = null, PresentMenuOptions options = PresentMenuOptions.None) where T : CommonMenu
    {
        return (T?)Present(typeof(T), Initialize, options);

        void Initialize(CommonMenu menu) => initializer?.Invoke((T)menu);
    }

    public CommonMenu? Present(Type type, Action<CommonMenu>? initializer, PresentMenuOptions options)
    {
        var priority = GetCommonMenuPriority(type);
        bool isHighRequested = options.HasFlag(PresentMenuOptions.HighPriority);
        if (priority == MenuPriority.Normal && isHighRequested)
            throw new InvalidOperationException("Normal priority menus can not be opened with high priority");
        if (priority == MenuPriority.High && !isHighRequested)
            throw new InvalidOperationException("high priority menus can not be opened without PresentMenuOptions.HighPriority flag");

        if (EventSystem.IsDispatching)
            options |= PresentMenuOptions.RequestedByPlayer;

        if (options.HasFlag(PresentMenuOptions.HideTopMenu))
        {
            var menu = GetMenu(type);
            HideTopMenu(() => DoPresent(type, initializer, options), priority, willPresentAnotherMenu: true);
            return menu;
        }

        if (options.HasFlag(PresentMenuOptions.HideAllMenus))
        {
            var menu = GetMenu(type);
            HideMenus([.. GetOpenMenus(priority)], () => DoPresent(type, initializer, options));
            return menu;
        }

        return DoPresent(type, initializer, options);
    }

    /// <summary>Opens a screen, once those that had to close are gone.</summary>
    CommonMenu? DoPresent(Type type, Action<CommonMenu>? initializer, PresentMenuOptions options)
    {
        // The previous screen may have closed because its scene ended.
        if (Destroyed)
            return null;

        var menu = GetMenu(type);
        if (menu.IsShowing && GetCurrentMenu(GetCommonMenuPriority(type)) == menu)
        {
            Log.Warning("Menu is already showing: " + menu.Object);
            return null;
        }

        if (menu.IsShowing)
            HideCoveredMenu(menu);

        busyCounter++;
        menu.MenuClosed += OnMenuClosed;
        Show(menu, initializer, options);

        return menu;
    }

    void Show(CommonMenu menu, Action<CommonMenu>? initializer, PresentMenuOptions options)
    {
        // Enter mustn't press a button that the new screen covers.
        menu.PreviousFocus = EventSystem.Focus;
        EventSystem.Select(null);

        // On the first activation, the screen is built.
        menu.Object.Active = true;

        // The screen may have closed while covered by another.
        menu.IsRendering = true;

        var open = GetOpenMenus(GetCommonMenuPriority(menu.GetType()));
        var coveredMenu = menu.FadeImage == null ? null : FindLastWithFade(open);
        coveredMenu?.BlurFade?.PreventNextDestroy();

        menu.Object.SiblingIndex = int.MaxValue;
        WarningMessageManager.HideMessage();
        SendFlyingMoneyToBack();
        CurrentMenu?.FocusLost();
        open.Add(menu);
        menu.Unlock();

        if (options.HasFlag(PresentMenuOptions.RequestedByPlayer))
            menu.AcceptInput();
        else
            menu.IgnoreEarlyInput();

        initializer?.Invoke(menu);
        menu.InternalShow(options);

        // Do this before setting the focus, because a new screen may close itself there and uncover the old one.
        coveredMenu?.IsRendering = false;
        menu.Focus();
        ShowBarsForMenu();
        ResetFingers();
        RaiseOpenMenusChanged();
    }

    /// <summary>Moves flying icons and the safe, their target, below the new screen. The next flight will be on top again.</summary>
    void SendFlyingMoneyToBack()
    {
        var screens = GetMenusParent(MenuPriority.Normal);
        if (FlyingMoney.Object.SiblingIndex <= screens.SiblingIndex)
            return;

        FlyingMoney.Object.SiblingIndex = screens.SiblingIndex;
        MoveBarToBack(Bar.SafeBar);
    }

    /// <summary>
    /// Queues the screen to open when the next one has closed, so that a closing screen can choose its successor. It waits even if no
    /// screen is open.
    /// </summary>
    public void EnqueuePresent<T>(Action<T>? initializer = null,
        PresentMenuOptions options = PresentMenuOptions.None) where T : CommonMenu =>
        menusActionsQueueOnClose.Enqueue(() =>
        {
            showingEnqueuedMenus.Add(typeof(T));
            Present(initializer, options);
        });

    /// <summary>Waits until no screen is open and no icons are flying, so that opening a screen doesn't interrupt the player.</summary>
    public IEnumerator<float> CoWaitUntilIdle()
    {
        while (!AllMenusAreClosedAndNotBusy || !FlyingMoney.IsIdle)
            yield return Timing.WaitForFrame;
    }

    /// <summary>Opens the screen, and waits until it and all queued screens have closed.</summary>
    public IEnumerator<float> CoPresentMenuAndWaitUntilFinished<T>(
        Action<T>? initializer = null, PresentMenuOptions options = PresentMenuOptions.None) where T : CommonMenu
    {
        bool hasOpened = false;
        if (Present<T>(Initialize, options) is not { } menu)
            yield break;

        // Other screens may have to close first. Meanwhile, something else may open this one.
        while (!hasOpened && !menu.IsShowing)
            yield return Timing.WaitForFrame;

        while (!menu.IsHidden || menusActionsQueueOnClose.Count > 0 || showingEnqueuedMenus.Count > 0)
            yield return Timing.WaitForFrame;

        void Initialize(T it)
        {
            hasOpened = true;
            initializer?.Invoke(it);
        }
    }
}
