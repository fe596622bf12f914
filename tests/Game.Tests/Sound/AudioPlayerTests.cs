using Skelmoor.Audio;
using static Skelmoor.AudioPlayer;

namespace Skelmoor.Tests;

public sealed class AudioPlayerTests : EngineTest
{
    /// <summary>A player without sound that records which tracks it was told to play.</summary>
    sealed class Recorder : IAudioPlayer
    {
        public List<string> Played { get; } = [];
        public float Volume { get; private set; }
        public bool IsPlayingMusic { get; private set; }
        public double CurrentTime { get; set; }

        public void Init() { }

        public void PlayMusic(string path, bool loop, float volume, double time)
        {
            Played.Add(Path.GetFileNameWithoutExtension(path) + (loop ? " in a loop" : ""));
            IsPlayingMusic = true;
            Volume = volume;
            CurrentTime = time;
        }

        public void StopMusic() => IsPlayingMusic = false;
        public void PauseMusic() => IsPlayingMusic = false;
        public void ResumeMusic() => IsPlayingMusic = true;
        public void SetMusicVolume(float volume) => Volume = volume;
    }

    readonly Game game;
    readonly AudioPlayer music = new();
    readonly Recorder recorder = new();
    int completions;

    public AudioPlayerTests()
    {
        game = new SceneObject("game").Add<Game>();
        music.Init(game, recorder);
        music.FadeComplete += () => completions++;
    }

    /// <summary>The fade runs in real time, even while the game is paused.</summary>
    [Fact]
    public void A_fade_changes_the_volume_evenly_and_reports_its_end_once()
    {
        Clock.Scale = 0;
        music.PlayMusic(MusicTrack.Menu, new FadeSettings(Duration: 0.5f, VolumeStart: 0.2f, VolumeEnd: 1));
        Assert.Equal(0.2f, recorder.Volume);
        Frames(15);
        Assert.Equal(0.6f, recorder.Volume, 0.01f);
        Assert.Equal(0, completions);
        Frames(30);
        Assert.Equal((1, 1), (recorder.Volume, completions));

        music.FadeOut(0);
        Assert.Equal((0, 2), (recorder.Volume, completions));
    }

    [Fact]
    public void A_new_track_ends_the_fade_of_the_last()
    {
        music.PlayMusic(MusicTrack.Battle);
        music.FadeOut(1);
        Frames(30);
        music.PlayMusic(MusicTrack.PVP);
        Frames(60);
        Assert.Equal((1, 0), (recorder.Volume, completions));
        Assert.Equal(["battle_ost in a loop", "pvp_ost"], recorder.Played);
        Assert.Throws<InvalidOperationException>(() => music.PlayMusic(MusicTrack.None));
    }

    [Fact]
    public void Music_that_begins_while_the_window_has_no_focus_waits()
    {
        game.SetPaused(true);
        music.PlayMusic(MusicTrack.Battle);
        music.ResumeMusic();
        Assert.False(music.IsPlayingMusic);
        game.SetPaused(false);
        Assert.True(music.IsPlayingMusic);
    }

    [Fact]
    public void The_music_setting_stops_the_music_and_starts_it_again()
    {
        music.PlayMusic(MusicTrack.Battle);
        music.ApplyMusicSettings(MusicTrack.Menu);
        Settings.Instance.LocalSave.IsMusicOn = false;

        // with the setting off, nothing new begins, but the old track plays until the setting is applied
        music.PlayMusic(MusicTrack.Xmas);
        Assert.True(music.IsPlayingMusic);
        music.ApplyMusicSettings(MusicTrack.Menu);
        Assert.False(music.IsPlayingMusic);
        music.ResumeMusic();
        Assert.False(music.IsPlayingMusic);
        Settings.Instance.LocalSave.IsMusicOn = true;
        music.ApplyMusicSettings(MusicTrack.Menu);
        Assert.Equal(["battle_ost in a loop", "menu_ost in a loop"], recorder.Played);
    }

    [Fact]
    public void A_track_that_already_plays_is_not_restarted_and_another_begins_after_the_fade()
    {
        music.PlayMusic(MusicTrack.Menu);
        music.FadeOut(0.5f);
        Frames(40);
        music.EnsurePlaying(MusicTrack.Menu, new FadeSettings(Duration: 0.5f, VolumeStart: 0, VolumeEnd: 1));
        Frames(40);
        Assert.Equal(["menu_ost in a loop"], recorder.Played);
        Assert.Equal(1, recorder.Volume);

        music.FadeTo(MusicTrack.Battle, 0.5f);
        Frames(20);
        Assert.Single(recorder.Played);
        Frames(50);
        Assert.Equal(["menu_ost in a loop", "battle_ost in a loop"], recorder.Played);
        Assert.Equal(1, recorder.Volume);
    }

    [Fact]
    public void The_music_stays_lowered_until_every_ducking_has_ended()
    {
        music.PlayMusic(MusicTrack.Menu);

        float full = MusicGroup.Decibels;
        music.BeginDucking(this);
        music.BeginDucking(game);
        Frames(60);

        float duckedDecibels = MusicGroup.Decibels;
        Assert.InRange(duckedDecibels, full - 12, full - 4);

        music.EndDucking(this);
        Frames(60);
        Assert.Equal(duckedDecibels, MusicGroup.Decibels);

        music.EndDucking(game);
        Frames(60);
        Assert.Equal(full, MusicGroup.Decibels);
        Assert.True(music.IsPlayingMusic);
    }

    [Fact]
    public void A_track_is_played_in_the_version_of_the_location_or_else_in_the_default_one()
    {
        Assets.Load();
        music.Location = "set3";
        music.PlayMusic(MusicTrack.Battle);
        music.PlayMusic(MusicTrack.Menu);
        music.Location = "";
        music.PlayMusic(MusicTrack.Battle);
        Assert.Equal(["battle_ost.set3 in a loop", "menu_ost in a loop", "battle_ost in a loop"], recorder.Played);
    }
}
