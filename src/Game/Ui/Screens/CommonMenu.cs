namespace Skelmoor;

/// <summary>Marks a screen that can't wait, such as the question which of two profiles is the right one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HighPriorityMenuAttribute : Attribute;

/// <summary>
/// The base of every screen. The <see cref="MenuManager"/> alone shows and hides it: a screen that is done says so, once each time that
/// it is shown, and the stack answers.
/// </summary>
public abstract partial class CommonMenu : Component
{
    /// <summary>Why the screen closes: by itself or the player, or to clear the way for others.</summary>
    public enum CloseOptions { Default, BlockRestoringMenus }

    const float UsualShowTime = 0.1f;

    /// <summary>In seconds. What is pressed earlier was meant for something else.</summary>
    const double SecondsUntilSeen = 0.5;

    double seenAt;

    bool isCloseEventPending;
    bool isHideFinishedEventPending;

    /// <summary>Some screen wants to be closed, or is.</summary>
    public static event Action AnyMenuClosed = delegate { };

    public static event Action AnyMenuShowed = delegate { };

    /// <summary>The screen wants to be closed.</summary>
    public event Action<CommonMenu, CloseOptions> MenuClosed = delegate { };

    /// <summary>Nothing of it is to be seen any more.</summary>
    public event Action<CommonMenu> HideFinished = delegate { };

    public string MenuName => GetType().Name;

    public bool IsShowing { get; private set; }

    /// <summary>Nothing of it is to be seen.</summary>
    internal bool IsGone => !IsShowing && !isHideFinishedEventPending;

    /// <summary>What it waits for while it is locked is only there to be seen, so a click or key hurries it.</summary>
    public virtual bool CanBeHurried => true;

    /// <summary>Bars lie in front of it and of its lock. They lead nowhere while it is in the middle of something.</summary>
    public virtual bool CanBeLeftByBars => !Locked && Running && this is not IRevealingScreen { OffersWayOn: false };

    /// <summary>Seconds in which it comes and goes.</summary>
    public float ShowTime { get; protected set; } = UsualShowTime;

    /// <summary>It came by itself, and so lately that no click or key can be meant for it.</summary>
    public bool IsUnseen => Clock.Unscaled < seenAt;

    public MenuManager.PresentMenuOptions PresentOptions { get; private set; }

    /// <summary>What the player has to see of the interface while the screen lies over it.</summary>
    public virtual MenuManager.Bar RequiredFrontBars => MenuManager.Bar.None;

    /// <summary>While it is on top, the season's currency stands in the place of the fuel.</summary>
    public virtual bool RequireSeasonalEventBar => false;

    /// <summary>The player has changed something in it that the cloud shall hear of when it closes.</summary>
    public bool NeedSyncOnHide { get; set; }

    /// <summary>Had the keys when the screen opened, and get them back when it closes.</summary>
    internal EventSystem.KeyHolders HoldersBefore { get; set; }

    protected override void OnCreate()
    {
        if (FadeImage is { } fade)
            BlurFade = fade.Object.GetOrAdd<BlurFade>();
    }

    public void InternalShow(MenuManager.PresentMenuOptions options)
    {
        PresentOptions = options;
        Show();
    }

    public virtual void Show()
    {
        Log.Guard(AnyMenuShowed);
        if (IsShowing)
            throw new InvalidOperationException("Window is already showing: " + Object);
        NeedSyncOnHide = false;
        IsShowing = isCloseEventPending = isHideFinishedEventPending = true;
        Log.Line($"{Object}.show; Ticks: {Game.Ticks}");
        ShowFade();
    }

    /// <summary>An override ends with <see cref="RaiseHideFinished"/>, when its last picture has gone.</summary>
    public virtual void Hide()
    {
        if (!IsShowing)
            throw new InvalidOperationException("Window is already hidden: " + Object);
        IsShowing = false;
        RaiseMenuClosedWithOptions(CloseOptions.BlockRestoringMenus);
        Log.Line($"{Object}.hide; Ticks: {Game.Ticks}");
        if (NeedSyncOnHide)
            SyncManager.Instance.Synchronize(force: false);
        HideFade();
    }

    /// <summary>Something to press has come.</summary>
    /// <param name="isAskedFor">the player expects it, and may press it at once</param>
    public void LetBeSeen(bool isAskedFor = false) => seenAt = isAskedFor ? 0 : Clock.Unscaled + SecondsUntilSeen;

    /// <summary>Whether a press of that moment was meant for the thing, as far as its screen knows.</summary>
    public static bool WasSeen(SceneObject? thing, double pressedAt) =>
        thing?.GetInParents<CommonMenu>() is not { } menu || pressedAt >= menu.seenAt;

    public virtual void OnBackKeyPressed()
    {
        if (!Locked)
            RaiseMenuClosed();
    }

    /// <summary>It lies on top now.</summary>
    public virtual void Focus() { }

    /// <summary>Another one opens over it.</summary>
    public virtual void FocusLost() { }

    public void RaiseMenuClosed() => RaiseMenuClosed(warnIfAlreadyClosed: true);

    public void RaiseMenuClosed(bool warnIfAlreadyClosed)
    {
        if (IsShowing)
            RaiseMenuClosedWithOptions(CloseOptions.Default);
        else if (warnIfAlreadyClosed)
            Log.Warning($"RaiseMenuClosed {GetType()}, not showing, can't close");
    }

    public void RaiseMenuClosedWithOptions(CloseOptions closeOptions)
    {
        if (Destroyed)
            return;
        Log.Guard(AnyMenuClosed);
        if (!isCloseEventPending)
            return;
        isCloseEventPending = false;
        MenuClosed(this, closeOptions);
    }

    protected void RaiseHideFinished()
    {
        if (!isHideFinishedEventPending)
            return;
        isHideFinishedEventPending = false;
        HideFinished(this);
    }

    /// <summary>Calls once, at the end of this showing.</summary>
    internal void WhenHidden(Action call)
    {
        HideFinished += CallOnce;

        void CallOnce(CommonMenu _)
        {
            HideFinished -= CallOnce;
            call();
        }
    }
}
