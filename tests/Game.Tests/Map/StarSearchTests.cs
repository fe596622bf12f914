using Skelmoor.Debugging;

namespace Skelmoor.Tests;

public sealed class StarSearchTests : OnMapTest
{
    [Fact]
    public void The_button_of_a_locked_mission_leads_to_the_first_mission_with_stars_left()
    {
        foreach (var (id, stars) in new[] { (102, MissionsStorage.MaxStars), (103, 2), (104, 1) })
        {
            TilesStorage.Instance.CellCollection.OpenPathTo(id);
            MissionsStorage.Instance[id].AddWin(stars);
            TilesStorage.Instance.CellCollection.AddTappedTileByMissionId(id);
        }

        // mission 808 needs more stars than the player has
        MapController.Instance.ChangeSet(8);
        Seconds(1);
        Menus.Present<EnterTheBattleMenu>(menu => menu.Init(MissionsStorage.Instance.Missions[808], openInfo: false));
        Tap(WaitFor<EnterTheBattleMenu>(), "FIND STARS");
        Seconds(2);

        var window = WaitFor<EnterTheBattleMenu>();
        Assert.Equal(1, SetManager.Instance.ActiveSet);

        string name = LocalizationManager.Instance.Get("mission.id103").ToLocalUpper();
        Assert.Contains(window.Object.GetInChildren<TextV2>(), it => it.IsActiveInScene && it.Text == name);
    }
}
