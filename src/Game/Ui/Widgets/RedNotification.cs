namespace Skelmoor;

/// <summary>A disc with a number, for the corner of an element. It is red if the number is news.</summary>
public sealed class RedNotification : Component
{
    const float Radius = 8.3f;
    const float Border = 1.6f;

    static readonly Color ink = Color.FromHex("1d1720");
    static readonly Color red = Color.FromHex("d9402f");
    static readonly Color dark = Color.FromHex("3f3354");

    public static readonly Template Template = new("red notification", it =>
    {
        it.Add<Rect>().SizeDelta = new Vector2(2 * Radius);
        it.Add(new ImageColorCircle { Color = ink, IsRaycastTarget = false });
        var disc = it.AddStretched("disc", new Padding(Border)).Object.Add(new ImageColorCircle { Color = red, IsRaycastTarget = false });
        var label = it.AddCaption("", TextAnchor.MiddleCenter, 0, 0, 2 * (Radius - Border), size: 8);
        it.Add(new RedNotification { Disc = disc, Label = label });
    });

    public required ImageColorCircle Disc { private get; init; }
    public required TextV2 Label { get; init; }

    /// <summary>Whether the disc is red, which is the default, or dark.</summary>
    public bool IsRed
    {
        set => Disc.Color = value ? red : dark;
    }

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
