namespace Skelmoor;

/// <summary>The root of a cutscene, with its timeline and the methods that a <see cref="CutsceneScript"/> uses to fill it.</summary>
public sealed class Cutscene : Component
{
    /// <summary>The length of the clip that activates an action, in seconds.</summary>
    const double ActionSeconds = 0.1;

    /// <summary>The time step for skipping the timeline, in seconds.</summary>
    public const double SkipStep = 0.24;

    public event Action<Cutscene> Stopped = delegate { };

    /// <summary>Raised when the cutscene's object is destroyed.</summary>
    public event Action<Cutscene> Ended = delegate { };

    public required CutsceneManager.CutsceneId Id { get; init; }
    public Director Director { get; private set; } = null!;

    /// <summary>Whether the pause screen can't open automatically during the cutscene.</summary>
    public bool BlocksGamePausing { get; set; }

    public bool IsPlaying => Director.State == Director.PlayState.Playing;

    protected override void OnCreate()
    {
        Director = Object.Add<Director>();
        Director.Stopped += () => Stopped(this);
    }

    protected override void OnDestroy() => Ended(this);

    /// <summary>Adds an action at this second.</summary>
    public T At<T>(double second, T action) where T : Component => During(second, second + ActionSeconds, action);

    /// <summary>Adds a component that is active between these seconds.</summary>
    public T During<T>(double start, double end, T action) where T : Component
    {
        var container = new SceneObject(typeof(T).Name, Object, active: false);
        Director.Add(new ActivationTrack(container, start, end));
        return container.Add(action);
    }

    /// <summary>Adds a figure that is visible between these seconds. It can't be hurt, and disappears with the cutscene.</summary>
    public Actor AddActor(string figure, double start, double end)
    {
        var container = new SceneObject(figure, Object);
        Director.Add(new ActivationTrack(container, start, end));
        return new Actor(Director, container, figure);
    }

    /// <summary>Adds a position on the road for spawning units.</summary>
    public SceneObject AddSpawnPoint(float x, float z) => new("mark", Object) { Position = new Vector3(x, 0, z) };
}
