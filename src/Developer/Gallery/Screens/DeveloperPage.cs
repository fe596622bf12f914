namespace Skelmoor.Debugging;

/// <summary>A page of the developer menu.</summary>
sealed class DeveloperPage(string panel) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
        DebugMenu.PanelNames.Select(name => new NamedPage("developer:" + name.ToLowerInvariant(), () => new DeveloperPage(name)));

    protected override void Open() => Menus.Present<DebugMenu>(menu => menu.Open(panel));
}

/// <summary>The screen that asks which test player to play as.</summary>
sealed class TestPlayersPage : MapPage
{
    public static new IEnumerable<NamedPage> Pages => [new("developer:players", () => new TestPlayersPage())];

    protected override void Open() =>
        Menus.Present<DebugMenuPlayers>(menu => menu.Init(["P1 Maud", "P2 Driver", "P3 nobody"], _ => { }));
}
