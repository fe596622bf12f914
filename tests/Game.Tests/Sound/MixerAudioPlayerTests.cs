using Skelmoor.Audio;

namespace Skelmoor.Tests;

/// <summary>Music that is paused or stopped while another thread is still decoding its track.</summary>
public sealed class MixerAudioPlayerTests : EngineTest
{
    /// <summary>The music for an arena fight, which has a length of 33.72 seconds.</summary>
    const string Track = "music/pvp_ost.qoa";

    readonly MixerAudioPlayer music = new();

    public MixerAudioPlayerTests()
    {
        MainThreadQueue.Init();
        music.Init();
    }

    static void WaitUntilDecoded() =>
        Assert.True(SpinWait.SpinUntil(() => MixerAudioPlayer.LoadingTask.IsCompleted, TimeSpan.FromSeconds(10)));

    [Fact]
    public void Music_that_is_paused_before_it_is_loaded_begins_at_its_place_when_resumed()
    {
        music.PlayMusic(Track, loop: false, volume: 1, time: 32);
        Assert.True(music.IsPlayingMusic);
        music.PauseMusic();

        WaitUntilDecoded();
        Frames(30);
        Assert.False(music.IsPlayingMusic);
        Assert.Equal(32, music.CurrentTime);

        music.ResumeMusic();
        Assert.True(SpinWait.SpinUntil(HasStartedAfterFrame, TimeSpan.FromSeconds(10)));
        Assert.InRange(music.CurrentTime, 32, 32.1);

        Frames(110);
        Assert.False(music.IsPlayingMusic);

        bool HasStartedAfterFrame()
        {
            Frames(1);
            return music.CurrentTime > 32;
        }
    }

    [Fact]
    public void Music_that_is_stopped_before_it_is_loaded_never_plays()
    {
        music.PlayMusic(Track, loop: true, volume: 1, time: 0);
        music.StopMusic();
        WaitUntilDecoded();
        Frames(2);
        Assert.False(music.IsPlayingMusic);
        Assert.Throws<FileNotFoundException>(() => music.PlayMusic("music/none.qoa", loop: true, volume: 1, time: 0));
        Assert.False(music.IsPlayingMusic);
    }
}
