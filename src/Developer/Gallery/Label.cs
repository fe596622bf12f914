namespace Skelmoor.Debugging;

/// <summary>A name beside what is shown: equally large however near the camera is, but never wider than its room.</summary>
sealed class Label : Renderer
{
    static readonly Color fill = Color.FromHex("fff7e6");
    static readonly Color rim = Color.FromHex("1d1720");

    public required string Text { get; init; }
    public required Camera Camera { get; init; }

    /// <summary>In the world's units; the label starts at the left end of its room, or stands in its middle.</summary>
    public required float Room { get; init; }
    public bool IsCentred { get; init; }

    protected override void Draw(SpriteBatch batch)
    {
        float width = Lettering.WidthOf(Text);
        float scale = MathF.Min(ScreenUtils.GetZoomForHUD() / Camera.Zoom, Room / width);
        var place = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(Object.World.Translation);
        if (IsCentred)
            place.M31 -= width * scale / 2;
        Lettering.Draw(batch, Text, place, fill, rim);
    }
}
