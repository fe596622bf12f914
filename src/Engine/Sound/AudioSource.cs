namespace Skelmoor.Engine;

/// <summary>
/// Plays one sound at a time, while earlier ones may still ring out, and falls silent with its object. Nothing clicks: restarts, stops and
/// jumps are faded.
/// </summary>
public sealed class AudioSource : Component
{
    const int MostRinging = 12;

    readonly List<Voice> ringing = [];
    Voice? voice;

    /// <summary>The sound that the next <see cref="Play"/> plays.</summary>
    public SoundClip? Clip { get; set; }

    /// <summary>The group whose volume and pause count for this source too, if there is one.</summary>
    public MixerGroup? Group { get; set; }

    /// <summary>The volume: 0 to 1, a factor on the samples.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>2 plays twice as fast and an octave higher. Counts from the next <see cref="Play"/> on, like <see cref="Loop"/>.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>-1 is left, 1 is right. Sounds that ring out stay where they were.</summary>
    public float Pan { get; set; }
    public bool Loop { get; set; }

    /// <summary>Whether the sound plays to its end even if the object goes before.</summary>
    public bool OutlivesObject { get; set; }
    public bool IsPaused { get; private set; }

    /// <summary>Whether a sound plays. It doesn't while the source is paused, but it does while its group is.</summary>
    public bool IsPlaying => voice is { Over: false } && !IsPaused;

    /// <summary>Seconds into the clip. A playing sound jumps to the time that is set.</summary>
    public double Time
    {
        get => voice is { Over: false } ? voice.Time : 0;
        set
        {
            if (voice is { Over: false })
                StartVoice(voice.Clip, value);
        }
    }

    /// <summary>Plays the clip, also if one is playing already. Does nothing without a clip, or while the source is off.</summary>
    /// <param name="time">seconds into the clip</param>
    public void Play(double time = 0)
    {
        if (Clip == null || !Running)
            return;
        IsPaused = false;
        StartVoice(Clip, time);
    }

    void StartVoice(SoundClip clip, double time)
    {
        // The device's thread must never wait for the samples.
        clip.Prepare();
        voice?.Stop();
        voice = new Voice(this, clip, time);
        Mixer.Add(voice);
    }

    /// <summary>How many earlier sounds still ring out.</summary>
    public int Ringing
    {
        get
        {
            ringing.RemoveAll(static it => it.Over);
            return ringing.Count;
        }
    }

    /// <summary>
    /// Lets the present sound ring out by itself, so that the source is free for another one. A loop is stopped instead, and so is any
    /// sound while too many others ring out.
    /// </summary>
    public void PlayToEndAlone()
    {
        if (voice is { Over: false, Loops: false } && Ringing < MostRinging)
        {
            voice.StayWhereItIs();
            ringing.Add(voice);
        }
        else
            voice?.Stop();
        voice = null;
    }

    /// <summary>Stops the present sound and those that ring out.</summary>
    public void Stop()
    {
        voice?.Stop();
        voice = null;
        ringing.ForEach(static it => it.Stop());
        ringing.Clear();
        IsPaused = false;
    }

    public void Pause() => IsPaused |= IsPlaying;

    public void Unpause() => IsPaused = false;

    protected override void OnDisable()
    {
        if (OutlivesObject)
            PlayToEndAlone();
        else
            Stop();
    }
}
