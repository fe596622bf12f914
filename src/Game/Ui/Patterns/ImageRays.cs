namespace Skelmoor;

/// <summary>Light with rotating rays behind a person or a reward. All instances rotate in sync, even during a pause.</summary>
public sealed class ImageRays : PatternGraphic, IFrameHandler
{
    readonly Material raysMaterial = Materials.CreatePattern(Shaders.UIRaysWithCenterLight);
    Color rayColor;

    public ImageRays() => RayColor = new Color(1, 0, 0);

    protected override Material DefaultMaterial => raysMaterial;

    public Color RayColor
    {
        get => rayColor;
        set
        {
            rayColor = value;
            raysMaterial.Set("_RayColor", value);
        }
    }

    /// <summary>Clockwise speed of the rays.</summary>
    public float DegreesPerSecond { get; set; } = 10;

    public void OnFrame() => Object.Angle = (float)(-Clock.Unscaled * DegreesPerSecond % 360);
}
