namespace Skelmoor;

/// <summary>Draws one tile. The rules of the fog tell it what has changed, and work as well without it.</summary>
public interface ICellViewer
{
    /// <summary>The cell's colour, lock or blockers are others now.</summary>
    void UpdateColor();

    void UpdateRewardIcon(Cell.VisualCellReward reward);

    /// <summary>The tile hangs over nothing at its lower sides.</summary>
    void UpdateShadows(bool isLeftShown, bool isRightShown);

    void Jump(bool isBigJump);

    /// <summary>The player touched it, but a mission beside it must be won first.</summary>
    void TellLocked();

    /// <summary>The whole map stands: price, lock and balloon may be seen.</summary>
    void MapDrawingFinished();

    void Destroy();
}

/// <summary>Something that stands on a tile: the marker of a mission, a find, a passer-by.</summary>
public interface ISpecialMapObject
{
    void UpdateByColor(Cell.Color color);

    void Tap();

    void Destroy();
}
