namespace Skelmoor;

/// <summary>A figure in a <see cref="Cutscene"/>. Each method adds a track, so call each only once.</summary>
public sealed class Actor
{
    const float BalloonOffsetY = 4;

    readonly Director director;
    readonly Animator animator;

    /// <summary>The actor's object, positioned on the road like a unit: its picture is raised by its depth.</summary>
    public SceneObject Object { get; }

    public Actor(Director director, SceneObject root, string figure)
    {
        this.director = director;
        Object = root;

        var container = new SceneObject("sprites", root);
        container.Add<ApplySpriteOffsetY>();

        var picture = new SceneObject("figure", container);
        animator = picture.Add(new Animator { Figure = Figures.Get(figure), UpdateMode = UpdateMode.FixedStep });
        picture.Add<FigureRenderer>();
    }

    /// <summary>Makes the actor walk through these positions, reaching each at the given second.</summary>
    /// <param name="speed">the speed of the walking animation, in units per second</param>
    public Actor Walk(float speed, params (double At, float X, float Z)[] path)
    {
        animator.SetFloat(ClipData.HashMovePPS, speed);
        var positions = path.Select(it => (it.At, new Vector3(it.X, 0, it.Z)));
        director.Add(new TLPositionTrack(Object, TimelineClips.Linear([.. positions])));
        return this;
    }

    /// <summary>Turns the actor at these seconds: 1 to the right, -1 to the left.</summary>
    public Actor Turn(params (double At, int Direction)[] turns)
    {
        var scales = turns.Select(it => (it.At, new Vector2(it.Direction, 1)));
        director.Add(new TLScaleTrack(animator.Object, TimelineClips.Steps([.. scales])));
        return this;
    }

    public Actor Play(params (double At, string State)[] states)
    {
        director.Add(new AnimationTrack(animator, TimelineClips.Steps(states)));
        return this;
    }

    /// <param name="lines">each with the key of its text</param>
    public Actor Say(params TimelineClip<string>[] lines)
    {
        var balloon = TLBalloon.AddTo(animator.Object.Parent, new Vector2(0, animator.Figure.BarHeight + BalloonOffsetY));
        director.Add(new TLBalloonTrack(balloon, lines));
        return this;
    }
}
