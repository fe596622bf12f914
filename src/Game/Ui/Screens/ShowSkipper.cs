namespace Skelmoor;

/// <summary>A screen that builds itself up until the player can go on.</summary>
public interface IRevealingScreen
{
    bool OffersWayOn { get; }
}

/// <summary>
/// The one rule for all that is only there to be seen, such as rewards that fly or a barricade that falls: it takes its time, but a click
/// or key that comes meanwhile hurries the game to its end, and is then carried out.
/// </summary>
public sealed class ShowSkipper(MenuManager menus) : Component, IFrame
{
    /// <summary>Ten seconds pass in half a one.</summary>
    const int Speed = 20;

    /// <summary>Of a show that the player has just seen with somebody else.</summary>
    const int SpeedOfRepeats = 4;

    /// <summary>In seconds of the game. What takes longer waits for something that no hurry brings.</summary>
    const double LongestHurry = 40;

    /// <param name="Screen">on which it was made; none is the scene itself</param>
    /// <param name="IsDue">whatever kept it waiting is over</param>
    sealed record Wish(CommonMenu? Screen, Func<bool> IsDue, Action Grant);

    /// <summary>A hand that was busy needs so long to notice.</summary>
    const double SecondsToNotice = 1;

    readonly List<Graphic> touched = [];
    Wish? wish;
    double hurryEnd, noticedAt;
    bool wasShowing, isRepeat;
    CommonMenu? lastScreen;

    /// <summary>Something that was clicked is still to come.</summary>
    internal bool HasWish => wish != null;

    /// <summary>The player can only watch.</summary>
    bool IsShowing => !MenuManager.IsAdvertOpen && menus.CurrentMenu switch
    {
        null => menus.IsHudLocked || wish is { Screen: null } waiting && !waiting.IsDue(),
        IRevealingScreen { OffersWayOn: false } => true,
        var screen => screen is { Locked: true, CanBeHurried: true },
    };

    /// <summary>The player wants something that can't be had yet: it is hurried, and then done.</summary>
    public void HurryTo(Action act, Func<bool> isDue)
    {
        wish = new Wish(menus.CurrentMenu, isDue, act);
        Hurry();
    }

    /// <summary>What begins now is over soon by itself, and still seen.</summary>
    public void Shorten() => isRepeat = true;

    /// <summary>What begins now comes amid other work: the next presses were meant for that.</summary>
    public void Surprise() => noticedAt = Clock.Hand + SecondsToNotice;

    void Hurry() => hurryEnd = Clock.Unscaled + LongestHurry;

    protected override void OnDestroy() => Frame.Speed = 1;

    public void OnFrame()
    {
        bool isShowing = IsShowing;
        // the press that began a show wasn't meant to end it
        if (isShowing && wasShowing && menus.CurrentMenu == lastScreen && Clock.Hand >= noticedAt)
            NotePresses();
        (wasShowing, lastScreen) = (isShowing, menus.CurrentMenu);
        Frame.Speed = !isShowing ? 1 : Clock.Unscaled < hurryEnd ? Speed : isRepeat ? SpeedOfRepeats : 1;
        if (isShowing)
            return;
        isRepeat = false;
        if (wish == null)
            hurryEnd = 0;
        else if (wish.Screen == menus.CurrentMenu)
            Grant();
        else if (!menus.IsHudLockWanted)
            wish = null;
    }

    void Grant()
    {
        var due = wish!;
        (wish, hurryEnd) = (null, 0);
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
        if (isSpace && !Input.IsPressed(Key.Space))
            return;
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
