using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Describes a recording in numbers, with "off" after each that misses its target.</summary>
sealed class SoundReport
{
    const int ListedSounds = 12, ListedGaps = 5;
    const double BlockSeconds = 0.01;
    const int BlocksPerHop = 10;
    const double MaxSilenceSeconds = 3;

    /// <summary>The share of time in which effects should be louder than the music in a fight.</summary>
    const double MinEffectsShare = 0.5, MaxEffectsShare = 0.8;

    /// <summary>Decibels by which the ambience should be softer than the whole fight.</summary>
    const double MinBelowFight = 10, MaxBelowFight = 26;

    /// <summary>Effects come from one side if it has this many times the other's power.</summary>
    const double SideRatio = 1.25;

    /// <summary>The minimum share of time in which effects come from each side.</summary>
    const double MinSideShare = 0.05;

    /// <summary>Decibels by which the map and the fights may differ.</summary>
    const double MaxDifference = 3;

    /// <summary>Minimum seconds of both the map and fights for a comparison.</summary>
    const double MinHeardSeconds = 20;

    /// <summary>Decibels by which the sound may get louder within a second after a victory. More would startle the player.</summary>
    const double MaxRise = 8;

    /// <summary>LUFS below which nothing can be heard in an ordinary room.</summary>
    const double AudibleLufs = -50;

    const float SilentLevel = 0.0001f;

    /// <summary>Silence between two samples this loud may be a gap.</summary>
    const float LoudLevel = 0.01f;

    /// <summary>A longer silence is a rest, not a gap.</summary>
    const int RestBlocks = 30;

    readonly LoudnessMeter whole = new(), music = new(), effects = new(), ambience = new();
    readonly List<PlayedClip> cuts = [];
    readonly List<double> gaps = [];
    readonly List<(string Name, double Since)> tunes = [];
    readonly HashSet<object> heardTunes = [];
    readonly Dictionary<string, int> playCounts = [];

    /// <summary>Whether there was a fight, for each moment of the meters.</summary>
    readonly List<bool> fightFlags = [];

    /// <summary>Whether a fight had just been won, for each moment of the meters.</summary>
    readonly List<bool> victoryFlags = [];
    float peak;
    double peakAt;
    int blocks, clippedBlocks, quietBlocks, peakVoices, clips;
    int soundingBlocks, leftBlocks, rightBlocks;
    long voiceSum;
    bool wasLoud;
    bool isOff;

    public int CutCount => cuts.Count;

    /// <summary>Seconds heard so far.</summary>
    public double Seconds => blocks * BlockSeconds;

    public void Process(
        ReadOnlySpan<float> sound, ReadOnlySpan<float> musicPart, ReadOnlySpan<float> effectsPart, ReadOnlySpan<float> ambiencePart,
        int audibleVoices, bool isFight, bool isVictory)
    {
        blocks++;
        if (blocks % BlocksPerHop == 0)
        {
            fightFlags.Add(isFight);
            victoryFlags.Add(isVictory);
        }

        whole.Process(sound);
        music.Process(musicPart);
        effects.Process(effectsPart);
        ambience.Process(ambiencePart);

        if (isFight)
            MeasureSides(effectsPart);

        peakVoices = Math.Max(peakVoices, audibleVoices);
        voiceSum += audibleVoices;

        float loudest = 0;
        // The mixer compresses loud samples, so clipping only shows in the sum of the parts.
        for (int i = 0; i < sound.Length; i++)
            loudest = Math.Max(loudest, Math.Abs(musicPart[i] + effectsPart[i] + ambiencePart[i]));

        if (loudest > 1)
            clippedBlocks++;

        if (loudest > peak)
        {
            peak = loudest;
            peakAt = Seconds;
        }

        DetectGap(loudest);
    }

