using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Switches scenes behind a black screen. An empty scene is loaded in between, so that the old one is gone before the new one is built.
/// Requests during a switch are ignored.
/// </summary>
public sealed class SceneSwitcher : Component
{
    public enum Scene { Map, Battle }

    public const string EmptyScene = "Empty";

    static SceneSwitcher? instance;

    RoutineHandle? loadSceneRoutine;

    /// <summary>The black screen of the last switch.</summary>
    SceneObject? curtain;

    /// <summary>The only instance, created on first use.</summary>
    public static SceneSwitcher Instance
    {
        get
        {
            if (!instance.Exists())
                instance = new SceneObject(nameof(SceneSwitcher)) { Persistent = true }.Add<SceneSwitcher>();

            return instance;
        }
    }

    /// <summary>Raised when a switch begins, while the old scene still exists.</summary>
    public event Action BeforeSceneLoad = delegate { };

    public bool IsLoading => loadSceneRoutine != null;

    /// <summary>Whether the screen is black, which lasts until the next scene is drawn.</summary>
    public bool IsScreenBlack => IsLoading || curtain.Exists();

    public void LoadScene(Scene scene, Action? actionBeforeLoadScene = null) => LoadScene(scene.ToString(), actionBeforeLoadScene);

    /// <summary>Switches to another scene over the next few frames.</summary>
    /// <param name="actionBeforeLoadScene">called after the old scene is destroyed and before the new one is built</param>
    public void LoadScene(string sceneName, Action? actionBeforeLoadScene = null)
    {
        Log.Info("SceneSwitcher.LoadScene " + sceneName);

        if (loadSceneRoutine != null)
        {
            Log.Warning("already loading scene");
            return;
        }

        Log.SafeInvoke(BeforeSceneLoad);
        loadSceneRoutine = this.RunRoutineOnSceneObject(CoLoadScene(sceneName, actionBeforeLoadScene), Segment.Realtime);
    }

    public void ReloadScene() => LoadScene(Engine.Scene.Name);

    /// <summary>Returns the last scene's memory to the system, mainly the pixels that were loaded for textures.</summary>
    public static void FreeMemory()
    {
        Assets.ReleaseIdleTextures();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        SystemHeap.ReleaseMemory();
    }

    IEnumerator<float> CoLoadScene(string sceneName, Action? actionBeforeLoadScene)
    {
        Log.Info("SceneSwitcher.CoLoadScene " + sceneName);
        // The next switch may begin before this one has removed its curtain.
        var ownCurtain = new SceneObject("curtain") { Persistent = true };
        ownCurtain.Add(new Camera { Layers = 0, Order = SceneLayers.Curtain });
        curtain = ownCurtain;
        Engine.Scene.Load(EmptyScene);
        yield return Timing.WaitForFrame;

        // The screen is black, so it doesn't matter how long this takes.
        FreeMemory();
        yield return Timing.WaitForFrame;

        // If this throws, the screen mustn't stay black.
        if (actionBeforeLoadScene != null)
            Log.SafeInvoke(actionBeforeLoadScene);

        // From here on, the new scene may request another switch.
        loadSceneRoutine = null;
        Engine.Scene.Load(sceneName);

        // The new scene is built at the end of this frame and first drawn in the next one.
        yield return Timing.WaitForFrame;
        yield return Timing.WaitForFrame;
        ownCurtain.Destroy();
    }
}
