namespace Skelmoor;

/// <summary>Reads the baked fonts. Each script has a folder, with a descriptor and a page per family.</summary>
static class BakedFonts
{
    /// <summary>Whether there are fonts for this script. If there is one family, there are all.</summary>
    public static bool Has(FontsController.FontsLibraryType script)
    {
        string folder = AssetBundleLoader<FontsController.FontsLibraryType, FontsLibrary>.KeyToBundleName(script);
        return Assets.HasFile(GetPath(folder, BMFont.FontFamily.Arial10) + ".fnt");
    }

    static string GetPath(string script, BMFont.FontFamily family) => $"fonts/{script}/{family}";

    public static IEnumerable<(string Name, object Asset)>? Read(string script)
    {
        if (!EnumUtils.TryParseStored(script, out FontsController.FontsLibraryType type, ignoreCase: true))
            return null;

        var fonts = new List<BMFont>();
        for (var family = BMFont.FontFamily.Arial10; family < BMFont.FontFamily.Count; family++)
        {
            string path = GetPath(script, family);
            if (!Assets.HasFile(path + ".fnt"))
                continue;

            var font = new BMFont($"{type}.{family}.bmfont");
            font.Init(family, Assets.ReadBytes(path + ".fnt"), size => Assets.ReadCompressed(path + ".page", size));
            fonts.Add(font);
        }

        // A script without a suitable typeface on the build machine has no fonts; its texts keep their current ones.
        return [(script, new FontsLibrary(fonts))];
    }
}
