namespace Skelmoor;

/// <summary>Marks a screen that is always on top, such as the choice between two conflicting profiles.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HighPriorityMenuAttribute : Attribute;

/// <summary>
/// Base class of all screens. Only the <see cref="MenuManager"/> shows and hides them; a screen closes itself with
/// <see cref="RaiseMenuClosed()"/>.
/// </summary>
public abstract partial class CommonMenu : Component
{
    /// <summary>Why the screen closes: on its own or by the player, or to make way for others.</summary>
    public enum CloseOptions { Default, BlockRestoringMenus }

    const float DefaultShowTime = 0.1f;

    /// <summary>Seconds after opening by itself in which presses are ignored, because they were meant for something else.</summary>
    public const double EarlyInputSeconds = 0.5;

    /// <summary>The <see cref="Clock.PlayerTime"/> of the first press that counts; 0 if all do.</summary>
    double inputStartTime;

    /// <summary>Whether the event must still be raised for the current opening. Each is raised once.</summary>
    bool isCloseEventPending, isHideFinishedEventPending;

    /// <summary>Raised when any screen requests to close, and again when it is hidden.</summary>
    public static event Action AnyMenuClosed = delegate { };

    public static event Action AnyMenuShowed = delegate { };

    /// <summary>Raised when the screen requests to close, or is hidden without a request.</summary>
    public event Action<CommonMenu, CloseOptions> MenuClosed = delegate { };

    /// <summary>Raised when the screen is no longer visible.</summary>
    public event Action<CommonMenu> HideFinished = delegate { };

    public string MenuName => GetType().Name;

    public bool IsShowing { get; private set; }

    /// <summary>Whether the screen is closed and has finished disappearing.</summary>
    internal bool IsHidden => !IsShowing && !isHideFinishedEventPending;

    /// <summary>Whether the screen still reveals its content, so that the player can't continue yet.</summary>
    internal bool IsRevealing => this is IRevealingScreen { CanContinue: false };

    /// <summary>Whether a click or key press fast-forwards the game while the screen is locked. True unless overridden.</summary>
    public virtual bool CanFastForward => true;

    /// <summary>
    /// Whether tapping a bar may leave the screen: by default whenever it isn't locked or revealing something. Bars are in front of the
    /// lock, so they must check this.
    /// </summary>
    public virtual bool CanLeaveByTappingBar => !Locked && IsActiveInScene && !IsRevealing;

    /// <summary>Duration of the screen's appearance, and of its disappearance, in seconds.</summary>
    public float ShowTime { get; protected set; } = DefaultShowTime;

    /// <summary>Whether the screen has only just opened by itself, so that a click or key press can't be meant for it yet.</summary>
    public bool IgnoresInput => Clock.PlayerTime < inputStartTime;

    public MenuManager.PresentMenuOptions PresentOptions { get; private set; }

    /// <summary>The bars to show in front of the screen; none unless overridden.</summary>
    public virtual MenuManager.Bar RequiredFrontBars => MenuManager.Bar.None;

    /// <summary>Whether the seasonal currency replaces the fuel bar while the screen is on top. False unless overridden.</summary>
    public virtual bool RequireSeasonalEventBar => false;

    /// <summary>Whether closing the screen synchronises the player's changes with the cloud.</summary>
    public bool NeedSyncOnHide { get; set; }

    /// <summary>The keyboard focus before the screen opened, restored when it closes.</summary>
    internal EventSystem.FocusState PreviousFocus { get; set; }

    protected override void OnCreate()
    {
        if (FadeImage is { } fade)
            BlurFade = fade.Object.GetOrAdd<BlurFade>();
    }

    /// <summary>Shows the screen. Only called by the <see cref="MenuManager"/>.</summary>
    public void InternalShow(MenuManager.PresentMenuOptions options)
    {
        PresentOptions = options;
        Show();
    }

