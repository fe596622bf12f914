using Buff = Skelmoor.BuffManager.Type;

namespace Skelmoor;

/// <summary>
/// The row of buffs in a corner of the battle. A tapped buff drops into the middle of the screen with a thump. Then it replaces the row,
/// and shows its remaining time.
/// </summary>
public sealed class BuffPanel_v2 : Component, IFrameHandler
{
    const float FadeTime = BuffPanel_buttonsViewer.FadeTime;
    const float CornerX = -26, CornerY = -26;

    // scale of the buff when it appears, when it lands, and in the corner
    const float IncomingScale = 24, LandedScale = 3, RunningScale = 1.5f;

    /// <summary>
    /// The keys of each kind of buff. They follow those of the cards. When a buff is used up, the others keep their keys, so that no
    /// other buff is started by mistake.
    /// </summary>
    static readonly Dictionary<Buff, (string Name, Key[] Keys)> keys = new()
    {
        [Buff.EnhancedTeam] = ("8", [Key.D8, Key.Pad8]),
        [Buff.ImprovedGenerator] = ("9", [Key.D9, Key.Pad9]),
        [Buff.EnergyDrink] = ("0", [Key.D0, Key.Pad0]),
    };

    readonly GameController battle = GameController.Instance;
    CanvasGroup panelCanvas = null!;
    CanvasGroup timerGroupCanvas = null!;
    ScreenGlow screenGlow = null!;
    TextV2 timer = null!;

    /// <summary>The large button that drops into the middle of the screen when a buff is started; null at other times.</summary>
    BuffButton? buttonForEffect;

    /// <summary>The running buff in the corner, beside its remaining time.</summary>
    BuffButton? scaledButton;

    /// <summary>The running animation. Only set directly when the last one has finished; otherwise by <see cref="ReplaceTween"/>.</summary>
    Tween? sequence;
    int shownSeconds = -1;
    bool isHidden;

    public BuffPanel_buttonsViewer BuffsViewer { get; private set; } = null!;

    BuffActionsManager Buffs => battle.BuffActionsManager;

    public static BuffPanel_v2 Add(SceneObject canvas) => canvas.AddStretched("buffs").Object.Add<BuffPanel_v2>();

