namespace Skelmoor;

/// <summary>Shows one tile. The rules of the fog also work without it.</summary>
public interface ICellViewer
{
    /// <summary>Shows the cell's colour, lock and blockers as they are now.</summary>
    void UpdateColor();

    void UpdateRewardIcon(Cell.VisualCellReward reward);

    /// <summary>Shows or hides the shadows at the tile's lower sides.</summary>
    void UpdateShadows(bool isLeftShown, bool isRightShown);

    void Jump(bool isBigJump);

    /// <summary>Tells the player that a mission beside the tile must be won first.</summary>
    void TellLocked();

    /// <summary>Shows price, lock and balloon, too. Called when the whole map stands.</summary>
    void MapDrawingFinished();

    void Destroy();
}

/// <summary>Something that stands on a tile, as the marker of a mission does.</summary>
public interface ISpecialMapObject
{
    /// <summary>Shows or hides the object, as its tile is found or not.</summary>
    void UpdateByColor(Cell.Color color);

    void Tap();

    void Destroy();
}
