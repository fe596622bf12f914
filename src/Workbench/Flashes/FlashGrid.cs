namespace Skelmoor.Workbench;

/// <summary>
/// Counts one kind of flash, by light or by colour, in the cells of a picture. A flash counts if it fills more than a quarter of a view, which
/// is a third as wide and as high as the picture.
/// </summary>
/// <param name="columns">number of cells per row; a multiple of 24, like the number of rows</param>
/// <param name="minChange">by which a cell must become brighter, and darker again, to flash</param>
sealed class FlashGrid(int columns, int rows, float minChange)
{
    /// <summary>Views begin at every 24th of the picture's width and height.</summary>
    const int StepsPerPicture = 24, ViewsPerRow = StepsPerPicture * 2 / 3 + 1;

    /// <summary>The smallest number of cells that fill more than a quarter of a view.</summary>
    readonly int minCells = columns / 3 * (rows / 3) / 4 + 1;

    readonly SwingCounter[] cells = new SwingCounter[columns * rows];

    /// <summary>For each view, how its cells become brighter and darker together: 1 after they have become brighter, otherwise 0.</summary>
    readonly SwingCounter[] views = new SwingCounter[ViewsPerRow * ViewsPerRow];

    /// <summary>Sets a cell's value in the next picture.</summary>
    /// <param name="canBePeak">whether this may be the brighter picture of a flash</param>
    public void Add(int cell, float value, bool canBePeak) => cells[cell].Add(value, minChange, canBePeak);

    /// <summary>
    /// Returns the most flashes that the same cells have made in the last second, even if not all at the same time.
    /// </summary>
    public double CountRepeatedFlashes()
    {
        int most = 0;
        Span<int> cellsByTurns = stackalloc int[SwingCounter.ValuesPerSecond + 1];
        for (int view = 0; view < views.Length; view++)
        {
            cellsByTurns.Clear();
            foreach (int cell in GetCells(view, columns, rows))
                cellsByTurns[cells[cell].TurnCount]++;

            // how often at least a quarter of the view has become brighter or darker
            int turns = SwingCounter.ValuesPerSecond;
            int count = cellsByTurns[turns];
            while (count < minCells)
                count += cellsByTurns[--turns];

            most = Math.Max(most, turns);
        }

        return ToFlashes(most);
    }

    /// <summary>
    /// Returns the most flashes in the last second for which enough cells have changed at the same time, even if different ones each time, as
    /// in a row of explosions. Call this once per picture, after adding all cells.
    /// </summary>
    public double CountSimultaneousFlashes()
    {
        var changes = CountChangesBySquare();
        int most = 0;
        for (int view = 0; view < views.Length; view++)
        {
            // if as many cells become brighter as darker, something only moves
            int change = GetCells(view, StepsPerPicture, StepsPerPicture).Sum(square => changes[square]);
            if (Math.Abs(change) < minCells)
                change = 0;

            bool isBright = change == 0 ? views[view].IsUp : change > 0;
            views[view].Add(isBright ? 1 : 0, minChange: 1);
            most = Math.Max(most, views[view].TurnCount);
        }

        return ToFlashes(most);
    }

    /// <summary>
    /// Divides the picture into 24 x 24 squares, and returns for each how many more cells have just become brighter than darker.
    /// </summary>
    int[] CountChangesBySquare()
    {
        int[] changes = new int[StepsPerPicture * StepsPerPicture];
        int squareWidth = columns / StepsPerPicture, squareHeight = rows / StepsPerPicture;
        for (int y = 0; y < rows; y++)
        {
            for (int x = 0; x < columns; x++)
            {
                var cell = cells[y * columns + x];
                int square = y / squareHeight * StepsPerPicture + x / squareWidth;
                if (cell.HasJustRisen)
                    changes[square]++;
                if (cell.HasJustFallen)
                    changes[square]--;
            }
        }

        return changes;
    }

    /// <summary>Returns the indexes of a view's cells in a grid of this size.</summary>
    static IEnumerable<int> GetCells(int view, int columns, int rows)
    {
        int left = view % ViewsPerRow * columns / StepsPerPicture;
        int top = view / ViewsPerRow * rows / StepsPerPicture;
        for (int y = top; y < top + rows / 3; y++)
        {
            for (int x = left; x < left + columns / 3; x++)
                yield return y * columns + x;
        }
    }

    /// <summary>A flash is a rise and a fall.</summary>
    static double ToFlashes(int turns) => turns / 2.0;
}
