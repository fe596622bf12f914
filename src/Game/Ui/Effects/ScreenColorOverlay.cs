namespace Skelmoor;

/// <summary>Colours everything that the camera beside it shows, while it is enabled: the more opaque the colour, the more.</summary>
public sealed class ScreenColorOverlay : Component
{
    Color overlayColor = new(1, 0, 0);
    float intensity = 1;

    public Color OverlayColor
    {
        get => overlayColor;
        set
        {
            overlayColor = value;
            Apply();
        }
    }

    public float Intensity
    {
        get => intensity;
        set
        {
            intensity = value;
            Apply();
        }
    }

    protected override void OnEnable() => Apply();

    protected override void OnDisable() => Apply();

    void Apply()
    {
        if (Object?.Get<Camera>() is not { } camera)
            return;
        camera.OverlayColor = overlayColor;
        camera.OverlayIntensity = Running ? intensity * overlayColor.A : 0;
    }
}
