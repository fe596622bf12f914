namespace Skelmoor;

/// <summary>
/// A canvas on top of the whole game that doesn't depend on the current scene and outlives it. It blocks everything below it.
/// </summary>
static class Overlay
{
    /// <summary>Position of the canvases, out of view of cameras that show all layers.</summary>
    static readonly Vector3 offscreenPosition = new(0, 20000, 0);

    static readonly List<SceneObject> canvases = [];

    /// <summary>Whether an overlay blocks the scene's screens.</summary>
    public static bool IsOpen => canvases.Exists(it => it.Exists());

    /// <param name="layer">an otherwise unused one of the <see cref="SceneLayers"/></param>
    public static SceneObject Open(string name, int layer)
    {
        var root = new SceneObject(name) { Persistent = true, Layer = layer, Position = offscreenPosition };
        var camera = root.Add(new Camera { Background = null, Layers = 1u << layer, Order = layer });

        // Some scenes have no input module.
        root.Add<TwoFingerInputModule>();

        var canvas = new SceneObject("canvas", root) { Layer = layer };
        canvas.Add(new Canvas { Camera = camera });
        canvas.Add<CanvasHUDScaler>();

        // Blocks all presses outside the buttons.
        canvas.AddFade();

        // Keys mustn't reach the previously selected button.
        EventSystem.Select(null);
        canvases.Add(canvas);
        return canvas;
    }

    public static void Close(SceneObject canvas)
    {
        canvases.Remove(canvas);
        canvas.Parent.Destroy();
    }
}
