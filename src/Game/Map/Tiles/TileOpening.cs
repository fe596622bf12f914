namespace Skelmoor;

/// <summary>
/// Simulates how the map changes when the tile that was last won or bought opens: which tiles change, their new state, and the order in
/// which a wave reaches them, clockwise around the opened one.
/// </summary>
public sealed class TileOpening
{
    const int NotReached = int.MaxValue;

    public sealed class AnimatedCell(Cell cell, Cell future)
    {
        public Cell Cell { get; } = cell;
        public Cell FutureCell { get; } = future;

        /// <summary>The step at which the wave reaches the tile.</summary>
        public int Order { get; internal set; } = NotReached;

        /// <summary>Whether this is a plain tile that opens now.</summary>
        public bool GivesExp { get; } = !future.IsMission && future.CellColor == Cell.Color.Green && cell.CellColor != Cell.Color.Green;
    }

    /// <summary>The set determines the XP for a tile.</summary>
    readonly int set;

    /// <summary>The opened tile itself, which goes first.</summary>
    public AnimatedCell Opened { get; }

    /// <summary>All other changed tiles, in the wave's order.</summary>
    public IReadOnlyList<AnimatedCell> Changed { get; }

    /// <summary>XP for each plain tile that opens.</summary>
    public int ExpForTile => SetManager.Instance.GetExpForOpenedTile(set);

    TileOpening(CellCollection grid, int set)
    {
        this.set = set;

        var future = grid.Clone();
        future.CompleteLastTile();
        Opened = Pair(grid.LastTappedTile);
        var others = grid.MainTiles.Where(cell => cell != Opened.Cell).Select(cell => Pair(cell.Coord));
        var changed = others.Where(IsChanged).ToList();
        AssignOrder(GetClockwiseNeighbours(Opened.Cell.Coord, changed), changed);
        Changed = [.. changed.OrderBy(it => it.Order)];

        AnimatedCell Pair(Coord coord) => new(grid.GetCell(coord)!, future.GetCell(coord)!);
    }

    /// <summary>Simulates the opening of the tile that was last won or bought. The map itself stays as it is.</summary>
    /// <exception cref="InvalidOperationException">the map is invalid, because a tile changes that the wave can't reach</exception>
    public static TileOpening Simulate(CellCollection grid, int set) => new(grid, set);

    /// <summary>Simulates the opening of the tile that was last won or bought on the active map.</summary>
    public static TileOpening ForLastTile() => Simulate(TilesStorage.Instance.CellCollection, SetManager.Instance.ActiveSet);

    /// <summary>Takes the fuel and records the tile as opened. Returns false if it can't be opened, or if fuel is missing.</summary>
    public static bool TryOpenForFuel(Cell cell)
    {
        int price = WebConfigParams.Instance.StaminaSpendTile;
        if (!cell.CanBeOpenedForFuel || StaminaManager.Instance.Stamina < price)
            return false;

        StaminaManager.Instance.Remove(price);
        TilesStorage.Instance.CellCollection.AddTappedTileByCoord(cell.Coord);
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStaminaTile, param: 1);
        return true;
    }

    /// <summary>XP for all plain tiles that open.</summary>
    public int TotalExp => ExpForTile * Changed.Prepend(Opened).Count(it => it.GivesExp);

    /// <summary>Gives the XP at once. The flights from the tiles are only visual.</summary>
    public void GiveExpFromOpenedTiles() => RankStorage.Instance.AddXPToStash(TotalExp);

    static bool IsChanged(AnimatedCell it) =>
        it.Cell.CellColor != it.FutureCell.CellColor || it.Cell.IsPermanentlyBlocked != it.FutureCell.IsPermanentlyBlocked
        || !it.Cell.BlockedBy.SequenceEqual(it.FutureCell.BlockedBy);

    /// <summary>Returns the changed neighbours clockwise, starting after an unchanged one, or anywhere if all have changed.</summary>
    static List<AnimatedCell> GetClockwiseNeighbours(Coord center, List<AnimatedCell> changed)
    {
        var neighbours = changed.Where(it => TileUtils.AreNeighbours(it.Cell.Coord, center)).ToDictionary(it => it.Cell.Coord - center);
        if (neighbours.Count == 0)
            return changed.Count == 0 ? [] : throw new InvalidOperationException("firstAnimatedNeighbourIndex == -1");

        Coord offset;
        if (neighbours.Count == TileUtils.NeighbourOffsetsClockwise.Count)
            offset = TileUtils.NeighbourOffsetsClockwise.GetRandomElement();
        else
            offset = neighbours.Keys.First(FollowsUnchanged);

        var clockwise = new List<AnimatedCell>();
        foreach (var _ in TileUtils.NeighbourOffsetsClockwise)
        {
            if (neighbours.TryGetValue(offset, out var neighbour))
                clockwise.Add(neighbour);

            offset = TileUtils.GetNextClockwiseOffset(offset);
        }

        return clockwise;

        bool FollowsUnchanged(Coord it) => !neighbours.ContainsKey(TileUtils.GetNextCounterclockwiseOffset(it));
    }

    /// <summary>Sets each tile's order: the wave takes one step across an edge, and two across a corner.</summary>
    static void AssignOrder(List<AnimatedCell> first, List<AnimatedCell> changed)
    {
        for (int i = 0; i < first.Count; i++)
            first[i].Order = i;

        var queue = new Queue<AnimatedCell>(first);
        while (queue.TryDequeue(out var from))
        {
            foreach (var to in changed.Where(it => TileUtils.AreNeighbours(it.Cell.Coord, from.Cell.Coord)))
            {
                int steps = TileUtils.AreSideNeighbours(to.Cell.Coord, from.Cell.Coord) ? 1 : 2;
                int order = from.Order + steps;
                if (order >= to.Order)
                    continue;

                to.Order = order;
                queue.Enqueue(to);
            }
        }

        if (changed.Exists(it => it.Order == NotReached))
            throw new InvalidOperationException("not all orders assigned");
    }
}
