namespace Skelmoor;

/// <summary>A screen that builds itself up until the player can go on.</summary>
public interface IRevealingScreen
{
    bool OffersWayOn { get; }
}

/// <summary>
/// Speeds the game up when the player presses something while he can only watch, such as rewards that fly or a barricade that falls. When
/// that is over, his click or key is carried out.
/// </summary>
public sealed class ShowSkipper(MenuManager menus) : Component, IFrame
{
    /// <summary>How many times as fast a hurried game runs.</summary>
    const int Speed = 20;

    /// <summary>The same for a show like one that the player has just seen.</summary>
    const int SpeedOfRepeats = 4;

    /// <summary>Seconds of the game after which a hurry ends: what takes longer waits for something that no speed brings.</summary>
    const double LongestHurry = 40;

    /// <summary>What the player has pressed, until it can be carried out.</summary>
    /// <param name="Screen">on which he pressed; null is the scene itself</param>
    /// <param name="IsDue">whether it can be carried out now</param>
    sealed record Wish(CommonMenu? Screen, Func<bool> IsDue, Action Grant);

    /// <summary>How long a busy player takes to notice a show.</summary>
    const double SecondsToNotice = 1;

    readonly List<Graphic> touched = [];
    Wish? wish;
    double hurryEnd, noticedAt;
    bool wasShowing, isRepeat;
    CommonMenu? lastScreen;

    /// <summary>Whether something that was pressed is still to be carried out.</summary>
    internal bool HasWish => wish != null;

    /// <summary>Whether the player can only watch now.</summary>
    bool IsShowing
    {
        get
        {
            if (MenuManager.IsAdvertOpen)
                return false;
            if (menus.CurrentMenu is not { } screen)
                return menus.IsHudLocked || IsSceneAwaited;
            return screen is IRevealingScreen { OffersWayOn: false } or { Locked: true, CanBeHurried: true };
        }
    }

    bool IsSceneAwaited => wish is { Screen: null } waiting && !waiting.IsDue();

    /// <summary>Speeds the game up until the player can have what he wants, and then does it.</summary>
    public void HurryTo(Action act, Func<bool> isDue)
    {
        wish = new Wish(menus.CurrentMenu, isDue, act);
        Hurry();
    }

    /// <summary>Speeds up the show that begins now, because the player has just seen one like it.</summary>
    public void Shorten() => isRepeat = true;

    /// <summary>Keeps presses of the next second from hurrying the show, because it begins while the player is busy.</summary>
    public void Surprise() => noticedAt = Clock.Hand + SecondsToNotice;

    void Hurry() => hurryEnd = Clock.Unscaled + LongestHurry;

    protected override void OnDestroy() => Frame.Speed = 1;

    public void OnFrame()
    {
        bool isShowing = IsShowing;
        // the press that began a show wasn't meant to end it
        if (isShowing && wasShowing && menus.CurrentMenu == lastScreen && Clock.Hand >= noticedAt)
            NotePresses();
        wasShowing = isShowing;
        lastScreen = menus.CurrentMenu;
        if (isShowing)
        {
            int usualSpeed = isRepeat ? SpeedOfRepeats : 1;
            Frame.Speed = Clock.Unscaled < hurryEnd ? Speed : usualSpeed;
            return;
        }
        Frame.Speed = 1;
        isRepeat = false;
        if (wish == null)
            hurryEnd = 0;
        else if (wish.Screen == menus.CurrentMenu)
            Grant(wish);
        else if (!menus.IsHudLockWanted)
            wish = null;
    }

    void Grant(Wish due)
    {
        wish = null;
        hurryEnd = 0;
        EventSystem.Deliver(due.Grant);
    }

    void NotePresses()
    {
        foreach (var (isPress, at) in Input.Changes)
        {
            if (isPress)
                NotePress(at);
        }
        if (Input.IsBackPressed && menus.CurrentMenu is { } left)
        {
            Hurry();
            wish = left.Locked ? new Wish(left, static () => true, left.OnBackKeyPressed) : null;
        }
        bool isSpace = TwoFingerInputModule.IsSpaceAlone;
        if (!isSpace || Input.IsPressed(Key.Space))
            NoteSubmit(isSpace);
    }

    void NoteSubmit(bool isSpace)
    {
        var target = EventSystem.Selected is { } selected && TwoFingerInputModule.CanSubmit(selected, isSpace) ? selected : null;
        if (target != null && DoublePress.IsSecond(target, null))
            return;
        Hurry();
        if (target != null && menus.CurrentMenu is { Locked: true } screen && screen.Object.IsAbove(target))
            wish = new Wish(screen, static () => true, () => target.Send(EventKinds.Submit, new EventData()));
    }

    void NotePress(Vector2 at)
    {
        touched.Clear();
        CanvasWalk.HitAll(at, touched);
        // whatever lies in front of a lock has heard the press itself
        bool isKeptOut = touched.Count > 0 && IsLock(touched[0]);
        if (!isKeptOut && menus.CurrentMenu is not IRevealingScreen)
            return;
        var target = isKeptOut ? touched.Find(static it => !IsLock(it))?.Object.FindHandler<IPointerClickHandler>() : null;
        if (DoublePress.IsSecond(target, at))
            return;
        Hurry();
        if (target != null)
            wish = new Wish(menus.CurrentMenu, static () => true, () => EventSystemUtils.Click(target, at));
    }

    static bool IsLock(Graphic it) =>
        it is RaycastableGraphic { IsLock: true } || it.Object.Get<SceneFadeController>() is { IsClearing: true };
}
