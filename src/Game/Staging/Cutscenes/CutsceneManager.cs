namespace Skelmoor;

/// <summary>
/// Plays the cutscenes of the map or a campaign battle. Each exists until its timeline stops; at most one is the main cutscene, which has
/// the player's attention.
/// </summary>
public sealed partial class CutsceneManager : IDisposable
{
    readonly Dictionary<CutsceneId, Cutscene> cutscenes = [];

    /// <summary>The manager of the current scene; null in scenes without cutscenes.</summary>
    public static CutsceneManager? Instance { get; private set; }

    /// <summary>Raised with true when a main cutscene starts, and with false when it ends.</summary>
    public event Action<bool> MainCutscenePlayStateChanged = delegate { };

    public SceneObject Root { get; }
    public Cutscene? MainCutscene { get; private set; }

    /// <summary>Shakes the cutscenes' own camera; null if they use the battle's.</summary>
    public CameraController? OwnShaker { get; set; }

    /// <summary>Whether a cutscene is playing during which the player can't pause.</summary>
    public bool BlocksGamePausing => cutscenes.Values.Any(it => it is { IsPlaying: true, BlocksGamePausing: true });

    /// <param name="scene">the parent; its controller must dispose of the manager</param>
    public CutsceneManager(SceneObject scene)
    {
        // A scene that is being closed is deactivated immediately, but only disposed of at the end of the frame.
        if (Instance is { Root.ActiveInTree: true })
            throw new InvalidOperationException("CutsceneManager exists");

        Instance = this;
        Root = new SceneObject("Cutscenes", scene);
    }

    public void Dispose()
    {
        if (Instance == this)
            Instance = null;
    }

    /// <summary>Plays a cutscene from the start, even if it is already playing. A new main cutscene ends the previous one.</summary>
    /// <returns>null if the cutscene doesn't exist</returns>
    public Cutscene? Play(CutsceneId id, bool isMain)
    {
        Log.Info($"CutsceneManager.Play {id}, isMain:{isMain}");
        if (isMain && MainCutscene is { } old)
            DestroyCutscene(old);

        DestroyCutscene(id);

        if (CutsceneScript.Find(id) is not { } script)
        {
            Log.Warning($"Cutscene play failed, {id}, there is no script of that name");
            return null;
        }

        Log.Info($"CutsceneManager.Play {id}, Instantiate");
        var cutscene = new SceneObject(id.ToString(), Root).Add(new Cutscene { Id = id });
        cutscenes[id] = cutscene;
        script.Build(cutscene);

        // A cutscene stops when its timeline is over, and ends when its object is destroyed with the scene.
        cutscene.Stopped += OnCutsceneStopped;
        cutscene.Ended += OnCutsceneDestroyed;

        if (isMain)
        {
            MainCutscene = cutscene;
            MainCutscenePlayStateChanged(true);
        }

        cutscene.Director.Play();
        return cutscene;
    }

    void OnCutsceneStopped(Cutscene cutscene)
    {
        Log.Info($"OnCutsceneStopped, name: {cutscene.Id}");
        DestroyCutscene(cutscene);
    }

    void OnCutsceneDestroyed(Cutscene cutscene)
    {
        Log.Info($"OnCutsceneDestroyed, name: {cutscene.Id}");
        DestroyCutscene(cutscene);
    }

    public bool IsCutscenePlaying(CutsceneId id) => cutscenes.TryGetValue(id, out var cutscene) && cutscene.IsPlaying;

    public void DestroyCutscene(CutsceneId id)
    {
        if (cutscenes.TryGetValue(id, out var cutscene))
            DestroyCutscene(cutscene);
    }

    public void DestroyCutscene(Cutscene cutscene)
    {
        if (!cutscenes.TryGetValue(cutscene.Id, out var current))
            return;
        if (current != cutscene)
            throw new InvalidOperationException("c != found");

        Log.Info("Destroying cutscene " + cutscene.Id);

        if (cutscene == MainCutscene)
        {
            MainCutscenePlayStateChanged(false);
            MainCutscene = null;
        }

        cutscenes.Remove(cutscene.Id);
        cutscene.Stopped -= OnCutsceneStopped;
        cutscene.Ended -= OnCutsceneDestroyed;
        cutscene.Object.Destroy();
    }
}

/// <summary>Prevents the player from scrolling during the main cutscene of a battle.</summary>
public sealed class BattleCutsceneManager(CutsceneManager cutsceneManager, ScrollBattle scrollBattle)
{
    bool inited;

    public void Init()
    {
        if (inited)
            return;

        inited = true;
        cutsceneManager.MainCutscenePlayStateChanged += isPlaying => scrollBattle.BlockingSemaphore.SetBlocked(isPlaying, this);
    }
}
