using static Skelmoor.Corners;

namespace Skelmoor;

/// <summary>
/// A balloon that explains an element of the interface, until it is tapped, scrolled away or closed by its owner. It avoids covering
/// texts, faces and buttons. <see cref="BalloonMessageManager"/> creates it.
/// </summary>
public sealed class BalloonMessage : Component, IFrameHandler
{
    /// <summary>An overlap value with which the arrow's tip just touches the source.</summary>
    public const float DefaultOverlap = float.MinValue;

    public const float FadeSeconds = 0.1f;

    /// <summary>Minimum distance from the screen edges, in units.</summary>
    const float Margin = 4;

    /// <summary>Square units that a balloon may cover, such as a border or an accent.</summary>
    const float MaxHiddenArea = 40;

    /// <summary>The smallest movement that counts as scrolling, as the squared share of the list's range.</summary>
    const float MinScrollSquared = 0.0001f;

    internal static readonly Template Template = new("balloon", it => it.Add<BalloonMessage>());

    Balloons.Parts parts = null!;
    CanvasGroup canvasGroup = null!;
    Button buttonClose = null!;

    /// <summary>The arguments with which the balloon was last positioned, so that this can be repeated.</summary>
    (SceneObject Source, SceneObject Parent, CornerType Preferred, float Overlap)? lastSetup;

    /// <summary>Whether the balloon also fades in during a pause.</summary>
    bool fadesDuringPause;
    ScrollRect? scrollRect;
    Vector2 prevScrollPos;
    Tweener? balloonFadeTween;
    bool isClosing;

    /// <summary>Raised when the balloon starts to close.</summary>
    public event Action Closed = delegate { };

    public Vector2 AnchoredPosition
    {
        get => MainRect.AnchoredPosition;
        set => MainRect.AnchoredPosition = value;
    }

    /// <summary>Whether the balloon covers something in every position, so that an unimportant one should be closed.</summary>
    public bool HasNoFreePlace { get; private set; }

    Rect MainRect => Object.Rect;

    /// <summary>The button that the balloon points at; null if it points at something else.</summary>
    public Button? TargetButton => lastSetup?.Source.GetInParents<Button>();

    /// <summary>The <see cref="Clock.PlayerTime"/> at which the balloon appeared; null until it is positioned.</summary>
    public double? AppearanceTime { get; private set; }

    /// <summary>Whether the balloon covers this point of the world.</summary>
    public bool IsVisibleAt(Vector2 point) => parts.Bubble.Rect.Bounds.Transform(parts.Bubble.Object.World).Contains(point);

    protected override void OnCreate()
    {
        Object.Add<Rect>().SizeDelta = new Vector2(Balloons.DefaultWidth, 0);
        Object.Add(new LayoutElement { IgnoresLayout = true });
        canvasGroup = Object.Add<CanvasGroup>();
        parts = Balloons.Build(Object);
        buttonClose = parts.Bubble.Object.Add(new Button { IsSkippedByKeys = true });
        Screen.Resized += AppearAgain;
    }

    protected override void OnDisable() => DetachScrollRect();

    protected override void OnDestroy() => Screen.Resized -= AppearAgain;

    /// <summary>Sets the balloon's text. It stays hidden until positioned.</summary>
    /// <param name="closeOnClick">whether a tap closes the balloon; otherwise pointers pass through it</param>
    /// <param name="isIndependentUpdate">whether the balloon is also animated during a pause</param>
    public void Init(CornerType cornerType, string text, bool closeOnClick, bool isIndependentUpdate)
    {
        parts.Corners.Init(cornerType, parts.Layout, changeAnchor: true);
        parts.Text.Text = text;
        MainRect.UpdateLayout();

        buttonClose.Enabled = closeOnClick;
        canvasGroup.BlocksRaycasts = closeOnClick;
        canvasGroup.Interactable = closeOnClick;
        buttonClose.Clicked = () => Close(FadeSeconds, isIndependentUpdate);

        canvasGroup.Opacity = 0;
        fadesDuringPause = isIndependentUpdate;
    }

