namespace Skelmoor.Engine;

/// <summary>All that lives now: the roots of the tree, the scenes that can be loaded, and the burials after each step and frame.</summary>
public static class Scene
{
    static readonly Dictionary<string, Action> builders = [];
    static readonly List<Component> awaitingStart = [];
    static readonly List<SceneObject> doomed = [];
    static readonly List<(SceneObject Object, double At)> doomedLater = [];
    static string? next;

    internal static readonly List<SceneObject> RootList = [];

    public static IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>The scene that was loaded last; empty before the first one.</summary>
    public static string Name { get; private set; } = "";

    /// <summary>Tells how a scene is built; its builder makes the scene's root objects.</summary>
    public static void Register(string name, Action build) => builders[name] = build;

    /// <summary>At the end of this frame everything that isn't persistent goes, and the scene is built.</summary>
    public static void Load(string name)
    {
        if (!builders.ContainsKey(name))
            throw new InvalidOperationException($"There is no scene \"{name}\".");
        next = name;
    }

    /// <summary>A root object by name, or any object below the roots.</summary>
    public static SceneObject? Find(string name)
    {
        foreach (var root in RootList)
        {
            if (FindIn(root, name) is { } found)
                return found;
        }
        return null;
    }

    static SceneObject? FindIn(SceneObject at, string name)
    {
        if (at.Name == name)
            return at;
        foreach (var child in at.Children)
        {
            if (FindIn(child, name) is { } found)
                return found;
        }
        return null;
    }

    internal static void AwaitStart(Component component) => awaitingStart.Add(component);

    internal static void Doom(SceneObject it) => doomed.Add(it);

    internal static void DoomLater(SceneObject it, double at) => doomedLater.Add((it, at));

    /// <summary>What a step destroyed is gone in the next one, however many steps a frame takes: fights hang on it.</summary>
    internal static void EndStep()
    {
        DestroyWhatIsDue();
        Bury();
    }

    internal static void EndFrame()
    {
        Bury();
        if (next != null)
            Switch();
    }

    /// <summary>All that is new starts here, before the work of a step or frame.</summary>
    internal static void StartNew()
    {
        for (int i = 0; i < awaitingStart.Count; i++)
            awaitingStart[i].ReadyToRun();
        awaitingStart.RemoveAll(component => component.Started || component.Destroyed);
    }

    static void DestroyWhatIsDue()
    {
        for (int i = doomedLater.Count - 1; i >= 0; i--)
        {
            if (doomedLater[i].At > Clock.Fixed + Clock.Rounding)
                continue;
            doomedLater[i].Object.Destroy();
            doomedLater.RemoveAt(i);
        }
    }

    static void Bury()
    {
        for (int i = 0; i < doomed.Count; i++)
            doomed[i].Bury();
        doomed.Clear();
    }

    static void Switch()
    {
        (Name, next) = (next!, null);
        Leave();
        Log.Guard(builders[Name]);
    }

    static void Leave()
    {
        // Twice, because those that go may leave something behind, such as a last effect.
        for (int round = 0; round < 2; round++)
        {
            foreach (var root in RootList.ToArray())
            {
                if (!root.Persistent)
                    root.Destroy();
            }
            Bury();
        }
        RendererList.Sweep();
        Pictures.Sweep();
        SnapshotPage.Sweep();
    }

    internal static void Clear()
    {
        foreach (var root in RootList)
            root.Persistent = false;
        Leave();
        Hooks.Clear();
        awaitingStart.Clear();
        doomedLater.Clear();
        (Name, next) = ("", null);
    }
}