    void MeasureSides(ReadOnlySpan<float> sound)
    {
        double left = 0, right = 0;
        for (int i = 0; i < sound.Length; i += 2)
        {
            left += sound[i] * sound[i];
            right += sound[i + 1] * sound[i + 1];
        }

        if (left + right < sound.Length * SilentLevel * SilentLevel)
            return;

        soundingBlocks++;
        if (left > right * SideRatio)
            leftBlocks++;
        if (right > left * SideRatio)
            rightBlocks++;
    }

    /// <param name="voice">a different object for each play, so that a repeated tune is listed again</param>
    public void AddTune(object voice, string name)
    {
        if (heardTunes.Add(voice))
            tunes.Add((name, Seconds));
    }

    void DetectGap(float loudest)
    {
        if (loudest < SilentLevel)
        {
            quietBlocks++;
            // Music or sound that was switched off is silent on purpose.
            wasLoud &= Settings.Instance.LocalSave is { IsMusicOn: true, IsSoundOn: true };
            return;
        }

        bool wasBrieflyQuiet = quietBlocks is > 0 and < RestBlocks;
        bool isLoud = loudest > LoudLevel;
        if (wasBrieflyQuiet && wasLoud && isLoud)
            gaps.Add(Seconds);

        quietBlocks = 0;
        wasLoud = isLoud;
    }

    public void Add(PlayedClip clip)
    {
        clips++;
        string kind = clip.Name.Split('#')[0];
        playCounts[kind] = playCounts.GetValueOrDefault(kind) + 1;

        if (clip.IsCut)
            cuts.Add(clip);
    }

    /// <returns>false if any value is off</returns>
    public bool PrintAndCheck()
    {
        whole.Finish();
        music.Finish();
        effects.Finish();
        ambience.Finish();

        string tuneList = string.Join(", ", tunes.Select(it => FormattableString.Invariant($"{it.Name} at {it.Since:0}")));
        var mostPlayed = playCounts.OrderByDescending(it => it.Value).Take(ListedSounds).Select(it => $"{it.Key} {it.Value}");
        string gapList = string.Concat(gaps.Take(ListedGaps).Select(it => FormattableString.Invariant($", at {it:0.0} s")));
        double silence = FindLongestRun(whole.MomentaryLoudness, it => it < AudibleLufs) * LoudnessMeter.HopSeconds;

        PrintLine("length", $"{Seconds:0} s");
        PrintLine("loudness", $"{whole.Loudness:0.0} LUFS, music {music.Loudness:0.0}, effects {effects.Loudness:0.0}");
        PrintLine("peak", $"{20 * Math.Log10(peak):0.0} dB, at {peakAt:0.0} s");
        PrintLine("tunes", $"{tuneList}");
        PrintLine("most played", $"{string.Join(", ", mostPlayed)}");
        PrintLine("clipping", $"{1000 * clippedBlocks * BlockSeconds:0} ms", clippedBlocks == 0, "none");
        PrintLine("gaps", $"{gaps.Count}{gapList}", gaps.Count == 0, "none");
        PrintLine("longest silence", $"{silence:0.0} s", silence <= MaxSilenceSeconds, $"{MaxSilenceSeconds:0} s at most");
        PrintLead();
        PrintVictory();
        PrintSides();
        PrintAmbience();
        PrintMap();
        PrintLine("sounds at once", $"{peakVoices} at most, {(double)voiceSum / blocks:0.0} on average");
        PrintCuts();

        return !isOff;
    }

    /// <summary>Prints how often the effects are louder than the music in fights. On the map the music may be louder.</summary>
    void PrintLead()
    {
        var moments = effects.MomentaryLoudness.Zip(music.MomentaryLoudness, fightFlags)
            .Select(it => (Effects: it.First, Music: it.Second, IsFight: it.Third));
        var audible = moments.Where(it => it.IsFight && it.Effects > AudibleLufs).ToList();
        double lead = 0;
        if (audible.Count > 0)
            lead = (double)audible.Count(it => it.Effects > it.Music) / audible.Count;

        PrintLine("effects", $"louder than the music in {lead:0 %} of {audible.Count * LoudnessMeter.HopSeconds:0} s of fights",
            lead is >= MinEffectsShare and <= MaxEffectsShare, $"{MinEffectsShare:0 %} to {MaxEffectsShare:0 %}");
    }

