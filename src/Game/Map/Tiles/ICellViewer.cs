namespace Skelmoor;

/// <summary>Shows one tile. The rules of the fog also work without a view.</summary>
public interface ICellViewer
{
    /// <summary>Shows the cell's colour, lock and blockers as they are now.</summary>
    void UpdateColor();

    void UpdateRewardIcon(Cell.VisualCellReward reward);

    /// <summary>Shows or hides the shadows at the tile's lower sides.</summary>
    void UpdateShadows(bool hasLeftShadow, bool hasRightShadow);

    void Jump(bool isBigJump);

    /// <summary>Tells the player that a mission beside the tile must be won first.</summary>
    void NotifyLocked();

    /// <summary>Shows price, lock and balloon. Called once the whole map is drawn.</summary>
    void MapDrawingFinished();

    void Destroy();
}

/// <summary>An object on a tile, such as a mission's marker.</summary>
public interface ISpecialMapObject
{
    /// <summary>Shows the object only if its tile has been discovered.</summary>
    void UpdateByColor(Cell.Color color);

    void Tap();

    void Destroy();
}
