namespace Skelmoor;

/// <summary>A screen that reveals its content step by step before the player can continue.</summary>
public interface IRevealingScreen
{
    bool CanContinue { get; }
}

/// <summary>An object whose content scrolls or zooms by itself, such as the map.</summary>
public interface IMovingContent
{
    /// <summary>Returns a function that finds where the content at this screen position has moved to.</summary>
    Func<Vector2> Track(Vector2 position);
}

/// <summary>
/// Fast-forwards the game when the player presses something while he can only watch, such as during flying rewards or a falling barricade.
/// Afterwards his click or key press is carried out.
/// </summary>
public sealed class FastForwarder(MenuManager menus) : Component, IFrameHandler
{
    /// <summary>Speed factor while fast-forwarding.</summary>
    const int Speed = 20;

    /// <summary>Speed factor for a sequence like one that the player has just seen.</summary>
    const int RepeatSpeed = 4;

    /// <summary>Maximum seconds that the game is forwarded by. Anything longer waits for something that speed doesn't affect.</summary>
    const double MaxFastForwardSeconds = 40;

    /// <summary>Seconds that a busy player needs to notice a sequence, counted from his last press, and from the sequence's start.</summary>
    const double NoticeSeconds = 1, MaxNoticeSeconds = 3;

    /// <summary>A press to be carried out later.</summary>
    /// <param name="Screen">the screen that was pressed; null for the scene itself</param>
    /// <param name="IsDue">whether the scene is ready for the press; only checked without a screen</param>
    /// <param name="HeldPosition">the position of a press that hasn't been released yet; null for a complete click or a key</param>
    sealed record QueuedPress(CommonMenu? Screen, Func<bool> IsDue, Action Execute, Vector2? HeldPosition = null);

    QueuedPress? queuedPress;

    /// <summary>Unscaled time until which the game is fast-forwarded.</summary>
    double fastForwardEnd;

    /// <summary>Player time before which presses don't fast-forward, and the latest to which further presses can delay that.</summary>
    double noticeEnd, latestNoticeEnd;

    /// <summary>Whether the current sequence resembles the last one and is sped up.</summary>
    bool isRepeat;

    /// <summary>The state in the last frame.</summary>
    bool wasPlayerWatching;
    CommonMenu? lastScreen;

    /// <summary>Whether a press is still waiting to be carried out.</summary>
    internal bool HasQueuedPress => queuedPress != null;

    /// <summary>Whether the player can only watch now.</summary>
    bool IsPlayerWatching
    {
        get
        {
            if (MenuManager.IsAdvertOpen)
                return false;
            if (menus.CurrentMenu is not { } screen)
                return menus.IsHudLocked || IsWaitingForScene;

            return screen.IsRevealing || screen.Locked && screen.CanFastForward;
        }
    }

    bool IsWaitingForScene => queuedPress is { Screen: null } press && !press.IsDue();

    static bool HasPressed => Input.PointerChanges.Any(it => it.IsPress) || TwoFingerInputModule.IsEnterOrSpacePressed;

    /// <summary>Fast-forwards until the action is due, and then runs it.</summary>
    public void FastForwardTo(Action action, Func<bool> isDue)
    {
        queuedPress = new QueuedPress(menus.CurrentMenu, isDue, action);
        FastForward();
    }

    /// <summary>Drops a press that is still waiting to be carried out, because what was pressed is gone.</summary>
    public void ForgetPress() => queuedPress = null;

    /// <summary>Speeds up the sequence that starts now, because the player has just seen a similar one.</summary>
    public void SpeedUpRepeat() => isRepeat = true;

    /// <summary>Suspends fast-forwarding for the next second, because the sequence starts while the player is busy.</summary>
    public void DelayFastForward()
    {
        noticeEnd = Clock.PlayerTime + NoticeSeconds;
        latestNoticeEnd = Clock.PlayerTime + MaxNoticeSeconds;
    }

    void FastForward() => fastForwardEnd = Clock.Unscaled + MaxFastForwardSeconds;

    protected override void OnDestroy() => Frame.Speed = 1;

    public void OnFrame()
    {
        // A player who still clicks the cards hasn't noticed yet that the fight is over. One who goes on wants to skip the ending.
        if (Clock.PlayerTime < noticeEnd && HasPressed)
            noticeEnd = Math.Min(Clock.PlayerTime + NoticeSeconds, latestNoticeEnd);

        UpdateHeldPress(Input.PointerChanges);

        bool isWatching = IsPlayerWatching;
        // The press that started a sequence isn't meant to skip it.
        bool hasJustStarted = !wasPlayerWatching || menus.CurrentMenu != lastScreen;
        if (isWatching && !hasJustStarted && Clock.PlayerTime >= noticeEnd)
            HandlePresses();

        wasPlayerWatching = isWatching;
        lastScreen = menus.CurrentMenu;

        if (isWatching)
        {
            int normalSpeed = isRepeat ? RepeatSpeed : 1;
            bool isForwarding = Clock.Unscaled < fastForwardEnd && Clock.PlayerTime >= noticeEnd;
            Frame.Speed = isForwarding ? Speed : normalSpeed;
            return;
        }

        Frame.Speed = 1;
        isRepeat = false;
        // A later sequence, such as the introduction of a person whom the player hires now, must be hurried by another press.
        fastForwardEnd = 0;

        if (queuedPress is null or { HeldPosition: not null })
            return;

        if (queuedPress.Screen == menus.CurrentMenu)
            Execute(queuedPress);
        else if (!menus.IsHudLockExceptMenusRequested)
            queuedPress = null;
        // Otherwise the map still presents something, and the press waits until the screens for it have closed.
    }

