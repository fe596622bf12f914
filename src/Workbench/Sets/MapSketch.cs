using System.Text;

namespace Skelmoor.Workbench;

/// <summary>A random map: a road from one main mission to the next, paths to the side missions, and ground around them.</summary>
sealed class MapSketch
{
    const int TileCount = 72;

    /// <summary>How far the road may be from the middle of the screen, in half tiles.</summary>
    const int MaxSideOffset = 4;

    static readonly Coord upRight = new(1, 0), upLeft = new(0, 1);

    /// <summary>The prizes on each map, in the order in which the player finds them.</summary>
    static readonly string[] prizes = ["RandomItems 1", "stamina 20", "RandomItems 2", "shop_box1 1", "RandomItems 3"];

    readonly int set;
    readonly Random random;
    readonly Dictionary<Coord, int> missions = [];
    readonly HashSet<Coord> tiles = [];

    /// <summary>The tiles of the road, from the first mission to the last.</summary>
    readonly List<Coord> road = [];

    /// <summary>Whether there was room for everything.</summary>
    public bool IsGood { get; }

    public SetLayout Layout
    {
        get
        {
            var coordsByMission = missions.ToDictionary(it => it.Value, it => it.Key);
            return new SetLayout(road[0], [.. tiles.Select(coord => (coord, 1))], new(coordsByMission), []);
        }
    }

    public MapSketch(int set, Random random)
    {
        this.set = set;
        this.random = random;

        var main = SetCheck.GetMainMissions(set);
        LayRoad(main);
        IsGood = LayPaths([.. SetCheck.GetMissions(set).Except(main)]);
        while (IsGood && tiles.Count < TileCount)
            AddGround();

        // enough for a choice of tiles for each prize
        IsGood &= PrizeCandidates.Count >= 2 * prizes.Length;
    }

    void LayRoad(IReadOnlyList<int> main)
    {
        var end = new Coord(0, 0);
        Add(end);

        foreach (int mission in main)
        {
            missions[end] = mission;
            if (mission == main[^1])
                break;

            for (int steps = random.Next(3, 5); steps > 0; steps--)
            {
                end += GetNextStep(end);
                Add(end);
            }
        }

        void Add(Coord coord)
        {
            road.Add(coord);
            tiles.Add(coord);
        }
    }

    /// <summary>Returns the next step of the road: mostly straight on, and never too far from the middle.</summary>
    Coord GetNextStep(Coord coord)
    {
        int sideOffset = coord.X - coord.Y;
        if (Math.Abs(sideOffset) >= MaxSideOffset)
            return sideOffset > 0 ? upLeft : upRight;

        if (road.Count > 1 && random.Next(100) < 60)
        {
            var lastStep = coord - road[^2];
            return lastStep;
        }

        return random.Next(2) == 0 ? upRight : upLeft;
    }

    /// <summary>Adds side paths at even distances along the road. Returns false if two missions are too close.</summary>
    bool LayPaths(int[] sideMissions)
    {
        for (int i = 0; i < sideMissions.Length; i++)
        {
            // a little before the end of each section, since the road ends with the last one
            int from = road.Count * (i + 1) / sideMissions.Length - 5;
            if (!LayPath(sideMissions[i], from))
                return false;
        }

        return true;
    }

    /// <returns>false if the mission is too close to another</returns>
    bool LayPath(int mission, int from)
    {
        var coord = road[from];
        // to the side with more room
        int direction = coord.X > coord.Y ? -1 : 1;
        // four steps straight to the side of the screen, which is diagonal on the map
        for (int i = 0; i < 4; i++)
        {
            coord += i % 2 == 0 ? new Coord(direction, 0) : new Coord(0, -direction);
            tiles.Add(coord);
        }

        bool isFree = missions.Keys.All(other => GetDistance(other, coord) > 2);
        missions[coord] = mission;
        return isFree;
    }

    /// <summary>Adds a tile next to others, most likely in a gap.</summary>
    void AddGround()
    {
        // a place is listed once for each tile beside it, and none is below the first mission
        var places = tiles.SelectMany(GetAdjacent).Where(coord => !tiles.Contains(coord) && coord.X + coord.Y >= -1).ToList();
        tiles.Add(places[random.Next(places.Count)]);
    }

    static IEnumerable<Coord> GetAdjacent(Coord tile) =>
        TileUtils.NeighbourOffsetsClockwise.Select(offset => tile + offset).Where(coord => TileUtils.AreSideNeighbours(coord, tile));

    static int GetDistance(Coord a, Coord b) => Math.Max(Math.Abs(a.X - b.X), Math.Abs(a.Y - b.Y));

    /// <summary>Returns the map in the baker's format.</summary>
    public string Draw()
    {
        var prizeCoords = ChoosePrizeCoords();
        int left = tiles.Min(it => it.X), right = tiles.Max(it => it.X);
        var text = new StringBuilder($"""
            # The map of set {set}. The game rotates it: right is up and right on the screen, up is up and left.
            # A number is a mission, a letter the picture of its tile, a digit after a letter a prize: see README.md.

            """);

        AddLine("y/x", x => $"{x}");
        for (int y = tiles.Max(it => it.Y); y >= tiles.Min(it => it.Y); y--)
            AddLine($"{y}", x => GetSymbol(new Coord(x, y), prizeCoords));

        text.Append('\n');
        foreach (var (i, prize) in prizes.Index())
            text.Append($"prize {i + 1} {prize}\n");

        return text.ToString();

        void AddLine(string start, Func<int, string> word)
        {
            var words = Enumerable.Range(left, right - left + 1).Select(word).Prepend(start);
            string line = string.Concat(words.Select(it => it.PadRight(5)));
            text.Append(line.TrimEnd()).Append('\n');
        }
    }

    string GetSymbol(Coord coord, List<Coord> prizeCoords)
    {
        if (missions.TryGetValue(coord, out int mission))
            return $"{mission}";
        if (!tiles.Contains(coord))
            return ".";

        // road and water are drawn by hand
        const string pictures = "aaaabbbbeen";
        char picture = pictures[random.Next(pictures.Length)];
        int prize = prizeCoords.IndexOf(coord) + 1;
        return prize == 0 ? $"{picture}" : $"{picture}{prize}";
    }

    /// <summary>Picks a tile in each section of the road: the one with the fewest neighbours, which players won't open by chance.</summary>
    List<Coord> ChoosePrizeCoords()
    {
        var places = PrizeCandidates;
        var chosen = new List<Coord>();
        for (int i = 0; i < prizes.Length; i++)
        {
            int start = places.Count * i / prizes.Length;
            int end = places.Count * (i + 1) / prizes.Length;
            chosen.Add(places[start..end].MinBy(coord => GetAdjacent(coord).Count(tiles.Contains)));
        }

        return chosen;
    }

    /// <summary>The tiles that may have a prize, from the first mission to the last.</summary>
    List<Coord> PrizeCandidates =>
        [.. tiles.Where(coord => missions.Keys.All(mission => GetDistance(mission, coord) > 1)).OrderBy(it => it.X + it.Y)];
}
