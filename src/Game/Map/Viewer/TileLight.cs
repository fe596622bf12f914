namespace Skelmoor;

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
            float minBrightness = 0.45 * c.a;
            float brightness = min(minBrightness + dot(c.rgb, vec3(0.4)), c.a);
            return vec4(blend.rgb * brightness, c.a) * tint * offRoad;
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
            // "blend" and "tint" in the material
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
