namespace Skelmoor.Bake;

/// <summary>A typeface whose letters may be shipped with the game. The licences of other installed typefaces may not allow that.</summary>
/// <param name="Family">prefix of the family names in its files</param>
/// <param name="License">licence, holder, and where players find the licence text</param>
sealed record ShippableTypeface(string Family, string License)
{
    const string Apache = "licences/apache-2.0.txt", OpenFont = "content/fonts/LICENSE-OFL.txt";

    static readonly ShippableTypeface[] all =
    [
        new("WenQuanYi Micro Hei",
            $"Apache 2.0, (c) 2008-2009 The WenQuanYi Project, from Droid Sans Fallback, (c) Google Corporation: {Apache}"),
        new("Droid Sans Fallback", $"Apache 2.0, (c) Google Corporation: {Apache}"),
        new("Noto Sans CJK", $"SIL Open Font License 1.1, (c) Adobe, with Reserved Font Name 'Source': {OpenFont}"),
        new("Source Han Sans", $"SIL Open Font License 1.1, (c) Adobe, with Reserved Font Name 'Source': {OpenFont}"),
    ];

    /// <summary>Returns a typeface with its terms; null if its letters must not be shipped.</summary>
    public static ShippableTypeface? Find(string family) => Array.Find(all, it => family.StartsWith(it.Family, StringComparison.Ordinal));

    public override string ToString() => $"{Family}: {License}";
}
