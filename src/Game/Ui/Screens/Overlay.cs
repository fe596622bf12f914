namespace Skelmoor;

/// <summary>
/// A canvas over the whole game, for what needs nothing of the scene below and outlives it. Nothing under it can be touched.
/// </summary>
static class Overlay
{
    /// <summary>Where canvases stand: cameras that show all layers must not see them, and none points there.</summary>
    static readonly Vector3 elsewhere = new(0, 20000, 0);

    /// <param name="layer">one of the <see cref="SceneLayers"/> that nothing else uses</param>
    public static SceneObject Open(string name, int layer)
    {
        var place = new SceneObject(name) { Persistent = true, Layer = layer, Position = elsewhere };
        var camera = place.Add(new Camera { Background = null, Layers = 1u << layer, Order = layer });
        // Some scenes have none.
        place.Add<TwoFingerInputModule>();
        var canvas = new SceneObject("canvas", place) { Layer = layer };
        canvas.Add(new Canvas { Camera = camera });
        canvas.Add<CanvasHUDScaler>();
        // Takes every press that misses the buttons.
        canvas.AddFade();
        // Nor do keys reach the button that was pressed last.
        EventSystem.Select(null);
        return canvas;
    }

    public static void Close(SceneObject canvas) => canvas.Parent.Destroy();
}
