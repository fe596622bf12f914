namespace Skelmoor.Debugging;

/// <summary>The name of an object. Its size doesn't depend on the zoom, but has a maximum width.</summary>
sealed class Label : Renderer
{
    static readonly Color fill = Color.FromHex("fff7e6");
    static readonly Color rim = Color.FromHex("1d1720");

    public required string Text { get; init; }
    public required Camera Camera { get; init; }

    /// <summary>The maximum width in world units.</summary>
    public required float Room { get; init; }

    /// <summary>Whether the text is centred on its position.</summary>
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
