using Skelmoor.Workbench;

namespace Skelmoor.Tests;

/// <summary>What the recorder must notice, or its "off" would be worth nothing.</summary>
public sealed class SoundReportTests : EngineTest
{
    const int Block = Mixer.Rate / 100;

    /// <summary>How loud music and effects are at each second of a fight of ten.</summary>
    public static TheoryData<string, bool, Func<double, (float Music, float Effects)>> Fights => new()
    {
        { "as it should be", true, Usual },
        { "the music drowns it", false, static time => (0.2f, Usual(time).Effects) },
        { "the music can't be heard", false, static time => (0.001f, 0.1f) },
        { "too loud for a moment", false, static time => time is > 5 and < 5.02 ? (0.05f, 1) : Usual(time) },
        { "a hole", false, static time => time is > 5 and < 5.05 ? default : Usual(time) },
        { "long silence", false, static time => time is > 5 and < 9 ? default : Usual(time) },
    };

    /// <summary>Blows, and rests between them.</summary>
    static (float Music, float Effects) Usual(double time) => (0.05f, time % 2 < 1.2 ? 0.12f : 0.01f);

    [Theory]
    [MemberData(nameof(Fights))]
    public void A_report_says_what_is_off(string name, bool isGood, Func<double, (float Music, float Effects)> levels)
    {
        var report = new SoundReport();
        for (int block = 0; block < 1000; block++)
        {
            var (music, effects) = levels(block * 0.01);
            float[] ofMusic = Wave(music), ofEffects = Wave(effects);
            report.Hear([.. ofMusic.Zip(ofEffects, static (one, other) => one + other)], ofMusic, ofEffects, audibleVoices: 2, isFight: true);
        }
        Assert.True(report.Print() == isGood, name);
    }

    static float[] Wave(float height) => [.. Enumerable.Range(0, Block * 2).Select(i => height * MathF.Sin(i / 2 * 0.1309f))];

    [Theory]
    [InlineData(0.3, false, true)]
    [InlineData(0.8, false, false)]
    [InlineData(0.3, true, false)]
    public void A_sound_that_gives_way_too_early_is_cut(double after, bool ringsOut, bool isCut)
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-record");
        using (var recorder = new SoundRecorder(Path.Combine(folder.FullName, "a.wav")))
        {
            var source = new SceneObject("source").Add(new AudioSource { Clip = new SoundClip([.. Enumerable.Repeat((short)9000, Mixer.Rate)], 1, Mixer.Rate) });
            source.Play();
            recorder.Take(after);
            if (ringsOut)
                source.PlayToEndAlone();
            source.Play();
            recorder.Take(2);
            Assert.Equal(isCut ? 1 : 0, recorder.Report.Cuts);
        }
        folder.Delete(recursive: true);
    }
}
