namespace Skelmoor.Engine;

/// <summary>Makes an object active from the start until just before the end, and inactive at all other times.</summary>
public sealed class ActivationTrack(SceneObject target, double start, double end) : TimelineTrack
{
    public override IEnumerable<double> Edges => [start, end];

    public override void Evaluate(double time) => target.Active = time >= start && time < end;
}

/// <summary>Plays the animator's states that the clips name. If the timeline jumps into a clip, its state starts as far in.</summary>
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

/// <summary>Sets any number that has no track of its own, to the weighted sum of the clips.</summary>
public class NumberTrack(Action<float> apply, IReadOnlyList<TimelineClip<float>> clips) : MixTrack<float>(clips)
{
    public override void Evaluate(double time) => apply(Sum(time, static value => new Vector3(value)).X);
}
