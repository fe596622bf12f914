namespace Skelmoor;

/// <summary>The fonts of one script, one per family.</summary>
public sealed class FontsLibrary(List<BMFont> fonts) : IDisposable
{
    Dictionary<BMFont.FontFamily, BMFont>? dict;

    public BMFont? Arial10 => GetFont(BMFont.FontFamily.Arial10);
    public BMFont? Impact15 => GetFont(BMFont.FontFamily.Impact15);
    public BMFont? Impact30 => GetFont(BMFont.FontFamily.Impact30);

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

    /// <summary>Frees all fonts. One that is still in use is loaded again when its text is drawn.</summary>
    public void Dispose()
    {
        foreach (var font in fonts)
            font.Release();
    }
}
