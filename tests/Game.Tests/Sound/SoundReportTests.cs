using Skelmoor.Workbench;

namespace Skelmoor.Tests;

/// <summary>Faults that the report on a recording must find, and good recordings.</summary>
public sealed class SoundReportTests : EngineTest
{
    const int Block = Mixer.SampleRate / 100;

    /// <summary>Fights of ten seconds: whether the report should approve, and the levels of music and effects over time.</summary>
    public static TheoryData<string, bool, Func<double, (float Music, float Effects)>> Fights => new()
    {
        { "as it should be", true, GetNormalLevels },
        { "the music drowns it", false, time => (0.2f, GetNormalLevels(time).Effects) },
        { "the music can't be heard", false, time => (0.001f, 0.1f) },
        { "too loud for a moment", false, time => time is > 5 and < 5.02 ? (0.05f, 1) : GetNormalLevels(time) },
        { "a hole", false, time => time is > 5 and < 5.05 ? default : GetNormalLevels(time) },
        { "long silence", false, time => time is > 5 and < 9 ? default : GetNormalLevels(time) },
    };

    /// <summary>
    /// Fights with the map after them: whether the report should approve, the side of the effects over time, and the levels of the
    /// ambience and the map.
    /// </summary>
    public static TheoryData<string, bool, Func<double, float>, float, float> Surroundings => new()
    {
        { "as it should be", true, FromSideToSide, 0.01f, 0.1f },
        { "all from the middle", false, _ => 0, 0.01f, 0.1f },
        { "ambience drowns the fight", false, FromSideToSide, 0.08f, 0.1f },
        { "the map is twice as loud", false, FromSideToSide, 0.01f, 0.3f },
    };

    /// <summary>The levels of a good fight: soft music, and effects with pauses between them.</summary>
    static (float Music, float Effects) GetNormalLevels(double time) => (0.05f, time % 2 < 1.2 ? 0.12f : 0.01f);

    [Theory]
    [MemberData(nameof(Fights))]
    public void A_sound_report_finds_faults_in_the_loudness_of_music_and_effects(
        string name, bool isGood, Func<double, (float Music, float Effects)> levels)
    {
        var report = new SoundReport();
        for (int block = 0; block < 1000; block++)
        {
            var (music, effects) = levels(block * 0.01);
            AddBlock(report, music, Wave(effects, FromSideToSide(block * 0.01)), ambience: 0, isFight: true);
        }

        Assert.True(report.PrintAndCheck() == isGood, name);
    }

    [Theory]
    [MemberData(nameof(Surroundings))]
    public void A_sound_report_finds_faults_in_direction_ambience_and_map_music(
        string name, bool isGood, Func<double, float> side, float ambience, float map)
    {
        var report = new SoundReport();
        for (int block = 0; block < 5000; block++)
        {
            double time = block * 0.01;
            var (music, effects) = GetNormalLevels(time);
            if (time < 25)
                AddBlock(report, music, Wave(effects, side(time)), ambience, isFight: true);
            else
                AddBlock(report, map, Wave(0), ambience: 0, isFight: false);
        }

        Assert.True(report.PrintAndCheck() == isGood, name);
    }

    /// <param name="levelBetween">the level from the last blow to the first star</param>
    [Theory]
    [InlineData(0.1f, true)]
    [InlineData(0.01f, false)]
    public void A_sound_report_finds_silence_between_a_win_and_its_stars(float levelBetween, bool isGood)
    {
        var report = new SoundReport();
        for (int block = 0; block < 1500; block++)
        {
            double time = block * 0.01;
            var (music, effects) = GetLevels(time);
            AddBlock(report, music, Wave(effects, FromSideToSide(time)), ambience: 0, isFight: true, isVictory: time >= 10);
        }

        Assert.Equal(isGood, report.PrintAndCheck());

        (float Music, float Effects) GetLevels(double time)
        {
            if (time < 10)
                return GetNormalLevels(time);

            return time < 12 ? (levelBetween / 2, levelBetween) : (0.05f, 0.1f);
        }
    }

    static void AddBlock(SoundReport report, float music, float[] effects, float ambience, bool isFight, bool isVictory = false)
    {
        float[] musicSamples = Wave(music), ambienceSamples = Wave(ambience);
        float[] all = [.. musicSamples.Zip(effects, ambienceSamples).Select(it => it.First + it.Second + it.Third)];
        report.Process(all, musicSamples, effects, ambienceSamples, audibleVoices: 2, isFight, isVictory);
    }

    static float FromSideToSide(double time) => MathF.Sin((float)time);

    /// <summary>Returns a block of a tone of 1,000 Hz, with alternating samples for left and right.</summary>
    /// <param name="side">-1 is left, 1 is right</param>
    static float[] Wave(float amplitude, float side = 0)
    {
        const float anglePerFrame = 0.1309f;
        float left = amplitude * Math.Min(1, 1 - side);
        float right = amplitude * Math.Min(1, 1 + side);
        float[] samples = new float[Block * 2];
        for (int frame = 0; frame < Block; frame++)
        {
            float wave = MathF.Sin(frame * anglePerFrame);
            samples[2 * frame] = left * wave;
            samples[2 * frame + 1] = right * wave;
        }

        return samples;
    }

    /// <summary>The same tune counts as alike even from another position and in another key.</summary>
    [Theory]
    [InlineData("battle_ost.set2", 20, 1, true)]
    [InlineData("battle_ost.set2", 20, 1.0595, true)]
    [InlineData("battle_ost.set6", 0, 1, false)]
    [InlineData("battle_ost", 0, 1, false)]
    public void Only_recordings_of_the_same_track_are_reported_as_alike(string name, double from, double pitch, bool isAlike)
    {
        Assets.Load();
        var one = GetFingerprint("battle_ost.set2", 0, 1);
        var other = GetFingerprint(name, from, pitch);
        Assert.Equal(!isAlike, Skelmoor.Workbench.Record.CheckDifferences("music", [("one", one), ("other", other)]));
    }

    /// <param name="from">start in seconds of the minute that is compared</param>
    static SoundFingerprint GetFingerprint(string name, double from, double pitch)
    {
        var clip = Qoa.Decode(Assets.ReadBytes($"music/{name}.qoa"));
        var fingerprint = new SoundFingerprint(framesPerMoment: 1);
        float[] sound = new float[60 * Mixer.SampleRate * 2];
        for (int i = 0; i < sound.Length; i++)
        {
            // Samples for left and right alternate.
            int channel = i % 2;
            double time = from + i / 2 * pitch / Mixer.SampleRate;
            int frame = (int)(time * clip.SampleRate) % clip.Frames;
            sound[i] = clip.Samples[frame * 2 + channel] / 32768f;
        }

        fingerprint.Process(sound);
        return fingerprint;
    }

    [Theory]
    [InlineData(0.3, false, true)]
    [InlineData(0.8, false, false)]
    [InlineData(0.3, true, false)]
    public void A_sound_that_is_replaced_too_early_is_reported_as_cut(double playedSeconds, bool ringsOut, bool isCut)
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-record");
        using (var recorder = new SoundRecorder(Path.Combine(folder.FullName, "a.wav")))
        {
            var source = new SceneObject("source").Add(
                new AudioSource { Clip = new SoundClip([.. Enumerable.Repeat((short)9000, Mixer.SampleRate)], 1, Mixer.SampleRate) });
            source.Play();
            recorder.Record(playedSeconds);

            if (ringsOut)
                source.RingOut();

            source.Play();
            recorder.Record(2);
            Assert.Equal(isCut ? 1 : 0, recorder.Report.CutCount);
        }

        folder.Delete(recursive: true);
    }
}
