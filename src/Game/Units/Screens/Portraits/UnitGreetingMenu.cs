namespace Skelmoor;

/// <summary>The screen that introduces new units and skins one by one. A tap continues to the next.</summary>
public sealed class UnitGreetingMenu : CommonMenu, IRevealingScreen
{
    const float FadeDuration = 0.25f;

    readonly Queue<SkinnedCreature> units = new();
    CanvasGroup group = null!;
    SceneObject background = null!;
    Graphic whiteFlash = null!;
    UnitGreeting unitGreeting = null!;
    Button customFullscreenButton = null!;

    /// <summary>The flash before a unit appears, or the fading of the whole screen; null while a unit is shown.</summary>
    Tweener? tween;

    public bool CanContinue => tween == null && !unitGreeting.IsPresentationActive;

    /// <summary>Introduces these units, after any that are already queued.</summary>
    /// <param name="callback">called when the screen has closed</param>
    public static void Greet(IReadOnlyList<SkinnedCreature> units, Action? callback)
    {
        var menus = MenuManager.Instance;
        if (menus.GetMenu<UnitGreetingMenu>() is { IsShowing: true } openMenu)
            openMenu.Init(units, callback);
        else
            menus.Present<UnitGreetingMenu>(menu => menu.Init(units, callback));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        group = Object.Add<CanvasGroup>();
        background = Object.AddStretched("background").Object;
        background.Add(new ImageWithoutTexture { Color = Color.FromHex("1c1830") });
        unitGreeting = background.AddSheet().Add<UnitGreeting>();
        whiteFlash = Object.AddStretched("flash").Object.Add(new ImageWithoutTexture { Color = Color.FromHex("fff7e600") });
        customFullscreenButton = whiteFlash.Object.Add(new Button { Clicked = Continue });
    }

    public void Init(SkinnedCreature unit, Action? callback) => Init([unit], callback);

    public void Init(IEnumerable<SkinnedCreature> newUnits, Action? callback)
    {
        // The screen may still be fading out from its last use.
        if (!IsShowing)
            TweenUtils.KillAndNull(ref tween);

        foreach (var unit in newUnits)
            units.Enqueue(unit);

        if (callback != null)
            WhenHidden(callback);
    }

    public override void Show()
    {
        base.Show();
        group.Opacity = 1;
        background.Active = false;
        ShowNext();
    }

    public override void Focus() => EventSystem.Select(customFullscreenButton.Object);

    public override void OnBackKeyPressed() => CloseByPressing(customFullscreenButton);

    public override void Hide()
    {
        TweenUtils.KillAndNull(ref tween);
        units.Clear();
        base.Hide();
        SetMapState(MapController.MapUIStates.Default);
        tween = group.TweenOpacity(0, FadeDuration).OnComplete(() => Object.Active = false).OnKill(RaiseHideFinished);
    }

    static void SetMapState(MapController.MapUIStates state)
    {
        if (MapController.Instance.Exists())
            MapController.Instance.ToggleUI(state);
    }

    void ShowNext()
    {
        if (!units.TryPeek(out var unit))
        {
            RaiseMenuClosed();
            return;
        }

        // The unit wears this skin from now on.
        UnitSkinsManager.Instance.SetCurrentSkin(unit);

        tween = whiteFlash.TweenAlpha(1, FadeDuration).OnComplete(() =>
        {
            background.Active = true;
            SetMapState(MapController.MapUIStates.BlackCamera);
            unitGreeting.PresentUnit(unit, onPresented: () => IgnoreEarlyInput());
            whiteFlash.TweenAlpha(0, FadeDuration);
            tween = null;
        });
    }

    void Continue()
    {
        if (!CanContinue)
            return;

        OnClickSound.PlaySound();

        var greetedUnit = units.Dequeue();
        var menus = MenuManager.Instance;
        bool isNewSkin = greetedUnit.Skin != UnitSkinsManager.DefaultSkinId;
        bool isCardOpen = menus.GetMenuBelow(this) is UnitMenu280;

        // Skins are best seen on the unit's card.
        if (units.Count == 0 && isNewSkin && !isCardOpen)
            menus.EnqueuePresent<UnitMenu280>(card => card.InitUnit(greetedUnit.CreatureType, denySwipe: false));

        ShowNext();
    }
}
