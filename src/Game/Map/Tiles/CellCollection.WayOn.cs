namespace Skelmoor;

public sealed partial class CellCollection
{
    /// <summary>
    /// Finds the tile where the player drives on: the next mission, or as long as fog hides that, the tile for sale that brings him nearest
    /// to it. Null if there is no next one.
    /// </summary>
    public Cell? FindWayOn()
    {
        if (FindNextMission() is not { } next)
            return null;
        var goal = CellOfMission(next.Id);
        return goal.IsClickableMission ? goal : FindNearestForSale(goal);
    }

    /// <summary>Finds the mission to win next, even under the fog; null if all are won, or wait for more stars.</summary>
    public MissionInfo? FindNextMission()
    {
        var missions = MissionsStorage.Instance;
        var open = layout.Missions.Keys.Select(id => missions.Missions[id])
            .Where(it => !missions.IsMissionCompleted(it.Id) && !MissionsStorage.IsMissionLocked(it));
        // the last boss stands at the end of his road, but doesn't have its highest number
        return open.OrderBy(static it => it.IsAdditional).ThenBy(static it => it.IsCephalopodaMission).ThenBy(static it => it.Id)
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
            foreach (var next in NeighboursOf(cell))
            {
                if (TileUtils.AreSideNeighbours(next.Coord, cell.Coord) && !next.IsPermanentlyBlocked && seen.Add(next.Coord))
                    ahead.Enqueue(next);
            }
        }
        return null;
    }
}
