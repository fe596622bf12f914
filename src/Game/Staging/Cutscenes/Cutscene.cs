namespace Skelmoor;

/// <summary>The root of a cutscene: its timeline, and methods by which a <see cref="CutsceneScript"/> fills it.</summary>
public sealed class Cutscene : Component
{
    /// <summary>The length of the clip that switches an action on, in seconds.</summary>
    const double Moment = 0.1;

    /// <summary>The seconds by which a skipped timeline advances at a time.</summary>
    public const double SkipStep = 0.24;

    public event Action<Cutscene> Stopped = delegate { };

    /// <summary>Raised when the cutscene's object is destroyed.</summary>
    public event Action<Cutscene> Ended = delegate { };

    public required CutsceneManager.CutsceneId Id { get; init; }
    public Director Director { get; private set; } = null!;

    /// <summary>Whether the pause screen is kept from opening by itself while this plays.</summary>
    public bool BlocksGamePausing { get; set; }

    public bool IsPlaying => Director.State == Director.PlayState.Playing;

    protected override void OnCreate()
    {
        Director = Object.Add<Director>();
        Director.Stopped += () => Stopped(this);
    }

    protected override void OnDestroy() => Ended(this);

    /// <summary>Adds an action that happens at this second.</summary>
    public T At<T>(double second, T action) where T : Component => During(second, second + Moment, action);

    /// <summary>Adds something that is there between these seconds.</summary>
    public T During<T>(double start, double end, T action) where T : Component
    {
        var place = new SceneObject(typeof(T).Name, Object, active: false);
        Director.Add(new ActivationTrack(place, start, end));
        return place.Add(action);
    }

    /// <summary>Adds a figure that is there between these seconds. It can't be hurt, and disappears with the cutscene.</summary>
    public Actor AddActor(string figure, double start, double end)
    {
        var place = new SceneObject(figure, Object);
        Director.Add(new ActivationTrack(place, start, end));
        return new Actor(Director, place, figure);
    }

    /// <summary>Makes a place on the road, for actions that spawn a unit there.</summary>
    public SceneObject AddMark(float x, float z) => new("mark", Object) { Position = new Vector3(x, 0, z) };
}
