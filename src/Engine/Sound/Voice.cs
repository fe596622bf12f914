namespace Skelmoor.Engine;

/// <summary>
/// One playback of a clip. The source's settings are read without locking: the mixer runs on the device's thread, and a change that is
/// heard a block later does no harm. Only the mixer uses the position and gains.
/// </summary>
sealed class Voice
{
    /// <summary>Converts a 16-bit sample to the mixer's range, from -1 to 1.</summary>
    const float SampleScale = 1f / 32768;

    /// <summary>Clip frames per mixer frame.</summary>
    readonly double speed;

    /// <summary>In clip frames, with a fraction.</summary>
    double position;

    /// <summary>Factors on the samples at the end of the last block.</summary>
    float leftGain, rightGain;

    /// <summary>Whether there is a last block from whose gains the next one must fade.</summary>
    bool hasStarted;

    /// <summary>NaN while the source's pan applies.</summary>
    float fixedPan = float.NaN;

    volatile bool stopped;
    volatile bool ended;

    /// <param name="from">seconds into the clip</param>
    public Voice(AudioSource source, SoundClip clip, double from)
    {
        Source = source;
        Clip = clip;
        Loops = source.Loop;
        speed = Math.Max(0, source.Pitch) * (double)clip.SampleRate / Mixer.SampleRate;
        position = Math.Clamp(from * clip.SampleRate, 0, clip.Frames);
        // The start of a clip plays at full volume to keep its attack. A start in the middle fades in to avoid a click.
        hasStarted = position > 0;
    }

    public SoundClip Clip { get; }

    public AudioSource Source { get; }

    /// <summary>Whether the clip loops. A copy, because the source's setting may already be for another sound.</summary>
    public bool Loops { get; }

    public double Time => position / Clip.SampleRate;

    /// <summary>Whether the voice was stopped or has reached its end. It may still be fading out.</summary>
    public bool Finished => stopped || ended;

    /// <summary>Whether the voice is no longer audible, so that the mixer can remove it.</summary>
    public bool CanBeRemoved => ended || stopped && leftGain == 0 && rightGain == 0;

    public void Stop() => stopped = true;

    /// <summary>Keeps the current pan from now on, even if the source's changes.</summary>
    public void FixPan() => fixedPan = Source.Pan;

    bool IsPaused => Source.IsPaused || Source.Group is { IsPausedInTree: true };

    /// <summary>Adds the next piece of the sound to the block, fading from the last gain to the new one.</summary>
    public void Mix(Span<float> block)
    {
        bool isAudible = !IsPaused && !stopped;
        float groupGain = Source.Group?.Gain ?? 1;
        float gain = isAudible ? Source.Volume * groupGain * SampleScale : 0;
        float pan = float.IsNaN(fixedPan) ? Source.Pan : fixedPan;
        float nextLeftGain = gain * Math.Min(1, 1 - pan);
        float nextRightGain = gain * Math.Min(1, 1 + pan);
        if (!hasStarted)
        {
            leftGain = nextLeftGain;
            rightGain = nextRightGain;
            hasStarted = true;
        }

        bool staysSilent = leftGain == 0 && rightGain == 0 && gain == 0;
        if (staysSilent)
        {
            Skip(block.Length / 2);
            return;
        }

        double before = position;
        Add(block, nextLeftGain, nextRightGain);

        // The part that faded out into a pause is repeated afterwards.
        if (!isAudible && !stopped)
            position = before;

        leftGain = nextLeftGain;
        rightGain = nextRightGain;
    }

    void Add(Span<float> block, float nextLeftGain, float nextRightGain)
    {
        var samples = Clip.Samples.AsSpan();
        int channels = Clip.Channels;
        int frameCount = Clip.Frames;
        double framePosition = position;
        float leftStep = (nextLeftGain - leftGain) / (block.Length / 2);
        float rightStep = (nextRightGain - rightGain) / (block.Length / 2);
        for (int i = 0; i < block.Length; i += 2)
        {
            if (framePosition >= frameCount && !Wrap(ref framePosition))
                break;

            int frame = (int)framePosition;
            // Between two frames, the samples are interpolated.
            float share = (float)(framePosition - frame);
            int here = frame * channels;
            int next = here;
            if (frame + 1 < frameCount)
                next += channels;
            else if (Loops)
                next = 0;

            float leftSample = samples[here] + (samples[next] - samples[here]) * share;
            float rightSample = channels == 1 ? leftSample : samples[here + 1] + (samples[next + 1] - samples[here + 1]) * share;
            leftGain += leftStep;
            rightGain += rightStep;
            block[i] += leftSample * leftGain;
            block[i + 1] += rightSample * rightGain;
            framePosition += speed;
        }

        position = framePosition;
    }

    /// <summary>Advances in the clip silently.</summary>
    public void Skip(double frames)
    {
        if (stopped)
        {
            leftGain = 0;
            rightGain = 0;
        }
        else if (!IsPaused)
            Move(position + frames * speed);
    }

    void Move(double newPosition)
    {
        if (newPosition < Clip.Frames || Wrap(ref newPosition))
            position = newPosition;
    }

    /// <summary>At the clip's end, restarts a loop and ends any other sound. Returns whether the sound continues.</summary>
    bool Wrap(ref double framePosition)
    {
        ended = !Loops || Clip.Frames == 0;
        if (!ended)
            framePosition %= Clip.Frames;

        return !ended;
    }
}
