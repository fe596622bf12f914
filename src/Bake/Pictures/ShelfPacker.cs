namespace Skelmoor.Bake;

/// <summary>Packs rectangles in rows, the tallest first. Better algorithms would save only a few per cent for similar sizes.</summary>
static class ShelfPacker
{
    /// <summary>The largest texture side that every graphics card supports.</summary>
    public const int MaxSide = 4096;

    public readonly record struct Position(int Page, int X, int Y);

    /// <summary>Returns a position for each rectangle, and the sizes of the pages.</summary>
    /// <param name="gap">free space around every rectangle</param>
    /// <param name="maxWidth">of a page; less than the largest side if the pages are enlarged later</param>
    public static (Position[] Positions, (int Width, int Height)[] Pages) Pack(
        IReadOnlyList<(int Width, int Height)> sizes, int gap, int maxWidth = MaxSide)
    {
        // with a few large pictures the width matters a lot, so some wider pages are tried too
        const int tries = 16, step = 64;
        int minWidth = GetPageWidth(sizes, gap);
        var widths = Enumerable.Range(0, tries).Select(i => Math.Min(maxWidth, minWidth + i * step));
        return widths.Select(width => FillShelves(sizes, gap, width))
            .MinBy(packing => packing.Pages.Sum(page => page.Width * page.Height));
    }

    static (Position[] Positions, (int Width, int Height)[] Pages) FillShelves(
        IReadOnlyList<(int Width, int Height)> sizes, int gap, int width)
    {
        var positions = new Position[sizes.Count];
        var pages = new List<(int, int)>();
        int x = gap;
        int y = gap;
        int shelfHeight = 0;

        var tallestFirst = Enumerable.Range(0, sizes.Count).OrderByDescending(i => sizes[i].Height).ThenByDescending(i => sizes[i].Width);
        foreach (int i in tallestFirst)
        {
            if (x + sizes[i].Width + gap > width)
            {
                x = gap;
                y += shelfHeight + gap;
                shelfHeight = 0;
            }

            if (y + sizes[i].Height + gap > MaxSide)
            {
                // the tallest come first, so only the first on a shelf can be too high, and the shelf is still empty
                pages.Add((width, RoundUp(y)));
                x = gap;
                y = gap;
                shelfHeight = 0;
            }

            shelfHeight = Math.Max(shelfHeight, sizes[i].Height);
            positions[i] = new Position(pages.Count, x, y);
            x += sizes[i].Width + gap;
        }

        pages.Add((width, RoundUp(y + shelfHeight + gap)));
        return (positions, [.. pages]);
    }

    /// <summary>Returns the width of an approximately square page for these sizes.</summary>
    static int GetPageWidth(IReadOnlyList<(int Width, int Height)> sizes, int gap)
    {
        double area = sizes.Sum(size => (double)(size.Width + gap) * (size.Height + gap));
        int widest = sizes.Max(size => size.Width) + 2 * gap;
        // a tenth more, because some space stays empty
        int squareSide = (int)Math.Sqrt(area * 1.1);
        int width = RoundUp(Math.Max(widest, squareSide));
        return Math.Min(MaxSide, width);
    }

    /// <summary>Rounds a size up to a multiple of 16.</summary>
    static int RoundUp(int size) => (size + 15) / 16 * 16;
}
