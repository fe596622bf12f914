namespace Skelmoor;

/// <summary>
/// A grid whose rows fill from right to left, so that each card is drawn over its right neighbour. Incomplete rows still start at the left
/// edge.
/// </summary>
public sealed class GridLayoutGroupReverse : GridLayout
{
    protected override (int X, int Y) GetCell(int member, int inLine)
    {
        var (x, y) = base.GetCell(member, inLine);
        if (StartAxis == GridAxis.Vertical)
            return (x, y);

        int inThisRow = Math.Min(inLine, Members.Count - y * inLine);
        return (inThisRow - 1 - x, y);
    }
}
