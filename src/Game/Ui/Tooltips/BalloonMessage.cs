using static Skelmoor.Corners;

namespace Skelmoor;

/// <summary>
/// A balloon that explains something on the interface, until it is tapped, scrolled away or closed by its owner.
/// <see cref="BalloonMessageManager"/> puts it up.
/// </summary>
public sealed class BalloonMessage : Component
{
    /// <summary>As an overlap: the tip of the arrow just touches the source.</summary>
    public const float UsualOverlap = float.MinValue;

    public const float FadeSeconds = 0.1f;

    /// <summary>Left free at the sides of the screen.</summary>
    const float Margin = 4;

    /// <summary>Squared, in shares of the whole way. A list that only trembles isn't scrolled.</summary>
    const float LeastScroll = 0.0001f;

    internal static readonly Template Template = new("balloon", static it => it.Add<BalloonMessage>());

    Balloons.Parts parts = null!;
    CanvasGroup canvasGroup = null!;
    Button buttonClose = null!;
    (SceneObject Source, SceneObject Parent, CornerType Corner, float Overlap, bool FitToScreen)? placement;
    ScrollRect? scrollRect;
    Vector2 prevScrollPos;
    Motion? balloonFadeTween;
    bool isClosing;

    /// <summary>It begins to go.</summary>
    public event Action Closed = delegate { };

    public Vector2 AnchoredPosition
    {
        get => MainRect.AnchoredPosition;
        set => MainRect.AnchoredPosition = value;
    }

    Rect MainRect => Object.Rect!;

    protected override void OnCreate()
    {
        Object.Add<Rect>().SizeDelta = new Vector2(Balloons.UsualWidth, 0);
        Object.Add(new LayoutElement { IgnoresLayout = true });
        canvasGroup = Object.Add<CanvasGroup>();
        parts = Balloons.Build(Object);
        buttonClose = parts.Bubble.Object.Add<Button>();
    }

    protected override void OnDisable() => ForgetScrollRect();

    /// <param name="closeOnClick">otherwise pointers go through it</param>
    /// <param name="isIndependentUpdate">it comes and goes in a pause too</param>
    public void Init(CornerType cornerType, string text, bool closeOnClick, bool isIndependentUpdate)
    {
        parts.Corners.Init(cornerType, parts.Layout, changeAnchor: true);
        parts.Words.Text = text;
        MainRect.LayOutNow();
        canvasGroup.Interactable = canvasGroup.CatchesPointer = buttonClose.Enabled = closeOnClick;
        buttonClose.Clicked = () => Close(FadeSeconds, isIndependentUpdate);
        canvasGroup.Opacity = 0;
        FadeTo(1, FadeSeconds, isIndependentUpdate);
    }

    /// <param name="positionSource">what the arrow points at</param>
    /// <param name="parent">with which the balloon is drawn, moves and ends</param>
    /// <param name="overlap">units by which it reaches over the source; below 0 it keeps away</param>
    public void SetupPosition(SceneObject positionSource, SceneObject parent, CornerType cornerType, float overlap, bool fitToScreen)
    {
        placement = (positionSource, parent, cornerType, overlap, fitToScreen);
        Object.SetParent(positionSource, keepWorld: false);
        (Object.Scale, Object.Angle) = (Vector2.One, 0);
        var (towardsSource, usual) = cornerType switch
        {
            CornerType.Right => (Vector2.UnitX, 3),
            CornerType.Bottom => (-Vector2.UnitY, 4),
            CornerType.Left => (-Vector2.UnitX, 3),
            _ => (Vector2.UnitY, 3),
        };
        AnchoredPosition = towardsSource * (overlap == UsualOverlap ? usual : overlap);
        parts.Corners.SetAnchoredOffset(Vector2.Zero);
        if (fitToScreen)
            FitToScreen(cornerType);
        Object.SetParent(parent);
    }

    /// <summary>Follows a source that has moved.</summary>
    public void SetupPosition()
    {
        if (placement is { } last)
            SetupPosition(last.Source, last.Parent, last.Corner, last.Overlap, last.FitToScreen);
    }

    /// <summary>Above or below its source, the bubble gives way to the sides of the screen. The arrow stays.</summary>
    public void FitToScreen(CornerType cornerType)
    {
        if (cornerType is not (CornerType.Top or CornerType.Bottom) || FindScreenSides() is not var (left, right))
            return;
        float padding = parts.Bubble.Padding.Left + parts.Bubble.Padding.Right;
        int halfWidth = (int)(parts.Words.WishedWidth.Preferred + padding) / 2;
        float beyondRight = halfWidth - (right - Margin);
        float excess = beyondRight > 0 ? beyondRight : Math.Min(0, -halfWidth - (left + Margin));
        if (excess == 0)
            return;
        AnchoredPosition -= new Vector2(excess, 0);
        parts.Corners.ActiveCorner.AnchoredPosition += new Vector2(excess, 0);
    }

    /// <summary>In the balloon's own units, from its middle.</summary>
    (float Left, float Right)? FindScreenSides()
    {
        var canvas = Object.Canvas;
        while (canvas?.Object.Parent?.Canvas is { } outer)
            canvas = outer;
        if (canvas?.Object.Rect is not { } screen || !Matrix3x2.Invert(Object.World, out var toOwn))
            return null;
        return (Vector2.Transform(screen.ToWorld(Vector2.Zero), toOwn).X, Vector2.Transform(screen.ToWorld(Vector2.One), toOwn).X);
    }

    /// <summary>The list in which it lies comes to rest, and closes it by moving again.</summary>
    public void InitCloseOnScroll()
    {
        ForgetScrollRect();
        if (!Running || Object.GetInParents<ScrollRect>() is not { } list)
            return;
        scrollRect = list;
        list.StopMovement();
        prevScrollPos = list.NormalizedPosition;
        list.ValueChanged += OnScrolled;
    }

    void OnScrolled(Vector2 position)
    {
        if (Vector2.DistanceSquared(position, prevScrollPos) >= LeastScroll)
            Close();
    }

    void ForgetScrollRect()
    {
        scrollRect?.ValueChanged -= OnScrolled;
        scrollRect = null;
    }

    /// <summary>Where its lines break.</summary>
    public void SetMaxWidth(int maxWidth)
    {
        MainRect.SizeDelta = MainRect.SizeDelta with { X = maxWidth };
        parts.Words.MostWidth = maxWidth - parts.Bubble.Padding.Left - parts.Bubble.Padding.Right;
        MainRect.LayOutNow();
    }

    public void OverrideChildAlignment(TextAnchor alignment) => parts.Layout.ChildAlignment = alignment;

    public void SetTextAlignment(TextAnchor alignment) => parts.Words.Alignment = alignment;

    public void Close(float duration = FadeSeconds, bool isIndependentUpdate = false)
    {
        ForgetScrollRect();
        if (Destroyed || isClosing)
            return;
        isClosing = true;
        Closed();
        FadeTo(0, duration, isIndependentUpdate).OnComplete(Object.Destroy);
    }

    Motion FadeTo(float opacity, float seconds, bool isIndependentUpdate)
    {
        TweenUtils.KillAndNull(ref balloonFadeTween);
        return balloonFadeTween = canvasGroup.TweenOpacity(opacity, seconds).On(isIndependentUpdate ? TweenClock.Unscaled : TweenClock.Frame);
    }
}
