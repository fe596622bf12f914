namespace Skelmoor.Audio;

/// <summary>
/// Plays music through the mixer, in its own group. A worker thread decodes the track, so the music starts slightly later without blocking
/// the game.
/// </summary>
public sealed class MixerAudioPlayer : IAudioPlayer
{
    AudioSource source = null!;

    /// <summary>The number of the latest request. A track with another number is dropped when it is loaded.</summary>
    int lastRequest;
    bool isLoading;
    bool isPaused;

    /// <summary>Seconds into the track at which to start once it is loaded.</summary>
    double startTime;

    /// <summary>
    /// Completes when the latest track has been read. Tools that run faster than real time wait for it, or the music would be late.
    /// </summary>
    internal static Task LoadingTask { get; private set; } = Task.CompletedTask;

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

    /// <summary>
    /// Loads a track and then plays it. The old one continues meanwhile, unless it has faded out or the new one fades in.
    /// </summary>
    /// <exception cref="FileNotFoundException">the track doesn't exist</exception>
    public void PlayMusic(string path, bool loop, float volume, double time)
    {
        if (volume < 1 || source.Volume == 0)
            StopMusic();

        lastRequest++;
        isPaused = false;

        if (!Assets.HasFile(path))
            throw new FileNotFoundException("Music not found: " + path);

        source.Loop = loop;
        source.Volume = volume;
        startTime = time;
        isLoading = true;

        int request = lastRequest;
        var queue = MainThreadQueue.Instance!;
        var loadingCompletion = new TaskCompletionSource();
        LoadingTask = loadingCompletion.Task;

        queue.BeginInvokeOnNonMainThread(() =>
        {
            try
            {
                // Another track may have been requested meanwhile.
                if (request != lastRequest)
                    return;

                var track = Qoa.Decode(Assets.ReadBytes(path), Path.GetFileNameWithoutExtension(path));
                // Preparing a track is slow, so it isn't done on the main thread.
                track.Prepare();
                queue.BeginInvokeOnMainThread(() => Begin(track, request));
            }
            finally
            {
                loadingCompletion.SetResult();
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
