using System.Globalization;

namespace Skelmoor;

/// <summary>Tiles that can't be opened individually. They all open once everything around them is open.</summary>
/// <param name="Neighbours">what must be open first</param>
public sealed record PermanentlyBlockedCellGroup(IReadOnlyList<Coord> Coords, IReadOnlyList<Coord> Neighbours);

/// <summary>
/// The positions of a set's tiles and missions. They are drawn in content/sets, and the baker writes them as three texts.
/// </summary>
/// <param name="Tiles">each with the number of its picture</param>
/// <param name="Missions">by their ids</param>
public sealed record SetLayout(
    Coord StartingTile,
    IReadOnlyList<(Coord Coord, int TileId)> Tiles,
    SortedDictionary<int, Coord> Missions,
    IReadOnlyList<PermanentlyBlockedCellGroup> BlockedGroups)
{
    public static SetLayout Load(int set) => Read(ReadText(set, "map"), ReadText(set, "missions"), ReadText(set, "blocked_groups"));

    static string ReadText(int set, string name) => Assets.ReadAllText($"sets/{set}/{name}.txt");

    /// <param name="map">the starting tile, then x, y and picture of each tile</param>
    /// <param name="missions">id, x and y of each mission</param>
    /// <param name="blockedGroups">for each group a line of its tiles and one of its neighbours, all as x and y</param>
    /// <exception cref="FormatException">the text isn't a valid layout</exception>
    public static SetLayout Read(string map, string missions, string blockedGroups = "")
    {
        int[] tiles = ParseInts(map);
        if (tiles.Length < 2)
            throw new FormatException("The map must begin with the position of its starting tile");

        var start = new Coord(tiles[0], tiles[1]);
        var cells = SplitIntoGroups(tiles[2..], 3).Select(tile => (new Coord(tile[0], tile[1]), tile[2]));
        var missionCoords = SplitIntoGroups(ParseInts(missions), 3).ToDictionary(it => it[0], it => new Coord(it[1], it[2]));
        return new SetLayout(start, [.. cells], new(missionCoords), [.. ReadBlockedGroups(blockedGroups)]);
    }

    /// <summary>
    /// Reads the groups, two lines each, up to an empty line. Groups without neighbours are skipped, because nothing could open them.
    /// </summary>
    static IEnumerable<PermanentlyBlockedCellGroup> ReadBlockedGroups(string text) => text.Split('\n').Chunk(2)
        .TakeWhile(pair => !string.IsNullOrWhiteSpace(pair[0]))
        .Where(pair => pair.Length == 2 && !string.IsNullOrWhiteSpace(pair[1]))
        .Select(pair => new PermanentlyBlockedCellGroup(ParseCoords(pair[0]), ParseCoords(pair[1])));

    static Coord[] ParseCoords(string line) => [.. SplitIntoGroups(ParseInts(line), 2).Select(it => new Coord(it[0], it[1]))];

    static IEnumerable<int[]> SplitIntoGroups(int[] numbers, int size) => numbers.Length % size == 0
        ? numbers.Chunk(size)
        : throw new FormatException($"{numbers.Length} numbers aren't a multiple of {size}");

    static int[] ParseInts(string text) => [.. text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
        .Select(word => int.Parse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture))];
}
