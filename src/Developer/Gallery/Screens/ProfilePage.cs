namespace Skelmoor.Debugging;

/// <summary>The player's profile over the map, and the languages over the profile.</summary>
sealed class ProfilePage(bool showsLanguages) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("profile", () => new ProfilePage(showsLanguages: false)),
        new("profile:languages", () => new ProfilePage(showsLanguages: true)),
    ];

    protected override void Open()
    {
        Menus.Present<ProfileMenu>();
        if (showsLanguages)
            Menus.Present<LanguageSelectMenu>(menu => menu.Init());
    }
}
