/*
 * Checks the way of a tune from its text to its samples. Read parses a tune, and Arrange applies a
 * band file to the parsed ValidTune; both hand back the reasons of the faults, so a test can
 * expect none or a certain one. The later tests look at samples instead, either mixed here or
 * decoded from the finished files, and share Samples, Level and AssertNoClick for it. Reasons
 * contain line numbers, which count the lines of ValidTune and ValidBand.
 */
using Skelmoor.Bake;

namespace Skelmoor.Tests;

/// <summary>How tunes are written and played, and whether the game's own tunes are equally loud.</summary>
public sealed class MusicTests : EngineTest
{
    /// <summary>
    /// Bars stand between the strokes, and "%" repeats the bar before. A note without a length
    /// takes that of the note before it, so c# and e are quarters like a,4 and fill the bar of
    /// three.
    /// </summary>
    const string ValidTune = """
        metre 3/4
        order verse end
        begin verse end
        section verse
        tuba    | \p d2. | (a,4 c# e) |
        cornets | r4 [Dm]! [Dm]! | % |
        section end like verse
        cornets | \f d2.~ | d2 r4 |
        """;

    static Tune Read(string text, out string[] reasons)
    {
        var faults = new Faults();
        var tune = TuneReader.Read("music/a.tune", text, faults);
        reasons = [.. faults.Sorted.Select(fault => fault.Reason)];
        return tune;
    }

    /// <summary>
    /// Looks for one reason among all, since a broken line can have consequences elsewhere in the
    /// tune.
    /// </summary>
    [Theory]
    [InlineData("c# e)", "c#)", "line 5: tuba, bar 2: \"(a,4 c#)\" has 2 quarters instead of 3")]
    [InlineData("c# e", "c# h", "line 5: tuba, bar 2: \"h)\" is not a note")]
    [InlineData("[Dm]! |", "[Dmoll]! |", "line 6: cornets, bar 1: unknown chord \"Dmoll\"")]
    [InlineData("d2. |", "d99999999999 |", "line 5: tuba, bar 1: \"d99999999999\" has no valid length")]
    [InlineData("| % |", "|", "line 4: section verse: cornets has 1 bars instead of 2")]
    [InlineData("tuba ", "tube ", "line 5: unknown instrument \"tube\"")]
    [InlineData("like verse", "like chorus", "line 7: there is no section chorus above this line")]
    [InlineData("order verse end", "order verse end coda", "line 2: unknown section coda")]
    [InlineData("begin verse end", "begin coda", "line 3: section coda isn't played, so nothing can begin there")]
    [InlineData("\\p", "\\loud", "line 5: tuba, bar 1: unknown loudness \"\\loud\"")]
    public void A_fault_is_reported_with_its_line(string from, string to, string reason)
    {
        Assert.Contains(from, ValidTune);
        Read(ValidTune.Replace(from, to), out string[] reasons);
        Assert.Contains(reason, reasons);
    }

    [Fact]
    public void Notes_have_the_start_length_and_loudness_that_are_written()
    {
        var tune = Read(ValidTune, out string[] reasons);
        Assert.Empty(reasons);

        // the second section repeats the tuba of the first: its start in quarters, its key on the piano, and whether it is slurred
        var tuba = tune.Sections[1].Parts["tuba"];
        Assert.Equal([(0, 38, false), (3, 33, false), (4, 37, true), (5, 40, true)],
            tuba.Select(note => (note.Start, note.Keys[0], note.IsSlurred)));

        // the tie joins two notes into one
        var cornet = Assert.Single(tune.Sections[1].Parts["cornets"]);
        // A dotted half of 3 quarters and a half of 2 make 5; the rest after them isn't counted.
        Assert.Equal(5, cornet.Length);
        Assert.True(cornet.Force > tuba[0].Force);

        // two bars of three quarters, at the default of 100 quarters a minute
        Assert.Equal(2 * 3 * 60 / 100.0, tune.GetStartSeconds(tune.EntrySections[1]), 0.001);
    }

    [Fact]
    public void Notes_that_ring_past_the_end_of_a_loop_continue_at_its_start()
    {
        // Without a metre line a bar has 4 quarters, so the rest takes 3 and the note sounds only
        // in the last one. Its ringing must be mixed into the start, where there would otherwise
        // be silence.
        var tune = Read("order a\nsection a\nglockenspiel | \\f r2. c,4 |", out string[] reasons);
        Assert.Empty(reasons);

        double[] samples = Samples(Mixdown.Mix(tune));
        AssertNoClick(samples);
        Assert.Equal(Level(samples[^4000..]), Level(samples[..4000]), 3.0);
    }

