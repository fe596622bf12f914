namespace Skelmoor;

public sealed partial class CellCollection
{
    /// <summary>
    /// Where the player drives on: the next mission of the road, or as long as fog hides that, the tile for sale that brings him nearest to
    /// it. None if there is no next one.
    /// </summary>
    public Cell? FindWayOn() =>
        FindNextMission() is not { } next ? null : GetCellByMission(next.Id) is { IsClickableMission: true } cell ? cell
            : FindNearestForSale(CellOfMission(next.Id));

    /// <returns>none if all are won, or wait for more stars</returns>
    public MissionInfo? FindNextMission()
    {
        var missions = MissionsStorage.Instance;
        return layout.Missions.Keys.Select(id => missions.Missions[id])
            .Where(it => !missions.IsMissionCompleted(it.Id) && !MissionsStorage.IsMissionLocked(it))
            // the last boss stands at the end of his road, but doesn't have its highest number
            .OrderBy(static it => it.IsAdditional).ThenBy(static it => it.IsCephalopodaMission).ThenBy(static it => it.Id)
            .FirstOrDefault();
    }

    /// <summary>Finds the nearest tile for sale, going from edge to edge as the fog lifts.</summary>
    Cell? FindNearestForSale(Cell goal)
    {
        var seen = new HashSet<Coord> { goal.Coord };
        var ahead = new Queue<Cell>([goal]);
        while (ahead.TryDequeue(out var cell))
        {
            if (cell.CanBeOpenedForFuel)
                return cell;
            foreach (var next in NeighboursOf(cell).Where(it => TileUtils.AreSideNeighbours(it.Coord, cell.Coord)
                && !it.IsPermanentlyBlocked))
            {
                if (seen.Add(next.Coord))
                    ahead.Enqueue(next);
            }
        }
        return null;
    }
}
