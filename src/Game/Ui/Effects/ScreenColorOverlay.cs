namespace Skelmoor;

/// <summary>Overlays a colour on the view of the camera on the same object while enabled, by the colour's opacity.</summary>
public sealed class ScreenColorOverlay : Component
{
    Color overlayColor = new(1, 0, 0);
    float intensity = 1;

    /// <summary>Medium grey changes nothing; darker colours darken, brighter ones brighten.</summary>
    public Color OverlayColor
    {
        get => overlayColor;
        set
        {
            overlayColor = value;
            Apply();
        }
    }

    /// <summary>Strength of the overlay: 0 is none, above 1 exaggerates.</summary>
    public float Intensity
    {
        get => intensity;
        set
        {
            intensity = value;
            Apply();
        }
    }

    /// <summary>Returns the camera's overlay, adding a transparent one if needed.</summary>
    public static ScreenColorOverlay GetOrAdd(Camera camera) =>
        camera.Object.Get<ScreenColorOverlay>()
            ?? camera.Object.Add(new ScreenColorOverlay { OverlayColor = new Color(0.5f, 0.5f, 0.5f, 0) });

    public Tween TweenColor(Color to, float seconds) => Tweener.To(() => OverlayColor, value => OverlayColor = value, to, seconds);

    public Tween TweenIntensity(float to, float seconds) => Tweener.To(() => Intensity, value => Intensity = value, to, seconds);

    protected override void OnEnable() => Apply();

    protected override void OnDisable() => Apply();

    void Apply()
    {
        // The properties are first set before the component has an object.
        if (Object?.Get<Camera>() is not { } camera)
            return;

        camera.OverlayColor = overlayColor;
        camera.OverlayIntensity = IsActiveInScene ? intensity * overlayColor.A : 0;
    }
}
