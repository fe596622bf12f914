namespace Skelmoor.Engine;

/// <summary>
/// Distorts the view of the camera on the same object like a lens. The lens is whatever is on one layer, which the camera itself doesn't
/// show; more opaque means thicker. Only the area under the lens is drawn again, so this costs nothing without one.
/// </summary>
public sealed class DisplacementShader : Component
{
    /// <summary>Distance in units, to both sides of a point, at which the lens is sampled to find its slope.</summary>
    const float SlopeWidth = 4;

    /// <summary>Units by which a slope from transparent to opaque shifts the picture.</summary>
    const float Strength = 26;

    const string Code = """
        uniform sampler2D _DisplacementTex;
        uniform vec2 _Step;
        uniform vec2 _Strength;
        uniform vec2 _Last;
        // how thick the lens is beside this position
        float lens(vec2 aside) { return texture(_DisplacementTex, min(at + aside, _Last)).a; }
        vec4 paint()
        {
            vec2 x = vec2(_Step.x, 0), y = vec2(0, _Step.y);
            vec2 slope = vec2(lens(x) - lens(-x), lens(y) - lens(-y));
            vec4 shifted = texture(picture, min(at + slope * _Strength, _Last));
            return slope == vec2(0) ? vec4(0) : vec4(shifted.rgb, 1);
        }
        """;

    static readonly SpriteBatch batch = new();

    readonly Material material = new(Code);

    // Created when the lens is first visible: what the camera shows, and the lens itself.
    RenderTarget? source;
    RenderTarget? displacementTexture;

    public required int Layer { get; init; }

    /// <summary>Distorts what the camera has just drawn on the window.</summary>
    internal void Distort(Camera camera)
    {
        RendererList.Draw(batch, 1u << Layer);

        var whole = View.ForWindow(camera.ViewBounds, 0, 0, Screen.Width, Screen.Height);
        var (x, y, width, height) = batch.Count > 0 ? whole.GetPixels(batch.ContentBounds) : default;
        bool isLensVisible = width > 0 && height > 0;
        if (!isLensVisible)
        {
            batch.Clear();
            return;
        }

        var low = camera.ToWorld(new Vector2(x, y));
        var high = camera.ToWorld(new Vector2(x + width, y + height));
        var part = new Bounds(low.X, low.Y, high.X, high.Y);

        var (picture, lens) = GetTargets();
        lens.Draw(batch, View.ForTarget(part, 0, 0, width, height), Color.Clear);
        camera.Render(picture, part, width, height);

        var texel = new Vector2(1f / lens.Width, 1f / lens.Height);
        material.Set("_DisplacementTex", lens.Texture);
        material.Set("_Step", SlopeWidth * camera.Zoom * texel);
        material.Set("_Strength", Strength * camera.Zoom * texel);
        // The last position that was drawn: the targets are as large as the screen, whatever the size of the lens.
        material.Set("_Last", new Vector2(width - 0.5f, height - 0.5f) * texel);

        var distorted = new Sprite
        {
            Name = "bent",
            Texture = picture.Texture,
            TextureArea = (0, 0, width, height),
            Size = part.Size,
            Pivot = default,
        };

        batch.Use(material);
        batch.Draw(distorted, Matrix3x2.CreateTranslation(low));
        Surface.Draw(batch, View.ForWindow(part, Screen.Left + x, Screen.Bottom + y, width, height), background: null);
    }

    /// <summary>Returns the targets for the picture and the lens, recreated when the window size has changed.</summary>
    (RenderTarget Picture, RenderTarget Lens) GetTargets()
    {
        bool fitsScreen = source?.Width == Screen.Width && source.Height == Screen.Height;
        if (!fitsScreen)
            Release();

        source ??= new RenderTarget("unbent picture", Screen.Width, Screen.Height);
        displacementTexture ??= new RenderTarget("DisplacementShaderRenderTexture", Screen.Width, Screen.Height);
        return (source, displacementTexture);
    }

    void Release()
    {
        source?.Release();
        displacementTexture?.Release();
        source = null;
        displacementTexture = null;
    }

    protected override void OnDestroy() => Release();
}
