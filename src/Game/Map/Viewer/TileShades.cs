namespace Skelmoor;

/// <summary>Materials that colour a tile by its fog: each channel is a mix of all three, plus the colour of the set's mist.</summary>
public static class FogMaterials
{
    const string Code = """
        uniform vec4 _Red;
        uniform vec4 _Green;
        uniform vec4 _Blue;
        uniform vec4 _Mist;
        vec4 paint()
        {
            vec4 c = plain();
            vec3 ground = c.a * _Mist.rgb;
            return vec4(dot(vec4(c.rgb, ground.r), _Red), dot(vec4(c.rgb, ground.g), _Green), dot(vec4(c.rgb, ground.b), _Blue), c.a);
        }
        """;

    static readonly Material black = Make(new(0.2f, 0.15f, 0.04f, 0.85f), new(0.13f, 0.18f, 0.05f, 0.85f), new(0.13f, 0.15f, 0.12f, 0.85f));
    static readonly Material farLand =
        Make(new(0.15f, 0.11f, 0.03f, 0.95f), new(0.1f, 0.13f, 0.03f, 0.95f), new(0.1f, 0.12f, 0.08f, 0.95f));
    static readonly Material preGreen =
        Make(new(0.34f, 0.18f, 0.06f, 0.65f), new(0.16f, 0.33f, 0.06f, 0.65f), new(0.14f, 0.17f, 0.32f, 0.65f));

    static readonly Material permanentlyBlocked =
        Make(new(0.12f, 0.18f, 0.04f, 0.6f), new(0.13f, 0.22f, 0.05f, 1), new(0.16f, 0.26f, 0.08f, 1));

    /// <summary>Returns the material that darkens a tile; null for an open one.</summary>
    public static Material? Get(Cell cell) => cell.CellColor switch
    {
        Cell.Color.Green => null,
        Cell.Color.PreGreen => cell.IsPermanentlyBlocked ? permanentlyBlocked : preGreen,
        _ => black,
    };

    public static Material ForFarLand => farLand;

    public static void SetMist(MapMist mist)
    {
        foreach (var material in (Material[])[black, farLand, preGreen, permanentlyBlocked])
            material.Set("_Mist", new Vector4(mist.Ground.R, mist.Ground.G, mist.Ground.B, 1));
    }

    static Material Make(Vector4 red, Vector4 green, Vector4 blue)
    {
        var material = new Material(Code);
        material.Set("_Red", red);
        material.Set("_Green", green);
        material.Set("_Blue", blue);
        return material;
    }
}

/// <summary>Draws a tile without the walls that its neighbours hide, because with software rendering every pixel counts.</summary>
sealed class TileRenderer(Sprite? sprite) : Renderer
{
    /// <summary>How much of a hidden wall is drawn, because it is visible while the neighbour jumps.</summary>
    const float WallMargin = 12;

    public bool IsLeftWallShown { get; set; } = true;
    public bool IsRightWallShown { get; set; } = true;

    protected override void Draw(SpriteBatch batch)
    {
        if (sprite == null)
            return;
        var transform = Matrix3x2.CreateTranslation(-sprite.Pivot) * Object.World;
        DrawHalf(0, IsLeftWallShown);
        DrawHalf(sprite.Size.X, IsRightWallShown);

        void DrawHalf(float outerX, bool isWallShown)
        {
            if (isWallShown)
                batch.DrawPart(sprite, new(outerX, sprite.Size.Y), new(outerX, 0),
                    new(sprite.Pivot.X, 0), new(sprite.Pivot.X, sprite.Size.Y), transform);
            else
                DrawHalfOfTop(batch, sprite, outerX, WallMargin, transform);
        }
    }

    /// <summary>Draws a tile's ground and the objects on it, without its walls.</summary>
    public static void DrawTop(SpriteBatch batch, Sprite sprite, Matrix3x2 transform, uint tint = 0xFFFFFFFF)
    {
        transform = Matrix3x2.CreateTranslation(-sprite.Pivot) * transform;
        DrawHalfOfTop(batch, sprite, 0, 0, transform, tint);
        DrawHalfOfTop(batch, sprite, sprite.Size.X, 0, transform, tint);
    }

    static void DrawHalfOfTop(
        SpriteBatch batch, Sprite sprite, float outerX, float wallMargin, in Matrix3x2 transform, uint tint = 0xFFFFFFFF)
    {
        float innerX = sprite.Pivot.X, innerY = sprite.Pivot.Y - wallMargin, top = sprite.Size.Y;
        float outerY = innerY + TileUtils.TileHeight / 2;
        batch.DrawPart(sprite, new(outerX, top), new(outerX, outerY), new(innerX, innerY), new(innerX, top), transform, tint);
    }
}

/// <summary>
/// Tints a tile and its objects, but not the neighbours' roofs in front of it. Jumps with the tile. The road keeps its colour, so that it
/// can be followed from tile to tile.
/// </summary>
public sealed class TileLight : Renderer
{
    /// <summary>Dark parts of the picture stay darker, so that the scenery remains visible.</summary>
    const string Code = """
        uniform vec4 _Road;
        vec4 paint()
        {
            vec4 c = texel();
            float offRoad = smoothstep(0.02, 0.07, distance(c.rgb, _Road.rgb * c.a));
            return vec4(blend.rgb * min(0.45 * c.a + dot(c.rgb, vec3(0.4)), c.a), c.a) * tint * offRoad;
        }
        """;

