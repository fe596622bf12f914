using System.Text;
using HarfBuzzSharp;

namespace Skelmoor.Bake;

/// <summary>Finds pairs of letters that a typeface sets closer or further apart than others.</summary>
static class Kerning
{
    /// <summary>The shaper returns whole numbers, so it works in finer units.</summary>
    const int StepsPerUnit = 64;

    /// <summary>Features that join or replace letters. They are disabled, so that each letter remains a separate glyph.</summary>
    static readonly string[] ligatureFeatures = ["liga", "clig", "calt", "ccmp", "locl"];

    /// <summary>Shapes one long text with all pairs of letters.</summary>
    /// <returns>pairs whose distance changes, and the change in units; negative means closer</returns>
    public static IEnumerable<(char First, char Second, int Amount)> FindPairs(byte[] file, FontSpec spec, char[] letters)
    {
        using var blob = Copy(file);
        using var face = new Face(blob, index: 0);
        using var font = new Font(face);

        int size = (int)(spec.Size * StepsPerUnit);
        font.SetScale(size, size);
        font.SetFunctionsOpenType();

        // letters are drawn slightly wider or narrower than this, but their distances are those of the normal width
        var variations = spec.GetAxes(spec.Width).Select(it => new Variation { Tag = Tag.Parse(it.Axis), Value = it.Value });
        font.SetVariations([.. variations]);

        string text = JoinPairs([.. letters.Where(letter => letter > ' ')]);
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.Direction = Direction.LeftToRight;
        buffer.Script = Script.Latin;
        buffer.Language = new Language("en");
        buffer.AddUtf16(text);

        var disabledFeatures = ligatureFeatures.Select(feature => new Feature(Tag.Parse(feature), 0));
        font.Shape(buffer, [.. disabledFeatures]);

        if (buffer.Length != text.Length)
            throw new InvalidDataException($"The typeface of {spec.Family} joins letters.");

        var positions = buffer.GlyphPositions;
        var glyphs = buffer.GlyphInfos;
        var pairs = new List<(char, char, int)>();
        for (int i = 0; i < positions.Length; i += 2)
        {
            // kerning changes the advance of a pair's first letter
            int change = positions[i].XAdvance - font.GetHorizontalGlyphAdvance(glyphs[i].Codepoint);
            int amount = (int)MathF.Round(change / (float)StepsPerUnit);
            if (amount != 0)
                pairs.Add((text[i], text[i + 1], amount));
        }

        return pairs;
    }

    static string JoinPairs(char[] letters)
    {
        var text = new StringBuilder();
        foreach (char first in letters)
        {
            foreach (char second in letters)
                text.Append(first).Append(second);
        }

        return text.ToString();
    }

    /// <summary>Copies the file, because the garbage collector may move our array.</summary>
    static unsafe Blob Copy(byte[] file)
    {
        fixed (byte* first = file)
            return new Blob((IntPtr)first, file.Length, MemoryMode.Duplicate);
    }
}
