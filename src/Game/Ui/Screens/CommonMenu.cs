namespace Skelmoor;

/// <summary>Marks a screen that lies over all others, such as the question which of two profiles is the right one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HighPriorityMenuAttribute : Attribute;

/// <summary>
/// The base of every screen. The <see cref="MenuManager"/> alone shows and hides it: a screen that is done calls
/// <see cref="RaiseMenuClosed()"/>, and the manager takes it away.
/// </summary>
public abstract partial class CommonMenu : Component
{
    /// <summary>Why the screen closes: by itself or the player, or to clear the way for others.</summary>
    public enum CloseOptions { Default, BlockRestoringMenus }

    const float UsualShowTime = 0.1f;

    /// <summary>A press so soon after the screen has opened by itself was meant for something else.</summary>
    const double SecondsUntilSeen = 0.5;

    double seenAt;

    bool isCloseEventPending;
    bool isHideFinishedEventPending;

    /// <summary>Raised when any screen asks to be closed, and again when it is hidden.</summary>
    public static event Action AnyMenuClosed = delegate { };

    public static event Action AnyMenuShowed = delegate { };

    /// <summary>Raised when the screen asks to be closed, or is hidden without that.</summary>
    public event Action<CommonMenu, CloseOptions> MenuClosed = delegate { };

    /// <summary>Raised when nothing of the screen is to be seen any more.</summary>
    public event Action<CommonMenu> HideFinished = delegate { };

    public string MenuName => GetType().Name;

    public bool IsShowing { get; private set; }

    /// <summary>Whether nothing of the screen is to be seen.</summary>
    internal bool IsGone => !IsShowing && !isHideFinishedEventPending;

    /// <summary>Whether a click or key hurries what the screen waits for while it is locked.</summary>
    public virtual bool CanBeHurried => true;

    /// <summary>
    /// Whether a tap on a bar may lead away. Bars lie in front of the lock too, so they have to ask.
    /// </summary>
    public virtual bool CanBeLeftByBars => !Locked && Running && this is not IRevealingScreen { OffersWayOn: false };

    /// <summary>Seconds that the screen takes to appear, and again to disappear.</summary>
    public float ShowTime { get; protected set; } = UsualShowTime;

    /// <summary>Whether the screen opened by itself just now, so that a click or a key can't be meant for it yet.</summary>
    public bool IsUnseen => Clock.Unscaled < seenAt;

    public MenuManager.PresentMenuOptions PresentOptions { get; private set; }

    /// <summary>The bars that the player needs in front while the screen is open.</summary>
    public virtual MenuManager.Bar RequiredFrontBars => MenuManager.Bar.None;

    /// <summary>Whether the season's currency takes the fuel's place while the screen is on top.</summary>
    public virtual bool RequireSeasonalEventBar => false;

    /// <summary>Whether closing the screen sends to the cloud what the player has changed.</summary>
    public bool NeedSyncOnHide { get; set; }

    /// <summary>What had the keys before, and gets them back when the screen closes.</summary>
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
        IsShowing = true;
        isCloseEventPending = true;
        isHideFinishedEventPending = true;
        Log.Line($"{Object}.show; Ticks: {Game.Ticks}");
        ShowFade();
    }

    /// <summary>Takes the screen away. An override ends with <see cref="RaiseHideFinished"/>, when the last picture has gone.</summary>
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

    /// <summary>
    /// Called when something to press has appeared. Presses of the next half second don't count, as they weren't meant for it.
    /// </summary>
    /// <param name="isAskedFor">the player expects it, and may press it at once</param>
    public void LetBeSeen(bool isAskedFor = false) => seenAt = isAskedFor ? 0 : Clock.Unscaled + SecondsUntilSeen;

    /// <summary>Whether the player had seen this thing when he pressed, as far as its screen knows.</summary>
    public static bool WasSeen(SceneObject? thing, double pressedAt) =>
        thing?.GetInParents<CommonMenu>() is not { } menu || pressedAt >= menu.seenAt;

    public virtual void OnBackKeyPressed()
    {
        if (!Locked)
            RaiseMenuClosed();
    }

    /// <summary>Called when the screen has come to the top.</summary>
    public virtual void Focus() { }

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

    /// <summary>Makes this call once, when the screen has gone.</summary>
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
