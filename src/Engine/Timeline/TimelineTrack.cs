namespace Skelmoor.Engine;

/// <summary>One line of a <see cref="Director"/>'s timeline.</summary>
public abstract class TimelineTrack
{
    /// <summary>The times at which its clips start and end.</summary>
    public abstract IEnumerable<double> Edges { get; }

    public abstract void Evaluate(double time);
}

/// <summary>A value that a track has from its start until just before its end, in seconds.</summary>
public sealed record TimelineClip<T>(double Start, double End, T Value)
{
    /// <summary>Seconds in which its weight rises; where it overlaps a neighbour, the overlap does the same.</summary>
    public double EaseIn { get; init; }
    public double EaseOut { get; init; }

    /// <summary>It goes on counting until the next clip, and if it is the first, from the start of the timeline.</summary>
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
        double rise = Math.Max(clip.EaseIn, index > 0 ? clips[index - 1].End - clip.Start : 0);
        double fall = Math.Max(clip.EaseOut, next != null ? clip.End - next.Start : 0);
        return (float)Math.Min(Ramp(time - clip.Start, rise), Ramp(clip.End - time, fall));
    }

    static double Ramp(double seconds, double length) => length <= 0 ? 1 : Math.Min(1, seconds / length);

    /// <summary>The first that counts at all; none between clips.</summary>
    protected TimelineClip<T>? ClipAt(double time)
    {
        for (int i = 0; i < clips.Count; i++)
        {
            if (WeightOf(i, time) > 0)
                return clips[i];
        }
        return null;
    }

    /// <param name="parts">a value as up to three numbers</param>
    protected Vector3 Sum(double time, Func<T, Vector3> parts)
    {
        var sum = Vector3.Zero;
        for (int i = 0; i < clips.Count; i++)
            sum += WeightOf(i, time) * parts(clips[i].Value);
        return sum;
    }
}

/// <summary>Makes clips from what an author thinks in.</summary>
public static class TimelineClips
{
    /// <summary>A value that passes evenly through keys, and rests before the first and after the last.</summary>
    public static TimelineClip<T>[] Through<T>(params (double At, T Value)[] keys) =>
    [
        .. keys.Select((key, i) =>
            new TimelineClip<T>(keys[Math.Max(0, i - 1)].At, keys[Math.Min(keys.Length - 1, i + 1)].At, key.Value) { Holds = true }),
    ];

    /// <summary>Values that each last until the next begins; the last one stays.</summary>
    public static TimelineClip<T>[] Steps<T>(params (double At, T Value)[] keys) =>
        [.. keys.Select(static key => new TimelineClip<T>(key.At, key.At, key.Value) { Holds = true })];
}
