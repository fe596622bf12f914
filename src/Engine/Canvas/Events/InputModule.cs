namespace Skelmoor.Engine;

/// <summary>
/// Turns the player's input into events for scene objects. If a scene has several modules, only one is active: the first that asks for it.
/// </summary>
public abstract class InputModule : Component
{
    protected override void OnEnable() => EventSystem.Add(this);

    protected override void OnDisable() => EventSystem.Remove(this);

    /// <summary>Whether this machine has the kind of input that this module handles.</summary>
    public virtual bool IsModuleSupported() => true;

    /// <summary>Whether the player just used the kind of input that this module handles.</summary>
    public virtual bool ShouldActivateModule() => IsActiveInScene;

    public virtual void ActivateModule() { }

    public virtual void DeactivateModule() { }

    /// <summary>Sends the frame's events, before any other work of the frame.</summary>
    public abstract void Process();
}
