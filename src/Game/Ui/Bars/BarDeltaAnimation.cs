namespace Skelmoor;

/// <summary>Shows by how much a bar has changed: a loss moves out of it, a gain into it.</summary>
public sealed class BarDeltaAnimation : Component
{
    const float MoveSeconds = 0.5f, FadeDelaySeconds = 0.25f, FadeSeconds = 0.4f;

    Sequence? flight;
    float initialY, distance;

    /// <summary>The amount that was gained or spent, in spite of the name.</summary>
    public required TextV2 CountToSubstract { get; init; }
    public required Image IconImage { get; init; }
    public required CanvasGroup CanvasGroup { get; init; }

    /// <summary>Adds the effect to the middle of a bar, hidden at first.</summary>
    /// <param name="distance">how far the number moves away from the bar; negative for downwards</param>
    public static BarDeltaAnimation Add(SceneObject bar, string icon, int paletteIndex, float distance = -40)
    {
        var popup = bar.AddRect("delta", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        return popup.Add(new BarDeltaAnimation
        {
            CanvasGroup = popup.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false }),
            CountToSubstract = popup.AddBold("", TextAnchor.MiddleRight, 10, 0, size: 15, paletteIndex),
            IconImage = popup.AddIcon(icon, TextAnchor.MiddleCenter, 19, 0),
            initialY = popup.Rect.AnchoredPosition.Y,
            distance = distance,
        });
    }

    protected override void OnDestroy() => TweenUtils.KillAndNull(ref flight);

    /// <summary>Shows what was gained or spent, as a number that moves and fades.</summary>
    public void PlayDeltaAnimation(int count)
    {
        if (count == 0)
            return;

        TweenUtils.KillAndNull(ref flight);
        CountToSubstract.Text = FxMoneyFormatter.FormatMoney(count, showPlusSign: true);
        CanvasGroup.Opacity = 1;

        float farY = initialY + distance;
        var (start, end) = count < 0 ? (initialY, farY) : (farY, initialY);
        var rect = Object.Rect;
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = start };

        flight = new Sequence()
            .Append(rect.TweenAnchoredY(end, MoveSeconds))
            .Insert(FadeDelaySeconds, CanvasGroup.TweenOpacity(0, FadeSeconds))
            .On(TweenClock.Unscaled);
    }
}
