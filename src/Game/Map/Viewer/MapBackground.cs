namespace Skelmoor;

/// <summary>Draws the dark background of the map, lighter in the middle. The far land and the drifting mist are in front of it.</summary>
public sealed class MapBackground : Renderer
{
    /// <summary>Depths: the far land is in front of the background, and the mist in front of the far land.</summary>
    public const float LandDepth = -1, MistDepth = -2;

    const string Code = """
        vec4 paint()
        {
            float far = dot(at, at) * 0.5;
            return vec4(mix(tint.rgb * 1.55 + 0.04, tint.rgb * 0.87, far * (2 - far)), 1);
        }
        """;

    readonly Material gradient = Materials.CreatePattern(Code);

    public required Camera Camera { get; init; }

    protected override void Draw(SpriteBatch batch)
    {
        batch.Use(gradient);
        batch.Fill(Camera.ViewBounds, new Bounds(-1, -1, 1, 1), Matrix3x2.Identity, MapMist.ForActiveSet.Ground.Premultiplied);
    }

    /// <summary>
    /// Returns a pseudorandom number from 0 to 1 that is always the same for a position and seed. Independent properties of a place need
    /// different seeds.
    /// </summary>
    public static float GetNoise(Coord coord, int seed)
    {
        uint hash = (uint)(coord.X * 374761393 + coord.Y * 668265263 + seed * 1442695041);
        hash = (hash ^ hash >> 13) * 1274126177;
        return (hash >> 16) / 65536f;
    }
}

/// <summary>Draws endlessly drifting banks of mist.</summary>
public sealed class DriftingMist : Renderer
{
    /// <summary>In units per second.</summary>
    const float DriftSpeed = 2.5f;

    /// <summary>How much the mist moves with the camera, from 0 to 1, because it is far below the tiles.</summary>
    const float ParallaxFactor = 0.35f;

    /// <summary>The size of a grid cell, each of which contains one bank of mist.</summary>
    static readonly Vector2 cellSize = new(190, 84);

    readonly Sprite bank = Assets.RequireSprite("map/fog-bank");

    public required Camera Camera { get; init; }

    protected override void Draw(SpriteBatch batch)
    {
        var view = Camera.ViewBounds;
        var mist = MapMist.ForActiveSet;
        var origin = view.Center * ParallaxFactor + new Vector2((float)Clock.Unscaled * DriftSpeed, 0);
        // the margins are for banks that extend into the view from cells outside it
        var first = (new Vector2(view.Left, view.Bottom) - origin) / cellSize - new Vector2(1.5f);
        var last = (new Vector2(view.Right, view.Top) - origin) / cellSize + new Vector2(0.5f);
        for (int y = (int)MathF.Ceiling(first.Y); y <= last.Y; y++)
        {
            for (int x = (int)MathF.Ceiling(first.X); x <= last.X; x++)
                DrawBank(batch, new Coord(x, y), origin, mist);
        }
    }

    void DrawBank(SpriteBatch batch, Coord cell, Vector2 origin, MapMist mist)
    {
        var offsetInCell = new Vector2(MapBackground.GetNoise(cell, seed: 1), MapBackground.GetNoise(cell, seed: 2));
        var position = origin + (new Vector2(cell.X, cell.Y) + offsetInCell) * cellSize;
        bool isLit = MapBackground.GetNoise(cell, seed: 3) < 0.3f;
        float scale = 0.9f + 0.5f * MapBackground.GetNoise(cell, seed: 4);
        var transform = Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation(position);
        var color = isLit ? mist.LitBank.WithAlpha(0.16f) : mist.Bank.WithAlpha(0.5f);
        batch.Draw(bank, transform, color.Premultiplied);
    }
}
