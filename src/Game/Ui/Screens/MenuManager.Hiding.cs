namespace Skelmoor;

/// <summary>Closing screens: on their own request, the topmost one, or several at once.</summary>
public sealed partial class MenuManager
{
    void OnMenuClosed(CommonMenu menu, CommonMenu.CloseOptions options)
    {
        menu.MenuClosed -= OnMenuClosed;
        menu.WhenHidden(() => OnHidden(menu));
        HideMenu(menu);
        ShowBarsForMenu();
        DecreaseBusyCounter();
    }

    void OnHidden(CommonMenu menu)
    {
        var type = menu.GetType();
        // The screen may have been reopened while it was closing.
        if (!GetOpenMenus(GetCommonMenuPriority(type)).Contains(menu))
            FindMenuGetter(type)?.UnloadMenu(disposeLoader: false);

        showingEnqueuedMenus.Remove(type);
        if (menusActionsQueueOnClose.TryDequeue(out var present))
            present();
    }

    void HideMenu(CommonMenu menu)
    {
        var open = GetOpenMenus(GetCommonMenuPriority(menu.GetType()));
        var current = open.LastOrDefault();
        if (current != menu)
            Log.Warning($"trying to hide menu {menu}, but current is {current?.ToString() ?? "null"}");
        else
            EventSystem.RestoreFocus(menu.PreviousFocus, useDefault: !KeyboardNavigation.IsOn);

        Log.Info($"MenuManager.HideMenu locking: {menu.MenuName}; Ticks: {Game.Ticks}");
        menu.Lock();
        open.Remove(menu);
        Uncover(open);
        var uncoveredMenu = CurrentMenu;
        menu.Hide();
        CurrentMenu?.Focus();
        // As the screen disappeared, the next one may have opened.
        if (CurrentMenu == uncoveredMenu)
            KeyboardNavigation.ContinueFrom(menu.PreviousFocus);

        ResetFingers();
        RaiseOpenMenusChanged();
    }

    /// <summary>Shows the topmost screen with a fade again, after another fade had covered it.</summary>
    static void Uncover(List<CommonMenu> open)
    {
        var coveredMenu = FindLastWithFade(open);
        if (coveredMenu == null || coveredMenu.IsRendering)
            return;

        coveredMenu.IsRendering = true;
        coveredMenu.ShowFade();
    }

    /// <summary>Removes a screen from below others, so that it can be shown on top. Those above it stay.</summary>
    void HideCoveredMenu(CommonMenu menu)
    {
        var open = GetOpenMenus(GetCommonMenuPriority(menu.GetType()));
        menu.MenuClosed -= OnMenuClosed;

        // The screen above would restore a focus in the removed screen.
        var menuAbove = open[open.IndexOf(menu) + 1];
        menuAbove.PreviousFocus = menu.PreviousFocus;
        open.Remove(menu);
        menu.Hide();

        // It wasn't drawn while it was covered.
        menu.IsRendering = true;
        DecreaseBusyCounter();
    }

    /// <param name="onComplete">called when the screen has closed, or immediately if there is none</param>
    /// <param name="willPresentAnotherMenu">whether another screen follows, so that the background stays dark</param>
    /// <returns>the closing screen; null if none was open</returns>
    public CommonMenu? HideTopMenu(
        Action? onComplete = null, MenuPriority priority = MenuPriority.Normal, bool willPresentAnotherMenu = false)
    {
        busyCounter++;

        if (GetCurrentMenu(priority) is not { } menu)
        {
            onComplete?.Invoke();
            DecreaseBusyCounter();
            return null;
        }

        var menusBelow = GetOpenMenus(priority).SkipLast(1);
        bool keepsFade = willPresentAnotherMenu && FindLastWithFade(menusBelow) == null;
        menu.WhenHidden(() =>
        {
            onComplete?.Invoke();
            DecreaseBusyCounter();
        });

        menu.RaiseMenuClosedWithOptions(CommonMenu.CloseOptions.BlockRestoringMenus);
        if (keepsFade)
            menu.ShowFade();

        RaiseOpenMenusChanged();
        return menu;
    }

    public void HideAllMenus() => HideMenus([.. GetOpenMenus(MenuPriority.Normal)], onComplete: null);

    /// <summary>Closes all screens above this one, which must be open.</summary>
    public void HideAllAbove<T>(Action? onComplete = null) where T : CommonMenu
    {
        var open = GetOpenMenus(MenuPriority.Normal);
        int index = open.FindLastIndex(menu => menu is T);
        if (index < 0)
            throw new InvalidOperationException("menusToHide.Count == list.Count");

        HideMenus(open[(index + 1)..], onComplete);
    }

    /// <param name="menus">from bottom to top</param>
    /// <param name="onComplete">called when all have closed</param>
    void HideMenus(List<CommonMenu> menus, Action? onComplete)
    {
        busyCounter++;

        if (menus.Count == 0)
        {
            onComplete?.Invoke();
            DecreaseBusyCounter();
            return;
        }

        ResetFingers();

        var fade = FindLastWithFade(menus) is { } menuWithFade ? CopyFade(menuWithFade) : null;
        int remaining = menus.Count;
        Log.Info($"Hiding {remaining} menus");

        for (int i = menus.Count - 1; i >= 0; i--)
        {
            menus[i].WhenHidden(OnOneHidden);
            menus[i].RaiseMenuClosedWithOptions(CommonMenu.CloseOptions.BlockRestoringMenus);
        }

        RaiseOpenMenusChanged();

        void OnOneHidden()
        {
            remaining--;
            if (remaining > 0)
                return;

            fade?.Destroy();
            Log.Info("HideMenus finished hiding all menus, calling callback");
            onComplete?.Invoke();
            DecreaseBusyCounter();
            Log.Info("HideMenus is complete");
        }
    }

    /// <summary>Returns a copy of the fade, which keeps the background dark while several screens close.</summary>
    static SceneObject CopyFade(CommonMenu menu)
    {
        var copy = menu.Object.Parent.AddStretched(menu.MenuName + " fade copy");
        copy.Object.SiblingIndex = menu.Object.SiblingIndex;
        copy.Object.Add<Image>();
        copy.Object.Add<BlurFade>().TakeOver(menu.BlurFade!);
        return copy.Object;
    }
}
