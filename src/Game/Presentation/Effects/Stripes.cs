namespace Skelmoor;

/// <summary>Black bars above and below the battle, shown while a character talks and the player can't give orders.</summary>
public sealed class Stripes : Component
{
    const float Height = 36;
    const float Duration = 0.3f;

    Tweener? slide;

    public required Rect TopStripe { get; init; }
    public required Rect BottomStripe { get; init; }

    /// <summary>Adds the bars to an interface, hidden at first.</summary>
    public static Stripes AddTo(SceneObject hud)
    {
        var frame = new SceneObject("stripes", hud, active: false);
        frame.Add<Rect>().Stretch();
        return frame.Add(new Stripes { TopStripe = AddStripe(frame, edge: 1), BottomStripe = AddStripe(frame, edge: 0) });
    }

    /// <param name="edge">0 for the lower edge, 1 for the upper one</param>
    static Rect AddStripe(SceneObject frame, float edge)
    {
        var stripe = new SceneObject("stripe", frame);
        stripe.Add(new Image { Color = Color.Black, IsRaycastTarget = false });

        var rect = stripe.GetOrAdd<Rect>();
        rect.AnchorMin = new Vector2(0, edge);
        rect.AnchorMax = new Vector2(1, edge);
        rect.Pivot = new Vector2(0.5f, edge);
        rect.SizeDelta = new Vector2(0, Height);

        return rect;
    }

    public bool Active => Object.ActiveInTree;

    public void Show(bool animate)
    {
        Object.Active = true;
        Run(Slide(from: Height, to: 0), animate);
    }

    public void Hide(bool animate) => Run(Slide(from: 0, to: Height).OnComplete(() => Object.Active = false), animate);

    public void StopTweens() => slide?.Pause();

    void Run(Tweener motion, bool animate)
    {
        slide?.Kill();
        slide = motion;
        if (!animate)
            slide.Kill(complete: true);
    }

    /// <summary>Moves the bars between two offsets from the screen edges, even during a pause.</summary>
    Tweener Slide(float from, float to)
    {
        SetOffset(from);
        return Tweener.FromTo(from, to, SetOffset, Duration).On(TweenClock.Unscaled).LinkedTo(Object);
    }

    void SetOffset(float offset)
    {
        TopStripe.AnchoredPosition = new Vector2(0, offset);
        BottomStripe.AnchoredPosition = new Vector2(0, -offset);
    }
}