    /// <summary>Places the balloon beside its source, where it covers least.</summary>
    /// <param name="positionSource">the element that the arrow points at</param>
    /// <param name="parent">the object that the balloon is drawn, moved and destroyed with</param>
    /// <param name="preferred">the side of the balloon that has the arrow, unless another one covers less</param>
    /// <param name="overlap">units by which the balloon overlaps the source; negative for a gap</param>
    public void SetupPosition(SceneObject positionSource, SceneObject parent, CornerType preferred, float overlap)
    {
        lastSetup = (positionSource, parent, preferred, overlap);

        // All positions are calculated in the source's units. At the end, the balloon moves to its parent without changing place.
        Object.SetParent(positionSource, keepWorld: false);
        Object.Scale = Vector2.One;
        Object.Angle = 0;

        var best = FindPlacement(positionSource, preferred);
        var offset = BalloonPlacement.GetOffsetDirection(best.Corner) * best.Offset;
        HasNoFreePlace = best.Hidden > MaxHiddenArea;
        parts.Corners.Init(best.Corner, parts.Layout, changeAnchor: true);
        AnchoredPosition = BalloonPlacement.GetSourceDirection(best.Corner) * GetOverlap(best.Corner) + offset;

        // The arrow keeps pointing at the source.
        parts.Corners.SetAnchoredOffset(-offset);
        MainRect.UpdateLayout();
        Object.SetParent(parent);

        BalloonPlacement FindPlacement(SceneObject source, CornerType preferred)
        {
            if (source.RectOrNull is not { } sourceRect || FindOutermostCanvasRect() is not { } screen
                || !Matrix3x2.Invert(source.World, out var toLocal))
                return new BalloonPlacement(preferred, Offset: 0, Hidden: 0);

            var sourceMiddle = sourceRect.Bounds.Transform(source.World).Center;
            var visible = GetVisibleArea(screen, parent, sourceMiddle).Transform(toLocal);
            var allowed = new Bounds(visible.Left + Margin, visible.Bottom + Margin, visible.Right - Margin, visible.Top - Margin);
            var obstacles = BalloonObstacles.Find(screen, Object, source).ConvertAll(it => it.Transform(toLocal));
            return BalloonPlacement.Find(sourceRect.Bounds, parts.Bubble.Rect.Size, preferred, GetOverlap, allowed, obstacles);
        }

        float GetOverlap(CornerType side)
        {
            // With this overlap, the arrow's tip just touches the source.
            float normal = side == CornerType.Bottom ? 4 : 3;
            if (overlap == DefaultOverlap)
                return normal;

            return side == preferred ? overlap : Math.Min(overlap, normal);
        }
    }

    /// <summary>
    /// Returns the area in the world where a balloon would be fully visible: on the screen, and within the lists around it.
    /// </summary>
    static Bounds GetVisibleArea(Rect screen, SceneObject parent, Vector2 source)
    {
        var area = screen.Bounds.Transform(screen.Object.World);
        for (var node = parent; node != null; node = node.ParentOrNull)
        {
            if (node.Get<ClipRect>() is not { IsActiveInScene: true })
                continue;

            var clip = node.Rect.Bounds.Transform(node.World);
            // Ignore a list in which the source itself is scrolled out of view.
            if (clip.Contains(source))
                area = area.Intersect(clip);
        }

        return area;
    }

    /// <summary>Repositions the balloon after its source may have moved.</summary>
    public void SetupPosition()
    {
        if (lastSetup is { Source.Destroyed: false, Parent.Destroyed: false } last)
            SetupPosition(last.Source, last.Parent, last.Preferred, last.Overlap);
    }

    /// <summary>Makes the balloon appear again beside its source, which moves when the window is resized.</summary>
    void AppearAgain() => AppearanceTime = null;

    /// <summary>Positions and shows the balloon in the first frame in which no window is moving.</summary>
    public void OnFrame()
    {
        if (AppearanceTime != null || isClosing || IsWindowMoving)
            return;

        AppearanceTime = Clock.PlayerTime;
        SetupPosition();
        FadeTo(1, FadeSeconds, fadesDuringPause);
    }

    static bool IsWindowMoving
    {
        get
        {
            var menus = MenuManager.Instance;
            return menus != null && menus.Object.GetInChildren<WindowMenu>().Exists(it => it.IsAnimating);
        }
    }

    Rect? FindOutermostCanvasRect()
    {
        var canvas = Object.Canvas;
        while (canvas?.Object.ParentOrNull?.Canvas is { } outer)
            canvas = outer;

        return canvas?.Object.Rect;
    }

    /// <summary>Stops the list that contains the balloon's source, and closes the balloon when the list moves again.</summary>
    public void InitCloseOnScroll()
    {
        DetachScrollRect();
        var source = lastSetup?.Source ?? Object;
        if (!IsActiveInScene || source.GetInParents<ScrollRect>() is not { } list)
            return;

        scrollRect = list;
        list.StopMovement();
        prevScrollPos = list.NormalizedPosition;
        list.ValueChanged += OnScrolled;
    }

    void OnScrolled(Vector2 position)
    {
        if (Vector2.DistanceSquared(position, prevScrollPos) >= MinScrollSquared)
            Close();
    }

    void DetachScrollRect()
    {
        scrollRect?.ValueChanged -= OnScrolled;
        scrollRect = null;
    }

    /// <summary>Sets the balloon's width, at which lines wrap.</summary>
    public void SetMaxWidth(int maxWidth)
    {
        MainRect.SizeDelta = MainRect.SizeDelta with { X = maxWidth };
        parts.Text.MaxWidth = maxWidth - parts.Bubble.Padding.Left - parts.Bubble.Padding.Right;
        MainRect.UpdateLayout();
        SetupPosition();
    }

    public void OverrideChildAlignment(TextAnchor alignment) => parts.Layout.ChildAlignment = alignment;

    public void SetTextAlignment(TextAnchor alignment) => parts.Text.Alignment = alignment;

    public void Close(float duration = FadeSeconds, bool isIndependentUpdate = false)
    {
        DetachScrollRect();
        if (Destroyed || isClosing)
            return;

        isClosing = true;
        Closed();
        FadeTo(0, duration, isIndependentUpdate).OnComplete(Object.Destroy);
    }

    Tweener FadeTo(float opacity, float seconds, bool isIndependentUpdate)
    {
        TweenUtils.KillAndNull(ref balloonFadeTween);
        var clock = isIndependentUpdate ? TweenClock.Unscaled : TweenClock.Frame;
        balloonFadeTween = canvasGroup.TweenOpacity(opacity, seconds).On(clock);
        return balloonFadeTween;
    }
}
