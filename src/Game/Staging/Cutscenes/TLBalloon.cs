/*
 * Builds a world-space speech balloon that starts transparent and inactive, and fades it in and
 * out. Show and Hide flip IsVisible before calling Fade, whose completion callback copies that
 * flag to the object's active state, so a balloon being hidden stays active until its fade ends.
 * SetText works independently of both.
 */
namespace Skelmoor;

/// <summary>The speech balloon of a character in a cutscene. Its text and timing come from a <see cref="TLBalloonTrack"/>.</summary>
public sealed class TLBalloon : Component
{
    public const float FadeTimeSec = 0.3f;

    const float Width = 140;

    CanvasGroup canvasGroup = null!;
    TextV2 text = null!;
    /// <summary>
    /// Null until the first SetText, so that even an empty key counts as a change then.
    /// </summary>
    string? curLocKey;
    Tweener? tween;

    public bool IsVisible { get; private set; }

    /// <param name="tipPosition">the tip of the balloon, relative to the parent</param>
    public static TLBalloon AddTo(SceneObject parent, Vector2 tipPosition)
    {
        var container = new SceneObject("balloon", parent);
        container.Add(new Canvas { IsWorldSpace = true, Order = BattleEffects.BalloonsOrder });
        container.Rect.SizeDelta = Vector2.Zero;
        container.Position = new Vector3(tipPosition, 0);
        return container.Add<TLBalloon>();
    }

    protected override void OnCreate()
    {
        canvasGroup = Object.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false });
        text = Object.AddBalloon("", Corners.CornerType.Bottom, Width);
        Object.Active = false;
    }

    public void SetText(string locKey)
    {
        if (locKey == curLocKey)
            return;

        curLocKey = locKey;
        text.Text = locKey == "" ? "" : Texts.Get(locKey);
    }

    public void Show(bool instantly)
    {
        if (IsVisible)
            return;

        Object.Active = true;
        IsVisible = true;
        Fade(1, instantly);
    }

    public void Hide(bool instantly)
    {
        if (!IsVisible)
            return;

        IsVisible = false;
        Fade(0, instantly);
    }

    void Fade(float opacity, bool instantly)
    {
        // A fade that is still running would otherwise compete with the new one for the opacity.
        tween?.Kill();
        tween = canvasGroup.TweenOpacity(opacity, FadeTimeSec).OnComplete(() => Object.Active = IsVisible);
        // Completing the tween jumps to the final opacity and runs the callback now, not after 0.3
        // seconds.
        if (instantly)
            tween.Kill(complete: true);
    }
}
