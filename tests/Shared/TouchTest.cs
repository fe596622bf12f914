namespace Skelmoor.Tests;

/// <summary>A test with a canvas that fills the picture, at one unit per pixel, and a simulated mouse.</summary>
public abstract class TouchTest : EngineTest
{
    protected SceneObject Canvas { get; }
    protected Hand Hand { get; } = new();

    protected TouchTest(InputModule module)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        Canvas = new SceneObject("canvas");
        Canvas.Add(new Canvas { Camera = camera });
        new SceneObject("events").Add(module);
    }

    /// <summary>Adds a plain image that catches clicks. x and y are its lower left corner within the parent.</summary>
    protected SceneObject AddPlate(float x, float y, float width, float height, SceneObject? parent = null)
    {
        var plate = new SceneObject("plate", parent ?? Canvas);
        var rect = plate.Add<Rect>();
        rect.Pivot = default;
        rect.AnchorMin = default;
        rect.AnchorMax = default;
        rect.AnchoredPosition = new Vector2(x, y);
        rect.SizeDelta = new Vector2(width, height);
        plate.Add<Image>();

        return plate;
    }
}
