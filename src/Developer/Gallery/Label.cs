namespace Skelmoor.Debugging;

/// <summary>The name of an object. Its size doesn't depend on the zoom, but has a maximum width.</summary>
sealed class Label : Renderer
{
    static readonly Color textColor = Color.FromHex("fff7e6");
    static readonly Color outlineColor = Color.FromHex("1d1720");

    public required string Text { get; init; }
    public required Camera Camera { get; init; }

    /// <summary>The maximum width in world units.</summary>
    public required float MaxWidth { get; init; }

    /// <summary>Whether the text is centred on its position.</summary>
    public bool IsCentered { get; init; }

    protected override void Draw(SpriteBatch batch)
    {
        float width = TextLine.GetWidth(Text);
        float scale = MathF.Min(ScreenUtils.GetZoomForHUD() / Camera.Zoom, MaxWidth / width);
        var transform = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(Object.World.Translation);
        if (IsCentered)
            transform.M31 -= width * scale / 2;

        TextLine.Draw(batch, Text, transform, textColor, outlineColor);
    }
}
