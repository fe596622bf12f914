using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>What a recording sounds like in figures, with "off" behind each that misses its mark.</summary>
sealed class SoundReport
{
    const int MostOften = 12, FirstGaps = 5, BlocksInHop = 10;
    const double LongestSilence = 3, LeastLead = 0.5, MostLead = 0.8;

    /// <summary>Decibels by which the landscape should sound softer than the whole fight.</summary>
    const double LeastBelow = 10, MostBelow = 26;

    /// <summary>How many times more power one ear gets if effects come from its side.</summary>
    const double Aside = 1.25;

    /// <summary>The share of the time in which effects must come from each side.</summary>
    const double LeastAside = 0.05;

    /// <summary>Decibels by which the map and the fights may differ.</summary>
    const double MostApart = 3;

    /// <summary>Seconds of the map and of fights without which they aren't compared.</summary>
    const double LeastHeard = 20;

    /// <summary>Decibels by which a second may be louder than the one before, once a fight is won. More would startle the player.</summary>
    const double MostRise = 8;

    /// <summary>LUFS below which nothing is heard in an ordinary room.</summary>
    const double Audible = -50;

    /// <summary>Samples below this are silent. A few hundredths of a second of silence are a gap, not a rest.</summary>
    const float Nothing = 0.0001f;

    readonly LoudnessMeter whole = new(), music = new(), effects = new(), place = new();
    readonly List<PlayedClip> cuts = [];
    readonly List<double> gaps = [];
    readonly List<(string Name, double Since)> tunes = [];
    readonly HashSet<object> heardTunes = [];
    readonly Dictionary<string, int> plays = [];

    /// <summary>Whether a fight was on, for each moment of the meters. On the map the music may lead.</summary>
    readonly List<bool> fights = [];

    /// <summary>Whether a fight had been won, for each moment: from the last blow to the map.</summary>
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
    public double Seconds => blocks * 0.01;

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
        // The mixer bends what is too loud, so its own sum never clips; that of its parts does.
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

    /// <param name="play">tells one play from the next, so that a tune that begins anew is seen</param>
    public void HearTune(object play, string name)
    {
        if (heardTunes.Add(play))
            tunes.Add((name, Seconds));
    }

    void LookForGap(float loudest)
    {
        const float loud = 0.01f;
        const int rest = 30;
        if (loudest < Nothing)
        {
            quietBlocks++;
            // Music or sound that was switched off is silent on purpose.
            wasLoud &= Settings.Instance.LocalSave is { IsMusicOn: true, IsSoundOn: true };
            return;
        }
        if (quietBlocks is > 0 and < rest && wasLoud && loudest > loud)
            gaps.Add(Seconds);
        quietBlocks = 0;
        wasLoud = loudest > loud;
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
        var sounding = effects.Moments.Zip(music.Moments, fights).Where(static it => it.Third && it.First > Audible).ToList();
        double lead = sounding.Count == 0 ? 0 : (double)sounding.Count(static it => it.First > it.Second) / sounding.Count;
        double silence = LongestRun(whole.Moments, static it => it < Audible) * LoudnessMeter.HopSeconds;

        string tuneList = string.Join(", ", tunes.Select(static it => FormattableString.Invariant($"{it.Name} at {it.Since:0}")));
        var oftenPlayed = plays.OrderByDescending(static it => it.Value).Take(MostOften).Select(static it => $"{it.Key} {it.Value}");
        string gapList = string.Concat(gaps.Take(FirstGaps).Select(static it => FormattableString.Invariant($", at {it:0.0} s")));

        Tell("length", $"{Seconds:0} s");
        Tell("loudness", $"{whole.Loudness:0.0} LUFS, music {music.Loudness:0.0}, effects {effects.Loudness:0.0}");
        Tell("peak", $"{20 * Math.Log10(peak):0.0} dB, at {peakAt:0.0} s");
        Tell("tunes", $"{tuneList}");
        Tell("most often", $"{string.Join(", ", oftenPlayed)}");
        Tell("clipping", $"{clipped * 10} ms", clipped == 0, "none");
        Tell("gaps", $"{gaps.Count}{gapList}", gaps.Count == 0, "none");
        Tell("longest silence", $"{silence:0.0} s", silence <= LongestSilence, $"{LongestSilence:0} s at most");
        Tell("effects lead", $"{lead:0 %} of the {sounding.Count * LoudnessMeter.HopSeconds:0} s that they sound in fights",
            lead is >= LeastLead and <= MostLead,
            $"{LeastLead:0 %} to {MostLead:0 %}");
        TellVictory();
        TellSides();
        TellPlace();
        TellMap();
        Tell("voices", $"{mostVoices} at once, {(double)voices / blocks:0.0} on average");
        Tell("cut off", $"{cuts.Count} of {clips}", cuts.Count == 0, "none before two thirds of its length");
        foreach (var kind in cuts.GroupBy(static it => (it.Name, it.CutBy)).OrderByDescending(static it => it.Count()))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"  {kind.Key.Name} by {kind.Key.CutBy}: {kind.Count()} times, once after {kind.First().Played:0.00} of {kind.First().Length:0.00} s, at {kind.First().Start:0.0} s"));
        return !isOff;
    }

    void TellVictory()
    {
        const int hopsInSecond = 10;
        double[] seconds = [.. whole.Moments.Zip(victories).Where(static it => it.Second).Select(static it => it.First)
            .Chunk(hopsInSecond).Select(LoudnessMeter.Together)];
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

    /// <summary>Tells how loud the land is. Only a fight on the road has land around it.</summary>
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
        int ofFights = fights.Count(static it => it);
        if (Math.Min(ofFights, fights.Count - ofFights) * LoudnessMeter.HopSeconds < LeastHeard)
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
