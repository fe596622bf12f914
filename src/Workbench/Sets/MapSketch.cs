using System.Text;

namespace Skelmoor.Workbench;

/// <summary>
/// A map at random: a road that leads up the screen from mission to mission, paths to the side missions, and ground along them until there
/// is enough of it.
/// </summary>
sealed class MapSketch
{
    const int TileCount = 72;

    /// <summary>How far the road strays from the middle of the screen, in half tiles.</summary>
    const int Breadth = 4;

    static readonly Coord upRight = new(1, 0), upLeft = new(0, 1);

    /// <summary>What lies on the maps, from the first to the last.</summary>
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
            var places = missions.ToDictionary(static it => it.Value, static it => it.Key);
            return new SetLayout(road[0], [.. tiles.Select(static coord => (coord, 1))], new(places), []);
        }
    }

    public MapSketch(int set, Random random)
    {
        this.set = set;
        this.random = random;
        var main = SetCheck.MainMissionsOf(set);
        LayRoad(main);
        int[] side = [.. SetCheck.MissionsOf(set).Except(main)];
        IsGood = side.Index().All(it => LayPath(it.Item, road.Count * (it.Index + 1) / side.Length - 5));
        while (IsGood && tiles.Count < TileCount)
            AddGround();
        IsGood &= PlacesForPrizes.Count >= 2 * prizes.Length;
    }

    void LayRoad(IReadOnlyList<int> main)
    {
        var at = new Coord(0, 0);
        Add(at);
        foreach (int mission in main)
        {
            missions[at] = mission;
            for (int steps = mission == main[^1] ? 0 : random.Next(3, 5); steps > 0; steps--)
            {
                at += NextStep(at);
                Add(at);
            }
        }

        void Add(Coord coord)
        {
            road.Add(coord);
            tiles.Add(coord);
        }
    }

    /// <summary>Leads mostly straight on, and never too far from the middle.</summary>
    Coord NextStep(Coord at)
    {
        int side = at.X - at.Y;
        if (Math.Abs(side) >= Breadth)
            return side > 0 ? upLeft : upRight;
        if (road.Count > 1 && random.Next(100) < 60)
            return at - road[^2];
        return random.Next(2) == 0 ? upRight : upLeft;
    }

    /// <summary>Lays a path from the road to a side mission. Returns false if that would stand too near to another.</summary>
    bool LayPath(int mission, int from)
    {
        var at = road[from];
        int way = at.X > at.Y ? -1 : 1;
        for (int i = 0; i < 4; i++)
        {
            at += i % 2 == 0 ? new Coord(way, 0) : new Coord(0, -way);
            tiles.Add(at);
        }
        bool isFree = missions.Keys.All(other => Distance(other, at) > 2);
        missions[at] = mission;
        return isFree;
    }

    /// <summary>Adds a tile beside others. It is drawn from all free sides, so a gap is filled sooner than an edge grows.</summary>
    void AddGround()
    {
        var places = tiles.SelectMany(Beside).Where(coord => !tiles.Contains(coord) && coord.X + coord.Y >= -1).ToList();
        tiles.Add(places[random.Next(places.Count)]);
    }

    static IEnumerable<Coord> Beside(Coord at) =>
        TileUtils.NeighbourOffsetsClockwise.Select(offset => at + offset).Where(coord => TileUtils.AreSideNeighbours(coord, at));

    static int Distance(Coord a, Coord b) => Math.Max(Math.Abs(a.X - b.X), Math.Abs(a.Y - b.Y));

    /// <summary>Draws the map as the baker reads it.</summary>
    public string Draw()
    {
        var found = PlacePrizes();
        int left = tiles.Min(static it => it.X), right = tiles.Max(static it => it.X);
        var text = new StringBuilder($"""
            # The map of set {set}. On the screen it stands on its corner: what is right here is up right there, and up is up left.
            # A number is a mission, a letter the picture of a tile, a digit behind it a prize. "./workbench check" finds who gets lost.

            """);
        AddLine("y/x", x => $"{x}");
        for (int y = tiles.Max(static it => it.Y); y >= tiles.Min(static it => it.Y); y--)
            AddLine($"{y}", x => Word(new Coord(x, y), found));
        text.Append('\n');
        foreach (var (i, prize) in prizes.Index())
            text.Append($"prize {i + 1} {prize}\n");
        return text.ToString();

        void AddLine(string start, Func<int, string> word)
        {
            var words = Enumerable.Range(left, right - left + 1).Select(word).Prepend(start);
            text.Append(string.Concat(words.Select(static it => it.PadRight(5))).TrimEnd()).Append('\n');
        }
    }

    string Word(Coord coord, List<Coord> found)
    {
        if (missions.TryGetValue(coord, out int mission))
            return $"{mission}";
        if (!tiles.Contains(coord))
            return ".";
        int prize = found.IndexOf(coord) + 1;
        // land only: road and water are laid by hand
        char picture = "aaaabbbbeen"[random.Next(11)];
        return prize == 0 ? $"{picture}" : $"{picture}{prize}";
    }

    /// <summary>Chooses a place for each prize: one in each stretch of the way, in a corner that isn't passed by chance.</summary>
    List<Coord> PlacePrizes()
    {
        var places = PlacesForPrizes;
        return [.. prizes.Select((_, i) => places[(places.Count * i / prizes.Length)..(places.Count * (i + 1) / prizes.Length)]
            .MinBy(coord => Beside(coord).Count(tiles.Contains)))];
    }

    /// <summary>Places for prizes from the first mission to the last.</summary>
    List<Coord> PlacesForPrizes =>
        [.. tiles.Where(coord => missions.Keys.All(mission => Distance(mission, coord) > 1)).OrderBy(static it => it.X + it.Y)];
}
