using System.Globalization;
using System.Xml.Linq;

namespace Skelmoor.Engine;

/// <summary>A baked font that writes single lines: what developer tools need. Places and widths are in units.</summary>
public sealed class Lettering
{
    readonly record struct Letter(Sprite Picture, int Advance);

    static readonly Dictionary<string, Lettering> loaded = [];

    readonly Dictionary<char, Letter> letters = [];
    readonly Dictionary<int, int> kerning = [];

    /// <summary>Heavy and narrow, for headings: 20 units high.</summary>
    public static Lettering Title => Get("title");

    /// <summary>Clean, for everything else: 10 units high.</summary>
    public static Lettering Text => Get("text");

    /// <summary>From one line to the next.</summary>
    public float LineHeight { get; }

    Lettering(string name)
    {
        var font = XElement.Parse(Assets.ReadText($"fonts/eu/{name}.fnt"));
        var common = font.Element("common")!;
        LineHeight = Number(common, "lineHeight");
        int foot = Number(common, "base");
        int width = Number(common, "scaleW") * Texture.TexelsPerUnit;
        int height = Number(common, "scaleH") * Texture.TexelsPerUnit;
        const int bytesPerTexel = 2;
        var page = new Texture(name, width, height)
        {
            Texels = () => Assets.Inflate($"fonts/eu/{name}.page", width * height * bytesPerTexel),
        };
        foreach (var letter in font.Element("chars")!.Elements())
        {
            char character = (char)Number(letter, "id");
            letters[character] = new Letter(Cut(letter, character, page, foot), Number(letter, "xadvance"));
        }
        foreach (var pair in font.Element("kernings")!.Elements())
            kerning[Pair((char)Number(pair, "first"), (char)Number(pair, "second"))] = Number(pair, "amount");
    }

    static Lettering Get(string name)
    {
        if (!loaded.TryGetValue(name, out var lettering))
            loaded[name] = lettering = new Lettering(name);
        return lettering;
    }

    /// <summary>The pivot is where the pen stands on the line.</summary>
    static Sprite Cut(XElement letter, char character, Texture page, int foot)
    {
        var size = (Width: Number(letter, "width"), Height: Number(letter, "height"));
        const int texels = Texture.TexelsPerUnit;
        return new Sprite
        {
            Name = character.ToString(),
            Texture = page,
            Texels = (Number(letter, "x") * texels, Number(letter, "y") * texels, size.Width * texels, size.Height * texels),
            Size = new Vector2(size.Width, size.Height),
            Pivot = new Vector2(-Number(letter, "xoffset"), Number(letter, "yoffset") + size.Height - foot),
        };
    }

    static int Number(XElement element, string attribute) => int.Parse(element.Attribute(attribute)!.Value, CultureInfo.InvariantCulture);

    static int Pair(char first, char second) => first << 16 | second;

    public float WidthOf(string text)
    {
        float width = 0;
        char last = '\0';
        foreach (char character in text)
        {
            width += kerning.GetValueOrDefault(Pair(last, character)) + Find(character).Advance;
            last = character;
        }
        return width;
    }

    /// <summary>What the font lacks shows as a question mark.</summary>
    Letter Find(char character) => letters.TryGetValue(character, out var letter) ? letter : letters['?'];

    /// <param name="place">leads from the start of the line, on which the letters stand, to the world</param>
    /// <param name="outline">none writes without a rim</param>
    public void Draw(SpriteBatch batch, string text, in Matrix3x2 place, Color fill, Color? outline = null)
    {
        batch.Use(Material.Letters);
        // all rims first: none may lie on a neighbour
        if (outline is { } rim)
            Draw(batch, text, place, rim.Premultiplied, withRim: Color.Black.Straight);
        Draw(batch, text, place, fill.Premultiplied, withRim: 0);
        batch.Use(null);
    }

    void Draw(SpriteBatch batch, string text, in Matrix3x2 place, uint tint, uint withRim)
    {
        float pen = 0;
        char last = '\0';
        foreach (char character in text)
        {
            var letter = Find(character);
            pen += kerning.GetValueOrDefault(Pair(last, character));
            if (letter.Picture.Size.X > 0)
                batch.Draw(letter.Picture, Matrix3x2.CreateTranslation(pen, 0) * place, tint, withRim);
            pen += letter.Advance;
            last = character;
        }
    }
}
