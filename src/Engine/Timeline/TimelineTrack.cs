namespace Skelmoor.Engine;

/// <summary>One line of a <see cref="Director"/>'s timeline, which sets one thing according to the time.</summary>
public abstract class TimelineTrack
{
    /// <summary>The times at which its clips start and end.</summary>
    public abstract IEnumerable<double> Edges { get; }

    public abstract void Evaluate(double time);
}

/// <summary>A value that a track has from its start until just before its end, in seconds.</summary>
public sealed record TimelineClip<T>(double Start, double End, T Value)
{
    /// <summary>Seconds in which its weight rises, or longer where it overlaps the clip before.</summary>
    public double EaseIn { get; init; }

    /// <summary>Seconds in which its weight falls at the end, or longer where the next clip overlaps it.</summary>
    public double EaseOut { get; init; }

    /// <summary>Whether the value counts on until the next clip begins; the first clip then counts before its start, too.</summary>
    public bool Holds { get; init; }
}

/// <summary>A track whose clips each count with a weight: 1 inside, 0 outside, a ramp where they ease or overlap.</summary>
/// <param name="clips">in the order of their starts</param>
public abstract class MixTrack<T>(IReadOnlyList<TimelineClip<T>> clips) : TimelineTrack
{
    protected IReadOnlyList<TimelineClip<T>> Clips => clips;

    public override IEnumerable<double> Edges => clips.SelectMany(static clip => (double[])[clip.Start, clip.End]);

    protected float WeightOf(int index, double time)
    {
        var clip = clips[index];
        var next = index + 1 < clips.Count ? clips[index + 1] : null;
        if (time < clip.Start)
            return clip.Holds && index == 0 ? 1 : 0;
        if (time >= clip.End)
            return clip.Holds && (next == null || time < next.Start) ? 1 : 0;
        double overlapBefore = index > 0 ? clips[index - 1].End - clip.Start : 0;
        double overlapAfter = next != null ? clip.End - next.Start : 0;
        double risen = Ramp(time - clip.Start, Math.Max(clip.EaseIn, overlapBefore));
        double leftToFall = Ramp(clip.End - time, Math.Max(clip.EaseOut, overlapAfter));
        return (float)Math.Min(risen, leftToFall);
    }

    static double Ramp(double seconds, double length) => length <= 0 ? 1 : Math.Min(1, seconds / length);

    /// <summary>Returns the first clip that has any weight at this time; null if none has.</summary>
    protected TimelineClip<T>? ClipAt(double time)
    {
        for (int i = 0; i < clips.Count; i++)
        {
            if (WeightOf(i, time) > 0)
                return clips[i];
        }
        return null;
    }

    /// <summary>Returns the sum of all clips' values, each times its weight.</summary>
    /// <param name="parts">gives a value as up to three numbers</param>
    protected Vector3 Sum(double time, Func<T, Vector3> parts)
    {
        var sum = Vector3.Zero;
        for (int i = 0; i < clips.Count; i++)
            sum += WeightOf(i, time) * parts(clips[i].Value);
        return sum;
    }
}

/// <summary>Makes clips from keys, which are times with a value each.</summary>
public static class TimelineClips
{
    /// <summary>Returns clips by which a value moves evenly from key to key, and rests before the first and after the last.</summary>
    public static TimelineClip<T>[] Through<T>(params (double At, T Value)[] keys)
    {
        return [.. keys.Select(ClipOf)];

        TimelineClip<T> ClipOf((double At, T Value) key, int i)
        {
            // Each clip overlaps both neighbours all the way, so that one falls while the other rises.
            double start = keys[Math.Max(0, i - 1)].At;
            double end = keys[Math.Min(keys.Length - 1, i + 1)].At;
            return new TimelineClip<T>(start, end, key.Value) { Holds = true };
        }
    }

    /// <summary>Returns clips by which a value jumps at each key, and stays until the next one.</summary>
    public static TimelineClip<T>[] Steps<T>(params (double At, T Value)[] keys) =>
        [.. keys.Select(static key => new TimelineClip<T>(key.At, key.At, key.Value) { Holds = true })];
}