    void PrintCuts()
    {
        PrintLine("cut off", $"{cuts.Count} of {clips}", cuts.Count == 0, "none before two thirds of its length");

        foreach (var alike in cuts.GroupBy(it => (it.Name, it.CutBy)).OrderByDescending(it => it.Count()))
        {
            var example = alike.First();
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {example.Name} by {example.CutBy}: {alike.Count()} times, "
                + $"once after {example.SecondsPlayed:0.00} of {example.Length:0.00} s, at {example.Start:0.0} s"));
        }
    }

    void PrintVictory()
    {
        const int hopsInSecond = 10;
        var moments = whole.MomentaryLoudness.Zip(victoryFlags).Where(it => it.Second).Select(it => it.First);
        double[] seconds = [.. moments.Chunk(hopsInSecond).Select(LoudnessMeter.GetMeanLoudness)];
        if (seconds.Length < 2)
            return;

        double rise = seconds.Zip(seconds.Skip(1), (before, after) => after - before).Max();
        PrintLine("victory", $"{seconds.Min():0} to {seconds.Max():0} LUFS, rises by {rise:0} dB within a second", rise <= MaxRise,
            $"{MaxRise:0} dB at most");
    }

    void PrintSides()
    {
        if (soundingBlocks == 0)
            return;

        double left = (double)leftBlocks / soundingBlocks, right = (double)rightBlocks / soundingBlocks;
        PrintLine("effect sides", $"{left:0 %} of the time from the left, {right:0 %} from the right",
            Math.Min(left, right) >= MinSideShare, $"{MinSideShare:0 %} each at least");
    }

    /// <summary>Prints the loudness of the ambience, which is only heard in fights.</summary>
    void PrintAmbience()
    {
        // a fight without ambience only fails in "record sets", which finds silence too similar
        if (ambience.Loudness <= LoudnessMeter.Silence)
            return;

        double decibelsBelow = GetLoudness(isFight: true) - ambience.Loudness;
        PrintLine("ambience", $"{ambience.Loudness:0.0} LUFS, {decibelsBelow:0} dB below the fight",
            decibelsBelow is >= MinBelowFight and <= MaxBelowFight, $"{MinBelowFight:0} to {MaxBelowFight:0} dB");
    }

    void PrintMap()
    {
        int fightHops = fightFlags.Count(it => it);
        int mapHops = fightFlags.Count - fightHops;
        if (Math.Min(fightHops, mapHops) * LoudnessMeter.HopSeconds < MinHeardSeconds)
            return;

        double mapLoudness = GetLoudness(isFight: false), fightLoudness = GetLoudness(isFight: true);
        PrintLine("map", $"{mapLoudness:0.0} LUFS, the fights {fightLoudness:0.0}",
            Math.Abs(mapLoudness - fightLoudness) <= MaxDifference, $"{MaxDifference:0} dB apart at most");
    }

    double GetLoudness(bool isFight) =>
        LoudnessMeter.GetLoudness(whole.MomentaryLoudness.Zip(fightFlags).Where(it => it.Second == isFight).Select(it => it.First));

    static int FindLongestRun(IEnumerable<double> values, Func<double, bool> belongs)
    {
        int longest = 0, run = 0;
        foreach (double value in values)
        {
            run = belongs(value) ? run + 1 : 0;
            longest = Math.Max(longest, run);
        }

        return longest;
    }

    void PrintLine(string label, FormattableString value, bool isGood = true, string target = "")
    {
        isOff |= !isGood;
        Console.WriteLine($"{label,-16} {value.ToString(CultureInfo.InvariantCulture),-52} {target}{(isGood ? "" : "  off")}");
    }
}
