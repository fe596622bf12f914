using Skelmoor.Fonts;

namespace Skelmoor;

/// <summary>
/// A font: a page that holds the letters as pictures, and the descriptor that says where. It lays out texts, too; its other
/// halves hold the colours in a text, and the lines.
/// </summary>
public sealed partial class BMFont
{
    /// <summary>Equal voices in the fonts of different scripts.</summary>
    public enum FontFamily { Arial10, Impact15, Impact30, PSK8, Count }

    /// <summary>Clear units on each side of a letter in its cell.</summary>
    const int OutlinePadding = 1;

    const int BytesPerTexel = 2;

    readonly Dictionary<char, FontChar> characterMap = [];
    FontFile? fontFile;
    Func<int, byte[]>? texels;

    /// <param name="name">says the script and the family; some line distances hang on it</param>
    public BMFont(string name) => Name = name;

    public string Name { get; }
    public FontFamily Family { get; private set; }

    /// <summary>The bytes of the descriptor.</summary>
    public byte[]? Xml { get; private set; }

    /// <summary>The texture with the letters, drawn by <see cref="Material.Letters"/> unless a text wants another material.</summary>
    public Texture? Page { get; private set; }

    /// <summary>The descriptor; read again if it was forgotten.</summary>
    public FontFile? FontFile
    {
        get
        {
            if (characterMap.Count == 0)
                Init();
            return fontFile;
        }
    }

    /// <param name="pageTexels">reads that many bytes of the page when it is first drawn</param>
    public void Init(FontFamily family, byte[] xml, Func<int, byte[]> pageTexels)
    {
        (Family, Xml, texels) = (family, xml, pageTexels);
        Init();
    }

    /// <summary>Reads the descriptor. One that is broken leaves the font as it was.</summary>
    /// <param name="xmlBytes">another one than its own</param>
    public void Init(byte[]? xmlBytes = null)
    {
        if (Xml == null)
        {
            Log.Warning("BMFont Init, xml is null");
            return;
        }
        var read = FontLoader.Load(new MemoryStream(xmlBytes ?? Xml));
        var letters = read.Chars.ToDictionary(letter => (char)letter.ID);
        characterMap.Clear();
        foreach (var (character, letter) in letters)
            characterMap.Add(character, letter);
        fontFile = read;
        Page ??= MakePage(read.Common, read.Pages.FirstOrDefault()?.Texels ?? Texture.TexelsPerUnit);
    }

    Texture MakePage(FontCommon common, int texelsPerUnit)
    {
        int width = common.ScaleW * texelsPerUnit;
        int height = common.ScaleH * texelsPerUnit;
        return new Texture(Name, width, height) { Texels = () => texels!(width * height * BytesPerTexel) };
    }

    /// <summary>Lets go of the descriptor and the page; the next use brings both back.</summary>
    public void Release()
    {
        fontFile = null;
        characterMap.Clear();
        Page?.Release();
    }

    /// <summary>None if the font lacks the character.</summary>
    public FontChar? GetFontChar(char c) => FontFile == null ? null : characterMap.GetValueOrDefault(c);

    public int GetCharWidth(char ch) => GetFontChar(ch)?.Width ?? 0;

    public static HorizontalTextAligment GetHorizontalAlignment(TextAnchor anchor) =>
        IsKnown(anchor) ? (HorizontalTextAligment)((int)anchor % 3) : HorizontalTextAligment.Left;

    public static VerticalTextAligment GetVerticalAlignment(TextAnchor anchor) =>
        IsKnown(anchor) ? (VerticalTextAligment)((int)anchor / 3) : VerticalTextAligment.Top;

    static bool IsKnown(TextAnchor anchor) => anchor is >= TextAnchor.UpperLeft and <= TextAnchor.LowerRight;

    public override string ToString() => Name;
}
