namespace Skelmoor;

/// <summary>A light of the wheel, on its rim or over a segment.</summary>
public sealed class RouletteLamp(Image imageOn)
{
    /// <summary>Brightness, from 0 to 1.</summary>
    public float Lighting
    {
        get => imageOn.Color.A;
        set => imageOn.Color = Color.White.WithAlpha(Math.Clamp(value, 0, 1));
    }
}
