using Skelmoor.Audio;

namespace Skelmoor.Tests;

/// <summary>Music that is paused or stopped while another thread is still decoding its track.</summary>
public sealed class MixerAudioPlayerTests : EngineTest
{
    readonly string track = Path.GetTempFileName();
    readonly MixerAudioPlayer music = new();

    public MixerAudioPlayerTests()
    {
        File.WriteAllBytes(track, Qoa.Encode(new SoundClip(new short[3 * Mixer.SampleRate], channels: 1, Mixer.SampleRate)));
        MainThreadQueue.Init();
        music.Init();
    }

    public override void Dispose()
    {
        File.Delete(track);
        base.Dispose();
    }

    static void WaitUntilDecoded() =>
        Assert.True(SpinWait.SpinUntil(() => MixerAudioPlayer.LoadingTask.IsCompleted, TimeSpan.FromSeconds(10)));

    [Fact]
    public void Music_that_is_paused_before_it_is_loaded_begins_at_its_place_when_resumed()
    {
        music.PlayMusic(track, loop: false, volume: 1, time: 2);
        Assert.True(music.IsPlayingMusic);
        music.PauseMusic();

        WaitUntilDecoded();
        Frames(30);
        Assert.False(music.IsPlayingMusic);
        Assert.Equal(2, music.CurrentTime);

        music.ResumeMusic();
        Assert.True(SpinWait.SpinUntil(HasStartedAfterFrame, TimeSpan.FromSeconds(10)));
        Assert.InRange(music.CurrentTime, 2, 2.1);

        // the track has a length of three seconds
        Frames(65);
        Assert.False(music.IsPlayingMusic);

        bool HasStartedAfterFrame()
        {
            Frames(1);
            return music.CurrentTime > 2;
        }
    }

    [Fact]
    public void Music_that_is_stopped_before_it_is_loaded_never_plays()
    {
        music.PlayMusic(track, loop: true, volume: 1, time: 0);
        music.StopMusic();
        WaitUntilDecoded();
        Frames(2);
        Assert.False(music.IsPlayingMusic);
        Assert.Throws<FileNotFoundException>(() => music.PlayMusic("music/none.qoa", loop: true, volume: 1, time: 0));
        Assert.False(music.IsPlayingMusic);
    }
}
