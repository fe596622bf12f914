namespace Skelmoor.Workbench;

/// <summary>
/// Counts the flashes in a series of pictures, thirty per second, as WCAG 2.3.1 defines them. Details that are smaller than a block of the
/// picture are ignored, because they move all the time in a crowd.
/// </summary>
sealed class FlashMeter
{
    /// <summary>More flashes per second can cause seizures.</summary>
    public const double MaxFlashes = 3;

    /// <summary>The share of the brightest white by which a flash changes the light, at least.</summary>
    const float MinLightChange = 0.1f;

    /// <summary>A flash between two pictures that are brighter than this is harmless.</summary>
    const float MaxDarkerLight = 0.8f;

    // the standard's values for a saturated red, and for its change
    const float MinRedShare = 0.8f, RedFactor = 320, MinRedChange = 20;

    /// <summary>The light of each value of a colour.</summary>
    static readonly float[] lightByValue = [.. Enumerable.Range(0, 256).Select(value => ToLight(value / 255f))];

    readonly FlashGrid light = new(MinLightChange), red = new(MinRedChange);

    /// <summary>Converts sRGB to linear light.</summary>
    static float ToLight(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    /// <summary>Adds the next picture, and returns the number of flashes in the last second.</summary>
    public double Add(Pixels picture)
    {
        int width = picture.Width / FlashGrid.Columns;
        int height = picture.Height / FlashGrid.Rows;
        for (int row = 0; row < FlashGrid.Rows; row++)
        {
            for (int column = 0; column < FlashGrid.Columns; column++)
                AddBlock(row * FlashGrid.Columns + column, GetAverageLight(picture, column * width, row * height, width, height));
        }

        return Math.Max(light.CountFlashes(), red.CountFlashes());
    }

    void AddBlock(int block, Vector3 color)
    {
        float brightness = Vector3.Dot(color, new Vector3(0.2126f, 0.7152f, 0.0722f));
        // so that no change above the limit is large enough
        light.Add(block, Math.Min(brightness, MaxDarkerLight + MinLightChange), canBePeak: true);

        float sum = color.X + color.Y + color.Z;
        float redness = Math.Max(0, color.X - color.Y - color.Z) * RedFactor;
        red.Add(block, redness, canBePeak: color.X > sum * MinRedShare);
    }

    static Vector3 GetAverageLight(Pixels picture, int left, int top, int width, int height)
    {
        var sum = Vector3.Zero;
        for (int y = top; y < top + height; y++)
        {
            var row = picture.Bytes.Slice((y * picture.Width + left) * 4, width * 4);
            for (int i = 0; i < row.Length; i += 4)
                sum += new Vector3(lightByValue[row[i]], lightByValue[row[i + 1]], lightByValue[row[i + 2]]);
        }

        return sum / (width * height);
    }
}
