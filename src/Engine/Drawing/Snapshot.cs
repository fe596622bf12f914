namespace Skelmoor.Engine;

/// <summary>A renderer's appearance at one moment, stored as a single picture on a shared page.</summary>
sealed class Snapshot
{
    /// <summary>Pixels per unit: the resolution of the pictures themselves.</summary>
    const float PixelsPerUnit = Texture.TexelsPerUnit;

    static readonly SpriteBatch batch = new();

    readonly Renderer renderer;
    Sprite? sprite;

    public Snapshot(Renderer renderer) => this.renderer = renderer;

    /// <summary>Whether the renderer still shows this snapshot. Otherwise its space on the page is free.</summary>
    public bool IsInUse => !renderer.Destroyed && renderer.Snapshot == this;

    public void Draw(SpriteBatch into)
    {
        sprite ??= Capture();
        into.Draw(sprite, Matrix3x2.CreateTranslation(renderer.Object.World.Translation));
    }

    Sprite Capture()
    {
        // An exception may have left quads from an earlier capture.
        batch.Clear();
        batch.Use(renderer.Material);
        renderer.Draw(batch);

        var contentBounds = batch.Count > 0 ? batch.ContentBounds : new Bounds(0, 0, 0, 0);
        float scale = Math.Min(PixelsPerUnit, SnapshotPage.MaxContentSide / Math.Max(contentBounds.Width, contentBounds.Height));

        // A transparent border of one pixel keeps the edge smooth.
        int width = (int)MathF.Ceiling(contentBounds.Width * scale) + 2;
        int height = (int)MathF.Ceiling(contentBounds.Height * scale) + 2;

        var (page, x, y) = SnapshotPage.Allocate(this, width, height);
        var worldArea = Bounds.FromCenter(contentBounds.Center, new Vector2(width, height) / scale);
        page.Draw(batch, View.ForTarget(worldArea, x, y, width, height), Color.Clear);

        return new Sprite
        {
            Name = "snapshot",
            Texture = page.Texture,
            TextureArea = (x, y, width, height),
            Size = worldArea.Size,
            Pivot = renderer.Object.World.Translation - new Vector2(worldArea.Left, worldArea.Bottom),
        };
    }
}
