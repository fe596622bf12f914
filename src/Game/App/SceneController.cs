namespace Skelmoor;

/// <summary>Controls the current scene. The controllers of the map and of battles derive from this.</summary>
public abstract class SceneController : Component
{
    /// <summary>Fades the scene in and out. Throws if the scene has no fade.</summary>
    public SceneFadeController FadeController
    {
        get => FadeControllerOrNull ?? throw new InvalidOperationException($"'{Object.Name}' has no fade.");
        protected set => FadeControllerOrNull = value;
    }

    public SceneFadeController? FadeControllerOrNull { get; private set; }

    /// <summary>The camera that shows the map or the road; null in battles that aren't drawn.</summary>
    public Camera MainCamera { get; set; } = null!;

    /// <summary>The parent of bars, buttons and screens; null in battles that aren't drawn.</summary>
    public SceneObject CanvasHUD { get; set; } = null!;

    protected override void OnCreate()
    {
        if (Game.Instance.Exists())
            Game.Instance.SceneController = this;
    }
}
