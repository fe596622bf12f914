namespace Skelmoor.Workbench;

/// <summary>Plays through a set's map by random taps, and looks for places where a player would get lost.</summary>
/// <param name="missions">the main missions, in their intended order</param>
sealed class SetTrial(SetLayout layout, IReadOnlyList<int> missions)
{
    /// <summary>How many earlier missions may be unfinished when a later one opens.</summary>
    const int MaxSkipped = 3;

    /// <summary>Any set: its number only matters for saved tiles and for XP.</summary>
    const int SetId = 1;

    /// <summary>Plays the map in many random orders. Returns what went wrong in one of them; null if nothing did.</summary>
    public string? FindFault(int orderCount) =>
        Enumerable.Range(0, orderCount).AsParallel().Select(seed => Play(new Random(seed))).FirstOrDefault(fault => fault != null);

    string? Play(Random random)
    {
        var grid = new CellCollection(SetId, layout);
        // no tile has been tapped yet: this closes the blocked groups and reveals the first tile
        grid.ReplayTappedTiles();

        // the last mission may require more stars, so the rest must open without it
        return OpenAll(grid, random, cell => cell.MissionId != missions[^1])
            ?? FindUnreachable(grid)
            ?? OpenAll(grid, random, _ => true)
            ?? FindUnreachable(grid);
    }

    /// <summary>Opens tiles in a random order until none of these is left. Returns what went wrong; null if nothing did.</summary>
    string? OpenAll(CellCollection grid, Random random, Func<Cell, bool> isIncluded)
    {
        while (true)
        {
            if (FindTooEarly(grid) is { } earlyFault)
                return earlyFault;

            var open = grid.MainTiles.Where(cell => CanBeOpened(cell) && isIncluded(cell)).ToList();
            if (open.Count == 0)
                return null;
            if (Open(open[random.Next(open.Count)], grid) is { } fault)
                return fault;
        }
    }

    static bool CanBeOpened(Cell cell)
    {
        bool isOpenMission = cell.IsClickableMission && !cell.IsCompleted;
        return isOpenMission || cell.CanBeOpenedForFuel;
    }

    static bool IsOpened(Cell cell) => cell.CellColor == Cell.Color.Green;

    static string? Open(Cell cell, CellCollection grid)
    {
        if (cell.IsMission)
            grid.AddTappedTileByMissionId(cell.MissionId.Value);
        else
            grid.AddTappedTileByCoord(cell.Coord);

        try
        {
            TileOpening.Simulate(grid, SetId);
        }
        catch (InvalidOperationException)
        {
            return $"when {cell.Coord} opens, a tile changes that isn't connected to it by other changed tiles";
        }

        grid.CompleteLastTile();
        return null;
    }

    /// <summary>Finds a mission that opens while too many earlier ones are unfinished.</summary>
    string? FindTooEarly(CellCollection grid)
    {
        int unfinishedCount = 0;
        foreach (int mission in missions)
        {
            var cell = grid.RequireMissionCell(mission);
            if (unfinishedCount > MaxSkipped && cell.IsClickableMission)
                return $"mission {mission} opens while {unfinishedCount} earlier ones are unfinished";

            if (!cell.IsCompleted)
                unfinishedCount++;
        }

        return null;
    }

    /// <summary>Finds a tile that stays closed. The last mission keeps those next to it closed until it is won.</summary>
    string? FindUnreachable(CellCollection grid)
    {
        var last = grid.RequireMissionCell(missions[^1]);
        if (!last.IsClickableMission)
            return $"mission {missions[^1]} can't be reached";

        var unreachableTile = grid.MainTiles.FirstOrDefault(cell => !IsOpened(cell) && !IsBlockedByLast(cell));
        if (unreachableTile == null)
            return null;

        string what = unreachableTile.IsMission ? $"mission {unreachableTile.MissionId}" : $"the tile {unreachableTile.Coord}";
        return $"{what} can't be reached";

        bool IsBlockedByLast(Cell cell) =>
            !last.IsCompleted && (cell == last || TileUtils.AreNeighbours(cell.Coord, last.Coord));
    }
}
