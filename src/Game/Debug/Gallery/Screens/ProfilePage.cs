namespace Skelmoor.Debugging;

/// <summary>The player's profile over the map.</summary>
sealed class ProfilePage : MapPage
{
    public static new IEnumerable<NamedPage> Pages => [new("profile", () => new ProfilePage())];

    protected override void Open() => Menus.Present<ProfileMenu>();
}
