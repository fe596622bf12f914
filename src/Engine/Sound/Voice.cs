namespace Skelmoor.Engine;

/// <summary>
/// One play of a clip. The source's settings are read as they stand: the mixer works on the device's thread, and a change that is
/// heard a block later does no harm. Position and gains belong to the mixer alone.
/// </summary>
sealed class Voice
{
    const float FromSample = 1f / 32768;

    /// <summary>Clip frames for each one of the mixer.</summary>
    readonly double pace;

    double position;
    float left;
    float right;
    bool begun;

    /// <summary>None while it sounds where its source does.</summary>
    float ownPan = float.NaN;

    volatile bool stopped;
    volatile bool ended;

    /// <param name="from">seconds into the clip</param>
    public Voice(AudioSource source, SoundClip clip, double from)
    {
        Source = source;
        Clip = clip;
        Loops = source.Loop;
        pace = Math.Max(0, source.Pitch) * (double)clip.Rate / Mixer.Rate;
        position = Math.Clamp(from * clip.Rate, 0, clip.Frames);
        // A sound begins at once, or it would lose its edge; in its midst it has to swell.
        begun = position > 0;
    }

    public SoundClip Clip { get; }

    public AudioSource Source { get; }

    /// <summary>Its own from the start, like its pace: the source may play something else by now.</summary>
    public bool Loops { get; }

    public double Time => position / Clip.Rate;

    /// <summary>Its end needn't be waited for any more.</summary>
    public bool Over => stopped || ended;

    /// <summary>The mixer can forget it.</summary>
    public bool Silent => ended || stopped && left == 0 && right == 0;

    public void Stop() => stopped = true;

    /// <summary>Its source is about to sound elsewhere.</summary>
    public void StayWhereItIs() => ownPan = Source.Pan;

    bool Moves => !Source.IsPaused && Source.Group is not { Stands: true };

    /// <summary>Adds a block of its sound to the others, gliding from the last gain to the one that is wanted now.</summary>
    public void Mix(Span<float> block)
    {
        bool moves = Moves && !stopped;
        float gain = moves ? Source.Volume * (Source.Group?.Gain ?? 1) * FromSample : 0;
        float pan = float.IsNaN(ownPan) ? Source.Pan : ownPan;
        float nextLeft = gain * Math.Min(1, 1 - pan);
        float nextRight = gain * Math.Min(1, 1 + pan);
        if (!begun)
            (left, right, begun) = (nextLeft, nextRight, true);
        if (left == 0 && right == 0 && gain == 0)
        {
            Pass(block.Length / 2);
            return;
        }
        double before = position;
        Add(block, nextLeft, nextRight);
        // What faded out into a pause comes again after it.
        if (!moves && !stopped)
            position = before;
        (left, right) = (nextLeft, nextRight);
    }

    void Add(Span<float> block, float nextLeft, float nextRight)
    {
        var samples = Clip.Samples.AsSpan();
        int channels = Clip.Channels;
        int last = Clip.Frames - 1;
        double at = position;
        float leftStep = (nextLeft - left) / (block.Length / 2);
        float rightStep = (nextRight - right) / (block.Length / 2);
        for (int i = 0; i < block.Length; i += 2)
        {
            if (at >= samples.Length / channels && !Wrap(ref at))
                break;
            int frame = (int)at;
            float part = (float)(at - frame);
            int here = frame * channels;
            int next = frame < last ? here + channels : Loops ? 0 : here;
            float ofLeft = samples[here] + (samples[next] - samples[here]) * part;
            float ofRight = channels == 1 ? ofLeft : samples[here + 1] + (samples[next + 1] - samples[here + 1]) * part;
            left += leftStep;
            right += rightStep;
            block[i] += ofLeft * left;
            block[i + 1] += ofRight * right;
            at += pace;
        }
        position = at;
    }

    /// <summary>Goes on without being heard.</summary>
    public void Pass(double frames)
    {
        if (stopped)
            left = right = 0;
        else if (Moves)
            Move(position + frames * pace);
    }

    void Move(double at)
    {
        if (at < Clip.Frames || Wrap(ref at))
            position = at;
    }

    /// <summary>At the clip's end a loop begins again; any other sound is over.</summary>
    bool Wrap(ref double at)
    {
        ended = !Loops || Clip.Frames == 0;
        if (!ended)
            at %= Clip.Frames;
        return !ended;
    }
}
