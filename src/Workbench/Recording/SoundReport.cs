using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Describes a recording in figures, with "off" after each that misses its target.</summary>
sealed class SoundReport
{
    const int ListedSounds = 12, ListedGaps = 5;
    const double BlockSeconds = 0.01;
    const int BlocksInHop = 10;
    const double LongestSilenceSeconds = 3;

    /// <summary>The share of time in which effects should be louder than the music in a fight.</summary>
    const double LeastLead = 0.5, MostLead = 0.8;

    /// <summary>Decibels by which the landscape should be softer than the whole fight.</summary>
    const double LeastBelow = 10, MostBelow = 26;

    /// <summary>Effects come from one side if it has this many times the other's power.</summary>
    const double Aside = 1.25;

    /// <summary>The minimum share of time in which effects come from each side.</summary>
    const double LeastAside = 0.05;

    /// <summary>Decibels by which the map and the fights may differ.</summary>
    const double MostApart = 3;

    /// <summary>Minimum seconds of both the map and fights for a comparison.</summary>
    const double LeastHeard = 20;

    /// <summary>Decibels by which the sound may get louder within a second after a victory. More would startle the player.</summary>
    const double MostRise = 8;

    /// <summary>LUFS below which nothing can be heard in an ordinary room.</summary>
    const double Audible = -50;

    const float Nothing = 0.0001f;

    /// <summary>Silence between two samples this loud may be a gap.</summary>
    const float Loud = 0.01f;

    /// <summary>A longer silence is a rest, not a gap.</summary>
    const int BlocksOfRest = 30;

    readonly LoudnessMeter whole = new(), music = new(), effects = new(), place = new();
    readonly List<PlayedClip> cuts = [];
    readonly List<double> gaps = [];
    readonly List<(string Name, double Since)> tunes = [];
    readonly HashSet<object> heardTunes = [];
    readonly Dictionary<string, int> plays = [];

    /// <summary>Whether a fight was on, for each moment of the meters.</summary>
    readonly List<bool> fights = [];

    /// <summary>Whether a fight had just been won, for each moment of the meters.</summary>
    readonly List<bool> victories = [];
    float peak;
    double peakAt;
    int blocks, clipped, quietBlocks, mostVoices, clips;
    int soundingBlocks, leftBlocks, rightBlocks;
    long voices;
    bool wasLoud;
    bool isOff;

    public int Cuts => cuts.Count;

    /// <summary>Seconds heard so far.</summary>
    public double Seconds => blocks * BlockSeconds;

    public void Hear(ReadOnlySpan<float> sound, ReadOnlySpan<float> ofMusic, ReadOnlySpan<float> ofEffects, ReadOnlySpan<float> ofPlace,
        int audibleVoices, bool isFight, bool isVictory)
    {
        if (++blocks % BlocksInHop == 0)
        {
            fights.Add(isFight);
            victories.Add(isVictory);
        }
        whole.Hear(sound);
        music.Hear(ofMusic);
        effects.Hear(ofEffects);
        place.Hear(ofPlace);
        if (isFight)
            LookAside(ofEffects);
        mostVoices = Math.Max(mostVoices, audibleVoices);
        voices += audibleVoices;
        float loudest = 0;
        // The mixer compresses loud samples, so clipping only shows in the sum of the parts.
        for (int i = 0; i < sound.Length; i++)
            loudest = Math.Max(loudest, Math.Abs(ofMusic[i] + ofEffects[i] + ofPlace[i]));
        if (loudest > 1)
            clipped++;
        if (loudest > peak)
        {
            peak = loudest;
            peakAt = Seconds;
        }
        LookForGap(loudest);
    }

    void LookAside(ReadOnlySpan<float> sound)
    {
        double left = 0, right = 0;
        for (int i = 0; i < sound.Length; i += 2)
        {
            left += sound[i] * sound[i];
            right += sound[i + 1] * sound[i + 1];
        }
        if (left + right < sound.Length * Nothing * Nothing)
            return;
        soundingBlocks++;
        if (left > right * Aside)
            leftBlocks++;
        if (right > left * Aside)
            rightBlocks++;
    }

    /// <param name="play">a different object for each play, so that a repeated tune is listed again</param>
    public void HearTune(object play, string name)
    {
        if (heardTunes.Add(play))
            tunes.Add((name, Seconds));
    }

    void LookForGap(float loudest)
    {
        if (loudest < Nothing)
        {
            quietBlocks++;
            // Music or sound that was switched off is silent on purpose.
            wasLoud &= Settings.Instance.LocalSave is { IsMusicOn: true, IsSoundOn: true };
            return;
        }
        if (quietBlocks is > 0 and < BlocksOfRest && wasLoud && loudest > Loud)
            gaps.Add(Seconds);
        quietBlocks = 0;
        wasLoud = loudest > Loud;
    }

    public void Add(PlayedClip clip)
    {
        clips++;
        string kind = clip.Name.Split('#')[0];
        plays[kind] = plays.GetValueOrDefault(kind) + 1;
        if (clip.IsCut)
            cuts.Add(clip);
    }