    /// <summary>Marks the screen as open and darkens the background. Overrides must call the base method and show the content.</summary>
    public virtual void Show()
    {
        Log.SafeInvoke(AnyMenuShowed);
        if (IsShowing)
            throw new InvalidOperationException("Window is already showing: " + Object);

        NeedSyncOnHide = false;
        IsShowing = true;
        isCloseEventPending = true;
        isHideFinishedEventPending = true;
        Log.Info($"{Object}.show; Ticks: {Game.Ticks}");
        ShowFade();
    }

    /// <summary>
    /// Marks the screen as closed and fades the background in, but doesn't hide the content. Overrides must call the base method, hide the
    /// content, and then call <see cref="RaiseHideFinished"/>.
    /// </summary>
    public virtual void Hide()
    {
        if (!IsShowing)
            throw new InvalidOperationException("Window is already hidden: " + Object);

        IsShowing = false;
        RaiseMenuClosedWithOptions(CloseOptions.BlockRestoringMenus);
        Log.Info($"{Object}.hide; Ticks: {Game.Ticks}");

        if (NeedSyncOnHide)
            SyncManager.Instance.Synchronize(force: false);

        HideFade();
    }

    /// <summary>
    /// Called when something to press has appeared. Presses within the next half second are ignored, because they weren't meant for it.
    /// </summary>
    /// <param name="secondsToWait">until something else has appeared that the player should see first</param>
    public void IgnoreEarlyInput(float secondsToWait = 0)
    {
        inputStartTime = Clock.PlayerTime + secondsToWait + EarlyInputSeconds;
        PressSeries.OnAppeared();
    }

    /// <summary>Called when the player expects the screen, so that no press is ignored.</summary>
    internal void AcceptInput()
    {
        inputStartTime = 0;
        PressSeries.OnOpened(this);
    }

    /// <summary>Whether the player could have seen this object when he pressed.</summary>
    public static bool AcceptedInputAt(SceneObject? target, double pressedAt)
    {
        var menu = target?.GetInParents<CommonMenu>();
        return menu == null || pressedAt >= menu.inputStartTime;
    }

    /// <summary>Called when the back key is pressed while the screen is the topmost one. Closes the screen unless it is locked.</summary>
    public virtual void OnBackKeyPressed()
    {
        if (!Locked)
            RaiseMenuClosed();
    }

    /// <summary>Called when the screen becomes the topmost one. Overrides usually select the button for Enter.</summary>
    public virtual void Focus() { }

    /// <summary>
    /// The button that Enter presses unless the player has selected another; null if there is none. It is read in every frame, so screens
    /// override it if this button changes, or if they offer adverts, which take the focus. By default it is the one that
    /// <see cref="Focus"/> has selected.
    /// </summary>
    public virtual SceneObject? MainButton => EventSystem.Focus.Default;

    /// <summary>Whether the space bar presses nothing here, because the player may still be picking up loot with it.</summary>
    public virtual bool IgnoresSpace => false;

    /// <summary>Called when another screen opens over this one.</summary>
    public virtual void FocusLost() { }

    /// <summary>Asks the <see cref="MenuManager"/> to close the screen; logs a warning if it isn't open.</summary>
    public void RaiseMenuClosed() => RaiseMenuClosed(warnIfAlreadyClosed: true);

    public void RaiseMenuClosed(bool warnIfAlreadyClosed)
    {
        if (IsShowing)
            RaiseMenuClosedWithOptions(CloseOptions.Default);
        else if (warnIfAlreadyClosed)
            Log.Warning($"RaiseMenuClosed {GetType()}, not showing, can't close");
    }

    /// <summary>Asks the <see cref="MenuManager"/> to close the screen.</summary>
    public void RaiseMenuClosedWithOptions(CloseOptions closeOptions)
    {
        if (Destroyed)
            return;

        Log.SafeInvoke(AnyMenuClosed);
        if (!isCloseEventPending)
            return;

        isCloseEventPending = false;
        MenuClosed(this, closeOptions);
    }

    /// <summary>Called by the screen when it has disappeared.</summary>
    protected void RaiseHideFinished()
    {
        if (!isHideFinishedEventPending)
            return;

        isHideFinishedEventPending = false;
        HideFinished(this);
    }

    /// <summary>Calls this once, when the screen is no longer visible.</summary>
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
