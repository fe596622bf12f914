namespace Skelmoor.Engine;

/// <summary>
/// A target shared by many snapshots, so that a field of corpses is drawn in one call. Its space is allocated in square cells.
/// </summary>
sealed class SnapshotPage
{
    const int Side = 2048;
    const int CellSide = 64;
    const int CellsPerSide = Side / CellSide;

    /// <summary>The longest side that fits, without the transparent border.</summary>
    public const int MaxContentSide = Side - 2;

    static readonly List<SnapshotPage> pages = [];

    readonly RenderTarget target = new("snapshots", Side, Side);

    /// <summary>The snapshot in each cell, row by row; null in a cell that was never used.</summary>
    readonly Snapshot?[] owners = new Snapshot?[CellsPerSide * CellsPerSide];

    /// <summary>Reserves space for a picture of this size, on a new page if needed.</summary>
    public static (RenderTarget Target, int X, int Y) Allocate(Snapshot owner, int width, int height)
    {
        int columns = (width + CellSide - 1) / CellSide;
        int rows = (height + CellSide - 1) / CellSide;
        foreach (var page in pages)
        {
            if (page.FindSpace(columns, rows) is { } cell)
                return page.Reserve(owner, cell, columns, rows);
        }

        pages.Add(new SnapshotPage());
        return pages[^1].Reserve(owner, (0, 0), columns, rows);
    }

    /// <summary>
    /// Releases pages whose snapshots are no longer shown, at the end of a scene. A page is large, and keeps its renderers in memory.
    /// </summary>
    public static void ReleaseUnused() => pages.RemoveAll(page => page.TryRelease());

    bool TryRelease()
    {
        if (!IsFree(0, 0, CellsPerSide, CellsPerSide))
            return false;

        target.Release();
        return true;
    }

    /// <summary>Returns the first cell of a free area with this many columns and rows; null if the page has none.</summary>
    (int X, int Y)? FindSpace(int columns, int rows)
    {
        for (int y = 0; y + rows <= CellsPerSide; y++)
        {
            for (int x = 0; x + columns <= CellsPerSide; x++)
            {
                if (IsFree(x, y, columns, rows))
                    return (x, y);
            }
        }

        return null;
    }

    bool IsFree(int left, int top, int columns, int rows)
    {
        for (int y = top; y < top + rows; y++)
        {
            for (int x = left; x < left + columns; x++)
            {
                if (owners[y * CellsPerSide + x] is { IsInUse: true })
                    return false;
            }
        }

        return true;
    }

    /// <summary>Reserves an area of cells, and returns its position in pixels.</summary>
    (RenderTarget Target, int X, int Y) Reserve(Snapshot owner, (int X, int Y) cell, int columns, int rows)
    {
        for (int y = cell.Y; y < cell.Y + rows; y++)
            Array.Fill(owners, owner, y * CellsPerSide + cell.X, columns);

        return (target, cell.X * CellSide, cell.Y * CellSide);
    }
}
