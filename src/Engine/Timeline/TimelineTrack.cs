namespace Skelmoor.Engine;

/// <summary>One track of a <see cref="Director"/>'s timeline, which sets one thing depending on the time.</summary>
public abstract class TimelineTrack
{
    /// <summary>The times at which the track's clips start and end.</summary>
    public abstract IEnumerable<double> Edges { get; }

    public abstract void Evaluate(double time);
}

/// <summary>A track's value from its start until just before its end, in seconds.</summary>
public sealed record TimelineClip<T>(double Start, double End, T Value)
{
    /// <summary>Seconds over which the weight rises, or the overlap with the previous clip if that is longer.</summary>
    public double FadeInSeconds { get; init; }

    /// <summary>Seconds over which the weight falls, or the overlap with the next clip if that is longer.</summary>
    public double FadeOutSeconds { get; init; }

    /// <summary>Whether the value also applies until the next clip begins; the first clip then also applies before its start.</summary>
    public bool Holds { get; init; }
}

/// <summary>A track with weighted clips: 1 inside, 0 outside, and a ramp where they ease or overlap.</summary>
/// <param name="clips">sorted by start</param>
public abstract class MixTrack<T>(IReadOnlyList<TimelineClip<T>> clips) : TimelineTrack
{
    public override IEnumerable<double> Edges => clips.SelectMany(clip => (double[])[clip.Start, clip.End]);

    protected float GetWeight(int index, double time)
    {
        var clip = clips[index];
        var next = index + 1 < clips.Count ? clips[index + 1] : null;
        if (time < clip.Start)
            return clip.Holds && index == 0 ? 1 : 0;
        if (time >= clip.End)
            return clip.Holds && (next == null || time < next.Start) ? 1 : 0;

        double overlapBefore = index > 0 ? clips[index - 1].End - clip.Start : 0;
        double overlapAfter = next != null ? clip.End - next.Start : 0;
        double fadeIn = Ramp(time - clip.Start, Math.Max(clip.FadeInSeconds, overlapBefore));
        double fadeOut = Ramp(clip.End - time, Math.Max(clip.FadeOutSeconds, overlapAfter));
        return (float)Math.Min(fadeIn, fadeOut);
    }

    static double Ramp(double seconds, double length) => length <= 0 ? 1 : Math.Min(1, seconds / length);

    /// <summary>Returns the first clip with any weight at this time; null if there is none.</summary>
    protected TimelineClip<T>? FindClip(double time)
    {
        for (int i = 0; i < clips.Count; i++)
        {
            if (GetWeight(i, time) > 0)
                return clips[i];
        }

        return null;
    }

    /// <summary>Returns the weighted sum of all clips' values.</summary>
    /// <param name="parts">converts a value to up to three numbers</param>
    protected Vector3 Sum(double time, Func<T, Vector3> parts)
    {
        var sum = Vector3.Zero;
        for (int i = 0; i < clips.Count; i++)
            sum += GetWeight(i, time) * parts(clips[i].Value);

        return sum;
    }
}

/// <summary>Creates clips from keys, which are pairs of time and value.</summary>
public static class TimelineClips
{
    /// <summary>Returns clips that interpolate linearly from key to key, and hold the first and last value.</summary>
    public static TimelineClip<T>[] Linear<T>(params (double At, T Value)[] keys)
    {
        return [.. keys.Select(CreateClip)];

        TimelineClip<T> CreateClip((double At, T Value) key, int i)
        {
            // Each clip fully overlaps both neighbours, so that one fades out while the other fades in.
            double start = keys[Math.Max(0, i - 1)].At;
            double end = keys[Math.Min(keys.Length - 1, i + 1)].At;
            return new TimelineClip<T>(start, end, key.Value) { Holds = true };
        }
    }

    /// <summary>Returns clips that jump to each key's value and hold it until the next key. The clips themselves have no length.</summary>
    public static TimelineClip<T>[] Steps<T>(params (double At, T Value)[] keys) =>
        [.. keys.Select(key => new TimelineClip<T>(key.At, key.At, key.Value) { Holds = true })];
}
