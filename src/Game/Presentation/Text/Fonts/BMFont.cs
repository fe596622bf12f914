using Skelmoor.Fonts;

namespace Skelmoor;

/// <summary>
/// A font: a page with pictures of the letters, and a descriptor with their positions. It also lays out texts; the other parts handle
/// colour tags and lines.
/// </summary>
public sealed partial class BMFont
{
    /// <summary>The font families. Every script has a font for each.</summary>
    public enum FontFamily { Arial10, Impact15, Impact30, PSK8, Count }

    /// <summary>Transparent units on each side of a letter in its cell.</summary>
    const int OutlinePadding = 1;

    /// <summary>One byte for the letter, and one for the letter with its outline.</summary>
    const int BytesPerTexel = 2;

    readonly Dictionary<char, FontChar> characterMap = [];
    FontFile? fontFile;

    /// <summary>Reads the page; receives its size in bytes.</summary>
    Func<int, byte[]>? readPageTexels;

    /// <param name="name">contains the script and the family; some line spacings depend on it</param>
    public BMFont(string name) => Name = name;

    public string Name { get; }
    public FontFamily Family { get; private set; }

    /// <summary>The bytes of the descriptor.</summary>
    public byte[]? Xml { get; private set; }

    /// <summary>The texture with the letters, drawn with <see cref="Material.Text"/> unless a text has another material.</summary>
    public Texture? Page { get; private set; }

    /// <summary>The descriptor, parsed again after a <see cref="Release"/>.</summary>
    public FontFile? FontFile
    {
        get
        {
            if (characterMap.Count == 0)
                Init();

            return fontFile;
        }
    }

    /// <param name="readTexels">reads the page when it is first drawn; receives its size in bytes</param>
    public void Init(FontFamily family, byte[] xml, Func<int, byte[]> readTexels)
    {
        Family = family;
        Xml = xml;
        readPageTexels = readTexels;
        Init();
    }

    /// <summary>Parses the descriptor. If it is invalid, throws and leaves the font unchanged.</summary>
    /// <param name="xmlBytes">a descriptor to parse instead of the font's own, until the next <see cref="Release"/></param>
    public void Init(byte[]? xmlBytes = null)
    {
        if (Xml == null)
        {
            Log.Warning("BMFont Init, xml is null");
            return;
        }

        var loadedFile = FontLoader.Load(new MemoryStream(xmlBytes ?? Xml));
        var letters = loadedFile.Chars.ToDictionary(letter => (char)letter.ID);

        characterMap.Clear();
        foreach (var (character, letter) in letters)
            characterMap.Add(character, letter);

        fontFile = loadedFile;
        int texelsPerUnit = loadedFile.Pages.FirstOrDefault()?.TexelsPerUnit ?? Texture.TexelsPerUnit;
        Page ??= CreatePage(loadedFile.Common, texelsPerUnit);
    }

    Texture CreatePage(FontCommon common, int texelsPerUnit)
    {
        int width = common.ScaleW * texelsPerUnit;
        int height = common.ScaleH * texelsPerUnit;
        return new Texture(Name, width, height) { ReadTexels = () => readPageTexels!(width * height * BytesPerTexel) };
    }

    /// <summary>Frees the descriptor and the page. They are loaded again when next used.</summary>
    public void Release()
    {
        fontFile = null;
        characterMap.Clear();
        Page?.Release();
    }

    /// <summary>Returns the letter's position and size; null if the font doesn't have it.</summary>
    public FontChar? GetFontChar(char c) => FontFile == null ? null : characterMap.GetValueOrDefault(c);

    /// <summary>Whether the font has all characters of the text.</summary>
    public bool HasAll(string text) => text.All(character => character is '\n' or '\r' || GetFontChar(character) != null);

    public int GetCharWidth(char ch) => GetFontChar(ch)?.Width ?? 0;

    // Anchors are numbered row by row, from left to right, in the same order as both alignments.
    public static HorizontalTextAligment GetHorizontalAlignment(TextAnchor anchor) =>
        IsKnown(anchor) ? (HorizontalTextAligment)((int)anchor % 3) : HorizontalTextAligment.Left;

    public static VerticalTextAligment GetVerticalAlignment(TextAnchor anchor) =>
        IsKnown(anchor) ? (VerticalTextAligment)((int)anchor / 3) : VerticalTextAligment.Top;

    static bool IsKnown(TextAnchor anchor) => anchor is >= TextAnchor.UpperLeft and <= TextAnchor.LowerRight;

    public override string ToString() => Name;
}
