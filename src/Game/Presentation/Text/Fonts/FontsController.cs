namespace Skelmoor;

/// <summary>Manages the fonts of all scripts, and the script of the player's language. Fonts are loaded on first use.</summary>
public sealed class FontsController
{
    /// <summary>The scripts: European, simplified and traditional Chinese, Japanese, Korean.</summary>
    public enum FontsLibraryType { None, Eu, Zhs, Zht, Ja, Ko, Count, All }

    public const FontsLibraryType DefaultLibraryType = FontsLibraryType.Eu;

    const string Folder = "fonts";

    readonly AssetBundleLoader<FontsLibraryType, FontsLibrary> bundleLoader = new(Folder);

    /// <summary>The script of the player's name, if the fonts of his language lack its letters.</summary>
    FontsLibraryType nameLibraryType;

    /// <summary>The singleton; null until created at startup.</summary>
    public static FontsController Instance { get; private set; } = null!;

    public FontsLibrary DefaultLibrary { get; }

    /// <summary>The script of the player's language; None until the first language is loaded.</summary>
    public FontsLibraryType CurrentLibraryType { get; set; }

    /// <summary>Creates the singleton and loads the default fonts. Replaces an earlier singleton.</summary>
    public static void Create() => _ = new FontsController();

    /// <summary>Also makes this object the <see cref="Instance"/>.</summary>
    public FontsController()
    {
        AssetBundleUtils.Register(Folder, BakedFonts.Read);
        DefaultLibrary = GetLibrary(DefaultLibraryType);
        Instance = this;
    }

    public static FontsLibraryType GetLibraryTypeByLanguageCode(LanguageCode code) => code switch
    {
        LanguageCode.zhs => FontsLibraryType.Zhs,
        LanguageCode.zht => FontsLibraryType.Zht,
        LanguageCode.ja => FontsLibraryType.Ja,
        LanguageCode.ko => FontsLibraryType.Ko,
        LanguageCode.Count => throw new ArgumentException($"Invalid language code: {code}"),
        _ => FontsLibraryType.Eu,
    };

    /// <summary>Whether the fonts of the player's language have all characters of this text.</summary>
    public bool CanShow(string text)
    {
        // the other fonts have at least the same characters
        var font = GetFont(BMFont.FontFamily.Impact30);
        return font != null && font.HasAll(text);
    }

    public FontsLibrary GetLibrary(FontsLibraryType library) => bundleLoader.LoadBundle(library);

    /// <summary>Whether the game has the letters of this language. The build machine may not have had a typeface for them.</summary>
    public static bool CanShow(LanguageCode code) => BakedFonts.Has(GetLibraryTypeByLanguageCode(code));

    public BMFont? GetFont(FontsLibraryType libraryType, BMFont.FontFamily fontFamily)
    {
        if (CurrentLibraryType == FontsLibraryType.None)
            throw new InvalidOperationException("FontsController: CurrentLibraryType == FontsLibraryType.None");

        return GetLibrary(libraryType).GetFont(fontFamily);
    }

    public BMFont? GetFont(BMFont.FontFamily fontFamily) => GetFont(CurrentLibraryType, fontFamily);

    /// <summary>
    /// Returns the font for the player's language, or that of another script if only that one has the whole text: a player's name may be in
    /// any script.
    /// </summary>
    public BMFont? GetFont(BMFont.FontFamily fontFamily, string text)
    {
        var font = GetFont(fontFamily);
        if (font == null || font.HasAll(text))
            return font;

        for (var script = DefaultLibraryType; script < FontsLibraryType.Count; script++)
        {
            if (GetFont(script, fontFamily) is { } other && other.HasAll(text))
            {
                nameLibraryType = script;
                return other;
            }
        }

        return font;
    }

    /// <summary>Unloads a script's fonts, unless it is the current one, the default one or that of the player's name.</summary>
    public void TryUnloadLibrary(FontsLibraryType fontLibrary)
    {
        if (fontLibrary == FontsLibraryType.None)
            throw new ArgumentException("Trying to unload None font library");

        if (fontLibrary != DefaultLibraryType && fontLibrary != CurrentLibraryType && fontLibrary != nameLibraryType)
            bundleLoader.UnloadBundle(fontLibrary, throwIfNotLoaded: false);
    }

    public static bool IsEqualsFont(BMFont? font1, BMFont? font2) => font1?.Name == font2?.Name;
}
