using Skelmoor.Fonts;

namespace Skelmoor;

/// <summary>
/// A font: a page with pictures of the letters, and a descriptor that says where each lies. It also lays out texts; its other parts see to
/// the colours in a text and to the lines.
/// </summary>
public sealed partial class BMFont
{
    /// <summary>The kinds of letters. Each script has a font of every family.</summary>
    public enum FontFamily { Arial10, Impact15, Impact30, PSK8, Count }

    /// <summary>Clear units on each side of a letter in its cell.</summary>
    const int OutlinePadding = 1;

    const int BytesPerTexel = 2;

    readonly Dictionary<char, FontChar> characterMap = [];
    FontFile? fontFile;
    Func<int, byte[]>? texels;

    /// <param name="name">contains the script and the family; some line distances depend on it</param>
    public BMFont(string name) => Name = name;

    public string Name { get; }
    public FontFamily Family { get; private set; }

    /// <summary>The bytes of the descriptor.</summary>
    public byte[]? Xml { get; private set; }

    /// <summary>The texture with the letters, drawn by <see cref="Material.Letters"/> unless a text wants another material.</summary>
    public Texture? Page { get; private set; }

    /// <summary>The descriptor, read again after a <see cref="Release"/>.</summary>
    public FontFile? FontFile
    {
        get
        {
            if (characterMap.Count == 0)
                Init();
            return fontFile;
        }
    }

    /// <param name="pageTexels">reads the page when it is first drawn; gets the number of its bytes</param>
    public void Init(FontFamily family, byte[] xml, Func<int, byte[]> pageTexels)
    {
        Family = family;
        Xml = xml;
        texels = pageTexels;
        Init();
    }

    /// <summary>Reads the descriptor. Throws if it is broken, and leaves the font as it was.</summary>
    /// <param name="xmlBytes">a descriptor to read in place of the font's own</param>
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

    /// <summary>Frees the memory of the descriptor and the page; the next use loads both again.</summary>
    public void Release()
    {
        fontFile = null;
        characterMap.Clear();
        Page?.Release();
    }

    /// <summary>Returns the letter's place and size; null if the font lacks the character.</summary>
    public FontChar? GetFontChar(char c) => FontFile == null ? null : characterMap.GetValueOrDefault(c);

    public int GetCharWidth(char ch) => GetFontChar(ch)?.Width ?? 0;

    public static HorizontalTextAligment GetHorizontalAlignment(TextAnchor anchor) =>
        IsKnown(anchor) ? (HorizontalTextAligment)((int)anchor % 3) : HorizontalTextAligment.Left;

    public static VerticalTextAligment GetVerticalAlignment(TextAnchor anchor) =>
        IsKnown(anchor) ? (VerticalTextAligment)((int)anchor / 3) : VerticalTextAligment.Top;

    static bool IsKnown(TextAnchor anchor) => anchor is >= TextAnchor.UpperLeft and <= TextAnchor.LowerRight;

    public override string ToString() => Name;
}
