namespace Skelmoor;

/// <summary>
/// Draws the turning leaves of the book. The spine is at the middle of the rectangle. Each leaf is a row of narrow strips that bends, so
/// that its free edge moves first.
/// </summary>
sealed class ZombiepediaPageGraphics : Graphic
{
    const int StripCount = 16;

    /// <summary>The delay between two leaves, as a share of a turn.</summary>
    const float Lag = 0.18f;

    /// <summary>The share of a turn after which a leaf touches the page below.</summary>
    const float LandingProgress = 0.85f;

    /// <summary>How far an upright leaf bends from spine to edge, in radians.</summary>
    const float Curl = 1.5f;

    /// <summary>The camera's height above the book.</summary>
    const float CameraHeight = 1300;

    readonly Vertex[] corners = new Vertex[4];

    /// <summary>1 towards the end of the book, -1 towards its start.</summary>
    public int Direction { get; set; }

    public int Count { get; set; } = 1;

    /// <summary>
    /// The page that the first leaf shows until it is upright, and the one that the last leaf shows after that. All others are blank.
    /// </summary>
    public (Sprite? First, Sprite? Last) Pages { get; set; }

    /// <summary>From 0 to <see cref="End"/>. The first leaf is fully turned at 1.</summary>
    public float Progress { get; set; }
    public float End => 1 + Lag * (Count - 1);

    /// <summary>
    /// Where the free edge of a single leaf is, in page widths from the spine: 1 where the leaf lay, 0 if it is upright, and -1 when it has
    /// turned.
    /// </summary>
    public float EdgePosition
    {
        get => MathF.Cos(Progress * MathF.PI);
        set => Progress = MathF.Acos(value) / MathF.PI;
    }

    /// <summary>The number of leaves that have turned almost completely, and touch the page below.</summary>
    public int LandedCount => Enumerable.Range(0, Count).Count(leaf => GetLeafProgress(leaf) >= LandingProgress);

    float GetLeafProgress(int leaf) => Math.Clamp(Progress - Lag * leaf, 0, 1);

    protected override void Draw(SpriteBatch batch)
    {
        // On each side, the leaf closest to upright is on top.
        for (int leaf = Count - 1; leaf >= 0 && GetLeafProgress(leaf) < 0.5f; leaf--)
            DrawLeaf(batch, leaf);

        for (int leaf = 0; leaf < Count && GetLeafProgress(leaf) >= 0.5f; leaf++)
            DrawLeaf(batch, leaf);
    }

    void DrawLeaf(SpriteBatch batch, int leaf)
    {
        float angle = GetLeafProgress(leaf) * MathF.PI;
        float width = ZombiepediaPage.Size.X / StripCount;
        var blankPage = Assets.RequireSprite("book/page");
        var from = Vector2.Zero;
        for (int strip = 0; strip < StripCount; strip++)
        {
            float nearEdge = (float)strip / StripCount, farEdge = (strip + 1f) / StripCount;
            float bend = Curl * MathF.Sin(angle) * (nearEdge - 0.5f);
            var (sin, cos) = MathF.SinCos(Math.Clamp(angle + bend, 0, MathF.PI));
            var to = from + new Vector2(cos * Direction, sin) * width;

            var page = GetPage(leaf, isPastUpright: cos <= 0);
            // The blank is drawn as a left page, with its spine on the right.
            bool isRightPage = page != null && to.X > from.X;
            var textureRange = isRightPage ? (nearEdge, farEdge) : (1 - nearEdge, 1 - farEdge);

            float light = 1 - 0.3f * sin * sin;
            DrawStrip(batch, page ?? blankPage, from, to, textureRange, new Color(light, light, light));
            from = to;
        }
    }

    /// <returns>the page that the leaf shows; null if it is blank</returns>
    Sprite? GetPage(int leaf, bool isPastUpright)
    {
        if (isPastUpright)
            return leaf == Count - 1 ? Pages.Last : null;

        return leaf == 0 ? Pages.First : null;
    }

    /// <param name="from">x from the spine, y above the book</param>
    /// <param name="textureRange">the visible part of the picture's width</param>
    void DrawStrip(SpriteBatch batch, Sprite page, Vector2 from, Vector2 to, (float From, float To) textureRange, Color shade)
    {
        corners[0] = Corner(from, textureRange.From, up: 0);
        corners[1] = Corner(to, textureRange.To, up: 0);
        corners[2] = Corner(to, textureRange.To, up: 1);
        corners[3] = Corner(from, textureRange.From, up: 1);
        batch.Draw(page.Texture, corners, Object.World);

        Vertex Corner(Vector2 position, float across, int up)
        {
            var (x, y, width, height) = page.TextureArea;
            float perspectiveScale = CameraHeight / (CameraHeight - position.Y);
            return new Vertex
            {
                X = position.X * perspectiveScale,
                Y = (up - 0.5f) * ZombiepediaPage.Size.Y * perspectiveScale,
                U = (x + width * across) / page.Texture.Width,
                V = (y + height * (1f - up)) / page.Texture.Height,
                Tint = shade.Premultiplied,
            };
        }
    }
}