    /// <returns>false if any figure is off</returns>
    public bool Print()
    {
        whole.Finish();
        music.Finish();
        effects.Finish();
        place.Finish();
        string tuneList = string.Join(", ", tunes.Select(static it => FormattableString.Invariant($"{it.Name} at {it.Since:0}")));
        var mostPlayed = plays.OrderByDescending(static it => it.Value).Take(ListedSounds).Select(static it => $"{it.Key} {it.Value}");
        string gapList = string.Concat(gaps.Take(ListedGaps).Select(static it => FormattableString.Invariant($", at {it:0.0} s")));
        double silence = LongestRun(whole.Moments, static it => it < Audible) * LoudnessMeter.HopSeconds;

        Tell("length", $"{Seconds:0} s");
        Tell("loudness", $"{whole.Loudness:0.0} LUFS, music {music.Loudness:0.0}, effects {effects.Loudness:0.0}");
        Tell("peak", $"{20 * Math.Log10(peak):0.0} dB, at {peakAt:0.0} s");
        Tell("tunes", $"{tuneList}");
        Tell("most often", $"{string.Join(", ", mostPlayed)}");
        Tell("clipping", $"{clipped * 10} ms", clipped == 0, "none");
        Tell("gaps", $"{gaps.Count}{gapList}", gaps.Count == 0, "none");
        Tell("longest silence", $"{silence:0.0} s", silence <= LongestSilenceSeconds, $"{LongestSilenceSeconds:0} s at most");
        TellLead();
        TellVictory();
        TellSides();
        TellPlace();
        TellMap();
        Tell("voices", $"{mostVoices} at once, {(double)voices / blocks:0.0} on average");
        TellCuts();
        return !isOff;
    }

    /// <summary>Only for fights, since the music may be louder on the map.</summary>
    void TellLead()
    {
        var moments = effects.Moments.Zip(music.Moments, fights);
        var sounding = moments.Where(static it => it is { First: > Audible, Third: true }).ToList();
        double lead = 0;
        if (sounding.Count > 0)
            lead = (double)sounding.Count(static it => it.First > it.Second) / sounding.Count;
        Tell("effects lead", $"{lead:0 %} of the {sounding.Count * LoudnessMeter.HopSeconds:0} s that they sound in fights",
            lead is >= LeastLead and <= MostLead, $"{LeastLead:0 %} to {MostLead:0 %}");
    }

    void TellCuts()
    {
        Tell("cut off", $"{cuts.Count} of {clips}", cuts.Count == 0, "none before two thirds of its length");
        foreach (var alike in cuts.GroupBy(static it => (it.Name, it.CutBy)).OrderByDescending(static it => it.Count()))
        {
            var example = alike.First();
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {example.Name} by {example.CutBy}: {alike.Count()} times, "
                + $"once after {example.Played:0.00} of {example.Length:0.00} s, at {example.Start:0.0} s"));
        }
    }

    void TellVictory()
    {
        const int hopsInSecond = 10;
        var moments = whole.Moments.Zip(victories).Where(static it => it.Second).Select(static it => it.First);
        double[] seconds = [.. moments.Chunk(hopsInSecond).Select(LoudnessMeter.Together)];
        if (seconds.Length < 2)
            return;
        double rise = seconds.Zip(seconds.Skip(1), static (before, after) => after - before).Max();
        Tell("victory", $"{seconds.Min():0} to {seconds.Max():0} LUFS, rises by {rise:0} dB within a second", rise <= MostRise,
            $"{MostRise:0} dB at most");
    }

    void TellSides()
    {
        if (soundingBlocks == 0)
            return;
        double left = (double)leftBlocks / soundingBlocks, right = (double)rightBlocks / soundingBlocks;
        Tell("effects aside", $"{left:0 %} of the time from the left, {right:0 %} from the right", Math.Min(left, right) >= LeastAside,
            $"{LeastAside:0 %} each at least");
    }

    /// <summary>Prints the landscape's loudness. It is only heard in fights on the road.</summary>
    void TellPlace()
    {
        if (place.Loudness <= LoudnessMeter.Silence)
            return;
        double below = LoudnessOf(isFight: true) - place.Loudness;
        Tell("land", $"{place.Loudness:0.0} LUFS, {below:0} dB below the fight", below is >= LeastBelow and <= MostBelow,
            $"{LeastBelow:0} to {MostBelow:0} dB");
    }

    void TellMap()
    {
        int inFights = fights.Count(static it => it);
        int onMap = fights.Count - inFights;
        if (Math.Min(inFights, onMap) * LoudnessMeter.HopSeconds < LeastHeard)
            return;
        double map = LoudnessOf(isFight: false), fight = LoudnessOf(isFight: true);
        Tell("map", $"{map:0.0} LUFS, the fights {fight:0.0}", Math.Abs(map - fight) <= MostApart, $"{MostApart:0} dB apart at most");
    }

    double LoudnessOf(bool isFight) =>
        LoudnessMeter.LoudnessOf(whole.Moments.Zip(fights).Where(it => it.Second == isFight).Select(static it => it.First));

    static int LongestRun(IEnumerable<double> values, Func<double, bool> belongs)
    {
        int longest = 0, run = 0;
        foreach (double value in values)
        {
            run = belongs(value) ? run + 1 : 0;
            longest = Math.Max(longest, run);
        }
        return longest;
    }

    void Tell(string what, FormattableString found, bool isGood = true, string mark = "")
    {
        isOff |= !isGood;
        Console.WriteLine($"{what,-16} {found.ToString(CultureInfo.InvariantCulture),-52} {mark}{(isGood ? "" : "  off")}");
    }
}
