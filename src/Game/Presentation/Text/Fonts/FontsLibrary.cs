namespace Skelmoor;

/// <summary>The fonts of one script, one a family.</summary>
public sealed class FontsLibrary(List<BMFont> fonts) : IDisposable
{
    Dictionary<BMFont.FontFamily, BMFont>? dict;

    public BMFont? Arial10 => GetFont(BMFont.FontFamily.Arial10);
    public BMFont? Impact15 => GetFont(BMFont.FontFamily.Impact15);
    public BMFont? Impact30 => GetFont(BMFont.FontFamily.Impact30);

    /// <summary>None if the script has no font of that family.</summary>
    public BMFont? GetFont(BMFont.FontFamily fontFamily)
    {
        if (dict == null)
        {
            dict = [];
            foreach (var font in fonts)
                dict.TryAdd(font.Family, font);
        }
        return dict.GetValueOrDefault(fontFamily);
    }

    /// <summary>Gives the memory of all pages back. A text that still has one of the fonts brings it back by drawing.</summary>
    public void Dispose()
    {
        foreach (var font in fonts)
            font.Release();
    }
}
