namespace Skelmoor;

public sealed partial class CellCollection
{
    /// <summary>
    /// Where the player drives on: the next mission of the road that he hasn't won, or as long as fog hides that, the tile for sale that
    /// brings him nearest to it. None if all are won, or wait for more stars.
    /// </summary>
    public Cell? FindWayOn()
    {
        var missions = MissionsStorage.Instance;
        var next =
            layout.Missions.Keys.Where(id => !missions.IsMissionCompleted(id) && !MissionsStorage.IsMissionLocked(missions.GetMission(id)!))
            .OrderBy(id => missions.GetMission(id)!.IsAdditional).ThenBy(static id => id).Select(GetCellByMission).FirstOrDefault();
        return next is null or { IsClickableMission: true } ? next : FindNearestForSale(next);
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
