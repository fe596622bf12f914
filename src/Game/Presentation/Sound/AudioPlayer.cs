using Skelmoor.Audio;

namespace Skelmoor;

/// <summary>The music: one track at a time, with fades. Sound effects belong to the <see cref="SoundManager"/>.</summary>
public sealed class AudioPlayer
{
    public enum MusicTrack { None, Menu, Battle, FinalWave, Xmas, PVP, PVPStart, BattleIntro, HalloweenPause, HalloweenBattle }

    /// <summary>From one volume to another. Music counts from 0 to 1, groups of sounds in decibels.</summary>
    /// <param name="Duration">seconds</param>
    public sealed record FadeSettings(float Duration, float VolumeStart, float VolumeEnd);

    /// <summary>Seconds that the music of an arena fight lasts; it doesn't loop.</summary>
    public const float PVPMusicDuration = 33.72f;

    static readonly Dictionary<MusicTrack, (string Name, bool Loops)> tracks = new()
    {
        [MusicTrack.Menu] = ("menu_ost", true),
        [MusicTrack.Battle] = ("battle_ost", true),
        [MusicTrack.FinalWave] = ("final_wave", true),
        [MusicTrack.Xmas] = ("battle_xmas", true),
        [MusicTrack.PVP] = ("pvp_ost", false),
        [MusicTrack.PVPStart] = ("pvp_start_ambienceloop", true),
        [MusicTrack.BattleIntro] = ("cutscene_ambienceloop", true),
        [MusicTrack.HalloweenPause] = ("halloween_pause", true),
        [MusicTrack.HalloweenBattle] = ("halloween_battle", true),
    };

    public static readonly MixerGroup MusicGroup = new("Music");

    IAudioPlayer player = new AudioPlayerFake();
    Game? game;
    LinearFade? currentFade;

    internal AudioPlayer() { }

    public static AudioPlayer Instance { get; } = new();

    /// <summary>A fade reached its end; one that another fade or track replaced never does.</summary>
    public event Action FadeComplete = delegate { };

    /// <summary>0 to 1. Writing it changes nothing in the ear: <see cref="SetMusicVolume"/> does.</summary>
    public float MusicVolume { get; set; }

    public bool IsPlayingMusic => player.IsPlayingMusic;

    /// <summary>Without it the music is silent.</summary>
    public void Init(Game root) => Init(root, new MixerAudioPlayer());

    internal void Init(Game root, IAudioPlayer newPlayer)
    {
        if (game != null)
            return;
        game = root;
        game.Updated += StepFade;
        player = newPlayer;
        player.Init();
        game.ApplicationPaused += PauseMusic;
        game.ApplicationQuitting += StopMusic;
        game.ApplicationResumed += ResumeMusic;
    }

    /// <summary>While the player looks at another window it is only made ready, and sets in when he is back.</summary>
    /// <param name="fadeSettings">none plays it at full volume</param>
    /// <param name="time">seconds into the track</param>
    public void PlayMusic(MusicTrack track, FadeSettings? fadeSettings = null, double time = 0)
    {
        if (!tracks.TryGetValue(track, out var found))
            throw new InvalidOperationException();
        if (!Settings.Instance.LocalSave.IsMusicOn)
            return;
        player.StopMusic();
        currentFade = fadeSettings == null ? null : new LinearFade(fadeSettings);
        MusicVolume = fadeSettings?.VolumeStart ?? 1;
        player.PlayMusic($"music/{found.Name}.qoa", found.Loops, MusicVolume, time);
        if (game is { IsPaused: true })
            PauseMusic();
    }

    public void StopMusic() => player.StopMusic();

    public void PauseMusic() => player.PauseMusic();

    /// <summary>Not while a battle is paused: its end brings the music back.</summary>
    public void ResumeMusic()
    {
        if (game is not { IsPaused: true } && Settings.Instance.LocalSave.IsMusicOn && SoundManager.Instance is not { IsBattlePaused: true })
            player.ResumeMusic();
    }

    public void SetMusicVolume(float volume)
    {
        MusicVolume = volume;
        player.SetMusicVolume(volume);
    }

    /// <summary>After a change of the setting.</summary>
    /// <param name="trackToPlay">if there is to be music and none plays</param>
    public void ApplyMusicSettings(MusicTrack trackToPlay)
    {
        bool isOn = Settings.Instance.LocalSave.IsMusicOn;
        if (isOn == IsPlayingMusic)
            return;
        if (isOn)
            PlayMusic(trackToPlay);
        else
            StopMusic();
    }

    public void FadeMusic(FadeSettings fadeSettings)
    {
        currentFade = new LinearFade(fadeSettings);
        StepFade();
    }

    public void FadeIn(float duration) => FadeMusic(new(duration, MusicVolume, 1));

    public void FadeOut(float duration) => FadeMusic(new(duration, MusicVolume, 0));

    void StepFade()
    {
        if (currentFade is not { } fade)
            return;
        bool isOver = fade.IsOver;
        SetMusicVolume(fade.Volume);
        if (!isOver)
            return;
        currentFade = null;
        FadeComplete();
    }
}
