namespace Skelmoor.Engine;

/// <summary>
/// A part of a scene object. Its hooks run in this order: create (once, when the object is first active), enable, start (once, before the
/// first call of any kind), then its calls per step or frame, disable, destroy.
/// </summary>
public abstract class Component : IDestroyable
{
    bool enabled = true;

    /// <summary>Whether <see cref="OnCreate"/> was called.</summary>
    bool created;

    /// <summary>Whether the component has run before, and is in the lists of <see cref="Hooks"/>.</summary>
    bool isRegistered;

    internal bool Started { get; private set; }

    public SceneObject Object { get; internal set; } = null!;
    public bool Destroyed { get; private set; }
    public bool Destroying => Object is { Destroying: true };

    /// <summary>Whether the component is enabled and its object is active in the tree.</summary>
    public bool IsActiveInScene { get; private set; }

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
    internal virtual void OnRegister() { }

    /// <summary>Calls the hooks that are due after the component, its object or a parent was activated or deactivated.</summary>
    internal void Refresh()
    {
        if (!created && CanRun)
        {
            created = true;
            Log.SafeInvoke(OnCreate);
        }

        bool shouldRun = enabled && CanRun;
        if (IsActiveInScene == shouldRun)
            return;

        IsActiveInScene = shouldRun;

        if (!shouldRun)
        {
            Log.SafeInvoke(OnDisable);
            return;
        }

        if (!isRegistered)
        {
            isRegistered = true;
            Scene.QueueStart(this);
            Hooks.Register(this);
        }

        Log.SafeInvoke(OnEnable);
    }

    bool CanRun => Object is { ActiveInTree: true } && !Destroyed;

    /// <summary>Calls the start hook if still due, and returns whether the component is running.</summary>
    internal bool EnsureStarted()
    {
        if (!Started && IsActiveInScene)
        {
            Started = true;
            Log.SafeInvoke(OnStart);
        }

        return IsActiveInScene;
    }

    /// <summary>Destroys this component immediately. The object stays.</summary>
    public void Remove()
    {
        if (Destroyed)
            return;

        End();
        Object.Detach(this);
    }

    /// <summary>Calls the final hooks, but leaves the component in its object's list.</summary>
    internal void End()
    {
        if (Destroyed)
            return;

        if (IsActiveInScene)
        {
            IsActiveInScene = false;
            Log.SafeInvoke(OnDisable);
        }

        Destroyed = true;
        if (created)
            Log.SafeInvoke(OnDestroy);
    }
}
