using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Which tiles of a small map are visible and open after each step of the player.</summary>
public sealed class FogTests : EngineTest
{
    /// <summary>
    /// The starting tile, and then x, y and picture of each tile from the top row, y = 3, to y = 0. Mission 7 is at the start, and mission
    /// 9 at (4, 1).
    /// </summary>
    const string Map =
        "0 0  0 3 1 1 3 1 2 3 1 3 3 1  0 2 1 1 2 1 2 2 1 3 2 1 4 2 1  0 1 1 1 1 1 2 1 1 3 1 1 4 1 1  0 0 1 1 0 1 2 0 1 3 0 1 4 0 1";

    /// <summary>The number and the tile of each mission.</summary>
    const string Missions = "7 0 0 9 4 1";

    /// <param name="blockedGroups">for each closed group a line with its tiles, and one with those beside it</param>
    static CellCollection Grid(string blockedGroups = "") => new(setId: 1, SetLayout.Read(Map, Missions, blockedGroups));

    /// <summary>
    /// Returns the tiles as a text, row by row: "." is invisible, "#" only a dark shape, "o" can be opened, "x" is blocked by a mission or
    /// a group, "G" is open.
    /// </summary>
    static string Describe(CellCollection grid)
    {
        return string.Join('/', Enumerable.Range(0, 4).Reverse().Select(DescribeRow));

        string DescribeRow(int y) => string.Concat(Enumerable.Range(0, 5).Select(x => Describe(grid.GetCell(new Coord(x, y)))));
    }

    static char Describe(Cell? cell) => cell?.CellColor switch
    {
        null => ' ',
        Cell.Color.None => '.',
        Cell.Color.Black => '#',
        Cell.Color.PreGreen => cell.CellStatus == Cell.Status.Blocked || cell.IsPermanentlyBlocked ? 'x' : 'o',
        _ => 'G',
    };

    /// <summary>Opens tiles, given as "x,y", and wins missions, given by their number. Returns the visible tiles.</summary>
    static string Open(CellCollection grid, params ReadOnlySpan<string> steps)
    {
        foreach (string step in steps)
        {
            if (step.Split(',') is [var x, var y])
                grid.AddTappedTileByCoord(new Coord(int.Parse(x), int.Parse(y)));
            else
                grid.AddTappedTileByMissionId(int.Parse(step));
        }

        grid.ReplayTappedTiles();
        return Describe(grid);
    }

    [Fact]
    public void The_fog_lifts_from_tile_to_tile_and_stops_at_missions()
    {
        var grid = Grid();
        Assert.Equal(".... /###../xx#../ox#..", Open(grid));
        Assert.Equal("###. /oo##./GGo#./GGo#.", Open(grid, "7"));
        Assert.Equal([7], grid.FindClickableMissionIds());
        Assert.Equal("#### /ooo##/GGGo#/GGo##", Open(grid, "2,1"));
        // mission 9 is found with all tiles that it closes, including one that could be opened before
        Assert.Equal("#### /oooxx/GGGGo/GGoxx", Open(grid, "3,1"));
        Assert.Equal([7, 9], grid.FindClickableMissionIds());
        Assert.Equal("###o /oooGG/GGGGG/GGoGG", Open(grid, "9"));
    }

    [Fact]
    public void Opened_land_stays_open_after_a_restart()
    {
        var grid = Grid();
        grid.ReplayTappedTiles();
        grid.MakeCellCompleted(new CellCollection.TappedTileInfo(MissionId: 7, TileCoord: default));
        grid.MakeCellCompleted(new CellCollection.TappedTileInfo(MissionId: null, new Coord(2, 1)));

        var saver = new SaveGameJsonSaver();
        grid.OnSave(saver);
        var loadedGrid = Grid();
        loadedGrid.OnLoad(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
        Assert.Equal("#### /ooo##/GGGo#/GGo##", Open(loadedGrid));
    }

    [Fact]
    public void A_closed_group_opens_when_everything_beside_it_is_open()
    {
        // no tile is beside the first group, so it is ignored
        const string Group = "4 0\n\n2 0 3 0\n2 1 3 1\n";
        Assert.Equal("#### /ooo##/GGGo#/GGx##", Open(Grid(Group), "7", "2,1"));
        Assert.Equal("#### /oooxx/GGGGo/GGGGx", Open(Grid(Group), "7", "2,1", "3,1"));
    }

    [Fact]
    public void A_tile_of_a_closed_group_gives_XP_when_it_opens_and_not_again_with_the_mission_beside_it()
    {
        var grid = Grid("3 0\n2 0 3 1\n");
        Open(grid, "7", "2,1", "3,1");
        Assert.Equal("(2, 0) (3, 0)", OpenAndGetTilesWithXP(new Coord(2, 0)));
        Assert.Equal("(3, 2) (4, 0) (4, 2)", OpenAndGetTilesWithXP(null));

        string OpenAndGetTilesWithXP(Coord? tile)
        {
            if (tile is { } coord)
                grid.AddTappedTileByCoord(coord);
            else
                grid.AddTappedTileByMissionId(9);

            var opening = TileOpening.Simulate(grid, set: 1);
            string tilesWithXP = string.Join(' ',
                opening.Changed.Prepend(opening.Opened).Where(it => it.GivesExp).Select(it => $"{it.Cell.Coord}").Order());
            grid.ReplayTappedTiles();

            return tilesWithXP;
        }
    }

    /// <summary>The final state is the same as after a restart of the game.</summary>
    [Fact]
    public void Tiles_change_one_after_the_other_from_neighbour_to_neighbour()
    {
        var grid = Grid();
        Open(grid, "7", "2,1");
        grid.AddTappedTileByCoord(new Coord(3, 1));

        var opening = TileOpening.Simulate(grid, set: 1);
        Assert.Equal("#### /ooo##/GGGo#/GGo##", Describe(grid));
        Assert.Equal(["(3, 2) 0", "(4, 2) 1", "(4, 1) 2", "(4, 0) 3", "(3, 0) 4"],
            opening.Changed.Select(it => $"{it.Cell.Coord} {it.Order}"));

        foreach (var it in opening.Changed.Prepend(opening.Opened))
            it.Cell.Animate(it.FutureCell, grid, jump: true);

        string shown = Describe(grid);
        Assert.Equal(Open(grid), shown);
    }
}
