namespace Skelmoor;

/// <summary>Shifts the hue of the image on the same object while enabled.</summary>
public sealed class HueShader : Component
{
    readonly Material hueMaterial = new(Shaders.UIHue);
    Material? originalMaterial;
    float hueDegrees = 120;

    public float HueDegrees
    {
        get => hueDegrees;
        set
        {
            hueDegrees = value;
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
        var (red, green, blue) = GetMatrixRows(hueDegrees);
        hueMaterial.Set("_HueRed", new Vector4(red, 0));
        hueMaterial.Set("_HueGreen", new Vector4(green, 0));
        hueMaterial.Set("_HueBlue", new Vector4(blue, 0));
    }

    /// <summary>Returns the weights of the old red, green and blue in each new component.</summary>
    internal static (Vector3 Red, Vector3 Green, Vector3 Blue) GetMatrixRows(float degrees)
    {
        // A rotation about the grey axis. Each new component mixes the old component of the same colour with those of the next and the
        // previous colour in the circle red, green, blue.
        var (sine, cosine) = MathF.SinCos(degrees * (MathF.PI / 180));
        float same = (1 + 2 * cosine) / 3;
        float next = (1 - cosine) / 3 - sine / MathF.Sqrt(3);
        float previous = (1 - cosine) / 3 + sine / MathF.Sqrt(3);
        return (new(same, next, previous), new(previous, same, next), new(next, previous, same));
    }
}
