namespace Skelmoor;

/// <summary>
/// A grid whose rows fill from right to left, so that a card which reaches over the rim of its right neighbour is drawn over it. A row
/// that isn't full begins at the left edge all the same.
/// </summary>
public sealed class GridLayoutGroupReverse : GridLayout
{
    protected override (int X, int Y) CellOf(int member, int inLine)
    {
        var (x, y) = base.CellOf(member, inLine);
        if (StartAxis == GridAxis.Vertical)
            return (x, y);
        int inThisRow = Math.Min(inLine, Members.Count - y * inLine);
        return (inThisRow - 1 - x, y);
    }
}
