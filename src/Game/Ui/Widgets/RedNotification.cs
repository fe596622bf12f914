namespace Skelmoor;

/// <summary>A red disc with a number, for the corner of an element with news.</summary>
public sealed class RedNotification : Component
{
    const float Radius = 8.3f;
    const float Border = 1.6f;

    static readonly Color ink = Color.FromHex("1d1720");
    static readonly Color red = Color.FromHex("d9402f");

    public static readonly Template Template = new("red notification", it =>
    {
        it.Add<Rect>().SizeDelta = new Vector2(2 * Radius);
        it.Add(new ImageColorCircle { Color = ink, IsRaycastTarget = false });
        it.AddStretched("disc", new Padding(Border)).Object.Add(new ImageColorCircle { Color = red, IsRaycastTarget = false });
        it.Add(new RedNotification { Label = it.AddCaption("", TextAnchor.MiddleCenter, 0, 0, 2 * (Radius - Border), size: 8) });
    });

    public required TextV2 Label { get; init; }

    public Rect Rect => Object.Rect;

    public string Text
    {
        get => Label.Text;
        set => Label.Text = value;
    }

    /// <param name="x">relative to the disc's anchor in the parent</param>
    public void Attach(SceneObject parent, float x, float y)
    {
        Object.SetParent(parent, keepWorld: false);
        Rect.AnchoredPosition = new Vector2(x, y);
    }
}
