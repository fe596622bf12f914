namespace Skelmoor;

/// <summary>A screen that reveals its content step by step before the player can continue.</summary>
public interface IRevealingScreen
{
    bool OffersWayOn { get; }
}

/// <summary>
/// Fast-forwards the game when the player presses something while he can only watch, such as during flying rewards or a falling barricade.
/// Afterwards his click or key press is carried out.
/// </summary>
public sealed class ShowSkipper(MenuManager menus) : Component, IFrame
{
    /// <summary>Speed factor while fast-forwarding.</summary>
    const int Speed = 20;

    /// <summary>Speed factor for a sequence like one that the player has just seen.</summary>
    const int SpeedOfRepeats = 4;

    /// <summary>Maximum seconds that the game is forwarded by. Anything longer waits for something that speed doesn't affect.</summary>
    const double LongestHurry = 40;

    /// <summary>A press to be carried out later.</summary>
    /// <param name="Screen">the screen that was pressed; null for the scene itself</param>
    /// <param name="IsDue">whether it can be carried out now</param>
    sealed record Wish(CommonMenu? Screen, Func<bool> IsDue, Action Grant);

    /// <summary>Seconds that a busy player needs to notice a sequence.</summary>
    const double SecondsToNotice = 1;

    readonly List<Graphic> touched = [];
    Wish? wish;
    double hurryEnd, noticedAt;
    bool wasShowing, isRepeat;
    CommonMenu? lastScreen;

    /// <summary>Whether a press is still waiting to be carried out.</summary>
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

    /// <summary>Fast-forwards until the action is due, and then runs it.</summary>
    public void HurryTo(Action act, Func<bool> isDue)
    {
        wish = new Wish(menus.CurrentMenu, isDue, act);
        Hurry();
    }

    /// <summary>Speeds up the sequence that starts now, because the player has just seen a similar one.</summary>
    public void Shorten() => isRepeat = true;

    /// <summary>Keeps presses of the next second from fast-forwarding, because the sequence starts while the player is busy.</summary>
    public void Surprise() => noticedAt = Clock.Hand + SecondsToNotice;

    void Hurry() => hurryEnd = Clock.Unscaled + LongestHurry;

    protected override void OnDestroy() => Frame.Speed = 1;

    public void OnFrame()
    {
        bool isShowing = IsShowing;
        // the press that started a sequence isn't meant to skip it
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
        // anything in front of a lock has already received the press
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
