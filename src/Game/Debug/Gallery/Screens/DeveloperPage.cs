/*
 * Opens the developer menu at a given panel, with one page for each panel name; the page's name is
 * in lower case, while the panel keeps its own spelling.
 */
namespace Skelmoor.Debugging;

/// <summary>A page of the developer menu.</summary>
sealed class DeveloperPage(string panel) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
        DebugMenu.PanelNames.Select(static name => new NamedPage("developer:" + name.ToLowerInvariant(), () => new DeveloperPage(name)));

    protected override void Open() => Menus.Present<DebugMenu>(menu => menu.Open(panel));
}