    /// <summary>
    /// The tuba is given to two instruments, and the cornets are dropped because nobody plays them.
    /// The last line takes only the section "end", which has its tuba from "verse".
    /// </summary>
    const string ValidBand = """
        key +2
        pace 50%
        tuba by clarinet' and banjo
        cornets by nobody
        play a end
        """;

    /// <summary>
    /// The key "a" is the name by which a play line finds the tune. The faults of a band file are
    /// collected apart from those of the tune, whose reasons are ignored here.
    /// </summary>
    static Tune Arrange(string text, out string[] reasons)
    {
        var faults = new Faults();
        var original = Read(ValidTune, out _);
        var originals = new Dictionary<string, (Tune, string)> { ["a"] = (original, ValidTune) };
        var (tune, _) = Arrangement.Read("music/far.band", text, originals, faults).FirstOrDefault();
        reasons = [.. faults.Sorted.Select(fault => fault.Reason)];
        return tune;
    }

    [Fact]
    public void A_band_file_changes_key_pace_and_instruments_of_a_tune()
    {
        var tune = Arrange(ValidBand, out string[] reasons);
        Assert.Empty(reasons);
        // The name joins that of the tune and that of the band file, far.band.
        Assert.Equal("a.far", tune.Name);

        var section = Assert.Single(tune.Sections);
        // Half of the default of 100 quarters a minute.
        Assert.Equal(50, section.Tempo);
        Assert.Equal(["banjo", "clarinet"], section.Parts.Keys.Order());
        // two keys higher, and the clarinet another octave, because of its mark
        Assert.Equal((38 + 2, 38 + 2 + 12), (section.Parts["banjo"][0].Keys[0], section.Parts["clarinet"][0].Keys[0]));
    }

    [Theory]
    [InlineData("key +2", "key low", "line 1: \"key low\" is not a valid line with key, pace, play or by")]
    [InlineData("by nobody", "by somebody", "line 4: unknown instrument \"somebody\"")]
    [InlineData("play a end", "play b end", "line 5: unknown tune b")]
    [InlineData("play a end", "play a coda", "line 5: a has no section coda")]
    [InlineData("play a end", "play a end\nplay a end", "line 6: duplicate tune a")]
    public void A_fault_in_a_band_file_is_reported_with_its_line(string from, string to, string reason)
    {
        Arrange(ValidBand.Replace(from, to), out string[] reasons);
        Assert.Equal([reason], reasons);
    }

    /// <summary>
    /// Makes one test case of each finished tune in the output folder of the tests, so a new tune
    /// is checked without a change here.
    /// </summary>
    public static TheoryData<string> Tunes
    {
        get
        {
            string folder = Path.Combine(AppContext.BaseDirectory, "content", "music");
            return [.. Directory.GetFiles(folder, "*.qoa").Select(it => Path.GetFileNameWithoutExtension(it))];
        }
    }

    [Theory]
    [MemberData(nameof(Tunes))]
    public void A_tune_is_as_loud_as_the_others_and_loops_without_a_click(string name)
    {
        Assets.Load();
        double[] samples = Samples(Qoa.Decode(Assets.ReadBytes($"music/{name}.qoa")));
        // Level takes the mean of the squares, so 0 dB would be full scale throughout, and half
        // the amplitude is about 6 dB less.
        Assert.InRange(Level(samples), -21.5, -19.5);
        // The level is an average, so the peak is checked as well: one loud note could come close
        // to full scale, which is 1.
        Assert.InRange(samples.Max(Math.Abs), 0.25, 0.79);
        AssertNoClick(samples);
    }

    static double[] Samples(SoundClip clip) => [.. clip.Samples.Select(sample => sample / 32768.0)];

    /// <summary>Returns the loudness in decibels.</summary>
    static double Level(double[] samples) => 10 * Math.Log10(samples.Average(sample => sample * sample));

    /// <summary>
    /// Asserts that a tune can be repeated without a click: on both channels, the step from the last sample to the first is no larger than
    /// those around it.
    /// </summary>
    static void AssertNoClick(double[] samples)
    {
        const int margin = 2000;
        // left and right alternate, so the next sample of a channel is two samples later
        double[] seam = [.. samples[^margin..], .. samples[..margin]];
        // Element i is the step from sample i of the seam to sample i + 2, the next of the same
        // channel.
        double[] steps = [.. seam.Skip(2).Zip(seam, (next, sample) => Math.Abs(next - sample))];
        // The tune ends at index 1999 of the seam and starts again at 2000, so the steps from 1998
        // and 1999 cross over, one for each channel. Both are left out of the maximum below.
        double seamStep = Math.Max(steps[margin - 2], steps[margin - 1]);
        Assert.InRange(seamStep, 0, steps.Where((_, i) => i is < margin - 2 or >= margin).Max());
    }
}
