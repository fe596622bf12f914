/*
 * Writes a text map into a temporary folder and checks what MapFile and ConfigFolder make of it.
 * One test follows a valid map to the game's strings and prize rows, the other expects a certain
 * fault for each broken map. Write passes the shared faults field to its sources, so both tests
 * find the reports there.
 */
using System.Text;
using Skelmoor.Bake;

namespace Skelmoor.Tests;

/// <summary>How the files with the maps are read.</summary>
public sealed class MapFileTests : EngineTest
{
    readonly string folder = Directory.CreateTempSubdirectory("sets").FullName;
    readonly Faults faults = new();

    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    /// <summary>
    /// The number in the file name ends up in the prize rows, as "set": 4.
    /// </summary>
    Sources Write(string map)
    {
        Directory.CreateDirectory(Path.Combine(folder, MapFile.Folder));
        File.WriteAllText(Path.Combine(folder, MapFile.Folder, "4.txt"), map);
        return new Sources(folder, faults);
    }

    [Fact]
    public void A_map_file_is_converted_to_the_games_texts_and_prize_rows()
    {
        var sources = Write("""
            # a comment
            y/x  -1  0    1
            1    .   402l b1
            0    f   401  a

            prize 1 Coins 5;stamina 2
            closed 1 1 1 0
            """);
        // Columns are x, rows are y, and "." is no tile: 402l lies at 0 1, and its letter gives
        // the picture 12, as b gives 2.
        var mapFile = Assert.Single(MapFile.ReadAll(sources));
        // the starting tile, then x, y and picture of each tile; mission tiles have the picture 7, or that of their letter
        Assert.Equal("0 0 0 1 12 1 1 2 -1 0 6 0 0 7 1 0 1", mapFile.Map);
        Assert.Equal("401 0 0 402 0 1", mapFile.Missions);
        // Only the first pair comes from the closed line; the second is the tiles of 402 and 401.
        Assert.Equal("1 1 1 0\n0 1 0 0\n", mapFile.BlockedGroups);
        Assert.Contains("""
            "tileReward_0": { "set": 4, "position": "1; 1", "reward": "Coins 5;stamina 2" }
            """, Encoding.UTF8.GetString(new ConfigFolder(sources).ToJson()));
        Assert.True(faults.IsEmpty);
    }

    /// <summary>
    /// Such small maps can have more faults than the expected one, so the test only looks for that.
    /// </summary>
    [Theory]
    [InlineData("y/x 0 1\n0 1 2 3", "line 2: invalid line")]
    [InlineData("y/x 0 1\n0 1 z", "line 2: \"z\" is not a valid tile, or a duplicate")]
    [InlineData("y/x 0 1\n0 1x a", "line 2: \"1x\" is not a valid tile, or a duplicate")]
    [InlineData("y/x 0 1\n0 1 1", "line 2: \"1\" is not a valid tile, or a duplicate")]
    [InlineData("y/x 0 1\n0 1 a\nclosed 1 0 9 0", "line 3: there is no tile at 9 0")]
    [InlineData("", "line 1: this map has no mission")]
    [InlineData("0 1", "line 1: invalid line")]
    [InlineData("y/x 0 1\n0 1 a2", "prize 2 has no content")]
    public void A_fault_in_a_map_file_is_reported(string map, string fault)
    {
        _ = new ConfigFolder(Write(map));
        Assert.Contains(("sets/4.txt", fault), faults.Sorted);
    }
}
