namespace Skelmoor.Engine;

/// <summary>Activates an object from the start until just before the end, and deactivates it at all other times.</summary>
public sealed class ActivationTrack(SceneObject target, double start, double end) : TimelineTrack
{
    public override IEnumerable<double> Edges => [start, end];

    public override void Evaluate(double time) => target.Active = time >= start && time < end;
}

/// <summary>
/// Plays the animator states named by the clips. If the timeline jumps into a clip, its state starts at the matching time.
/// </summary>
public sealed class AnimationTrack(Animator target, IReadOnlyList<TimelineClip<string>> clips) : MixTrack<string>(clips)
{
    /// <summary>The clip whose state was started last; null between clips.</summary>
    TimelineClip<string>? playingClip;

    public override void Evaluate(double time)
    {
        var clip = target.IsActiveInScene ? FindClip(time) : null;
        if (ReferenceEquals(clip, playingClip))
            return;

        playingClip = clip;
        if (clip != null)
            target.PlayFrom(Animator.Hash(clip.Value), (float)Math.Max(0, time - clip.Start));
    }
}

/// <summary>Sets a number to the weighted sum of the clips. For numbers without their own track type.</summary>
public class FloatTrack(Action<float> apply, IReadOnlyList<TimelineClip<float>> clips) : MixTrack<float>(clips)
{
    public override void Evaluate(double time)
    {
        // Sums have three parts, which are all the same here.
        var sum = Sum(time, value => new Vector3(value));
        apply(sum.X);
    }
}
