using System.Numerics;
using Skelmoor.Engine;

namespace Skelmoor.Tests;

/// <summary>A canvas that fills the picture, one unit a pixel, and a hand that plays on it.</summary>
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

    /// <summary>A plate whose lower left corner stands at that place of its parent.</summary>
    protected SceneObject AddPlate(float x, float y, float width, float height, SceneObject? parent = null)
    {
        var plate = new SceneObject("plate", parent ?? Canvas);
        var rect = plate.Add<Rect>();
        rect.Pivot = rect.AnchorMin = rect.AnchorMax = default;
        rect.AnchoredPosition = new Vector2(x, y);
        rect.SizeDelta = new Vector2(width, height);
        plate.Add<Image>();
        return plate;
    }
}
