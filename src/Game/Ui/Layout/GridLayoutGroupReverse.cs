namespace Skelmoor;

/// <summary>
/// A grid whose rows fill from right to left, and so do those that are not full: cards that rise over their left neighbour's rim
/// lie over it.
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
