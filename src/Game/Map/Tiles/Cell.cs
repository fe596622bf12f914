using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>A tile of a set's map, and how much the fog shows of it. The rules of the fog are in <see cref="CellCollection"/>.</summary>
public sealed partial class Cell(Coord coord, int tileId, int? missionId = null)
{
    public enum Type { Mission, None }

    /// <summary>Hidden, a dark shape at the edge of the fog, discovered, and opened, in ascending order of visibility.</summary>
    public enum Color { None, Black, PreGreen, Green }

    /// <summary>Whether a mission blocks the tile.</summary>
    public enum Status { Free, Blocked }

    readonly List<Coord> blockedBy = [];

    public Coord Coord { get; } = coord;

    /// <summary>The number of its picture.</summary>
    public int TileId { get; } = tileId;

    /// <summary>The tile's mission; null on a plain tile.</summary>
    public int? MissionId { get; } = missionId;
    public Type CellType => IsMission ? Type.Mission : Type.None;

    /// <summary>How much the fog shows of the tile.</summary>
    public Color CellColor { get; private set; }

    /// <summary>Whether the player has won the mission, or paid for the tile.</summary>
    public bool IsCompleted { get; private set; }

    /// <summary>Whether the tile is closed until its whole group opens.</summary>
    public bool IsPermanentlyBlocked { get; private set; }

    /// <summary>Null while the map isn't shown.</summary>
    public ICellViewer? Viewer { get; private set; }

    public ISpecialMapObject? MapObject { get; private set; }

    /// <summary>The missions that block this tile. Winning one of them is enough.</summary>
    public IReadOnlyList<Coord> BlockedBy => blockedBy;

    /// <summary>The missions that block this tile, by their positions relative to it.</summary>
    public IEnumerable<Coord> BlockedByOffsets => blockedBy.Select(blocker => blocker - Coord);
    public Status CellStatus => blockedBy.Count > 0 ? Status.Blocked : Status.Free;

    [MemberNotNullWhen(true, nameof(MissionId))]
    public bool IsMission => MissionId != null;
    public bool IsClickableMission => IsMission && CellColor > Color.Black;

    /// <summary>Whether the tile is for sale, even if the player has too little fuel.</summary>
    public bool CanBeOpenedForFuel =>
        !IsMission && CellColor == Color.PreGreen && CellStatus == Status.Free && !IsPermanentlyBlocked;

    /// <summary>Copies the tile for a grid that isn't drawn.</summary>
    public Cell Clone()
    {
        var clone = new Cell(Coord, TileId, MissionId);
        clone.CopyStateFrom(this);
        return clone;
    }

    void CopyStateFrom(Cell other)
    {
        CellColor = other.CellColor;
        IsCompleted = other.IsCompleted;
        IsPermanentlyBlocked = other.IsPermanentlyBlocked;
        blockedBy.Clear();
        blockedBy.AddRange(other.blockedBy);
    }

    public void SetViewer(ICellViewer viewer) => Viewer = viewer;

    public void SetSpecialMapObject(ISpecialMapObject mapObject) =>
        MapObject = MapObject == null ? mapObject : throw new InvalidOperationException($"{Coord} already has a map object");

    public void DestroyMapObject()
    {
        MapObject?.Destroy();
        MapObject = null;
    }

    /// <summary>Hides the tile in the fog again, and destroys its view.</summary>
    public void Clear()
    {
        IsCompleted = false;
        IsPermanentlyBlocked = false;
        CellColor = Color.None;
        RewardStatus = Reward.None;
        CellReward = null;
        blockedBy.Clear();
        Viewer?.Destroy();
        Viewer = null;
        DestroyMapObject();
    }

    /// <summary>Sets how much the fog shows of the tile, even if that is less than before or a mission blocks the tile.</summary>
    public void ForceUpdateColor(Color color, CellCollection grid)
    {
        // a tile of a closed group never shows more than this
        if (IsPermanentlyBlocked && color > Color.Black)
        {
            CellColor = Color.PreGreen;
            Viewer?.UpdateColor();
            return;
        }

        CellColor = color;
        if (color == Color.Green)
            grid.CheckBlockedGroups(Coord);

        Viewer?.UpdateColor();
        MapObject?.UpdateByColor(color);
    }

    /// <summary>Reveals more of the tile. Returns false if it already shows as much, or if a mission blocks it.</summary>
    public bool UpdateColor(Color color, CellCollection grid)
    {
        if (CellColor >= color || CellStatus == Status.Blocked)
            return false;

        ForceUpdateColor(color, grid);
        return true;
    }

    /// <summary>Reveals this tile, but closes it until the mission beside it is won. Missions and opened tiles stay as they are.</summary>
    public void Block(Coord mission, CellCollection grid)
    {
        if (IsMission || CellColor == Color.Green || blockedBy.Contains(mission))
            return;

        blockedBy.Add(mission);
        ForceUpdateColor(Color.PreGreen, grid);
    }

    /// <summary>Opens this tile if the mission blocks it, even if other missions do, too.</summary>
    public void Unblock(Coord mission, CellCollection grid)
    {
        if (!blockedBy.Contains(mission))
            return;

        blockedBy.Clear();
        ForceUpdateColor(IsMission ? Color.PreGreen : Color.Green, grid);
    }

    /// <summary>Opens the tile, and records this in the grid.</summary>
    public void MarkAsTapped(CellCollection grid)
    {
        if (IsCompleted)
            return;

        IsCompleted = true;

        if (IsMission)
            grid.AddTappedTileByMissionId(MissionId.Value);
        else
            grid.AddTappedTileByCoord(Coord);

        ForceUpdateColor(Color.Green, grid);
    }

    /// <summary>Closes the tile until everything around its group is open.</summary>
    public void PermanentlyBlock() => IsPermanentlyBlocked = true;

    /// <summary>Opens the tile, because its whole group opens.</summary>
    public void PermanentlyUnBlock(CellCollection grid)
    {
        if (!IsPermanentlyBlocked)
            return;

        IsPermanentlyBlocked = false;
        ForceUpdateColor(Color.Green, grid);
    }

    /// <summary>Reacts to a tap: the tile jumps, and explains if it is blocked.</summary>
    public void Tap()
    {
        if (CellColor == Color.None)
            return;

        Viewer?.Jump(isBigJump: true);

        if (CellStatus == Status.Free)
            MapObject?.Tap();
        else if (!IsPermanentlyBlocked)
            Viewer?.NotifyLocked();
    }

    /// <summary>Takes over and shows the state of the same tile in a grid that is one step ahead.</summary>
    public void Animate(Cell futureCell, CellCollection grid, bool jump)
    {
        CopyStateFrom(futureCell);
        Viewer?.UpdateColor();
        MapObject?.UpdateByColor(CellColor);
        grid.UpdateShadows();

        if (jump)
            Viewer?.Jump(isBigJump: false);

        UpdateRewardIcon();
        Viewer?.MapDrawingFinished();
    }
}
