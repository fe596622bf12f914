namespace Skelmoor.Tests;

/// <summary>The game's own sets, and a player who only ever follows the mark.</summary>
public sealed class WayOnTests : EngineTest
{
    public WayOnTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    [Fact]
    public void The_mark_of_the_next_tile_leads_to_every_mission()
    {
        var missions = MissionsStorage.Instance;
        // Whoever comes to the last road has the stars for its boss. He stands at its end, behind two missions of higher numbers.
        FeaturesLocker.Instance.ClaimFeature("Feature.Mission_808");
        foreach (int set in SetManager.AllVisibleSetsIds)
        {
            var grid = TilesStorage.Instance[set];
            grid.ReplayTappedTiles();
            while (grid.FindWayOn() is { } cell)
            {
                Assert.True(cell.IsClickableMission || cell.CanBeOpenedForFuel);
                if (cell.IsMission)
                    missions[cell.MissionId.Value].AddWin(3);
                grid.MakeCellCompleted(new CellCollection.TappedTileInfo(cell.MissionId, cell.IsMission ? default : cell.Coord));
            }
            Assert.DoesNotContain(TilesStorage.Instance.GetMissions(set),
                id => !missions.IsMissionCompleted(id) && !MissionsStorage.IsMissionLocked(missions.Missions[id]));
        }
    }
}
