namespace Skelmoor.Debugging;

/// <summary>A row of bars, one per value, from blue for the smallest to red for the largest.</summary>
public sealed class AttackHeatMap : Graphic
{
    static readonly Color[] colors =
        [Color.FromHex("0000ff"), Color.FromHex("00ffff"), Color.FromHex("00ff00"), Color.FromHex("ffeb04"), Color.FromHex("ff0000")];

    IReadOnlyList<int> rawValues = [];

    public AttackHeatMap() => CatchesPointer = false;

    /// <summary>Shows these values, including any later changes to the list.</summary>
    public void SetRawValues(IReadOnlyList<int> values) => rawValues = values;

    protected override Material UsualMaterial => Materials.UINoTexture;

    protected override void Draw(SpriteBatch batch)
    {
        if (rawValues.Count == 0)
            return;
        var area = Rect.Area;
        float width = area.Width / rawValues.Count;
        int least = rawValues.Min(), most = rawValues.Max();
        for (int i = 0; i < rawValues.Count; i++)
        {
            float left = area.Left + i * width;
            batch.Fill(new Area(left, area.Bottom, left + width, area.Top), Object.World, ColorOf(rawValues[i], least, most).Premultiplied);
        }
    }

    /// <summary>Returns the colour of a value. If all values are equal, it is that of the smallest.</summary>
    internal static Color ColorOf(int value, int least, int most)
    {
        if (least == most)
            return colors[0];
        float share = (float)(value - least) / (most - least) * (colors.Length - 1);
        int from = Math.Min((int)share, colors.Length - 2);
        return Color.Lerp(colors[from], colors[from + 1], share - from);
    }
}
