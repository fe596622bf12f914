namespace Skelmoor;

/// <summary>
/// Light behind a person or a reward. All of them turn in step, on a clock that no pause stops, and keep their angle when they
/// are hidden for a while.
/// </summary>
public sealed class ImageRays : PatternGraphic, IFrame
{
    readonly Material rays = Materials.Pattern(Shaders.UIRaysWithCenterLight);
    Color rayColor;

    public ImageRays() => RayColor = new Color(1, 0, 0);

    protected override Material UsualMaterial => rays;

    public Color RayColor
    {
        get => rayColor;
        set
        {
            rayColor = value;
            rays.Set("_RayColor", value);
        }
    }

    /// <summary>Clockwise.</summary>
    public float DegreesPerSecond { get; set; } = 10;

    public void OnFrame() => Object.Angle = (float)(-Clock.Unscaled * DegreesPerSecond % 360);
}
