namespace Skelmoor;

/// <summary>Leads the scene that is shown now: the map's and the battle's controllers derive from it.</summary>
public abstract class SceneController : Component
{
    protected override void OnCreate()
    {
        if (Game.Instance.Exists())
            Game.Instance.SceneController = this;
    }
}