    protected override void OnCreate()
    {
        panelCanvas = Object.Add<CanvasGroup>();

        var glow = Object.AddStretched("glow").Object;
        glow.Active = false;
        screenGlow = glow.Add<ScreenGlow>();
        BuffsViewer = BuffPanel_buttonsViewer.Add(Object, TextAnchor.UpperRight, CornerX, CornerY);
        BuffsViewer.BuffCalled += button => Buffs.OnBuffClicked(button.Type);

        var timerGroup = Object.AddRect("running", TextAnchor.UpperRight, CornerX - 2, CornerY - 2, 0, 0).Object;
        timerGroupCanvas = timerGroup.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false });
        timer = timerGroup.AddBold("", TextAnchor.MiddleRight, -24, 0, size: 14);

        battle.BattleEnded += HidePanel;
        battle.ExitProcessBegin += HidePanel;
        Buffs.BuffStarted += AnimateClickedBuff;
        Buffs.BuffExpired += OnBuffExpired;
        Buffs.PausedChanged += OnPausedChanged;
    }

    /// <summary>Shows the active buff, or else the row. This may have changed while the panel was hidden between two waves.</summary>
    protected override void OnEnable()
    {
        if (isHidden || !BuffManager.Instance.IsFeatureAvailable)
            return;

        if (Buffs.ActiveBuff == Buff.None)
            ShowBar();
        else
            ShowRunningBuff(Buffs.ActiveBuff);
    }

    /// <summary>Ends the running animation, which can't continue on a hidden panel.</summary>
    protected override void OnDisable()
    {
        TweenUtils.KillAndNull(ref sequence);
        RemoveEffect();
        timerGroupCanvas.Opacity = 0;
    }

    protected override void OnDestroy()
    {
        battle.BattleEnded -= HidePanel;
        battle.ExitProcessBegin -= HidePanel;
        Buffs.BuffStarted -= AnimateClickedBuff;
        Buffs.BuffExpired -= OnBuffExpired;
        Buffs.PausedChanged -= OnPausedChanged;
    }

    public void OnFrame()
    {
        if (Buffs.ActiveBuff == Buff.None)
        {
            HandleKeys();
            return;
        }

        var remaining = Buffs.GetRemainingTime(Buffs.ActiveBuff);
        if ((int)remaining.TotalSeconds == shownSeconds)
            return;

        shownSeconds = (int)remaining.TotalSeconds;
        timer.Text = TimeUtils.GetFormatTimerTextMS(remaining);
    }

    void HandleKeys()
    {
        var buffButton = BuffsViewer.Buttons.FirstOrDefault(it => Array.Exists(keys[it.Type].Keys, Input.IsPressed));
        if (buffButton?.Object.Require<Button>() is { IsClickable: true } button)
            button.Click();
    }

    /// <summary>Hides the row, and drops the button of the buff that was just started into the middle of the screen.</summary>
    public void AnimateClickedBuff(Buff type)
    {
        if (isHidden || !IsActiveInScene)
            return;

        SoundManager.TryPlayOn<SoundsBattle>(it => it.BuffBattle());
        // Shows the new count. A button without buffs stays until the row has faded.
        BuffsViewer.CheckBuffButtons(allowRemoveButtons: false);
        ReplaceTween(BuffsViewer.Fade(isShown: false).OnComplete(() => AnimateLanding(type)));
    }

    void AnimateLanding(Buff type)
    {
        var buffButton = AddBuffButton(Object, type, LandedScale);
        buttonForEffect = buffButton;
        // Without sparkles.
        buffButton.ToggleActiveReason(BuffButton.ActiveReason.ActiveByPanel, state: false);
        buffButton.Object.Scale = new Vector2(IncomingScale / LandedScale);
        buffButton.CanvasGroup.Opacity = 0;

        sequence = new Sequence()
            .Insert(0, buffButton.Object.TweenScale(1, 0.5f).WithEase(Ease.OutBack, overshoot: 0.5f))
            .Insert(0, buffButton.CanvasGroup.TweenOpacity(1, 0.3f))
            .InsertCallback(0.35f, Thump)
            .Insert(1.3f, buffButton.CanvasGroup.TweenOpacity(0, 0.6f))
            .OnComplete(() => ShowRunningBuff(type));

        void Thump()
        {
            battle.BattleEffects.Shaker?.ShakeOnGroundHit(duration: 0.5f, multiplier: 1);
            screenGlow.SetActive(true, Colors.BuffColors[type]);
        }
    }

    void ShowRunningBuff(Buff type)
    {
        RemoveEffect();
        scaledButton?.Object.Destroy();
        scaledButton = AddBuffButton(timerGroupCanvas.Object, type, RunningScale);
        sequence = timerGroupCanvas.TweenOpacity(1, FadeTime);
    }

    static BuffButton AddBuffButton(SceneObject parent, Buff type, float scale)
    {
        var buffButton = BuffButton.Add(parent, TextAnchor.MiddleCenter, 0, 0);
        buffButton.Init(type, count: 1, parentMenu: null);
        buffButton.SetAsActive();
        buffButton.SetScale(scale);
        return buffButton;
    }

    void OnBuffExpired(Buff type)
    {
        screenGlow.Object.Active = false;
        if (isHidden || !IsActiveInScene)
            return;

        ReplaceTween(timerGroupCanvas.TweenOpacity(0, FadeTime).OnComplete(ShowBar));
    }

    void OnPausedChanged()
    {
        if (!isHidden && IsActiveInScene && Buffs.ActiveBuff == Buff.None)
            ReplaceTween(BuffsViewer.Fade(isShown: !Buffs.IsPaused));
    }

    void ShowBar()
    {
        scaledButton?.Object.Destroy();
        scaledButton = null;
        BuffsViewer.CheckBuffButtons(allowRemoveButtons: true);
        foreach (var button in BuffsViewer.Buttons)
            button.ShowKey(keys[button.Type].Name);

        sequence = BuffsViewer.Fade(isShown: !Buffs.IsPaused);
    }

    /// <summary>Hides the panel for the rest of the battle.</summary>
    public void HidePanel()
    {
        if (isHidden)
            return;

        isHidden = true;
        panelCanvas.BlocksRaycasts = false;
        panelCanvas.Interactable = false;
        ReplaceTween(panelCanvas.TweenOpacity(0, FadeTime).On(TweenClock.Unscaled).OnComplete(() => Object.Active = false));
    }

    /// <summary>Replaces the running animation with this one.</summary>
    void ReplaceTween(Tween next)
    {
        TweenUtils.KillAndNull(ref sequence);
        RemoveEffect();
        sequence = next;
    }

    void RemoveEffect()
    {
        buttonForEffect?.Object.Destroy();
        buttonForEffect = null;
    }
}
