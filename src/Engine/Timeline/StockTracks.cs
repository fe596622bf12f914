namespace Skelmoor.Engine;

/// <summary>Its object is active from the start until just before the end, and inactive at all other times.</summary>
public sealed class ActivationTrack(SceneObject target, double start, double end) : TimelineTrack
{
    public override IEnumerable<double> Edges => [start, end];

    public override void Evaluate(double time) => target.Active = time >= start && time < end;
}

/// <summary>Plays the states that its clips name, each from as far in as the timeline has come.</summary>
public sealed class AnimationTrack(Animator target, IReadOnlyList<TimelineClip<string>> clips) : MixTrack<string>(clips)
{
    TimelineClip<string>? playing;

    public override void Evaluate(double time)
    {
        var clip = target.Running ? ClipAt(time) : null;
        if (ReferenceEquals(clip, playing))
            return;
        playing = clip;
        if (clip != null)
            target.PlayFrom(Animator.Hash(clip.Value), (float)Math.Max(0, time - clip.Start));
    }
}

/// <summary>Any number that has no track of its own: the weighted sum of its clips.</summary>
public class NumberTrack(Action<float> apply, IReadOnlyList<TimelineClip<float>> clips) : MixTrack<float>(clips)
{
    public override void Evaluate(double time) => apply(Sum(time, static value => new Vector3(value)).X);
}
