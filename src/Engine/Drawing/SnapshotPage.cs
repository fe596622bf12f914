namespace Skelmoor.Engine;

/// <summary>
/// A target shared by many snapshots, so that a field of corpses is drawn in one call. Its space is allocated in square cells.
/// </summary>
sealed class SnapshotPage
{
    const int Side = 2048;
    const int CellSide = 64;
    const int Cells = Side / CellSide;

    /// <summary>The longest side that fits, without the transparent border.</summary>
    public const int Room = Side - 2;

    static readonly List<SnapshotPage> pages = [];

    readonly RenderTarget target = new("snapshots", Side, Side);
    readonly Snapshot?[] owners = new Snapshot?[Cells * Cells];

    /// <summary>Reserves space for a picture of this size, on a new page if needed.</summary>
    public static (RenderTarget Target, int X, int Y) Allocate(Snapshot owner, int width, int height)
    {
        int across = (width + CellSide - 1) / CellSide;
        int down = (height + CellSide - 1) / CellSide;
        foreach (var page in pages)
        {
            if (page.FindSpace(across, down) is { } place)
                return page.Give(owner, place, across, down);
        }
        pages.Add(new SnapshotPage());
        return pages[^1].Give(owner, (0, 0), across, down);
    }

    /// <summary>
    /// Releases pages whose snapshots are no longer shown, at the end of a scene. A page is large, and keeps its renderers in memory.
    /// </summary>
    public static void ReleaseUnused() => pages.RemoveAll(static page => page.TryRelease());

    bool TryRelease()
    {
        if (!IsFree(0, 0, Cells, Cells))
            return false;
        target.Release();
        return true;
    }

    (int X, int Y)? FindSpace(int across, int down)
    {
        for (int y = 0; y + down <= Cells; y++)
        {
            for (int x = 0; x + across <= Cells; x++)
            {
                if (IsFree(x, y, across, down))
                    return (x, y);
            }
        }
        return null;
    }

    bool IsFree(int left, int top, int across, int down)
    {
        for (int y = top; y < top + down; y++)
        {
            for (int x = left; x < left + across; x++)
            {
                if (owners[y * Cells + x] is { IsUnused: false })
                    return false;
            }
        }
        return true;
    }

    (RenderTarget, int, int) Give(Snapshot owner, (int X, int Y) cell, int across, int down)
    {
        for (int y = cell.Y; y < cell.Y + down; y++)
            Array.Fill(owners, owner, y * Cells + cell.X, across);
        return (target, cell.X * CellSide, cell.Y * CellSide);
    }
}
