namespace Skelmoor;

/// <summary>Knows the fonts of all scripts, and which script the player reads. Each script is loaded when it is first asked for.</summary>
public sealed class FontsController
{
    public enum FontsLibraryType { None, Eu, Zhs, Zht, Ja, Ko, Count, All }

    public const FontsLibraryType DefaultLibraryType = FontsLibraryType.Eu;

    const string Folder = "fonts";

    readonly AssetBundleLoader<FontsLibraryType, FontsLibrary> bundleLoader = new(Folder);

    /// <summary>Missing until the start has made one.</summary>
    public static FontsController Instance { get; private set; } = null!;

    public FontsLibrary DefaultLibrary { get; }

    /// <summary>The fonts in use; none until the first language is loaded.</summary>
    public FontsLibraryType CurrentLibraryType { get; set; }

    public FontsController()
    {
        Bundles.Provide(Folder, BakedFonts.Read);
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

    public FontsLibrary GetLibrary(FontsLibraryType library) => bundleLoader.LoadBundle(library);

    /// <summary>False where the machine that built the game had no typeface with the language's letters.</summary>
    public static bool CanShow(LanguageCode code) => BakedFonts.Has(GetLibraryTypeByLanguageCode(code));

    /// <summary>None if the script has no font of that family.</summary>
    public BMFont? GetFont(FontsLibraryType libraryType, BMFont.FontFamily fontFamily)
    {
        if (CurrentLibraryType == FontsLibraryType.None)
            throw new InvalidOperationException("FontsController: CurrentLibraryType == FontsLibraryType.None");
        return GetLibrary(libraryType).GetFont(fontFamily);
    }

    public BMFont? GetFont(BMFont.FontFamily fontFamily) => GetFont(CurrentLibraryType, fontFamily);

    /// <summary>Lets go of a script, unless the player reads it or it is the one on which texts fall back.</summary>
    public void TryUnloadLibrary(FontsLibraryType fontLibrary)
    {
        if (fontLibrary == FontsLibraryType.None)
            throw new ArgumentException("Trying to unload None font library");
        if (fontLibrary != DefaultLibraryType && fontLibrary != CurrentLibraryType)
            bundleLoader.UnloadBundle(fontLibrary, throwIfNotLoaded: false);
    }

    public static bool IsEqualsFont(BMFont? font1, BMFont? font2) => font1?.Name == font2?.Name;
}
