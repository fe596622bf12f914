namespace Skelmoor.Engine;

/// <summary>
/// Turns what the player does into events for the objects of a scene. A scene has one; where there are more, the first that is
/// wanted works and the others rest.
/// </summary>
public abstract class InputModule : Component
{
    protected override void OnEnable() => EventSystem.Add(this);

    protected override void OnDisable() => EventSystem.Remove(this);

    public virtual bool IsModuleSupported() => true;

    /// <summary>Whether the player just did something that this module is there for.</summary>
    public virtual bool ShouldActivateModule() => Running;

    public virtual void ActivateModule() { }

    public virtual void DeactivateModule() { }

    /// <summary>Sends the events of a frame, before the frame's work.</summary>
    public abstract void Process();
}
