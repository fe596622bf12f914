namespace Skelmoor.Engine;

/// <summary>The corner of a grid that its first member fills.</summary>
public enum GridCorner { UpperLeft, UpperRight, LowerLeft, LowerRight }

/// <summary>Whether members fill rows or columns.</summary>
public enum GridAxis { Horizontal, Vertical }

/// <summary>What decides how many cells lie side by side: the room, or a fixed number of columns or rows.</summary>
public enum GridConstraint { Flexible, FixedColumnCount, FixedRowCount }

/// <summary>Members in cells of one size.</summary>
public class GridLayout : LayoutGroup
{
    /// <summary>A row that fits but for rounding fits.</summary>
    const float Rounding = 0.001f;

    GridCorner startCorner;
    GridAxis startAxis;
    Vector2 cellSize = new(100);
    Vector2 spacing;
    GridConstraint constraint;
    int constraintCount = 2;

    public GridCorner StartCorner
    {
        get => startCorner;
        set => Change(ref startCorner, value);
    }

    public GridAxis StartAxis
    {
        get => startAxis;
        set => Change(ref startAxis, value);
    }

    public Vector2 CellSize
    {
        get => cellSize;
        set => Change(ref cellSize, value);
    }

    public Vector2 Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    public GridConstraint Constraint
    {
        get => constraint;
        set => Change(ref constraint, value);
    }

    /// <summary>The fixed number of columns or rows, at least 1.</summary>
    public int ConstraintCount
    {
        get => constraintCount;
        set => Change(ref constraintCount, Math.Max(value, 1));
    }

    protected override SizeWish Sum(int axis)
    {
        int count = Members.Count;
        var (min, preferred) = (axis, constraint) switch
        {
            (0, GridConstraint.FixedColumnCount) or (1, GridConstraint.FixedRowCount) => (constraintCount, constraintCount),
            (0, GridConstraint.Flexible) => (1, (int)MathF.Ceiling(MathF.Sqrt(count))),
            (1, GridConstraint.Flexible) => Twice(Lines(count, Fitting(0))),
            _ => Twice(Lines(count, constraintCount)),
        };
        return new SizeWish(Length(axis, min), Length(axis, preferred));
    }

    static (int, int) Twice(int number) => (number, number);

    float Length(int axis, int cells) => Padding.Both(axis) + (cellSize[axis] + spacing[axis]) * cells - spacing[axis];

    static int Lines(int members, int inLine) => (int)(((long)members + inLine - 1) / inLine);

    /// <summary>How many cells the room holds along an axis.</summary>
    int Fitting(int axis)
    {
        float pitch = cellSize[axis] + spacing[axis];
        if (pitch <= 0)
            return int.MaxValue;
        return Math.Max(1, (int)MathF.Floor((Rect.Size[axis] - Padding.Both(axis) + spacing[axis] + Rounding) / pitch));
    }

    protected internal override void Arrange(int axis)
    {
        // Columns may hang on the height, so only the sizes are settled with the width.
        if (axis == 0)
        {
            foreach (var member in Members)
            {
                Put(member, 0, 0, cellSize.X);
                Put(member, 1, 0, cellSize.Y);
            }
            return;
        }

        int count = Members.Count;
        if (count == 0)
            return;
        var (columns, rows) = Cells(count);
        int inLine = startAxis == GridAxis.Horizontal ? columns : rows;
        int used = Math.Clamp(inLine, 1, count);
        int lines = Math.Clamp(startAxis == GridAxis.Horizontal ? rows : columns, 1, Lines(count, inLine));
        var (width, height) = startAxis == GridAxis.Horizontal ? (used, lines) : (lines, used);
        var pitch = cellSize + spacing;
        var block = pitch * new Vector2(width, height) - spacing;
        var start = new Vector2(StartOf(0, block.X), StartOf(1, block.Y));
        for (int i = 0; i < count; i++)
        {
            var (x, y) = CellOf(i, inLine);
            if (startCorner is GridCorner.UpperRight or GridCorner.LowerRight)
                x = width - 1 - x;
            if (startCorner is GridCorner.LowerLeft or GridCorner.LowerRight)
                y = height - 1 - y;
            Put(Members[i], 0, start.X + pitch.X * x, cellSize.X);
            Put(Members[i], 1, start.Y + pitch.Y * y, cellSize.Y);
        }
    }

    (int Columns, int Rows) Cells(int count) => constraint switch
    {
        GridConstraint.FixedColumnCount => (constraintCount, Lines(count, constraintCount)),
        GridConstraint.FixedRowCount => (Lines(count, constraintCount), constraintCount),
        _ => (Fitting(0), Fitting(1)),
    };

    /// <summary>The cell of a member, counted from the start corner.</summary>
    /// <param name="inLine">how many cells a full row or column has</param>
    protected virtual (int X, int Y) CellOf(int member, int inLine) =>
        startAxis == GridAxis.Horizontal ? (member % inLine, member / inLine) : (member / inLine, member % inLine);
}