    /// <summary>
    /// Completes the queued click when the button is released. Drops it if it becomes a drag, for example of the map, or a pinch, or is
    /// cancelled.
    /// </summary>
    /// <param name="changes">those of this frame that followed the press</param>
    void UpdateHeldPress(IEnumerable<PointerChange> changes)
    {
        if (queuedPress is not { HeldPosition: { } start })
            return;

        var releases = changes.Where(it => !it.IsPress).ToList();
        var position = releases.Count > 0 ? releases[0].Position : Input.PointerPosition;
        bool isCancelled = releases.Count > 0 && releases[0].IsCancelled;
        if (isCancelled || Input.SecondFinger != null || !IsClick(start, position))
            queuedPress = null;
        else if (releases.Count > 0)
            queuedPress = queuedPress with { HeldPosition = null };
    }

    /// <summary>Whether a press that is released here is a click. The pointer may slide on a button, but drags the map.</summary>
    static bool IsClick(Vector2 start, Vector2 end)
    {
        if (DoubleClickGuard.IsSamePosition(start, end))
            return true;

        var (target, _) = EventSystemUtils.FindTarget(start);
        return target == EventSystemUtils.FindTarget(end).Target && target.FindHandler<IDragHandler>() == null;
    }

    void Execute(QueuedPress press)
    {
        queuedPress = null;
        EventSystem.Dispatch(press.Execute);
    }

    void HandlePresses()
    {
        // They are for the question in front, and what is behind it can't be seen.
        if (menus.GetCurrentMenu(MenuManager.MenuPriority.High) != null)
            return;

        foreach (var (i, change) in Input.PointerChanges.Index())
        {
            if (!change.IsPress)
                continue;

            HandlePress(change.Position);
            // In a slow frame, a whole drag may follow the press.
            UpdateHeldPress(Input.PointerChanges.Skip(i + 1));
        }

        if (Input.IsBackPressed && menus.CurrentMenu is { } screen)
        {
            FastForward();
            // A screen that isn't locked reacts to the key immediately.
            if (screen.Locked)
                QueuePress(screen.OnBackKeyPressed);
            else
                queuedPress = null;
        }

        if (TwoFingerInputModule.IsEnterPressed)
            HandleSubmit(isSpace: false);
        else if (Input.IsPressed(Key.Space))
            HandleSubmit(isSpace: true);
    }

    void HandleSubmit(bool isSpace)
    {
        var target = EventSystem.Selected;
        if (target != null && (!TwoFingerInputModule.CanSubmit(target, isSpace) || !PressSeries.CanPress(target)))
            target = null;

        if (DoubleClickGuard.TryIgnore(target, position: null))
            return;

        FastForward();
        if (target != null && menus.CurrentMenu is { Locked: true } screen && screen.Object.Contains(target))
            QueuePress(target, () => target.Send(EventKinds.Submit, new EventData()));
    }

    void HandlePress(Vector2 position)
    {
        // Anything in front of a lock has already received the press.
        var (target, isLocked) = EventSystemUtils.FindTarget(position);
        if (!isLocked && menus.CurrentMenu is not IRevealingScreen)
            return;

        // On the map, the player may still be clicking where he has left a fight's result.
        bool isMeantForResult = menus.CurrentMenu == null && !PressSeries.CanPay;
        if (isMeantForResult || !PressSeries.CanPress(target))
            target = null;

        if (DoubleClickGuard.TryIgnore(target, position))
            return;

        FastForward();
        if (!isLocked || target == null)
            return;

        double pressedAt = Clock.PlayerTime;
        var findContent = target.Get<IMovingContent>()?.Track(position);
        QueuePress(target, () => EventSystemUtils.Click(target, position, pressedAt, movedTo: findContent?.Invoke()));
        queuedPress = queuedPress! with { HeldPosition = position };
    }

    /// <summary>Carries the press out later, unless the button sells something else by then.</summary>
    void QueuePress(SceneObject target, Action execute)
    {
        var currency = GreenButton.GetCurrency(target);
        QueuePress(() =>
        {
            if (GreenButton.GetCurrency(target) == currency)
                execute();
        });
    }

    /// <summary>Carries the press out as soon as the current screen, or the scene, reacts to the player again.</summary>
    void QueuePress(Action execute) => queuedPress = new QueuedPress(menus.CurrentMenu, IsDue: () => true, execute);
}
