namespace Skelmoor.Engine;

/// <summary>
/// Plays one sound at a time, over those that it lets ring out, and falls silent with its object. Every change glides in the ear: a
/// restart, a stop and a jump too.
/// </summary>
public sealed class AudioSource : Component
{
    const int MostRinging = 12;

    readonly List<Voice> ringing = [];
    Voice? voice;

    /// <summary>What the next <see cref="Play"/> plays.</summary>
    public SoundClip? Clip { get; set; }

    /// <summary>The group that sets its volume too. Without one it sounds at its own.</summary>
    public MixerGroup? Group { get; set; }

    /// <summary>The volume: 0 to 1, a factor of the samples.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>2 plays twice as fast and an octave higher.</summary>
    /// <remarks>It holds from the next <see cref="Play"/> on, like <see cref="Loop"/>.</remarks>
    public float Pitch { get; set; } = 1;

    /// <summary>-1 is left, 1 is right. What rings out already stays where it was.</summary>
    public float Pan { get; set; }
    public bool Loop { get; set; }

    /// <summary>What it plays ends by itself, even if its object goes before.</summary>
    public bool OutlivesObject { get; set; }
    public bool IsPaused { get; private set; }

    /// <summary>False during a pause of its own, but not during one of its group.</summary>
    public bool IsPlaying => voice is { Over: false } && !IsPaused;

    /// <summary>Seconds into the clip.</summary>
    public double Time
    {
        get => voice is { Over: false } ? voice.Time : 0;
        set
        {
            if (voice is { Over: false })
                Sound(voice.Clip, value);
        }
    }

    /// <summary>Plays the clip from its start, also if one is playing already.</summary>
    /// <param name="time">seconds into the clip</param>
    public void Play(double time = 0)
    {
        if (Clip == null || !Running)
            return;
        IsPaused = false;
        Sound(Clip, time);
    }

    void Sound(SoundClip clip, double time)
    {
        // the device's thread must never wait for them
        clip.Prepare();
        voice?.Stop();
        voice = new Voice(this, clip, time);
        Mixer.Add(voice);
    }

    /// <summary>How many sounds still ring out, besides the one that plays.</summary>
    public int Ringing
    {
        get
        {
            ringing.RemoveAll(static it => it.Over);
            return ringing.Count;
        }
    }

    /// <summary>What plays goes on to its end by itself, and the source is free for another sound. A loop stops.</summary>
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
