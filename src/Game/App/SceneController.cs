namespace Skelmoor;

/// <summary>Leads the scene that is shown now: the map's and the battle's controllers derive from it.</summary>
public abstract class SceneController : Component
{
    /// <summary>Missing in scenes that come and go at once.</summary>
    public SceneFadeController? FadeController { get; protected set; }

    /// <summary>Shows the county or the road; missing where nobody looks.</summary>
    public Camera MainCamera { get; set; } = null!;

    /// <summary>Holds bars, buttons and screens; missing where nobody looks.</summary>
    public SceneObject CanvasHUD { get; set; } = null!;

    protected override void OnCreate()
    {
        if (Game.Instance.Exists())
            Game.Instance.SceneController = this;
    }
}
