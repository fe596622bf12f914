namespace Skelmoor.Fonts;

/// <summary>Four integers in a font's descriptor.</summary>
public readonly record struct Rectangle(int X, int Y, int Width, int Height);

/// <summary>Two integers in a font's descriptor.</summary>
public readonly record struct Point(int X, int Y);

/// <summary>
/// A font's descriptor: the position of each letter on the page, and how far it advances the pen. In units, from the page's upper left
/// corner.
/// </summary>
public sealed class FontFile
{
    Dictionary<int, int>? kerningMap;

    public required FontInfo Info { get; init; }
    public required FontCommon Common { get; init; }
    public required List<FontPage> Pages { get; init; }
    public required List<FontChar> Chars { get; init; }
    public required List<FontKerning> Kernings { get; init; }

    /// <summary>Returns the adjustment of the second letter's position when it follows the first.</summary>
    public int GetKerning(FontChar first, FontChar second)
    {
        if (kerningMap == null)
        {
            kerningMap = new Dictionary<int, int>(Kernings.Count);
            foreach (var pair in Kernings)
                kerningMap[Key(pair.First, pair.Second)] = pair.Amount;
        }

        return kerningMap.GetValueOrDefault(Key(first.ID, second.ID));
    }

    static int Key(int first, int second) => first * 65536 + second;
}

public sealed record FontInfo(
    string Face, int Size, int Bold, int Italic, string CharSet, int Unicode, int StretchHeight, int Smooth, int SuperSampling,
    Rectangle Padding, Point Spacing, int OutLine);

public sealed record FontCommon(
    int LineHeight, int Base, int ScaleW, int ScaleH, int Pages, int Packed,
    int AlphaChannel, int RedChannel, int GreenChannel, int BlueChannel);

/// <param name="TexelsPerUnit">texels per unit on the page</param>
public sealed record FontPage(int ID, string File, int TexelsPerUnit);

/// <summary>
/// A letter: its cell on the page, the cell's offset from the pen and the top of the line, and the advance to the next letter.
/// </summary>
public sealed record FontChar(
    int ID, int X, int Y, int Width, int Height, int XOffset, int YOffset, int XAdvance, int Page, int Channel);

public sealed record FontKerning(int First, int Second, int Amount);
