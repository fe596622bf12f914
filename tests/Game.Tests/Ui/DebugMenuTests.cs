using Skelmoor.Debugging;

namespace Skelmoor.Tests;

public sealed class DebugMenuTests : OnMapTest
{
    /// <summary>They end the game or the scene, or leave the program.</summary>
    static readonly string[] drastic = ["Clear progress", "Exception", "Open date", "Open all units", "Open this set", "Pass tutorials", "Reload"];

    static DebugMenu Open(int tab)
    {
        var menu = Menus.CurrentMenu as DebugMenu ?? Menus.Present<DebugMenu>(null, MenuManager.PresentMenuOptions.HideAllMenus)!;
        menu.Tabs.Chosen = tab;
        return menu;
    }

    [Fact]
    public void The_store_build_has_no_way_to_it() => Assert.Equal(Game.IsAppStore, ProfileMenu.OpenDeveloperMenu == null);

    [Fact]
    public void Every_entry_can_be_pressed()
    {
        for (int tab = 0; tab < Open(0).Pages.Length; tab++)
        {
            foreach (var (_, press) in Open(tab).Rows.Entries.Where(static entry => !drastic.Any(entry.Name.StartsWith)).ToList())
            {
                press();
                Frames(2);
            }
        }
    }

    [Fact]
    public void The_shifted_clock_never_goes_back_and_is_not_for_players()
    {
        var clock = new TimeManagerDebug(static () => DateTime.UnixEpoch);
        var entries = Open(9).Rows.Entries;
        foreach (string name in (string[])["Shifted clock", "+ 1 day", "+ 1 day"])
            entries.Single(entry => entry.Name.StartsWith(name)).Press();
        Assert.Equal(DateTime.UnixEpoch.AddDays(2), clock.LocalDate);
        entries.Single(static entry => entry.Name == "- 1 day").Press();
        Assert.Equal(DateTime.UnixEpoch.AddDays(2), clock.LocalDate);
        Assert.Equal(Game.IsProduction, TimeManager.Instance == TimeManager.Ordinary);
    }

    [Fact]
    public void A_mission_of_a_far_county_starts_by_its_id()
    {
        DebugMenu.ChooseMission("505");
        Open(1).Rows.Entries.Single(static entry => entry.Name == "Start mission").Press();
        WholeGame.PlayUntil(static () => GameController.Instance.Exists());
        Assert.Equal(505, GameController.Settings.Mission!.Id);
    }
}