    static readonly Material glow = new(Code);

    readonly Sprite? sprite;

    public TileLight(Sprite? sprite)
    {
        this.sprite = sprite;
        Material = glow;
    }

    public bool Pulses { get; init; }

    /// <summary>Sets the road's colour, which isn't tinted and differs between sets.</summary>
    public static void SetRoadColor(Color road) => glow.Set("_Road", new Vector4(road.R, road.G, road.B, 1));

    protected override void OnCreate()
    {
        if (Pulses)
            this.TweenAlpha(0.15f, 0.8f).WithEase(Ease.InOutSine).WithYoyo();
    }

    /// <summary>The light's colour. Opacity is its strength.</summary>
    public Color Color
    {
        set
        {
            Mix = value.WithAlpha(1);
            Tint = Color.White.WithAlpha(value.A);
        }
    }

    protected override void Draw(SpriteBatch batch)
    {
        if (sprite != null)
            TileRenderer.DrawTop(batch, sprite, Object.World);
    }
}

/// <summary>Which corners of a tile face a mission that blocks it. An edge counts as both of its corners.</summary>
public readonly record struct TileShaderData(bool Top, bool Right, bool Bottom, bool Left)
{
    /// <summary>Returns the corners that face the neighbour at this offset.</summary>
    public static TileShaderData GetData(Coord offset) =>
        new(Top: offset.X + offset.Y > 0, Right: offset.X > offset.Y, Bottom: offset.X + offset.Y < 0, Left: offset.X < offset.Y);

    public TileShaderData Merge(TileShaderData other) =>
        new(Top || other.Top, Right || other.Right, Bottom || other.Bottom, Left || other.Left);
}

/// <summary>Draws a blocking mission's red glow over a tile, from the mission's side.</summary>
sealed class LockedCover : Renderer
{
    static readonly uint glow = Color.FromHex("d1330470").Premultiplied;

    public TileShaderData Data { get; set; }

    protected override void Draw(SpriteBatch batch)
    {
        if (Data == default)
            return;
        const float halfWidth = TileUtils.TileWidth / 2, halfHeight = TileUtils.TileHeight / 2;
        var center = Object.World.Translation + new Vector2(0, halfHeight);
        ReadOnlySpan<(Vector2 At, uint Tint)> corners =
            [Corner(0, halfHeight, Data.Top), Corner(halfWidth, 0, Data.Right),
                Corner(0, -halfHeight, Data.Bottom), Corner(-halfWidth, 0, Data.Left)];
        // a triangle from the centre to each edge
        for (int i = 0; i < corners.Length; i++)
            batch.Fill((center, 0), corners[i], corners[(i + 1) % corners.Length], (center, 0));

        (Vector2, uint) Corner(float x, float y, bool isLit) => (center + new Vector2(x, y), isLit ? glow : 0);
    }
}

/// <summary>Draws two fading shadows along the edges at a tile's corner.</summary>
public class TileShadows : Renderer
{
    static readonly uint shade = Color.FromHex("120d1880").Premultiplied;

    public bool IsLeftShown { get; set; }
    public bool IsRightShown { get; set; }

    // Whether the shadow fades out at that end, because no neighbour continues it.
    public bool EndsLeft { get; set; }
    public bool EndsRight { get; set; }

    /// <summary>How far the edges rise from the corner to the sides; negative for the highest corner.</summary>
    protected virtual float EdgeRise => TileUtils.TileHeight / 2;

    protected override void Draw(SpriteBatch batch)
    {
        if (IsLeftShown)
            DrawSide(batch, -1, EndsLeft ? 0 : shade);
        if (IsRightShown)
            DrawSide(batch, 1, EndsRight ? 0 : shade);
    }

    void DrawSide(SpriteBatch batch, int side, uint shadeAtEnd)
    {
        var corner = Object.World.Translation;
        var end = corner + new Vector2(side * TileUtils.TileWidth / 2, EdgeRise);
        var down = new Vector2(0, -26);
        batch.Fill((corner, shade), (end, shadeAtEnd), (end + down, 0), (corner + down, 0));
    }
}

/// <summary>Draws shadows on the walls behind a jumping tile. There is only one per map, for the last tile that jumped.</summary>
public sealed class ShadowBehindTile : TileShadows
{
    Cell? tappedCell;

    protected override float EdgeRise => -base.EdgeRise;

    public void Show(Cell cell)
    {
        tappedCell = cell;
        var grid = TilesStorage.Instance.CellCollection;
        IsLeftShown = grid.IsCellVisible(TileUtils.GetUpLeftCoord(cell.Coord));
        IsRightShown = grid.IsCellVisible(TileUtils.GetUpRightCoord(cell.Coord));
        Object.Position = Map.GetPosition(cell.Coord) + new Vector3(0, TileUtils.TileHeight - 1, 0.5f);
        Object.Active = true;
    }

    /// <summary>Hides the shadows, unless another tile has jumped meanwhile.</summary>
    public void Hide(Cell cell)
    {
        if (cell == tappedCell)
            Object.Active = false;
    }
}
