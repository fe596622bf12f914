namespace Skelmoor.Engine;

/// <summary>
/// How the bones of a rig move in one state, as polynomials that are fast to evaluate. Shared by all figures that play it;
/// <see cref="FigureState"/> binds it to one figure's bones. Time is measured in plays and continues past 1.
/// </summary>
sealed class Clip
{
    readonly BakedClip baked;
    readonly BakedEvent[] events;

    /// <summary>The share of the clip at which each repeat starts.</summary>
    readonly float loopStart;

    /// <summary>The share of the clip that repeats; 0 if it doesn't loop.</summary>
    readonly float loopLength;

    Track[]? tracks;

    public Clip(BakedClip baked)
    {
        this.baked = baked;
        Name = baked.Name;
        Stride = baked.Stride;
        IsClippedAtGround = baked.IsClippedAtGround;
        events = baked.Events;
        loopStart = baked.LoopStart ?? 0;

        bool loops = baked.Loop || baked.LoopStart != null;
        loopLength = loops ? 1 - loopStart : 0;
    }

    public string Name { get; }

    /// <summary>Units that the body travels per play, for the rig's leg length.</summary>
    public float Stride { get; }

    /// <summary>Whether everything below the ground is hidden.</summary>
    public bool IsClippedAtGround { get; }

    /// <summary>Whether the clip loops, as a whole or in its last part. Otherwise it holds its last pose.</summary>
    public bool Loops => loopLength > 0;

    /// <summary>The movement of each channel, calculated on first use.</summary>
    public Track[] Tracks => tracks ??= [.. baked.Tracks.Select(track => new Track(track.Key, track.Value, baked.Loop))];

    /// <summary>Converts a time in plays to a position in the clip, from 0 to 1.</summary>
    public float Wrap(double time)
    {
        if (loopLength == 0 || time < 1)
            return (float)Math.Clamp(time, 0, 1);

        return (float)(loopStart + (time - 1) % loopLength);
    }

    /// <summary>
    /// Returns the number of the next event between two times, or -1 if there is none. Each repeat continues the numbers of the last one,
    /// so that events at the same time can be distinguished.
    /// </summary>
    /// <param name="previousNumber">number of the previous event; -1 for none</param>
    public int NextEvent(int previousNumber, double from, double to)
    {
        if (events.Length == 0)
            return -1;

        for (int number = Math.Max(previousNumber + 1, GetFirstEvent(from)); ; number++)
        {
            var (repeat, index) = Math.DivRem(number, events.Length);
            double offset = repeat * (double)loopLength;
            bool isPastEnd = repeat > 0 && (loopLength == 0 || loopStart + offset > to);
            if (isPastEnd)
                return -1;

            float clipTime = events[index].Time;
            double eventTime = clipTime + offset;
            // Repeats skip the part before the loop's start, and so its events.
            bool isPlayed = repeat == 0 || clipTime >= loopStart;
            if (isPlayed && eventTime > from && eventTime <= to)
                return number;
        }
    }

    public bool IsEndOfMovement(int number) => events[number % events.Length].IsEndOfMovement;

    int GetFirstEvent(double time)
    {
        if (loopLength == 0 || time < 1)
            return 0;

        int repeat = (int)((time - loopStart) / loopLength);
        // Start one repeat early, because an event at the very end of a repeat still belongs to that one.
        return Math.Max(0, repeat - 1) * events.Length;
    }
}
