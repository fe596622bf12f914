using System.Runtime.InteropServices;
using Skelmoor.KORV;
using Skelmoor.TEV.UI;

namespace Skelmoor;

/// <summary>
/// A text on a canvas. Its letters are only laid out again after a change. The other parts handle measuring and truncating, and the font
/// and colours.
/// </summary>
public partial class TextV2 : Graphic
{
    readonly FontDataV2 fontData = new();
    readonly List<Vertex> verts = [];
    readonly TextMesh mesh = new();
    string text = "";

    /// <summary>The maximum number of letters to draw; negative for all.</summary>
    int letterDrawCount = -1;
    bool isDirty = true;

    /// <summary>The rectangle for which the letters were laid out, to detect changes.</summary>
    (Vector2 Size, Vector2 Pivot) layoutRect;

    /// <summary>Left end and baseline of the first line.</summary>
    Vector2 baselineStart;

    /// <summary>The text's transform in the last frame, to detect movements; null before the first.</summary>
    Matrix3x2? lastTransform;

    /// <summary>Creates a text that lets presses through to the button below.</summary>
    public TextV2() => IsRaycastTarget = false;

    public override bool IsText => true;

    protected override Material DefaultMaterial => Material.Text;

    public virtual string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (Destroyed || text == value)
                return;

            text = value;
            if (IsActiveInScene)
                TryReplaceFont();

            SetLayoutDirty();
        }
    }

    public TextAnchor Alignment
    {
        get => fontData.Alignment;
        set
        {
            if (Destroyed || fontData.Alignment == value)
                return;

            fontData.Alignment = value;
            SetLayoutDirty();
        }
    }

    public HorizontalWrapModeV2 HorizontalOverflow
    {
        get => fontData.HorizontalOverflow;
        set
        {
            if (Destroyed || fontData.HorizontalOverflow == value)
                return;

            fontData.HorizontalOverflow = value;
            SetLayoutDirty();
        }
    }

    /// <summary>Whether the text may contain colour tags; see <see cref="BMFont.ParseTextWithColorMarkup"/>.</summary>
    public bool RichText
    {
        get => fontData.RichText;
        set
        {
            if (Destroyed || fontData.RichText == value)
                return;

            fontData.RichText = value;
            SetLayoutDirty();
        }
    }

    /// <summary>Units added between lines. The getter includes the font's correction.</summary>
    public float LineSpacing
    {
        get => fontData.LineSpacing + SpacingCorrection;
        set
        {
            if (Destroyed || fontData.LineSpacing == value)
                return;

            fontData.LineSpacing = value;
            SetLayoutDirty();
        }
    }

    /// <summary>Shows only this many letters, even after the text changes. A negative number shows all.</summary>
    public void DrawNLetters(int letterCount)
    {
        letterDrawCount = letterCount;
        isDirty = true;
    }

    void SetLayoutDirty()
    {
        isDirty = true;
        Object?.RectOrNull?.InvalidateLayout();
    }

    protected override void Draw(SpriteBatch batch)
    {
        if (font == null)
            return;

        var rect = (Rect.Size, Rect.Pivot);
        if (isDirty || layoutRect != rect)
        {
            layoutRect = rect;
            isDirty = false;
            BuildMesh();
        }

        mesh.Draw(batch, font, SnapToPixels(Object.World));
    }

    void BuildMesh()
    {
        FillVerts();
        int count = letterDrawCount < 0 ? verts.Count : Math.Min(verts.Count, CornersPerLetter * letterDrawCount);
        mesh.Build(CollectionsMarshal.AsSpan(verts)[..count], outlineColor);
    }

    /// <summary>
    /// Aligns a resting text to whole pixels, so that it is sharp. A moving one isn't aligned, so that it moves smoothly.
    /// </summary>
    Matrix3x2 SnapToPixels(Matrix3x2 transform)
    {
        bool isAtRest = lastTransform == null || lastTransform == transform;
        bool isRotated = transform.M12 != 0;
        lastTransform = transform;

        if (!isAtRest || isRotated || Object.Canvas?.Camera is not { } camera)
            return transform;

        var pixel = camera.ToScreen(Vector2.Transform(baselineStart, transform));
        var offset = (Vector2.Round(pixel) - pixel) / camera.Zoom;
        return transform * Matrix3x2.CreateTranslation(offset);
    }
}
