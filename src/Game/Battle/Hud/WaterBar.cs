namespace Skelmoor;

/// <summary>Shows the amount of water or rage. Changes are highlighted for a moment, and a full bar blinks.</summary>
public class WaterBar : Component
{
    /// <summary>Width of the canvas below which the bars are shorter, because the cards need the space.</summary>
    public const float NarrowHudWidth = 600;

    const float Left = 22, Height = 15;
    const float Width = 128, NarrowWidth = 70;

    const float HighlightSeconds = 0.5f, Border = 2.25f;

    static readonly Color flashColor = Color.FromHex("fffbe6");

    /// <summary>Covers the part of the bar that has just changed.</summary>
    Image highlight = null!;
    Tweener? highlightFade;
    Sequence? fullBarBlink;
    float iconY;

    public WaterManager.ResourceInfo ResourceInfo { get; private set; } = null!;
    public Rect Icon => Bar.Icon!.Rect;

    /// <summary>The colour that the frame of a full bar blinks in.</summary>
    public Color BlinkColor { get; set; }

    protected FillBar Bar { get; private set; } = null!;

    /// <param name="y">above the lower edge of the canvas</param>
    public static T Add<T>(SceneObject parent, WaterManager.ResourceInfo resource, float y) where T : WaterBar, new()
    {
        var bar = parent.AddRect("bar", TextAnchor.LowerLeft, Left, y, Width, Height).Object.Add(new T());
        bar.Init(resource, isAnimated: true);
        return bar;
    }

    /// <param name="isAnimated">whether bubbles rise in the bar</param>
    public virtual void Init(WaterManager.ResourceInfo resourceInfo, bool isAnimated)
    {
        if (ResourceInfo != null)
            throw new InvalidOperationException("The bar is already initialized.");

        ResourceInfo = resourceInfo;

        var kind = resourceInfo.Type;
        BlinkColor = Colors.BlinkingBarColors[kind];
        Bar = Object.AddBar(kind.ToString().ToLowerInvariant(), "", TextAnchor.LowerLeft, 0, 0, Width, Height)
            .WithIcon(CostMana.GetIconName(kind), scale: 1.45f);
        iconY = Icon.AnchoredPosition.Y;

        if (isAnimated)
            Bar.Fill.Object.Add(new BarBubbles { Kind = kind });

        highlight = Bar.Object.AddRect("change", TextAnchor.MiddleLeft, 0, 0, 0, Height - 2 * Border).Object.Add<Image>();
        highlight.Color = Color.Clear;
        highlight.Object.SiblingIndex = Bar.Fill.Object.SiblingIndex + 1;

        resourceInfo.ResourceChanged += RecheckBar;
        Screen.Resized += Fit;
        Fit();
        RecheckBar(delta: 0);
    }

    protected override void OnDestroy()
    {
        ResourceInfo?.ResourceChanged -= RecheckBar;
        Screen.Resized -= Fit;
    }

    void Fit() => Bar.Width = ScreenUtils.GetHUDWidth() < NarrowHudWidth ? NarrowWidth : Width;

    /// <summary>Shows the current amount, and highlights the change.</summary>
    /// <param name="delta">how much was added; negative if it was spent</param>
    public virtual void RecheckBar(int delta)
    {
        float share = (float)ResourceInfo.Resource / ResourceInfo.MaxValue;
        Bar.Value = share;
        Bar.Label.Text = $"{ResourceInfo.Resource}";

        if (delta != 0)
            ShowChange(share, (float)delta / ResourceInfo.MaxValue);

        if (share >= 1)
            fullBarBlink ??= BlinkUntilUsed();
        else
            StopBlinking();
    }

    /// <summary>Highlights the part of the bar that was gained or spent.</summary>
    void ShowChange(float share, float delta)
    {
        float innerWidth = Bar.Width - 2 * Border;
        highlight.Rect.SizeDelta = highlight.Rect.SizeDelta with { X = innerWidth * MathF.Abs(delta) };

        // What was gained is the end of the fill, and what was spent follows it.
        float start = delta > 0 ? share - delta : share;
        highlight.Rect.AnchoredPosition = new Vector2(Border + innerWidth * start, 0);
        highlight.Color = flashColor;
        TweenUtils.KillAndNull(ref highlightFade);
        highlightFade = highlight.TweenAlpha(0, HighlightSeconds).On(TweenClock.Unscaled);
    }

    /// <summary>Makes the icon hop and the bar blink until something is spent.</summary>
    Sequence BlinkUntilUsed() => new Sequence()
        .Append(Icon.TweenAnchoredY(iconY + 5, 0.1f))
        .Append(Icon.TweenAnchoredY(iconY - 2, 0.12f))
        .Append(Icon.TweenAnchoredY(iconY + 1, 0.1f))
        .Append(Icon.TweenAnchoredY(iconY, 0.1f))
        .Insert(0, Blink(1, 0.1f))
        .Insert(0.1f, Blink(0, 0.82f))
        .AppendInterval(0.1f)
        .WithLoops().On(TweenClock.Unscaled).LinkedTo(Object);

    Image FrameImage => Bar.Object.Require<Image>();

    Tweener Blink(float target, float seconds) => Tweener.To(() => FrameImage.Mix.A, ShowBlink, target, seconds);

    void ShowBlink(float strength)
    {
        FrameImage.Mix = BlinkColor.WithAlpha(strength);
        Bar.Fill.Mix = flashColor.WithAlpha(strength / 2);
    }

    void StopBlinking()
    {
        if (fullBarBlink == null)
            return;

        TweenUtils.KillAndNull(ref fullBarBlink);
        ShowBlink(strength: 0);
        Icon.AnchoredPosition = Icon.AnchoredPosition with { Y = iconY };
    }
}
