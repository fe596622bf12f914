using System.Globalization;
using System.Text;
using Skelmoor.Audio;

namespace Skelmoor;

/// <summary>Plays the music, one track at a time, with fades. Sound effects are played by the <see cref="SoundManager"/>.</summary>
public sealed class AudioPlayer
{
    public enum MusicTrack { None, Menu, Battle, FinalWave, Xmas, PVP, PVPStart, BattleIntro, HalloweenPause, HalloweenBattle, Victory }

    /// <summary>A volume change: from 0 to 1 for music, in decibels for sound groups.</summary>
    /// <param name="Duration">seconds</param>
    public sealed record FadeSettings(float Duration, float VolumeStart, float VolumeEnd);

    /// <summary>Duration of the music for an arena fight, in seconds; it doesn't loop.</summary>
    public const float PVPMusicDuration = 33.72f;

    /// <summary>Volume of the music in a fight, in decibels. It mustn't drown out blows and shots.</summary>
    const float BattleDecibels = -8;

    /// <summary>Volume of the music on the map, in decibels. Alone, it is as loud there as a fight with all its sounds.</summary>
    const float MapDecibels = -6;

    /// <summary>Decibels by which the music is lowered for speech, and the duration of that change in seconds.</summary>
    const float DuckingDecibels = -8, DuckingSeconds = 0.4f;

    static readonly Dictionary<MusicTrack, (string Name, bool Loops, float Decibels)> tracks = new()
    {
        [MusicTrack.Menu] = ("menu_ost", true, MapDecibels),
        [MusicTrack.Battle] = ("battle_ost", true, BattleDecibels),
        [MusicTrack.FinalWave] = ("final_wave", true, BattleDecibels),
        [MusicTrack.Xmas] = ("battle_xmas", true, BattleDecibels),
        [MusicTrack.PVP] = ("pvp_ost", false, BattleDecibels),
        [MusicTrack.PVPStart] = ("pvp_start_ambienceloop", true, BattleDecibels),
        [MusicTrack.BattleIntro] = ("cutscene_ambienceloop", true, BattleDecibels),
        [MusicTrack.HalloweenPause] = ("halloween_pause", true, BattleDecibels),
        [MusicTrack.HalloweenBattle] = ("halloween_battle", true, BattleDecibels),
        [MusicTrack.Victory] = ("victory", true, BattleDecibels),
    };

    internal static IEnumerable<string> TrackNames => tracks.Values.Select(track => track.Name);

    /// <summary>Music and sounds together, quiet enough for three simultaneous shots.</summary>
    public static readonly MixerGroup MasterGroup = new("Everything") { Decibels = -2 };

    /// <summary>Balances the tracks against all other sounds; a track's own volume is for fades.</summary>
    public static readonly MixerGroup MusicGroup = new("Music", MasterGroup);

    /// <summary>The objects whose sounds lower the music.</summary>
    readonly HashSet<object> duckingRequesters = [];

    IAudioPlayer player = new AudioPlayerFake();
    Game? game;
    LinearFade? currentFade, duckingFade;
    int lastThemeIndex;

    /// <summary>Called when the current fade ends.</summary>
    Action? onFadeEnded;

    internal AudioPlayer() { }

    public static AudioPlayer Instance { get; } = new();

    /// <summary>Raised at the end of a fade, unless another fade or track has replaced it.</summary>
    public event Action FadeComplete = delegate { };

    /// <summary>The current track, even while music is switched off.</summary>
    public MusicTrack Track { get; private set; }

    /// <summary>The volume of the music, from 0 to 1. To change it, call <see cref="SetMusicVolume"/>.</summary>
    public float MusicVolume { get; set; }

    /// <summary>The place whose version of a track is played, such as "set3". Tracks without such a version use the default one.</summary>
    public string Location { get; set; } = "";

    public bool IsPlayingMusic => player.IsPlayingMusic;

    /// <summary>Connects the music to the mixer. Before this call it is silent.</summary>
    public void Init(Game root) => Init(root, new MixerAudioPlayer());

    internal void Init(Game root, IAudioPlayer newPlayer)
    {
        if (game != null)
            return;

        game = root;
        game.Updated += UpdateFade;
        game.Updated += UpdateDuckingFade;
        player = newPlayer;
        player.Init();
        game.ApplicationPaused += PauseMusic;
        game.ApplicationQuitting += StopMusic;
        game.ApplicationResumed += ResumeMusic;
    }

