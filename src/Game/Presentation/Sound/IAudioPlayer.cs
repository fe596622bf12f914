namespace Skelmoor.Audio;

/// <summary>Plays music, one track at a time.</summary>
public interface IAudioPlayer
{
    bool IsPlayingMusic { get; }

    /// <summary>Seconds into the track.</summary>
    double CurrentTime { get; set; }

    void Init();

    /// <param name="path">path of the file in the assets</param>
    void PlayMusic(string path, bool loop, float volume, double time);
    void StopMusic();
    void PauseMusic();
    void ResumeMusic();
    void SetMusicVolume(float volume);
}

/// <summary>A silent implementation for tests and for fights without a window.</summary>
public sealed class AudioPlayerFake : IAudioPlayer
{
    public bool IsPlayingMusic => false;

    public double CurrentTime
    {
        get => 0;
        set { }
    }

    public void Init() { }
    public void PlayMusic(string path, bool loop, float volume, double time) { }
    public void StopMusic() { }
    public void PauseMusic() { }
    public void ResumeMusic() { }
    public void SetMusicVolume(float volume) { }
}
