namespace Skelmoor;

/// <summary>The safe and how full it is. Always visible in the shop; on the map only while coins fly into it or it overflows.</summary>
public sealed class SafeBar : Component
{
    public enum SafeViewType { Map, Menu }

    const float FadeSeconds = 0.2f, HideDelaySeconds = 0.5f, DoorSeconds = 0.25f, JumpStepSeconds = 0.1f;

    /// <summary>The width of the open door; negative, because it shows its other side.</summary>
    const float OpenDoorScale = -0.35f;

    CountingText safeCoinsText = null!;
    StarBarFillingEffect barFillingEffect = null!;
    CanvasGroup fadeCanvasGroup = null!;
    SceneObject door = null!;
    SafeViewType currentSafeTypeView = SafeViewType.Menu;
    Tween? fade, doorTween, jump;
    float originPosY;

    /// <summary>Whether the safe is visible on the map, where it covers the corner of the shop's button.</summary>
    public bool IsVisible { get; private set; }

    public Image CoinsIcon { get; private set; } = null!;
    public Image SafeIcon { get; private set; } = null!;

    static SafeManager Safe => SafeManager.Instance;

    /// <param name="safeScale">the scale of its picture, which is 80 units wide</param>
    public static SafeBar Add(SceneObject parent, TextAnchor anchor, float x, float y, float width, float safeScale, float safeY)
    {
        const float height = 18;
        var container = parent.AddRect("safe bar", anchor, x, y, width, height).Object;
        var effect = StarBarFillingEffect.Add(container, TextAnchor.MiddleCenter, 0, 0, width, height);
        var safe = container.AddIcon("boxes/safe", TextAnchor.MiddleLeft, -10 - 40 * safeScale, safeY, safeScale);

        // The door hangs on a hinge at its left edge, so that scaling the hinge swings the door.
        var hinge = safe.Object.AddRect("hinge", TextAnchor.MiddleCenter, -29 * safeScale, 3.5f * safeScale, 0, 0).Object;
        hinge.AddIcon("boxes/safe-door", TextAnchor.MiddleCenter, 29 * safeScale, 0, safeScale);

        return container.Add(new SafeBar
        {
            barFillingEffect = effect,
            safeCoinsText = container.AddBold("", TextAnchor.MiddleCenter, 3, 0.5f, size: 10).Object.Add<CountingText>(),
            fadeCanvasGroup = container.Add(new CanvasGroup { BlocksRaycasts = false }),
            door = hinge,
            originPosY = safeY,
            SafeIcon = safe,
            CoinsIcon = container.AddIcon("icons/award_coins", TextAnchor.MiddleLeft, 1, 0.5f, scale: 1.2f),
        });
    }

    public void Init(SafeViewType type)
    {
        currentSafeTypeView = type;
        fadeCanvasGroup.Opacity = type == SafeViewType.Menu ? 1 : 0;

        if (type == SafeViewType.Menu)
            return;

        MenuManager.Instance.FlyingMoney.SafeOpenChanged += OnSafeOpenChanged;
        Game.FlyingRewardAnimator.SafeOverflowed += AnimateFullSafe;
    }

    // The other event doesn't need this, because the scene's FlyingMoney is destroyed, too.
    protected override void OnDestroy() => Game.FlyingRewardAnimator.SafeOverflowed -= AnimateFullSafe;

    protected override void OnEnable()
    {
        Safe.VisualCoinsChanged += ShowValue;
        Safe.SafeCleared += ClearBar;
        safeCoinsText.NumberShown += Fill;
        safeCoinsText.Set(Safe.VisualCoins);
        Fill(Safe.VisualCoins);
    }

    protected override void OnDisable()
    {
        Safe.VisualCoinsChanged -= ShowValue;
        Safe.SafeCleared -= ClearBar;
        safeCoinsText.NumberShown -= Fill;
    }

    /// <summary>Shows the number of coins, or 0 if it is negative because the safe was emptied while coins were flying.</summary>
    void ShowValue(int coins) => safeCoinsText.Amount = Math.Max(0, coins);

    void Fill(int coins) => barFillingEffect.SetValue(coins, 0, SafeManager.MaxSafeValue);

    /// <summary>Called when the safe was emptied. Swings its door open and shut.</summary>
    void ClearBar(int lastValue)
    {
        const float secondsOpen = 1.4f;
        MapController.Instance?.Buttons.CheckFullSafeBalloon(needBalloon: false);
        var openAndShut = new Sequence().Append(TweenDoor(isOpen: true)).AppendInterval(secondsOpen).Append(TweenDoor(isOpen: false));
        Replace(ref doorTween, openAndShut);
    }

    void OnSafeOpenChanged(bool isOpen)
    {
        Show(isOpen);
        Replace(ref doorTween, TweenDoor(isOpen));
    }

    Tweener TweenDoor(bool isOpen) => door.TweenScale(new Vector2(isOpen ? OpenDoorScale : 1, 1), DoorSeconds);

    /// <summary>Shows the safe immediately, or hides it after a short delay.</summary>
    void Show(bool isShown)
    {
        if (isShown)
        {
            IsVisible = true;
            MapController.Instance?.Buttons.UpdateBalloons();
            Replace(ref fade, fadeCanvasGroup.TweenOpacity(1, FadeSeconds));
        }
        else
        {
            Replace(ref fade, fadeCanvasGroup.TweenOpacity(0, FadeSeconds).WithDelay(HideDelaySeconds).OnComplete(OnHidden));
        }
    }

    void OnHidden()
    {
        IsVisible = false;
        MapController.Instance.Buttons.CheckFullSafeBalloon(Safe.IsVisualFull);
        // FlyingMoney had moved the bar to the front.
        MenuManager.Instance.MoveBarToBack(MenuManager.Bar.SafeBar);
    }

    /// <summary>Briefly shows the safe on the map and makes it hop, because it is full.</summary>
    public void AnimateFullSafe()
    {
        if (currentSafeTypeView != SafeViewType.Map)
            return;

        var newJump = new Sequence().OnComplete(() => Show(isShown: false));
        foreach (float height in (float[])[10, -2, 1, 0])
            newJump.Append(SafeIcon.Rect.TweenAnchoredY(originPosY + height, JumpStepSeconds));

        Show(isShown: true);
        Replace(ref jump, newJump);
    }

    void Replace(ref Tween? currentTween, Tween next)
    {
        currentTween?.Kill();
        currentTween = next.LinkedTo(Object);
    }
}
