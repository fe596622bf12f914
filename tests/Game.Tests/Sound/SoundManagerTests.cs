namespace Skelmoor.Tests;

public sealed class SoundManagerTests : EngineTest
{
    readonly SoundManager manager;
    readonly AudioSource source;

    public SoundManagerTests()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        manager = new SceneObject("sounds").Add<SoundManager>();
        manager.Init();

        var clip = new SoundClip(new short[Mixer.SampleRate], channels: 1, Mixer.SampleRate);
        source = new SceneObject("source").Add(new AudioSource { Clip = clip, Loop = true });
        SoundManager.SetBattleMixerGroupToSource(source);
    }

    static bool IsLoaded<T>() where T : SoundSet => Scene.Find(typeof(T).Name) != null;

    static bool TryPlay()
    {
        bool isCalled = false;
        SoundManager.TryPlayOn<SoundsBattle>(_ => isCalled = true);
        return isCalled;
    }

    [Fact]
    public void A_sound_set_is_loaded_when_it_is_needed_and_unloaded_when_sound_is_switched_off()
    {
        Assert.True(IsLoaded<SoundsCommon>());
        Assert.False(IsLoaded<SoundsBattle>());
        Assert.True(TryPlay());
        Assert.True(IsLoaded<SoundsBattle>());

        Settings.Instance.LocalSave.IsSoundOn = false;
        manager.UnloadAll();
        Frames(1);

        Assert.False(TryPlay());
        Assert.False(IsLoaded<SoundsCommon>() || IsLoaded<SoundsBattle>());

        Settings.Instance.LocalSave.IsSoundOn = true;
        Assert.True(TryPlay());
    }

    [Fact]
    public void Switching_sound_on_again_restarts_the_rain_unless_it_has_ended()
    {
        int startCount = 0;
        SoundManager.PlayAmbient<SoundsRain>(_ => startCount++);

        // switching sound off and on
        manager.UnloadAll();
        Frames(1);
        manager.Init();
        Assert.Equal(2, startCount);
        manager.UnLoad(SoundManager.SoundBundle.SoundsRain);
        manager.Init();
        Assert.Equal(2, startCount);
    }

    /// <summary>This happens when a mouse button bounces, or a frame is slow.</summary>
    [Fact]
    public void Sound_that_is_switched_off_and_on_within_one_frame_stays_on()
    {
        int startCount = 0;
        SoundManager.PlayAmbient<SoundsRain>(_ => startCount++);
        manager.UnloadAll();
        manager.Init();
        Frames(2);
        Assert.Equal(2, startCount);
        Assert.True(IsLoaded<SoundsRain>());
        Assert.True(IsLoaded<SoundsCommon>());
        manager.UnloadAll();
        Frames(2);
        Assert.False(IsLoaded<SoundsRain>() || IsLoaded<SoundsCommon>());
    }

    [Fact]
    public void Adverts_silence_everything_until_the_last_is_over()
    {
        manager.IncreaseSuspendSoundsCounter();
        manager.IncreaseSuspendSoundsCounter();

        int startCount = 0;
        SoundManager.PlayAmbient<SoundsRain>(_ => startCount++);
        manager.DecreaseSuspendSoundsCounter();
        Assert.False(TryPlay());
        Assert.Equal(0, startCount);
        manager.DecreaseSuspendSoundsCounter();
        Assert.True(TryPlay());
        Assert.Equal(1, startCount);
        Assert.Throws<InvalidOperationException>(manager.DecreaseSuspendSoundsCounter);
        Assert.True(TryPlay());
    }

    /// <param name="isOver">whether the battle is over, which fades out its sounds</param>
    /// <param name="volumeAfter">the volume after the pause</param>
    [Theory]
    [InlineData(false, 60, 0)]
    // during the fade, which the pause ends, and after it
    [InlineData(true, 60, SoundManager.BattleFadeVolume)]
    [InlineData(true, 600, SoundManager.BattleFadeVolume)]
    public void A_pause_silences_the_battle_and_its_end_brings_it_back(bool isOver, int framesBefore, float volumeAfter)
    {
        if (isOver)
            manager.FadeBattleSounds();

        Frames(framesBefore);
        manager.PauseBattleSounds();
        Assert.Equal(SoundManager.MixerMuteVolume, manager.GetBattleVolume());
        Frames(600);
        manager.ResumeBattleSounds();
        Assert.Equal(volumeAfter, manager.GetBattleVolume());
    }

    [Fact]
    public void A_long_sound_pauses_with_the_battle_and_resumes_only_if_it_is_still_needed()
    {
        bool isRaining = true;
        manager.AddBattleAudioChecker(source, isGamePaused => isRaining && !isGamePaused);
        source.Play();

        manager.PauseBattleSounds();
        manager.PauseBattleSounds();
        Assert.False(source.IsPlaying);
        manager.ResumeBattleSounds();
        Assert.True(source.IsPlaying);

        manager.PauseBattleSounds();
        isRaining = false;
        manager.ResumeBattleSounds();
        Assert.False(source.IsPlaying);
    }

    /// <summary>The direction belongs to the sound, not to its source, which is reused for others.</summary>
    [Fact]
    public void A_sound_is_heard_from_the_side_where_it_happens()
    {
        var camera = new SceneObject("camera") { Position = new Vector3(100, 0, 0) };
        var shooter = new SceneObject("shooter") { Position = new Vector3(-200, 0, 0) };
        var gun = shooter.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
        manager.PlaySound(gun, source.Clip, loop: true, checkAlreadyPlaying: false);
        Assert.Equal(0, gun.Pan);
        gun.Stop();
        manager.SetListener(camera);
        manager.PlaySound(gun, source.Clip, loop: true, checkAlreadyPlaying: false);
        Assert.True(gun.Pan < -0.2f);
        shooter.Position = new Vector3(400, 0, 0);
        Frames(1);
        Assert.True(gun.Pan > 0.2f);

        SoundManager.TryPlayAt<SoundsBattle>(new Vector3(-300, 0, 0), it => it.BarrelExplosion());

        var sharedSource = manager.Object.GetInChildren<AudioSource>().Single(it => it.IsPlaying);
        Assert.True(sharedSource.Pan < -0.2f);
        Frames(1);
        Assert.True(sharedSource.Pan < -0.2f);
        manager.PlaySound(sharedSource, source.Clip, loop: false, checkAlreadyPlaying: false);
        Assert.Equal(0, sharedSource.Pan);
    }

    [Fact]
    public void All_sounds_can_be_faded_out_and_in_again()
    {
        manager.FadeOutMaster(0.5f);
        Frames(15);

        // halfway to silence, which is -80 decibels
        Assert.Equal(-40, SoundManager.MasterSoundGroup.Decibels, 1f);
        Frames(20);
        Assert.Equal(SoundManager.MixerMuteVolume, SoundManager.MasterSoundGroup.Decibels);
        manager.FadeInMaster(0);
        Assert.Equal(SoundManager.MixerNormalVolume, SoundManager.MasterSoundGroup.Decibels);
    }
}
