namespace Skelmoor.Tests;

/// <summary>Plays through the maps of all sets by always opening the tile that the map marks as next.</summary>
public sealed class NextTileTests : EngineTest
{
    public NextTileTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    [Fact]
    public void The_marker_of_the_next_tile_leads_to_every_mission()
    {
        var missions = MissionsStorage.Instance;

        // mission 808, the last boss, needs stars, which every player has by then
        FeaturesLocker.Instance.ClaimFeature("Feature.Mission_808");

        foreach (int set in SetManager.AllVisibleSetsIds)
        {
            var grid = TilesStorage.Instance[set];
            grid.ReplayTappedTiles();

            while (grid.FindNextTile() is { } cell)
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
