namespace Skelmoor.Engine;

/// <summary>
/// The tree of all existing objects. Loads scenes by name, and destroys marked objects at the end of each step and frame.
/// </summary>
public static class Scene
{
    static readonly Dictionary<string, Action> builders = [];
    static readonly List<Component> startQueue = [];
    static readonly List<SceneObject> destroyQueue = [];
    static readonly List<(SceneObject Object, double At)> delayedDestroys = [];

    /// <summary>The scene that is loaded at the end of this frame; null for none.</summary>
    static string? nextScene;

    internal static readonly List<SceneObject> RootList = [];

    public static IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>The name of the last loaded scene; empty before the first one.</summary>
    public static string Name { get; private set; } = "";

    /// <summary>Registers a scene by name. Its builder creates the root objects.</summary>
    public static void Register(string name, Action build) => builders[name] = build;

    /// <summary>Switches to another scene at the end of this frame. Objects that aren't persistent are destroyed.</summary>
    public static void Load(string name)
    {
        if (!builders.ContainsKey(name))
            throw new InvalidOperationException($"There is no scene \"{name}\".");

        nextScene = name;
    }

    /// <summary>Finds an object by name anywhere in the tree, active or not.</summary>
    public static SceneObject? Find(string name)
    {
        foreach (var root in RootList)
        {
            if (FindIn(root, name) is { } found)
                return found;
        }

        return null;
    }

    static SceneObject? FindIn(SceneObject current, string name)
    {
        if (current.Name == name)
            return current;

        foreach (var child in current.Children)
        {
            if (FindIn(child, name) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Queues the component's start hook for the next step or frame.</summary>
    internal static void QueueStart(Component component) => startQueue.Add(component);

    internal static void QueueDestroy(SceneObject it) => destroyQueue.Add(it);

    /// <summary>Destroys the object at this fixed time.</summary>
    internal static void DestroyLater(SceneObject it, double time) => delayedDestroys.Add((it, time));

    /// <summary>
    /// Ends a fixed step. Marked objects are destroyed here, so that they are gone before the next step of the same frame.
    /// </summary>
    internal static void EndStep()
    {
        DestroyDue();
        DestroyQueued();
    }

    internal static void EndFrame()
    {
        DestroyQueued();
        if (nextScene != null)
            Switch(nextScene);
    }

    /// <summary>Calls the start hook of all new components, before the work of a step or frame.</summary>
    internal static void StartQueued()
    {
        for (int i = 0; i < startQueue.Count; i++)
            startQueue[i].EnsureStarted();

        startQueue.RemoveAll(component => component.Started || component.Destroyed);
    }

    static void DestroyDue()
    {
        for (int i = delayedDestroys.Count - 1; i >= 0; i--)
        {
            if (!Clock.HasReached(delayedDestroys[i].At))
                continue;

            delayedDestroys[i].Object.Destroy();
            delayedDestroys.RemoveAt(i);
        }
    }

    static void DestroyQueued()
    {
        for (int i = 0; i < destroyQueue.Count; i++)
            destroyQueue[i].DestroyNow();

        destroyQueue.Clear();
    }

    static void Switch(string name)
    {
        Name = name;
        nextScene = null;
        Unload();
        Log.SafeInvoke(builders[name]);
    }

    static void Unload()
    {
        // Twice, because a destroyed object may leave a new one behind, such as a last effect.
        for (int round = 0; round < 2; round++)
        {
            foreach (var root in RootList.ToArray())
            {
                if (!root.Persistent)
                    root.Destroy();
            }

            DestroyQueued();
        }

        RendererList.RemoveDestroyed();
        SceneRenderer.RemoveDestroyed();
        SnapshotPage.ReleaseUnused();
    }

    /// <summary>Destroys everything, including persistent objects.</summary>
    internal static void Clear()
    {
        foreach (var root in RootList)
            root.Persistent = false;

        Unload();
        Hooks.Clear();
        startQueue.Clear();
        delayedDestroys.Clear();
        Name = "";
        nextScene = null;
    }
}
