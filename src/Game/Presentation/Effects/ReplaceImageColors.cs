namespace Skelmoor;

/// <summary>
/// Recolours the dark, middle and light parts of the image on the same object. The outline stays the same, so that any drawing can have
/// the colours of a rarity.
/// </summary>
public sealed class ReplaceImageColors : Component
{
    const string Shader = """
        uniform vec4 _ColorR;
        uniform vec4 _ColorG;
        uniform vec4 _ColorB;
        vec4 paint()
        {
            vec4 c = plain();
            float light = dot(c.rgb, vec3(0.3, 0.59, 0.11)) / max(c.a, 0.001);
            vec3 painted = mix(_ColorR.rgb, _ColorG.rgb, smoothstep(0.3, 0.6, light));
            painted = mix(painted, _ColorB.rgb, smoothstep(0.6, 0.9, light));
            return vec4(mix(c.rgb, painted * c.a, smoothstep(0.1, 0.25, light)), c.a);
        }
        """;

    /// <summary>One material per set of colours, so that images with the same colours are drawn together.</summary>
    static readonly Dictionary<(Color, Color, Color), Material> materials = [];

    Color colorR = new(0, 0.25f, 0);
    Color colorG = new(0, 0.5f, 0);
    Color colorB = new(0, 0.75f, 0);

    /// <param name="newColors">for the shade, the middle and the light; more than three are ignored</param>
    public void SetColors(IReadOnlyList<Color> newColors)
    {
        colorR = newColors[0];
        colorG = newColors[1];
        colorB = newColors[2];

        if (IsActiveInScene)
            Apply();
    }

    protected override void OnEnable() => Apply();

    protected override void OnDisable()
    {
        if (Object.Get<Image>() is { } image)
            image.Material = null;
    }

    void Apply()
    {
        if (Object.Get<Image>() is { } image)
            image.Material = GetMaterial();
    }

    Material GetMaterial()
    {
        var colors = (colorR, colorG, colorB);
        if (materials.TryGetValue(colors, out var material))
            return material;

        material = new Material(Shader);
        material.Set("_ColorR", colorR);
        material.Set("_ColorG", colorG);
        material.Set("_ColorB", colorB);
        materials.Add(colors, material);

        return material;
    }
}
