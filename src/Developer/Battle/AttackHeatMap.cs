namespace Skelmoor.Debugging;

/// <summary>A row of bars, one per value, from blue for the smallest to red for the largest.</summary>
public sealed class AttackHeatMap : Graphic
{
    static readonly Color[] colors =
        [Color.FromHex("0000ff"), Color.FromHex("00ffff"), Color.FromHex("00ff00"), Color.FromHex("ffeb04"), Color.FromHex("ff0000")];

    IReadOnlyList<int> rawValues = [];

    public AttackHeatMap() => IsRaycastTarget = false;

    /// <summary>Shows these values, including any later changes to the list.</summary>
    public void SetRawValues(IReadOnlyList<int> values) => rawValues = values;

    protected override Material DefaultMaterial => Materials.UINoTexture;

    protected override void Draw(SpriteBatch batch)
    {
        if (rawValues.Count == 0)
            return;

        var area = Rect.Bounds;
        float width = area.Width / rawValues.Count;
        int min = rawValues.Min(), max = rawValues.Max();
        for (int i = 0; i < rawValues.Count; i++)
        {
            float left = area.Left + i * width;
            batch.Fill(new Bounds(left, area.Bottom, left + width, area.Top), Object.World, GetColor(rawValues[i], min, max).Premultiplied);
        }
    }

    /// <summary>Returns the colour of a value. If all values are equal, it is that of the smallest.</summary>
    internal static Color GetColor(int value, int min, int max)
    {
        if (min == max)
            return colors[0];

        float position = (float)(value - min) / (max - min) * (colors.Length - 1);
        // the largest value is at the end of the last pair of colours
        int lower = Math.Min((int)position, colors.Length - 2);
        return Color.Lerp(colors[lower], colors[lower + 1], position - lower);
    }
}
