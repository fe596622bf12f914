namespace Skelmoor;

/// <summary>A scene's stack of screens. <c>Present</c> opens one; it closes on its own request.</summary>
public sealed partial class MenuManager : Component, IFrameHandler
{
    [Flags]
    public enum PresentMenuOptions
    {
        None = 0,

        /// <summary>Closes all other screens first.</summary>
        HideAllMenus = 1,

        /// <summary>Closes the topmost screen first.</summary>
        HideTopMenu = 2,

        /// <summary>Required for high-priority screens, and not allowed for others.</summary>
        HighPriority = 4,

        /// <summary>The screen is also animated during a pause.</summary>
        RealtimeUpdate = 8,

        /// <summary>
        /// The player expects the screen and may press immediately. Set automatically when a screen opens in response to a click.
        /// </summary>
        RequestedByPlayer = 16,
    }

    /// <summary>High-priority screens have their own stack on top of all others.</summary>
    public enum MenuPriority { Normal, High }

    readonly List<ICommonMenuGetter> menuStorage = [];

    /// <summary>The open screens from bottom to top, by priority.</summary>
    readonly List<CommonMenu>[] openMenus = [[], []];

    /// <summary>The screens' parents, by priority.</summary>
    SceneObject[] parents = null!;

    /// <summary>Number of open screens, plus the number of pending calls that close screens.</summary>
    int busyCounter;

    bool canBlur = true;

    /// <summary>Null while there is no scene with an interface.</summary>
    public static MenuManager Instance { get; private set; } = null!;

    /// <summary>The cameras that show what is behind the screens, from back to front.</summary>
    public IReadOnlyList<Camera> Cameras { get; init; } = [];

    /// <summary>Screens of tests, which may need constructor arguments. The game's own screens are created on demand.</summary>
    public IReadOnlyList<CommonMenu> PrebuiltMenus { get; init; } = [];

    /// <summary>Called when the back key is pressed while no screen is open.</summary>
    public Action BackKeyPressed { get; set; } = delegate { };

    public FlyingMoney FlyingMoney { get; private set; } = null!;
    public FastForwarder FastForwarder { get; private set; } = null!;

    public event Action OpenMenusChanged = delegate { };

    /// <summary>Raised when a screen's black cover hides everything behind it, and when it no longer does.</summary>
    public event Action<bool> CoveredChanged = delegate { };

    public CommonMenu? CurrentMenu => GetCurrentMenu(MenuPriority.Normal);

    /// <summary>Whether an advert covers everything and has the keyboard focus.</summary>
    public static bool IsAdvertOpen => AdvertCard.IsOpen;

    /// <summary>Whether no screen is open, opening or closing.</summary>
    public bool AllMenusAreClosedAndNotBusy => busyCounter == 0 && GetOpenMenus(MenuPriority.Normal).Count == 0;

    /// <summary>Whether the background of screens is blurred or only darkened.</summary>
    public bool CanBlur
    {
        get => canBlur;
        set
        {
            if (canBlur == value)
                return;

            canBlur = value;
            CurrentMenu?.ShowFade();
        }
    }

    protected override void OnCreate()
    {
        Instance = this;
        backBars = AddLayer("back bars");
        parents = [AddLayer("screens"), AddLayer("high screens")];
        frontBars = AddLayer("front bars");

        // High-priority screens cover the bars.
        frontBars.SiblingIndex = GetMenusParent(MenuPriority.High).SiblingIndex;
        FlyingMoney = AddLayer("flights").Add<FlyingMoney>();
        FastForwarder = Object.Add(new FastForwarder(this));

        foreach (var menu in PrebuiltMenus)
        {
            var priority = GetCommonMenuPriority(menu.GetType());
            menuStorage.Add(new SimpleMenuStorage(menu, GetMenusParent(priority)));
        }
    }

    SceneObject AddLayer(string name) => Object.AddStretched(name).Object;

    protected override void OnDestroy()
    {
        foreach (var storage in menuStorage)
            storage.UnloadMenu(disposeLoader: true);

        if (Instance == this)
            Instance = null!;
    }

    public void OnFrame()
    {
        if (Input.IsBackPressed && !IsAdvertOpen)
            EventSystem.Dispatch(GoBack);
    }

    void GoBack()
    {
        // The question in front must be answered, and what is behind it can't be seen.
        if (GetCurrentMenu(MenuPriority.High) != null)
            return;

        if (CurrentMenu is not { } menu)
        {
            if (KeyboardNavigation.IsOn)
                KeyboardNavigation.End();
            else
                BackKeyPressed();
        }
        else if (!menu.IgnoresInput)
        {
            menu.OnBackKeyPressed();
        }
    }

    public static MenuPriority GetCommonMenuPriority(Type type) =>
        type.IsDefined(typeof(HighPriorityMenuAttribute), inherit: true) ? MenuPriority.High : MenuPriority.Normal;

    public static MenuPriority GetCommonMenuPriority<T>() => GetCommonMenuPriority(typeof(T));

    public SceneObject GetMenusParent(MenuPriority priority) => parents[(int)priority];

    /// <summary>Returns the topmost screen; null if none is open.</summary>
    public CommonMenu? GetCurrentMenu(MenuPriority priority) => GetOpenMenus(priority).LastOrDefault();

    public string GetCurrentMenuName(MenuPriority priority) => GetCurrentMenu(priority)?.Object.Name ?? "";

    /// <summary>Returns null for the lowest screen.</summary>
    public CommonMenu? GetMenuBelow(CommonMenu menu)
    {
        var open = GetOpenMenus(MenuPriority.Normal);
        return open.ElementAtOrDefault(open.IndexOf(menu) - 1);
    }

    List<CommonMenu> GetOpenMenus(MenuPriority priority) => openMenus[(int)priority];

    static CommonMenu? FindLastWithFade(IEnumerable<CommonMenu> menus) => menus.LastOrDefault(it => it.FadeImage != null);

    ICommonMenuGetter? FindMenuGetter(Type type) => menuStorage.Find(storage => storage.GetMenuType() == type);

    public T GetMenu<T>() where T : CommonMenu => (T)GetMenu(typeof(T));

    /// <summary>Returns the screen, open or not, creating it if needed.</summary>
    public CommonMenu GetMenu(Type type)
    {
        var getter = FindMenuGetter(type) ?? AddMenuGetter(type);
        return getter.GetMenu(GetCommonMenuPriority(type));
    }

    ICommonMenuGetter AddMenuGetter(Type type)
    {
        var parent = GetMenusParent(GetCommonMenuPriority(type));
        bool isBundleMenu = type.IsDefined(typeof(BundleMenuAttribute), inherit: true);
        ICommonMenuGetter getter = isBundleMenu ? new AssetBundleMenu(type, parent) : new SimpleMenuStorage(type, parent);
        menuStorage.Add(getter);
        return getter;
    }

    internal void RaiseCoveredChanged(bool isCovered) => Log.SafeInvoke(CoveredChanged, isCovered);

    void RaiseOpenMenusChanged()
    {
        UpdateHudExceptMenusLocker();
        Log.SafeInvoke(OpenMenusChanged);
    }

    void DecreaseBusyCounter()
    {
        busyCounter--;
        if (busyCounter < 0)
            throw new InvalidOperationException("More screens have closed than opened.");

        UpdateHudExceptMenusLocker();
    }

    static void ResetFingers()
    {
        if (Game.Instance.Exists() && Game.Instance.SceneController is { } controller)
            controller.Object.Get<TwoFingerInputModule>()?.ResetFingers();
    }
}
