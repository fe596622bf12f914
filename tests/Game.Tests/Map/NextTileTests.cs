namespace Skelmoor.Tests;

/// <summary>Plays through the maps of all sets by always opening the tile that the map marks as next.</summary>
public sealed class NextTileTests : EngineTest
{
    public NextTileTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    /// <summary>With one star in each mission, the player has too few for the last boss in mission 808.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(1, 808)]
    public void The_marker_of_the_next_tile_leads_to_every_mission_that_is_not_locked(int stars, params int[] lockedMissions)
    {
        var missions = MissionsStorage.Instance;
        foreach (int set in SetManager.AllVisibleSetsIds)
        {
            var grid = TilesStorage.Instance[set];
            grid.ReplayTappedTiles();

            while (grid.FindNextTile() is { } cell)
            {
                Assert.True(cell.IsClickableMission || cell.CanBeOpenedForFuel);
                if (cell.IsMission)
                {
                    missions[cell.MissionId.Value].AddWin(stars);
                    StarsManager.Instance.CalcStars(cheatStarsAdded: true, raiseEvent: true);
                }

                grid.MakeCellCompleted(new CellCollection.TappedTileInfo(cell.MissionId, cell.IsMission ? default : cell.Coord));
            }
        }

        var allMissions = SetManager.AllVisibleSetsIds.SelectMany(TilesStorage.Instance.GetMissions);
        Assert.Equal(lockedMissions, allMissions.Where(id => !missions.IsMissionCompleted(id)));
    }
}
