namespace Skelmoor.Engine;

/// <summary>
/// Plays one sound at a time and falls silent with its object. Every change glides in the ear: a restart, a stop and a jump too.
/// </summary>
public sealed class AudioSource : Component
{
    Voice? voice;

    /// <summary>What the next <see cref="Play"/> plays.</summary>
    public SoundClip? Clip { get; set; }

    /// <summary>Without one it sounds at its own volume.</summary>
    public MixerGroup? Group { get; set; }

    /// <summary>0 to 1, a factor of the samples.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>2 plays twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>-1 is left, 1 is right.</summary>
    public float Pan { get; set; }
    public bool Loop { get; set; }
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

    public void Stop()
    {
        voice?.Stop();
        voice = null;
        IsPaused = false;
    }

    public void Pause() => IsPaused |= IsPlaying;

    public void Unpause() => IsPaused = false;

    protected override void OnDisable() => Stop();
}