    /// <summary>Plays a track. It pauses while the game's window is in the background.</summary>
    /// <param name="fadeSettings">null plays it at full volume</param>
    /// <param name="time">seconds into the track; null starts a long track with a different theme each time</param>
    public void PlayMusic(MusicTrack track, FadeSettings? fadeSettings = null, double? time = null)
    {
        if (!tracks.TryGetValue(track, out var trackData))
            throw new InvalidOperationException($"There is no music for {track}.");

        Track = track;
        if (!Settings.Instance.LocalSave.IsMusicOn)
            return;

        onFadeEnded = null;
        duckingFade = null;
        MusicGroup.Decibels = TargetDecibels;
        currentFade = fadeSettings == null ? null : new LinearFade(fadeSettings);
        MusicVolume = fadeSettings?.VolumeStart ?? 1;

        string name = Assets.HasFile($"music/{trackData.Name}.{Location}.qoa") ? $"{trackData.Name}.{Location}" : trackData.Name;
        player.PlayMusic($"music/{name}.qoa", trackData.Loops, MusicVolume, time ?? ChooseStartTime(name));

        if (game is { IsPaused: true })
            PauseMusic();
    }

    /// <summary>Returns the start of a random theme, but not the last one. A file beside the track lists them.</summary>
    double ChooseStartTime(string name)
    {
        string file = $"music/{name}.begins";
        string[] startTimes = Assets.HasFile(file) ? Encoding.UTF8.GetString(Assets.ReadBytes(file)).Split('\n') : [];
        if (startTimes.Length < 2)
            return 0;

        lastThemeIndex = (lastThemeIndex + GameRandom.Shared.Next(1, startTimes.Length)) % startTimes.Length;
        return double.Parse(startTimes[lastThemeIndex], CultureInfo.InvariantCulture);
    }

    /// <summary>Continues the track if it is already playing; otherwise starts it.</summary>
    public void EnsurePlaying(MusicTrack track, FadeSettings? fadeSettings = null)
    {
        if (track != Track || !IsPlayingMusic)
            PlayMusic(track, fadeSettings);
        else if (fadeSettings != null)
            FadeMusic(fadeSettings with { VolumeStart = MusicVolume });
    }

    /// <summary>Fades out the current track, then fades in the next, even if it is the same.</summary>
    /// <param name="seconds">of each fade</param>
    public void FadeTo(MusicTrack next, float seconds)
    {
        // Set the next track last, because every new fade cancels it.
        FadeOut(seconds);
        onFadeEnded = () => PlayMusic(next, new FadeSettings(seconds, VolumeStart: 0, VolumeEnd: 1));
    }

    /// <summary>Fades out the current track, then starts the next at full volume.</summary>
    public void FadeOutAndPlay(MusicTrack next, float seconds)
    {
        FadeOut(seconds);
        onFadeEnded = () => PlayMusic(next);
    }

    public void StopMusic()
    {
        onFadeEnded = null;
        player.StopMusic();
    }

    public void PauseMusic() => player.PauseMusic();

    public void ResumeMusic()
    {
        bool isInBackground = game is { IsPaused: true };
        if (!isInBackground && Settings.Instance.LocalSave.IsMusicOn)
            player.ResumeMusic();
    }

    float TargetDecibels => tracks[Track].Decibels + (duckingRequesters.Count > 0 ? DuckingDecibels : 0);

    /// <summary>Lowers the music until <see cref="EndDucking"/> has been called for this object and all others.</summary>
    public void BeginDucking(object requester)
    {
        if (duckingRequesters.Add(requester))
            StartDuckingFade();
    }

    public void EndDucking(object requester)
    {
        if (duckingRequesters.Remove(requester))
            StartDuckingFade();
    }

    void StartDuckingFade()
    {
        if (Track != MusicTrack.None)
            duckingFade = new LinearFade(new FadeSettings(DuckingSeconds, MusicGroup.Decibels, TargetDecibels));
    }

    public void SetMusicVolume(float volume)
    {
        MusicVolume = volume;
        player.SetMusicVolume(volume);
    }

    /// <summary>Starts or stops the music after the player has changed its setting.</summary>
    /// <param name="trackToPlay">the track to play if music was switched on</param>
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
        onFadeEnded = null;
        currentFade = new LinearFade(fadeSettings);
        UpdateFade();
    }

    public void FadeIn(float duration) => FadeMusic(new(duration, MusicVolume, VolumeEnd: 1));

    public void FadeOut(float duration) => FadeMusic(new(duration, MusicVolume, VolumeEnd: 0));

    void UpdateDuckingFade()
    {
        if (duckingFade is not { } fade)
            return;

        MusicGroup.Decibels = fade.Value;
        if (fade.IsFinished)
            duckingFade = null;
    }

    void UpdateFade()
    {
        if (currentFade is not { } fade)
            return;

        // Read before the volume, because time passes in between. So a finished fade always reaches its final volume.
        bool isFinished = fade.IsFinished;
        SetMusicVolume(fade.Value);

        if (!isFinished)
            return;

        currentFade = null;
        FadeComplete();
        onFadeEnded?.Invoke();
    }
}
