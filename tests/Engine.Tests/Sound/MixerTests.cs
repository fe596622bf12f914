namespace Skelmoor.Tests;

public sealed class MixerTests : EngineTest
{
    /// <summary>The level of the sounds in these tests.</summary>
    const float Half = 0.5f;

    readonly MixerGroup master = new("Master");
    readonly MixerGroup battle;
    readonly AudioSource source;

    public MixerTests()
    {
        battle = new MixerGroup("Battle", master);
        source = new SceneObject("source").Add(new AudioSource { Clip = CreateFlat(seconds: 1), Group = battle });
    }

    /// <summary>Makes a sound with all samples at half level, so that the mixed level shows the gain.</summary>
    static SoundClip CreateFlat(double seconds) =>
        new([.. Enumerable.Repeat((short)16384, (int)(seconds * Mixer.SampleRate))], 1, Mixer.SampleRate);

    /// <summary>Returns the next seconds of the mix, with left and right samples alternating.</summary>
    static float[] Mix(double seconds)
    {
        float[] sound = new float[(int)(seconds * Mixer.SampleRate) * 2];
        Mixer.Mix(sound);
        return sound;
    }

    /// <summary>Returns the levels a tenth of a second later.</summary>
    static (float Left, float Right) MixAndGetLevels()
    {
        float[] sound = Mix(0.1);
        return (sound[^2], sound[^1]);
    }

    public static TheoryData<string, Action<MixerTests>, float, float> Changes => new()
    {
        { "nothing", _ => { }, Half, Half },
        { "volume", it => it.source.Volume = 0.5f, Half * 0.5f, Half * 0.5f },
        { "pan", it => it.source.Pan = -0.5f, Half, Half * 0.5f },
        { "group", it => it.battle.Decibels = -20, Half * 0.1f, Half * 0.1f },
        { "outer group", it => it.master.Decibels = it.battle.Decibels = -20, Half * 0.01f, Half * 0.01f },
        { "silent group", it => it.battle.Decibels = MixerGroup.Silence, 0, 0 },
        { "waiting group", it => it.master.Paused = true, 0, 0 },
        { "pause", it => it.source.Pause(), 0, 0 },
        { "stop", it => it.source.Stop(), 0, 0 },
        { "jump", it => it.source.Time = 0.5, Half, Half },
        { "end of the object", it => it.source.Object.Destroy(), 0, 0 },
    };

    /// <summary>A sudden step between two samples would be audible as a click.</summary>
    [Theory]
    [MemberData(nameof(Changes))]
    public void Every_change_of_the_volume_is_smooth(string name, Action<MixerTests> change, float left, float right)
    {
        source.Play();
        Assert.Equal((Half, Half), MixAndGetLevels());

        change(this);

        // begins with the last samples before the change, to include the step from them
        float[] sound = [Half, Half, .. Mix(0.1)];
        Assert.Equal(left, sound[^2], 0.001f);
        Assert.Equal(right, sound[^1], 0.001f);

        float widestStep = Enumerable.Range(2, sound.Length - 2).Max(i => Math.Abs(sound[i] - sound[i - 2]));
        Assert.True(widestStep < 0.005, $"{name}: a step of {widestStep}");
    }

    [Fact]
    public void A_sound_ends_and_a_loop_continues()
    {
        var loop = new SceneObject("loop").Add(new AudioSource { Clip = CreateFlat(0.3), Loop = true });
        source.Play();
        loop.Play();
        Mix(0.9);
        Assert.True(source.IsPlaying);
        Mix(0.2);
        Assert.False(source.IsPlaying);

        // 1.1 seconds are three rounds of 0.3 and this
        Assert.Equal(0.2, loop.Time, 0.001);
        Assert.Equal((Half, Half), MixAndGetLevels());
    }

    [Fact]
    public void A_paused_sound_continues_where_it_stopped()
    {
        source.Play();
        Mix(0.25);
        source.Pause();
        Mix(0.5);
        Assert.False(source.IsPlaying);
        Assert.Equal(0.25, source.Time, 0.001);
        source.Unpause();
        Mix(0.25);
        Assert.True(source.IsPlaying);
        Assert.Equal(0.5, source.Time, 0.001);
    }

    /// <summary>The sound is stereo, with half the mixer's rate. At pitch 2 its 100 Hz on the left become 200 Hz.</summary>
    [Fact]
    public void A_higher_pitch_plays_the_samples_faster()
    {
        const int rate = 22050;
        var samples = Enumerable.Range(0, rate * 2).Select(i => (short)(i % 2 == 0 ? Wave(i / 2) : 0));
        source.Clip = new SoundClip([.. samples], channels: 2, rate);
        source.Pitch = 2;
        source.Play();

        float[] sound = Mix(0.4);
        float[] left = [.. sound.Where((_, i) => i % 2 == 0)];
        // 0.4 seconds at 200 Hz
        int waves = left.Zip(left.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
        Assert.Equal(80, waves, 1.0);
        Assert.All(sound.Where((_, i) => i % 2 == 1), sample => Assert.Equal(0, sample));

        static double Wave(int frame) => 10_000 * Math.Sin(frame * 100 * Math.Tau / rate);
    }

    [Fact]
    public void Many_sounds_at_once_stay_below_full_level()
    {
        for (int i = 0; i < 40; i++)
            new SceneObject("one of many").Add(new AudioSource { Clip = CreateFlat(1) }).Play();

        Assert.InRange(MixAndGetLevels().Left, 0.9f, 1f);
    }

    /// <summary>A loop is stopped instead, because it would never end.</summary>
    [Theory]
    [InlineData(false, 2 * Half, Half)]
    [InlineData(true, Half, Half)]
    public void The_last_sound_of_a_source_plays_to_its_end_under_the_next_one(bool loops, float levelOfBoth, float levelAfterwards)
    {
        source.Loop = loops;
        source.Play();
        Mix(0.6);
        source.RingOut();
        source.Loop = false;
        source.Play();

        // two sounds together are too loud, so the mixer makes them quieter
        Assert.Equal(levelOfBoth, MixAndGetLevels().Left, 0.15f);

        source.OutlivesObject = true;
        source.Object.Destroy();

        // the first second is over, then the other
        Mix(0.5);
        Assert.Equal(levelAfterwards, MixAndGetLevels().Left);
        Mix(0.5);
        Assert.Equal(0, MixAndGetLevels().Left);
    }

    /// <summary>Without a device, nothing requests the mix.</summary>
    [Fact]
    public void Without_a_device_sounds_still_end_after_their_length()
    {
        source.Play();
        // the sound takes 60 frames
        Frames(50);
        Assert.True(source.IsPlaying);
        Frames(15);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void The_first_sound_after_a_silence_waits_for_the_device_to_open()
    {
        Mixer.IsMuted = true;
        Frames(1);

        Mixer.IsMuted = false;
        source.Play();
        Frames(20);
        Assert.Equal(0, source.Time);
    }
}
