namespace Skelmoor.Engine;

/// <summary>
/// Plays one sound at a time, while earlier ones may still ring out, and goes silent with its object. Restarts, stops and jumps are faded
/// to avoid clicks.
/// </summary>
public sealed class AudioSource : Component
{
    /// <summary>Maximum number of earlier sounds that ring out at once.</summary>
    const int MaxRinging = 12;

    /// <summary>Earlier sounds that still play to their end; see <see cref="RingOut"/>.</summary>
    readonly List<Voice> ringingVoices = [];

    /// <summary>The current sound, which may have finished; null if there is none.</summary>
    Voice? voice;

    /// <summary>The sound for the next <see cref="Play"/>.</summary>
    public SoundClip? Clip { get; set; }

    /// <summary>The group whose volume and pause also apply to this source, if any.</summary>
    public MixerGroup? Group { get; set; }

    /// <summary>The volume, from 0 to 1, as a factor on the samples.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>
    /// 2 plays twice as fast and an octave higher. Takes effect at the next <see cref="Play"/>, like <see cref="Loop"/>.
    /// </summary>
    public float Pitch { get; set; } = 1;

    /// <summary>-1 is left, 1 is right. Sounds that are ringing out keep their pan.</summary>
    public float Pan { get; set; }
    public bool Loop { get; set; }

    /// <summary>Whether the sound plays to its end even if the object is destroyed first.</summary>
    public bool OutlivesObject { get; set; }
    public bool IsPaused { get; private set; }

    /// <summary>Whether a sound is playing. False while the source is paused, but true while its group is.</summary>
    public bool IsPlaying => voice is { Finished: false } && !IsPaused;

    /// <summary>Seconds into the clip. Setting it makes a playing sound jump there.</summary>
    public double Time
    {
        get => voice is { Finished: false } ? voice.Time : 0;
        set
        {
            if (voice is { Finished: false })
                StartVoice(voice.Clip, value);
        }
    }

    /// <summary>
    /// Plays the clip, replacing one that is already playing. Does nothing without a clip or while the source is disabled.
    /// </summary>
    /// <param name="time">seconds into the clip</param>
    public void Play(double time = 0)
    {
        if (Clip == null || !IsActiveInScene)
            return;

        IsPaused = false;
        StartVoice(Clip, time);
    }

    void StartVoice(SoundClip clip, double time)
    {
        // Decode first, because the audio thread must never wait for the samples.
        clip.Prepare();
        voice?.Stop();
        voice = new Voice(this, clip, time);
        Mixer.Add(voice);
    }

    /// <summary>Number of earlier sounds that are still ringing out.</summary>
    public int RingingCount
    {
        get
        {
            ringingVoices.RemoveAll(it => it.Finished);
            return ringingVoices.Count;
        }
    }

    /// <summary>
    /// Lets the current sound ring out independently, so that the source can play another one. Loops are stopped instead, as is any sound
    /// while too many others ring out.
    /// </summary>
    public void RingOut()
    {
        if (voice is { Finished: false, Loops: false } && RingingCount < MaxRinging)
        {
            voice.FixPan();
            ringingVoices.Add(voice);
        }
        else
            voice?.Stop();

        voice = null;
    }

    /// <summary>Stops the current sound and those that are ringing out.</summary>
    public void Stop()
    {
        voice?.Stop();
        voice = null;
        ringingVoices.ForEach(it => it.Stop());
        ringingVoices.Clear();
        IsPaused = false;
    }

    /// <summary>Pauses the sound. Does nothing if none is playing.</summary>
    public void Pause()
    {
        if (IsPlaying)
            IsPaused = true;
    }

    public void Unpause() => IsPaused = false;

    protected override void OnDisable()
    {
        if (OutlivesObject)
            RingOut();
        else
            Stop();
    }
}
