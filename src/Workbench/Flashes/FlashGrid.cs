namespace Skelmoor.Workbench;

/// <summary>
/// Counts one kind of flash, by light or by colour. The picture is a grid of blocks. Each view, which is a third as wide and as high as the
/// picture, may contain only a few flashes per second that fill more than a quarter of it.
/// </summary>
/// <param name="minChange">by which a block must become brighter, and darker again, to flash</param>
sealed class FlashGrid(float minChange)
{
    public const int Columns = 48, Rows = 24;

    const int ViewColumns = Columns / 3, ViewRows = Rows / 3;

    /// <summary>The smallest number of blocks that fill more than a quarter of a view.</summary>
    const int MinBlocks = ViewColumns * ViewRows / 4 + 1;

    const int ViewsPerRow = Columns - ViewColumns + 1, ViewsPerColumn = Rows - ViewRows + 1;

    readonly SwingCounter[] blocks = new SwingCounter[Columns * Rows];

    /// <summary>For each view, how the number of its bright blocks rises and falls.</summary>
    readonly SwingCounter[] views = new SwingCounter[ViewsPerRow * ViewsPerColumn];

    readonly int[] turnCounts = new int[Columns * Rows];

    /// <summary>Sets a block's value in the next picture.</summary>
    /// <param name="canBePeak">whether this may be the brighter picture of a flash</param>
    public void Add(int block, float value, bool canBePeak)
    {
        blocks[block].Add(value, minChange, canBePeak);
        turnCounts[block] = blocks[block].TurnCount;
    }

    /// <summary>
    /// Returns the number of flashes in the last second, in the view with most of them. Call this once per picture, after adding all blocks.
    /// </summary>
    public double CountFlashes()
    {
        int most = 0;
        for (int y = 0; y < ViewsPerColumn; y++)
        {
            for (int x = 0; x < ViewsPerRow; x++)
            {
                most = Math.Max(most, CountTurnsOfBlocks(x, y));

                // finds explosions that follow each other in different places, too
                ref var view = ref views[y * ViewsPerRow + x];
                view.Add(CountBrightBlocks(x, y), MinBlocks);
                most = Math.Max(most, view.TurnCount);
            }
        }

        // a flash is a rise and a fall
        return most / 2.0;
    }

    /// <summary>Returns how often more than a quarter of the view has become brighter or darker.</summary>
    int CountTurnsOfBlocks(int left, int top)
    {
        Span<int> blocksByTurns = stackalloc int[SwingCounter.ValuesPerSecond + 1];
        for (int y = top; y < top + ViewRows; y++)
        {
            for (int x = left; x < left + ViewColumns; x++)
                blocksByTurns[turnCounts[y * Columns + x]]++;
        }

        int turns = SwingCounter.ValuesPerSecond;
        int count = blocksByTurns[turns];
        while (count < MinBlocks)
            count += blocksByTurns[--turns];

        return turns;
    }

    int CountBrightBlocks(int left, int top)
    {
        int count = 0;
        for (int y = top; y < top + ViewRows; y++)
        {
            for (int x = left; x < left + ViewColumns; x++)
            {
                if (blocks[y * Columns + x].IsUp)
                    count++;
            }
        }

        return count;
    }
}
