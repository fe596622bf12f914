namespace Skelmoor;

/// <summary>The root of a cutscene: its timeline, and the words in which a <see cref="CutsceneScript"/> fills it.</summary>
public sealed class Cutscene : Component
{
    /// <summary>The length of the clip that switches an action on, in seconds.</summary>
    const double Moment = 0.1;

    /// <summary>The seconds by which a skipped timeline advances at a time.</summary>
    public const double SkipStep = 0.24;

    public event Action<Cutscene> Stopped = delegate { };

    /// <summary>Its object is gone, by whatever means.</summary>
    public event Action<Cutscene> Ended = delegate { };

    public required CutsceneManager.CutsceneId Id { get; init; }
    public Director Director { get; private set; } = null!;

    /// <summary>While it plays, the pause screen doesn't open by itself.</summary>
    public bool BlocksGamePausing { get; set; }

    public bool IsPlaying => Director.State == Director.PlayState.Playing;

    protected override void OnCreate()
    {
        Director = Object.Add<Director>();
        Director.Stopped += () => Stopped(this);
    }

    protected override void OnDestroy() => Ended(this);

    /// <summary>An action that takes place at that second.</summary>
    public T At<T>(double second, T action) where T : Component => During(second, second + Moment, action);

    /// <summary>Something that is there between these seconds.</summary>
    public T During<T>(double start, double end, T action) where T : Component
    {
        var place = new SceneObject(typeof(T).Name, Object, active: false);
        Director.Add(new ActivationTrack(place, start, end));
        return place.Add(action);
    }

    /// <summary>A figure that only acts: it can't be hurt, and it goes with the cutscene.</summary>
    public Actor AddActor(string figure, double start, double end)
    {
        var place = new SceneObject(figure, Object);
        Director.Add(new ActivationTrack(place, start, end));
        return new Actor(Director, place, figure);
    }

    /// <summary>A place on the road, for the actions that spawn a unit there.</summary>
    public SceneObject AddMark(float x, float z) => new("mark", Object) { Position = new Vector3(x, 0, z) };
}
