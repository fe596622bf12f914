namespace Skelmoor.Debugging;

/// <summary>A tab of the developer menu.</summary>
sealed class DeveloperPage(int tab) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("developer", () => new DeveloperPage(0)), new("developer:progress", () => new DeveloperPage(1)),
        new("developer:events", () => new DeveloperPage(8)),
    ];

    protected override void Open() => Menus.Present<DebugMenu>(menu => menu.Tabs.Chosen = tab);
}
