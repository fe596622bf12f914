namespace Skelmoor;

public sealed partial class CellCollection
{
    /// <summary>
    /// Finds the tile to continue at: the next mission, or while that is hidden by fog, the tile for sale nearest to it. Null if there is
    /// neither.
    /// </summary>
    public Cell? FindNextTile()
    {
        if (FindNextMission() is not { } next)
            return null;

        var missionCell = RequireMissionCell(next.Id);
        return missionCell.IsClickableMission ? missionCell : FindNearestOpenable(missionCell);
    }

    /// <summary>Finds the next mission to win, even under the fog. Skips missions that need more stars; null if no other is left.</summary>
    public MissionInfo? FindNextMission()
    {
        var missions = MissionsStorage.Instance;
        var missionsToWin = layout.Missions.Keys.Select(id => missions.Missions[id])
            .Where(it => !missions.IsMissionCompleted(it.Id) && !MissionsStorage.IsMissionLocked(it));
        // the last boss comes last, although his mission doesn't have the highest id
        return missionsToWin.OrderBy(it => it.IsAdditional).ThenBy(it => it.IsCephalopodaMission).ThenBy(it => it.Id)
            .FirstOrDefault();
    }

    /// <summary>Finds the nearest tile for sale, moving only across edges, as the fog does.</summary>
    Cell? FindNearestOpenable(Cell missionCell)
    {
        var visited = new HashSet<Coord> { missionCell.Coord };
        var queue = new Queue<Cell>([missionCell]);
        while (queue.TryDequeue(out var cell))
        {
            if (cell.CanBeOpenedForFuel)
                return cell;

            foreach (var next in GetNeighbours(cell))
            {
                if (TileUtils.AreSideNeighbours(next.Coord, cell.Coord) && !next.IsPermanentlyBlocked && visited.Add(next.Coord))
                    queue.Enqueue(next);
            }
        }

        return null;
    }
}
