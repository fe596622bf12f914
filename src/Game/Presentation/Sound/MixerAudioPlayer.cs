namespace Skelmoor.Audio;

/// <summary>
/// Plays music through the mixer, in a group of its own. A worker decodes the track, so that the game doesn't wait for it: the music
/// starts a moment later.
/// </summary>
public sealed class MixerAudioPlayer : IAudioPlayer
{
    AudioSource source = null!;
    int lastRequest;
    bool isLoading;
    bool isPaused;

    /// <summary>Seconds into the track at which it will begin once it is loaded.</summary>
    double startTime;

    /// <summary>Ends when the latest track has been read. Tools that run faster than time wait for it, or music would come late.</summary>
    internal static Task Reading { get; private set; } = Task.CompletedTask;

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

    public void Init() => source = new SceneObject("music") { Persistent = true }.Add(new AudioSource { Group = AudioPlayer.MusicGroup });

    /// <summary>Loads a track and then plays it. Meanwhile the old one goes on, unless the new one is to fade in.</summary>
    /// <exception cref="FileNotFoundException">the content lacks the track</exception>
    public void PlayMusic(string path, bool loop, float volume, double time)
    {
        if (volume < 1)
            StopMusic();
        lastRequest++;
        isPaused = false;
        if (!Assets.Has(path))
            throw new FileNotFoundException("Music not found: " + path);
        source.Loop = loop;
        source.Volume = volume;
        startTime = time;
        isLoading = true;
        int request = lastRequest;
        var queue = MainThreadQueue.Instance!;
        var read = new TaskCompletionSource();
        Reading = read.Task;
        queue.BeginInvokeOnNonMainThread(() =>
        {
            try
            {
                // Another track may have been asked for meanwhile.
                if (request != lastRequest)
                    return;
                var track = Qoa.Decode(Assets.ReadBytes(path), Path.GetFileNameWithoutExtension(path));
                // takes long, so not on the main thread
                track.Prepare();
                queue.BeginInvokeOnMainThread(() => Begin(track, request));
            }
            finally
            {
                read.SetResult();
            }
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
        isLoading = false;
        isPaused = false;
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
