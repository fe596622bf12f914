namespace Skelmoor.Debugging;

/// <summary>The player's profile over the map, and the languages over the profile.</summary>
sealed class ProfilePage(bool hasLanguages) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("profile", () => new ProfilePage(hasLanguages: false)),
        new("profile:languages", () => new ProfilePage(hasLanguages: true)),
    ];

    protected override void Open()
    {
        Menus.Present<ProfileMenu>();
        if (hasLanguages)
            Menus.Present<LanguageSelectMenu>(menu => menu.Init());
    }
}
