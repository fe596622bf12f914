namespace Skelmoor;

/// <summary>
/// A short text that rises on top of everything and fades. A new one replaces it immediately. The same one again only prolongs it, because
/// it would flash as fast as the player clicks if it started over each time.
/// </summary>
public sealed class WarningMessage : Component
{
    const float FadeSeconds = 0.2f, RiseSeconds = 0.5f;
    const float RiseDistance = 26, SmallRiseDistance = 2;

    /// <summary>How far the shade extends beyond the text, so that a number beside the text doesn't seem to belong to it.</summary>
    const float ShadeMargin = 16;

    Sequence? tweener;
    float startPosY;

    public required TextV2 Message { get; init; }

    /// <summary>Covers what is behind the text.</summary>
    public required Rect Shade { get; init; }

    public required CanvasGroup CanvasGroup { get; init; }

    protected override void OnCreate() => startPosY = Object.Rect.AnchoredPosition.Y;

    protected override void OnEnable() => FpsManager.Instance.PushHighFps(nameof(WarningMessage));

    protected override void OnDisable() => FpsManager.Instance.PopFps(nameof(WarningMessage));

    protected override void OnDestroy() => TweenUtils.KillAndNull(ref tweener);

    /// <param name="showTime">seconds for which the text stays still; a long one stays until it can be read</param>
    public void Init(string text, float showTime, bool small)
    {
        bool isRepeated = Object.Active && Message.Text == text;
        Object.Active = true;
        Object.Scale = new Vector2(small ? 0.5f : 1);
        Message.Text = text;

        float textWidth = Message.PreferredWidth * Message.Object.Scale.X;
        Shade.SizeDelta = Shade.SizeDelta with { X = textWidth + 2 * ShadeMargin };

        TweenUtils.KillAndNull(ref tweener);
        var rect = Object.Rect;
        if (!isRepeated)
        {
            rect.AnchoredPosition = rect.AnchoredPosition with { Y = startPosY };
            CanvasGroup.Opacity = 0;
        }

        // While the text rises, it can be read as soon as it has faded in.
        float secondsAfterRise = ReadingTime.GetSeconds(text) - (RiseSeconds - FadeSeconds);
        float endPosY = startPosY + (small ? SmallRiseDistance : RiseDistance);
        tweener = new Sequence()
            .Insert(0, CanvasGroup.TweenOpacity(1, FadeSeconds))
            .Insert(0, rect.TweenAnchoredY(endPosY, RiseSeconds).WithEase(Ease.OutQuad))
            .AppendInterval(Math.Max(showTime, secondsAfterRise))
            .Append(CanvasGroup.TweenOpacity(0, FadeSeconds))
            .On(TweenClock.Unscaled)
            .OnComplete(() => Object.Active = false);
    }

    public void Hide()
    {
        TweenUtils.KillAndNull(ref tweener);
        Object.Active = false;
    }
}
