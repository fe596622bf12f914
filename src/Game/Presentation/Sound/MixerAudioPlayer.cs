namespace Skelmoor.Audio;

/// <summary>
/// Plays music through the mixer, past its groups. A worker decodes the track, so that the game doesn't wait for it: the music
/// sets in a moment later.
/// </summary>
public sealed class MixerAudioPlayer : IAudioPlayer
{
    AudioSource source = null!;
    int lastRequest;
    bool isLoading;
    bool isPaused;

    /// <summary>Where a track begins that is still loading.</summary>
    double startTime;

    public bool IsPlayingMusic => !isPaused && (isLoading || source.IsPlaying);

    public double CurrentTime
    {
        get => isLoading ? startTime : source.Time;
        set
        {
            startTime = value;
            source.Time = value;
        }
    }

    public void Init() => source = new SceneObject("music") { Persistent = true }.Add<AudioSource>();

    public void PlayMusic(string path, bool loop, float volume, double time)
    {
        StopMusic();
        if (!Assets.Has(path))
            throw new FileNotFoundException("Music not found: " + path);
        source.Loop = loop;
        source.Volume = volume;
        startTime = time;
        isLoading = true;
        int request = lastRequest;
        var queue = MainThreadQueue.Instance!;
        queue.BeginInvokeOnNonMainThread(() =>
        {
            var track = Qoa.Decode(Assets.ReadBytes(path));
            // here, and not on the main thread
            track.Prepare();
            queue.BeginInvokeOnMainThread(() => Begin(track, request));
        });
    }

    void Begin(SoundClip track, int request)
    {
        if (request != lastRequest)
            return;
        isLoading = false;
        source.Clip = track;
        source.Play(startTime);
        if (isPaused)
            source.Pause();
    }

    public void StopMusic()
    {
        lastRequest++;
        isLoading = isPaused = false;
        source.Stop();
        source.Clip = null;
    }

    public void PauseMusic()
    {
        if (!IsPlayingMusic)
            return;
        isPaused = true;
        source.Pause();
    }

    public void ResumeMusic()
    {
        isPaused = false;
        source.Unpause();
    }

    public void SetMusicVolume(float volume) => source.Volume = volume;
}
