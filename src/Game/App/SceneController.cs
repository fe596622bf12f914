namespace Skelmoor;

/// <summary>Leads the scene that is shown now: the map's and the battle's controllers derive from it.</summary>
public abstract class SceneController : Component
{
    /// <summary>Fades the scene in and out. Throws in scenes that have none because they come and go at once.</summary>
    public SceneFadeController FadeController
    {
        get => FadeControllerOrNull ?? throw new InvalidOperationException($"'{Object.Name}' has no fade.");
        protected set => FadeControllerOrNull = value;
    }

    public SceneFadeController? FadeControllerOrNull { get; private set; }

    /// <summary>Shows the map or the road; missing in battles that aren't drawn.</summary>
    public Camera MainCamera { get; set; } = null!;

    /// <summary>Holds bars, buttons and screens; missing in battles that aren't drawn.</summary>
    public SceneObject CanvasHUD { get; set; } = null!;

    protected override void OnCreate()
    {
        if (Game.Instance.Exists())
            Game.Instance.SceneController = this;
    }
}
