using System.Globalization;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The maps of all sets, the rewards on their tiles, and which tiles the player has opened.</summary>
public sealed class TilesStorage() : CommonReader("tileReward_"), IPlayerProgress
{
    /// <summary>Means "no tile".</summary>
    public static readonly Coord InvalidCoord = new(-999, -999);

    /// <summary>A reward on a plain tile. Its text is parsed when the set is drawn.</summary>
    public sealed record TileRewardData(int Set, Coord Coord, string UnparsedQuestReward);

    readonly List<TileRewardData> tileRewards = [];
    readonly Func<int, SetLayout> loadLayout = SetLayout.Load;
    SortedDictionary<int, SetLayout>? layouts;
    SortedDictionary<int, CellCollection> cellCollections = [];

    public static TilesStorage Instance { get; internal set; } = new();

    /// <param name="loadLayout">in place of the game's own maps</param>
    internal TilesStorage(Func<int, SetLayout> loadLayout) : this() => this.loadLayout = loadLayout;

    /// <summary>The layout of each set, loaded once.</summary>
    SortedDictionary<int, SetLayout> Layouts => layouts ??= new(SetManager.AllVisibleSetsIds.ToDictionary(set => set, loadLayout));

    /// <summary>The active set's map.</summary>
    public CellCollection CellCollection => this[SetManager.Instance.ActiveSet];

    public CellCollection this[int set] => cellCollections[set];

    /// <summary>Returns the ids of a set's missions.</summary>
    public IEnumerable<int> GetMissions(int set) => Layouts[set].Missions.Keys;

    public IEnumerable<TileRewardData> GetRewardsForSet(int setId) => tileRewards.Where(reward => reward.Set == setId);

    /// <summary>Returns all missions that the player has discovered, in all available sets.</summary>
    public HashSet<int> FindClickableMissionIds() =>
        [.. SetManager.Instance.AvailableSets.SelectMany(set => this[set].FindClickableMissionIds())];

    /// <summary>Adds the active set's rewards to their tiles. Called after its missions were added.</summary>
    public void DrawRewards()
    {
        var grid = CellCollection;
        foreach (var reward in GetRewardsForSet(SetManager.Instance.ActiveSet))
        {
            var cell = grid.GetCell(reward.Coord) ?? throw new InvalidOperationException(
                $"Cell not found for set reward set: {reward.Set}; X: {reward.Coord.X}; Y: {reward.Coord.Y}");
            cell.SetReward(QuestReward.Parse(reward.UnparsedQuestReward), grid.IsRewardCollected(reward.Coord));
        }

        foreach (var cell in grid.MainTiles)
            cell.UpdateRewardIcon();
    }

    /// <summary>Returns the minimum and maximum x of the visible tiles' centres.</summary>
    public Vector2 GetMapHorizontalBorders() => GetBorders(position => position.X, centerOffset: 0);

    /// <summary>Returns the minimum and maximum y of the visible tiles' centres.</summary>
    public Vector2 GetMapVerticalBorders() => GetBorders(position => position.Y, centerOffset: TileUtils.TileHeight / 2);

    /// <param name="centerOffset">from a tile's position, which is its lowest corner, to its centre</param>
    Vector2 GetBorders(Func<Vector2, float> axis, float centerOffset)
    {
        var coordinates = CellCollection.MainTiles.Where(cell => cell.CellColor != Cell.Color.None)
            .Select(cell => axis(TileUtils.Map2RealCoords(cell.Coord)) + centerOffset).ToList();
        return new Vector2(coordinates.Min(), coordinates.Max());
    }

    /// <summary>Whether there is a tile that isn't a dark shape. Completely hidden tiles count as free, too.</summary>
    public bool IsFreeTile(Coord coord) => CellCollection.GetCell(coord) is { CellColor: not Cell.Color.Black };

    /// <summary>Picks a random free tile near a mission; <see cref="InvalidCoord"/> if there is none.</summary>
    public Coord CreateTileCoords(int missionId, int distance = 3)
    {
        var center = CellCollection.MissionCoords.GetValueOrDefault(missionId);
        var free = CellCollection.MainTiles.Select(cell => cell.Coord)
            .Where(coord => IsNear(coord - center) && IsFreeTile(coord)).ToList();
        return free.Count == 0 ? InvalidCoord : free.GetRandomElement();

        bool IsNear(Coord offset) => Math.Abs(offset.X) <= distance && Math.Abs(offset.Y) <= distance;
    }

    public override void ClearLoadedItems() => tileRewards.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (_, row) in GetValuesByIncrement(dict, startValue: 0))
        {
            int set = row.GetInt("set", min: 1, max: SetManager.MaxSetCount);
            var coord = row.GetParsed("position", ParsePosition, kind: "position \"x; y\"");
            tileRewards.Add(new TileRewardData(set, coord, row.GetString("reward", kind: TextKinds.Reward)));
        }

        return true;
    }

    static Coord ParsePosition(string text)
    {
        string[] numbers = text.Split("; ");
        if (numbers.Length != 2)
            throw new FormatException("expected two numbers");

        return new Coord(int.Parse(numbers[0], CultureInfo.InvariantCulture), int.Parse(numbers[1], CultureInfo.InvariantCulture));
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        foreach (var grid in cellCollections.Values)
            grid.OnSave(saverServer);
    }

    public void CleanupBeforeOnLoad() => cellCollections = [];

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var (set, layout) in Layouts)
        {
            var grid = new CellCollection(set, layout);
            grid.OnLoad(loaderServer);
            cellCollections[set] = grid;
        }
    }
}
