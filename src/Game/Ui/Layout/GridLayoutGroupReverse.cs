namespace Skelmoor;

/// <summary>
/// A grid whose rows fill from right to left, so that each card is drawn over its right neighbour. Incomplete rows still start at the left
/// edge.
/// </summary>
public sealed class GridLayoutGroupReverse : GridLayout
{
    protected override (int X, int Y) GetCell(int member, int cellsPerLine)
    {
        var (x, y) = base.GetCell(member, cellsPerLine);
        if (StartAxis == GridAxis.Vertical)
            return (x, y);

        int cellsInThisRow = Math.Min(cellsPerLine, Members.Count - y * cellsPerLine);
        return (cellsInThisRow - 1 - x, y);
    }
}
