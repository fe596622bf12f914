namespace Skelmoor.Engine;

/// <summary>
/// A part of a scene object. Its hooks run in this order: create (once, when the object is first active), enable,
/// start (once, before its first call of any kind), then its calls per step or frame, disable, destroy.
/// </summary>
public abstract class Component : IMortal
{
    bool created;
    internal bool Started { get; private set; }
    bool enlisted;
    bool enabled = true;

    public SceneObject Object { get; internal set; } = null!;
    public bool Destroyed { get; private set; }
    public bool Doomed => Object is { Doomed: true };

    /// <summary>Enabled, on an object that is active in the tree.</summary>
    public bool Running { get; private set; }

    public bool Enabled
    {
        get => enabled;
        set
        {
            enabled = value;
            Refresh();
        }
    }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>For components that keep lists of their own kind.</summary>
    internal virtual void OnEnlist() { }

    /// <summary>Brings the hooks up to date after a switch on the object, on a parent or here.</summary>
    internal void Refresh()
    {
        if (!created && CanRun)
        {
            created = true;
            Log.Guard(OnCreate);
        }
        bool wanted = enabled && CanRun;
        if (Running == wanted)
            return;
        Running = wanted;
        if (!wanted)
        {
            Log.Guard(OnDisable);
            return;
        }
        if (!enlisted)
        {
            enlisted = true;
            Scene.AwaitStart(this);
            Hooks.Enlist(this);
        }
        Log.Guard(OnEnable);
    }

    bool CanRun => Object is { ActiveInTree: true } && !Destroyed;

    /// <summary>Starts the component if it hasn't yet; false when it doesn't run (any more).</summary>
    internal bool ReadyToRun()
    {
        if (!Started && Running)
        {
            Started = true;
            Log.Guard(OnStart);
        }
        return Running;
    }

    /// <summary>Removes this component alone, at once.</summary>
    public void Remove()
    {
        if (Destroyed)
            return;
        End();
        Object.Forget(this);
    }

    internal void End()
    {
        if (Destroyed)
            return;
        if (Running)
        {
            Running = false;
            Log.Guard(OnDisable);
        }
        Destroyed = true;
        if (created)
            Log.Guard(OnDestroy);
    }
}
