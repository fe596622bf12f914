namespace Skelmoor.Engine;

/// <summary>The corner of a grid that contains its first member.</summary>
public enum GridCorner { UpperLeft, UpperRight, LowerLeft, LowerRight }

/// <summary>Whether members are placed row by row or column by column.</summary>
public enum GridAxis { Horizontal, Vertical }

/// <summary>What determines the number of cells in a line: the available space, or a fixed number of columns or rows.</summary>
public enum GridConstraint { Flexible, FixedColumnCount, FixedRowCount }

/// <summary>Places its members in cells of equal size.</summary>
public class GridLayout : LayoutGroup
{
    /// <summary>Tolerance for a line that is slightly too long because of rounding.</summary>
    const float Tolerance = 0.001f;

    GridCorner startCorner;
    GridAxis startAxis;
    Vector2 cellSize = new(100);
    Vector2 spacing;
    GridConstraint constraint;
    int constraintCount = 2;

    public GridCorner StartCorner
    {
        get => startCorner;
        set => SetProperty(ref startCorner, value);
    }

    public GridAxis StartAxis
    {
        get => startAxis;
        set => SetProperty(ref startAxis, value);
    }

    public Vector2 CellSize
    {
        get => cellSize;
        set => SetProperty(ref cellSize, value);
    }

    public Vector2 Spacing
    {
        get => spacing;
        set => SetProperty(ref spacing, value);
    }

    public GridConstraint Constraint
    {
        get => constraint;
        set => SetProperty(ref constraint, value);
    }

    /// <summary>The fixed number of columns or rows, at least 1.</summary>
    public int ConstraintCount
    {
        get => constraintCount;
        set => SetProperty(ref constraintCount, Math.Max(value, 1));
    }

    protected override SizeRequest CalculateTotalRequest(int axis)
    {
        int count = Members.Count;
        if (axis == 0 && constraint == GridConstraint.Flexible)
        {
            // Any width from one column is enough; a square is preferred.
            int squareColumns = (int)MathF.Ceiling(MathF.Sqrt(count));
            return new SizeRequest(GetLength(axis, cells: 1), GetLength(axis, squareColumns));
        }

        int cells = (axis, constraint) switch
        {
            (0, GridConstraint.FixedColumnCount) or (1, GridConstraint.FixedRowCount) => constraintCount,
            // The width is set by now, so the columns are known.
            (1, GridConstraint.Flexible) => CountLines(count, CountFittingCells(axis: 0)),
            // The rows of a fixed number of columns, or the columns of a fixed number of rows.
            _ => CountLines(count, constraintCount),
        };
        float length = GetLength(axis, cells);
        return new SizeRequest(length, length);
    }

    /// <summary>Returns the length of a row or column with this many cells, including padding.</summary>
    float GetLength(int axis, int cells) => Padding.GetTotal(axis) + (cellSize[axis] + spacing[axis]) * cells - spacing[axis];

    // A long, because CountFittingCells may return int.MaxValue.
    static int CountLines(int memberCount, int cellsPerLine) => (int)(((long)memberCount + cellsPerLine - 1) / cellsPerLine);

    /// <summary>Returns how many cells fit into the current width or height, at least 1.</summary>
    int CountFittingCells(int axis)
    {
        float pitch = cellSize[axis] + spacing[axis];
        if (pitch <= 0)
            return int.MaxValue;

        // The last cell has no spacing after it.
        float room = Rect.Size[axis] - Padding.GetTotal(axis) + spacing[axis];
        int fittingCount = (int)MathF.Floor((room + Tolerance) / pitch);
        return Math.Max(1, fittingCount);
    }

    protected internal override void Arrange(int axis)
    {
        // The number of columns may depend on the height, so members are placed in the second pass.
        if (axis == 0)
            SizeMembers();
        else if (Members.Count > 0)
            PlaceMembers();
    }

    void SizeMembers()
    {
        foreach (var member in Members)
        {
            Put(member, axis: 0, offset: 0, cellSize.X);
            Put(member, axis: 1, offset: 0, cellSize.Y);
        }
    }

    void PlaceMembers()
    {
        int count = Members.Count;
        var (columns, rows) = GetGridSize(count);
        bool fillsRows = startAxis == GridAxis.Horizontal;
        int cellsPerLine = fillsRows ? columns : rows;
        int lines = fillsRows ? rows : columns;

        // Cells that stay empty don't count for the alignment.
        int usedCellsPerLine = Math.Clamp(cellsPerLine, 1, count);
        int usedLines = Math.Clamp(lines, 1, CountLines(count, cellsPerLine));
        int usedColumns = fillsRows ? usedCellsPerLine : usedLines;
        int usedRows = fillsRows ? usedLines : usedCellsPerLine;

        var pitch = cellSize + spacing;
        var block = pitch * new Vector2(usedColumns, usedRows) - spacing;
        var start = new Vector2(GetStart(axis: 0, block.X), GetStart(axis: 1, block.Y));
        for (int i = 0; i < count; i++)
        {
            var (x, y) = GetCell(i, cellsPerLine);
            if (startCorner is GridCorner.UpperRight or GridCorner.LowerRight)
                x = usedColumns - 1 - x;
            if (startCorner is GridCorner.LowerLeft or GridCorner.LowerRight)
                y = usedRows - 1 - y;

            Put(Members[i], axis: 0, start.X + pitch.X * x, cellSize.X);
            Put(Members[i], axis: 1, start.Y + pitch.Y * y, cellSize.Y);
        }
    }

    (int Columns, int Rows) GetGridSize(int count) => constraint switch
    {
        GridConstraint.FixedColumnCount => (constraintCount, CountLines(count, constraintCount)),
        GridConstraint.FixedRowCount => (CountLines(count, constraintCount), constraintCount),
        _ => (CountFittingCells(axis: 0), CountFittingCells(axis: 1)),
    };

    /// <summary>Returns a member's cell, counted from the start corner.</summary>
    /// <param name="cellsPerLine">number of cells in a full row or column</param>
    protected virtual (int X, int Y) GetCell(int member, int cellsPerLine) =>
        startAxis == GridAxis.Horizontal ? (member % cellsPerLine, member / cellsPerLine) : (member / cellsPerLine, member % cellsPerLine);
}
