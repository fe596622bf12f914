namespace Skelmoor;

/// <summary>Shifts the hue of the image on the same object while enabled.</summary>
public sealed class HueShader : Component
{
    readonly Material hueMaterial = new(Shaders.UIHue);
    Material? originalMaterial;
    float hueDegrees = 120;
    bool realistic;

    public float HueDegrees
    {
        get => hueDegrees;
        set
        {
            hueDegrees = value;
            Apply();
        }
    }

    /// <summary>Whether each colour keeps its brightness.</summary>
    public bool Realistic
    {
        get => realistic;
        set
        {
            realistic = value;
            Apply();
        }
    }

    protected override void OnEnable()
    {
        Apply();
        if (Object.Get<Image>() is not { } image)
            return;

        originalMaterial = image.Material;
        image.Material = hueMaterial;
    }

    protected override void OnDisable()
    {
        if (Object.Get<Image>() is { } image)
            image.Material = originalMaterial;
    }

    void Apply()
    {
        var (red, green, blue) = GetMatrixRows(hueDegrees, realistic);
        hueMaterial.Set("_HueRed", new Vector4(red, 0));
        hueMaterial.Set("_HueGreen", new Vector4(green, 0));
        hueMaterial.Set("_HueBlue", new Vector4(blue, 0));
    }

    /// <summary>Returns the weights of the old red, green and blue in each new component.</summary>
    internal static (Vector3 Red, Vector3 Green, Vector3 Blue) GetMatrixRows(float degrees, bool realistic)
    {
        var (sine, cosine) = MathF.SinCos(degrees * (MathF.PI / 180));
        if (realistic)
        {
            // The matrix of SVG's hueRotate. The first vector contains each component's share of the brightness.
            var light = new Vector3(0.213f, 0.715f, 0.072f);
            return (
                light + cosine * (Vector3.UnitX - light) + sine * new Vector3(-0.213f, -0.715f, 0.928f),
                light + cosine * (Vector3.UnitY - light) + sine * new Vector3(0.143f, 0.14f, -0.283f),
                light + cosine * (Vector3.UnitZ - light) + sine * new Vector3(-0.787f, 0.715f, 0.072f));
        }

        // A rotation about the grey axis.
        float same = (1 + 2 * cosine) / 3;
        float next = (1 - cosine) / 3 - sine / MathF.Sqrt(3);
        float last = (1 - cosine) / 3 + sine / MathF.Sqrt(3);
        return (new(same, next, last), new(last, same, next), new(next, last, same));
    }
}
