namespace Skelmoor.Engine;

/// <summary>
/// A part of a scene object. Its hooks run in this order: create (once, when the object is first active), enable, start (once, before the
/// first call of any kind), then its calls per step or frame, disable, destroy.
/// </summary>
public abstract class Component : IMortal
{
    bool created;
    bool enlisted;
    bool enabled = true;

    internal bool Started { get; private set; }

    public SceneObject Object { get; internal set; } = null!;
    public bool Destroyed { get; private set; }
    public bool Doomed => Object is { Doomed: true };

    /// <summary>Whether the component is enabled and its object is active in the tree.</summary>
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

    /// <summary>Called once, when the component first runs, for types that keep a list of all their instances.</summary>
    internal virtual void OnEnlist() { }

    /// <summary>Calls the hooks that are due after the component, its object or a parent was activated or deactivated.</summary>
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

    /// <summary>Calls the start hook if still due, and returns whether the component is running.</summary>
    internal bool ReadyToRun()
    {
        if (!Started && Running)
        {
            Started = true;
            Log.Guard(OnStart);
        }
        return Running;
    }

    /// <summary>Destroys this component immediately. The object stays.</summary>
    public void Remove()
    {
        if (Destroyed)
            return;
        End();
        Object.Forget(this);
    }

    /// <summary>Calls the final hooks, but leaves the component in its object's list.</summary>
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
