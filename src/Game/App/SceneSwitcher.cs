using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Leads from one scene to the next through an empty one, so that the old one is gone before the new one comes. The screen is black
/// in between. One switch at a time: a request during another one is ignored.
/// </summary>
public sealed class SceneSwitcher : Component
{
    public enum Scene { Map, Battle }

    /// <summary>Built of nothing.</summary>
    public const string EmptyScene = "Empty";

    static SceneSwitcher? instance;

    RoutineHandle? loadSceneRoutine;
    SceneObject? curtain;

    /// <summary>Made when it is first asked for.</summary>
    public static SceneSwitcher Instance => instance.Exists()
        ? instance
        : instance = new SceneObject(nameof(SceneSwitcher)) { Persistent = true }.Add<SceneSwitcher>();

    /// <summary>A switch begins; everything still stands.</summary>
    public event Action BeforeSceneLoad = delegate { };

    public bool IsLoading => loadSceneRoutine != null;

    /// <summary>Until the next scene is drawn.</summary>
    public bool IsScreenBlack => IsLoading || curtain.Exists();

    public void LoadScene(Scene scene, Action? actionBeforeLoadScene = null) => LoadScene(scene.ToString(), actionBeforeLoadScene);

    /// <param name="actionBeforeLoadScene">runs when the old scene is gone and the new one isn't there yet</param>
    public void LoadScene(string sceneName, Action? actionBeforeLoadScene = null)
    {
        Log.Line("SceneSwitcher.LoadScene " + sceneName);
        if (loadSceneRoutine != null)
        {
            Log.Warning("already loading scene");
            return;
        }
        Log.Guard(BeforeSceneLoad);
        loadSceneRoutine = this.RunRoutineOnSceneObject(CoLoadScene(sceneName, actionBeforeLoadScene), Segment.Realtime);
    }

    /// <summary>Begins the scene anew.</summary>
    public void ReloadScene() => LoadScene(Engine.Scene.Name);

    /// <summary>
    /// Gives back to the system what the last scene left behind: above all the texels that it read for the graphics card.
    /// </summary>
    public static void FreeMemory()
    {
        Assets.ReleaseIdleTextures();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        SystemHeap.GiveBack();
    }

    IEnumerator<float> CoLoadScene(string sceneName, Action? actionBeforeLoadScene)
    {
        curtain = new SceneObject("curtain") { Persistent = true };
        curtain.Add(new Camera { Layers = 0, Order = SceneLayers.Curtain });
        Engine.Scene.Load(EmptyScene);
        yield return Timing.WaitForFrame;
        // The screen is black, so it doesn't matter how long this takes.
        FreeMemory();
        yield return Timing.WaitForFrame;
        // whatever it fails at, the screen mustn't stay black
        if (actionBeforeLoadScene != null)
            Log.Guard(actionBeforeLoadScene);
        loadSceneRoutine = null;
        Engine.Scene.Load(sceneName);
        // The new scene is built at the end of this frame, and drawn for the first time in the next one.
        yield return Timing.WaitForFrame;
        yield return Timing.WaitForFrame;
        curtain.Destroy();
    }
}
