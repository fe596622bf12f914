namespace Skelmoor.Workbench;

/// <summary>Counts the flashes in a series of pictures, thirty per second, as WCAG 2.3.1 defines them.</summary>
sealed class FlashMeter
{
    /// <summary>More flashes per second can cause seizures.</summary>
    public const double MaxFlashes = 3;

    /// <summary>The number of cells in a picture, whose size must be a multiple of it.</summary>
    public const int Columns = 144, Rows = 120;

    /// <summary>The number of cells in a block.</summary>
    const int BlockWidth = 3, BlockHeight = 5;

    const int BlockColumns = Columns / BlockWidth, BlockRows = Rows / BlockHeight;

    /// <summary>The share of the brightest white by which a flash changes the light, at least.</summary>
    const float MinLightChange = 0.1f;

    /// <summary>A flash between two pictures that are brighter than this is harmless.</summary>
    const float MaxDarkerLight = 0.8f;

    // the standard's values for a saturated red, and for its change
    const float MinRedShare = 0.8f, RedFactor = 320, MinRedChange = 20;

    /// <summary>The light of each value of a colour.</summary>
    static readonly float[] lightByValue = [.. Enumerable.Range(0, 256).Select(value => ToLight(value / 255f))];

    /// <summary>Find what changes at the same time, such as scenery while the camera shakes.</summary>
    readonly FlashGrid lightCells = new(Columns, Rows, MinLightChange), redCells = new(Columns, Rows, MinRedChange);

    /// <summary>Find what flashes repeatedly. They are larger than the details that move all the time in a crowd.</summary>
    readonly FlashGrid lightBlocks = new(BlockColumns, BlockRows, MinLightChange), redBlocks = new(BlockColumns, BlockRows, MinRedChange);

    readonly Vector3[] colorsByBlock = new Vector3[BlockColumns * BlockRows];

    /// <summary>Converts sRGB to linear light.</summary>
    static float ToLight(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    /// <summary>Adds the next picture, and returns the number of flashes in the last second.</summary>
    public double Add(Pixels picture)
    {
        Array.Clear(colorsByBlock);
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 0; column < Columns; column++)
            {
                var color = GetAverageLight(picture, column, row);
                Add(color, row * Columns + column, lightCells, redCells);
                colorsByBlock[row / BlockHeight * BlockColumns + column / BlockWidth] += color / (BlockWidth * BlockHeight);
            }
        }

        foreach (var (block, color) in colorsByBlock.Index())
            Add(color, block, lightBlocks, redBlocks);

        double simultaneous = Math.Max(lightCells.CountSimultaneousFlashes(), redCells.CountSimultaneousFlashes());
        double repeated = Math.Max(lightBlocks.CountRepeatedFlashes(), redBlocks.CountRepeatedFlashes());
        return Math.Max(simultaneous, repeated);
    }

    static Vector3 GetAverageLight(Pixels picture, int column, int row)
    {
        int width = picture.Width / Columns, height = picture.Height / Rows;
        var sum = Vector3.Zero;
        for (int y = row * height; y < (row + 1) * height; y++)
        {
            var pixels = picture.Bytes.Slice((y * picture.Width + column * width) * 4, width * 4);
            for (int i = 0; i < pixels.Length; i += 4)
                sum += new Vector3(lightByValue[pixels[i]], lightByValue[pixels[i + 1]], lightByValue[pixels[i + 2]]);
        }

        return sum / (width * height);
    }

    static void Add(Vector3 color, int cell, FlashGrid light, FlashGrid red)
    {
        float brightness = Vector3.Dot(color, new Vector3(0.2126f, 0.7152f, 0.0722f));
        // so that no change above the limit is large enough
        light.Add(cell, Math.Min(brightness, MaxDarkerLight + MinLightChange), canBePeak: true);

        float sum = color.X + color.Y + color.Z;
        float redness = Math.Max(0, color.X - color.Y - color.Z) * RedFactor;
        red.Add(cell, redness, canBePeak: color.X > sum * MinRedShare);
    }
}
