namespace Skelmoor;

/// <summary>A figure in a <see cref="Cutscene"/>. Each method adds a track, so call each only once.</summary>
public sealed class Actor
{
    const float OverHead = 4;

    readonly Director director;
    readonly Animator animator;

    /// <summary>The actor's object, positioned on the road like a unit: its picture is raised by its depth.</summary>
    public SceneObject Object { get; }

    public Actor(Director director, SceneObject place, string figure)
    {
        this.director = director;
        Object = place;
        var container = new SceneObject("sprites", place);
        container.Add<ApplySpriteOffsetY>();
        var picture = new SceneObject("figure", container);
        animator = picture.Add(new Animator { Figure = Figures.Get(figure), Updating = Updating.FixedStep });
        picture.Add<FigureRenderer>();
    }

    /// <summary>Makes the actor walk through these positions, reaching each at the given second.</summary>
    /// <param name="pace">the speed of the walking animation, in units per second</param>
    public Actor Walks(float pace, params (double At, float X, float Z)[] way)
    {
        animator.SetFloat(ClipData.HashMovePPS, pace);
        director.Add(new TLPositionTrack(Object, TimelineClips.Through([.. way.Select(static it => (it.At, new Vector3(it.X, 0, it.Z)))])));
        return this;
    }

    /// <summary>Turns the actor at these seconds: 1 to the right, -1 to the left.</summary>
    public Actor Looks(params (double At, int Direction)[] turns)
    {
        director.Add(
            new TLScaleTrack(animator.Object, TimelineClips.Steps([.. turns.Select(static it => (it.At, new Vector2(it.Direction, 1)))])));
        return this;
    }

    public Actor Plays(params (double At, string State)[] states)
    {
        director.Add(new AnimationTrack(animator, TimelineClips.Steps(states)));
        return this;
    }

    /// <param name="lines">each with the key of its text</param>
    public Actor Says(params TimelineClip<string>[] lines)
    {
        var balloon = TLBalloon.AddTo(animator.Object.Parent, new Vector2(0, animator.Figure.BarHeight + OverHead));
        director.Add(new TLBalloonTrack(balloon, lines));
        return this;
    }
}
