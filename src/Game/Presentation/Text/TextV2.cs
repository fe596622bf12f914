using System.Runtime.InteropServices;
using Skelmoor.KORV;
using Skelmoor.TEV.UI;

namespace Skelmoor;

/// <summary>
/// A text on a canvas. Its letters are laid out when something about them changed, and drawn from then on as they stand. It takes
/// the font of its family for the player's language; the other half says how it measures and shortens the text.
/// </summary>
public partial class TextV2 : Graphic
{
    readonly FontDataV2 fontData = FontDataV2.DefaultFontData;
    readonly List<Vertex> verts = [];
    readonly LetterMesh mesh = new();
    BMFont? font;
    string text = "";
    string truncatedText = "";
    Color outlineColor = Color.Clear;
    int letterDrawCount = -1;
    bool isDirty = true;

    /// <summary>For what the mesh was made. These belong to others, who don't tell of a change.</summary>
    (Color Color, Vector2 Size, Vector2 Pivot) madeFor;

    public TextV2() => CatchesPointer = false;

    public virtual string Text
    {
        get => text;
        set
        {
            value ??= "";
            if (Destroyed || text == value)
                return;
            text = value;
            SetDirty();
        }
    }

    /// <summary>Without one nothing shows.</summary>
    public BMFont? Font
    {
        get => font;
        set
        {
            if (font == value)
                return;
            font = value;
            SetDirty();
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
            SetDirty();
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
            SetDirty();
        }
    }

    /// <summary>Colours in the text count; see <see cref="BMFont.ParseTextWithColorMarkup"/>.</summary>
    public bool RichText
    {
        get => fontData.RichText;
        set
        {
            if (Destroyed || fontData.RichText == value)
                return;
            fontData.RichText = value;
            SetDirty();
        }
    }

    /// <summary>Reads back with the correction that the font asks for.</summary>
    public float LineSpacing
    {
        get => fontData.LineSpacing + SpacingCorrection(font);
        set
        {
            if (Destroyed || fontData.LineSpacing == value)
                return;
            fontData.LineSpacing = value;
            SetDirty();
        }
    }

    /// <summary>Lines of the small font stand closer than it says itself.</summary>
    static float SpacingCorrection(BMFont? font)
    {
        if (font == null || !font.Name.Contains("Arial10.bmfont"))
            return 0;
        if (font.Name.Contains("Zhs"))
            return -5;
        return font.Name.Contains("Ko") || font.Name.Contains("Zht") ? -4 : -3;
    }

    /// <summary>A clear one is none.</summary>
    public Color OutlineColor
    {
        get => outlineColor;
        set
        {
            if (outlineColor == value)
                return;
            outlineColor = value;
            isDirty = true;
        }
    }

    /// <summary>Shows the first letters only, also when the text changes. Less than none shows all.</summary>
    public void DrawNLetters(int letterCount)
    {
        letterDrawCount = letterCount;
        isDirty = true;
    }

    void SetDirty() => isDirty = true;

    protected override void Draw(SpriteBatch batch)
    {
        if (font?.Page == null)
            return;
        var wanted = (Color, Rect.Size, Rect.Pivot);
        if (isDirty || madeFor != wanted)
        {
            madeFor = wanted;
            isDirty = false;
            OnPopulateMesh();
        }
        batch.Use(Material ?? Material.Letters);
        mesh.Draw(batch, font, Object.World);
        batch.Use(null);
    }

    void OnPopulateMesh()
    {
        FillVerts();
        int count = letterDrawCount < 0 ? verts.Count : Math.Min(verts.Count, 4 * letterDrawCount);
        mesh.Fill(CollectionsMarshal.AsSpan(verts)[..count], outlineColor);
    }
}
