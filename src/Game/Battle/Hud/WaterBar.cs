namespace Skelmoor;

/// <summary>How much water or temper there is. What came or went lights up for a moment, and a full bar wants to be used.</summary>
public sealed class WaterBar : Component
{
    const float Left = 22, Height = 15;
    const float Width = 128, NarrowWidth = 70;

    /// <summary>On narrower canvases the cards need the room.</summary>
    const float NarrowCanvas = 600;

    const float StripSeconds = 0.5f, Rim = 2.25f;

    static readonly Color light = Color.FromHex("fffbe6");

    FillBar bar = null!;
    Image strip = null!;
    Sequence? fullBar;
    float iconY;

    public required WaterManager.ResourceInfo ResourceInfo { get; init; }
    public Rect Icon => bar.Icon!.Rect;

    /// <param name="y">over the lower edge of the canvas</param>
    public static WaterBar Add(SceneObject parent, WaterManager.ResourceInfo resource, float y) =>
        parent.AddRect("bar", TextAnchor.LowerLeft, Left, y, Width, Height).Object.Add(new WaterBar { ResourceInfo = resource });

    protected override void OnCreate()
    {
        string kind = ResourceInfo.Type == WaterManager.Resource.Water ? "water" : "rage";
        bar = Object.AddBar(kind, "", TextAnchor.LowerLeft, 0, 0, Width, Height).WithIcon("icons/award_" + kind, 1.45f);
        iconY = bar.Icon!.Rect.AnchoredPosition.Y;
        strip = bar.Object.AddRect("change", TextAnchor.MiddleLeft, 0, 0, 0, Height - 2 * Rim).Object.Add<Image>();
        strip.Color = Color.Clear;
        strip.Object.Sibling = bar.Fill.Object.Sibling + 1;
        ResourceInfo.ResourceChanged += RecheckBar;
        Screen.Resized += Fit;
        Fit();
        RecheckBar(0);
    }

    protected override void OnDestroy()
    {
        ResourceInfo.ResourceChanged -= RecheckBar;
        Screen.Resized -= Fit;
    }

    void Fit() => bar.Width = ScreenUtils.GetHUDWidth() < NarrowCanvas ? NarrowWidth : Width;

    void RecheckBar(int delta)
    {
        float share = (float)ResourceInfo.Resource / ResourceInfo.MaxValue;
        bar.Value = share;
        bar.Label!.Text = $"{ResourceInfo.Resource}";
        if (delta != 0)
            ShowChange(share, (float)delta / ResourceInfo.MaxValue);
        if (share >= 1)
            fullBar ??= Celebrate();
        else
            Rest();
    }

    /// <summary>Covers just what was won, or was lost.</summary>
    void ShowChange(float share, float delta)
    {
        float room = bar.Width - 2 * Rim;
        strip.Rect.SizeDelta = strip.Rect.SizeDelta with { X = room * MathF.Abs(delta) };
        strip.Rect.AnchoredPosition = new Vector2(Rim + room * (share - Math.Max(delta, 0)), 0);
        strip.Color = light;
        strip.TweenAlpha(0, StripSeconds).On(TweenClock.Unscaled);
    }

    /// <summary>The icon hops and the bar blinks until something is spent.</summary>
    Sequence Celebrate()
    {
        var icon = bar.Icon!.Rect;
        return new Sequence()
            .Append(icon.TweenAnchoredY(iconY + 5, 0.1f))
            .Append(icon.TweenAnchoredY(iconY - 2, 0.12f))
            .Append(icon.TweenAnchoredY(iconY + 1, 0.1f))
            .Append(icon.TweenAnchoredY(iconY, 0.1f))
            .Insert(0, Blink(0.55f, 0.1f))
            .Insert(0.1f, Blink(0, 0.82f))
            .AppendInterval(0.1f)
            .Repeat().On(TweenClock.Unscaled).TiedTo(Object);
    }

    Motion Blink(float goal, float seconds) =>
        Motion.To(() => bar.Fill.Mix.A, value => bar.Fill.Mix = light.WithAlpha(value), goal, seconds);

    void Rest()
    {
        if (fullBar == null)
            return;
        TweenUtils.KillAndNull(ref fullBar);
        bar.Fill.Mix = Color.Clear;
        bar.Icon!.Rect.AnchoredPosition = bar.Icon.Rect.AnchoredPosition with { Y = iconY };
    }
}
