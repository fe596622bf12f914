namespace Skelmoor.Workbench;

/// <summary>One play of a clip, from its first to its last moment in the ear.</summary>
sealed class PlayedClip(Voice voice, double start)
{
    /// <summary>Who has heard so much of a sound knows what it was.</summary>
    const double EnoughOfIt = 2 / 3.0;

    /// <summary>Softer than this nobody misses it.</summary>
    const float Faint = 0.001f;

    float level;

    public string Name { get; } = voice.Clip.Name;
    public double Start { get; } = start;
    public double Length => voice.Clip.Length;

    /// <summary>Seconds of the clip that have played.</summary>
    public double Played { get; private set; }

    /// <summary>What began on the same source when this ended.</summary>
    public string CutBy { get; private set; } = "its own end";

    public bool IsOver => voice.Silent;

    /// <summary>It was heard, and then it wasn't, before it had said what it is. Loops have no end that they could miss.</summary>
    public bool IsCut { get; private set; }

    public bool IsHeard => level > Faint;

    public void Hear(ReadOnlySpan<float> sound)
    {
        if (!voice.Over)
            Played = voice.Time;
        else if (!IsCut && !voice.Source.Loop && IsHeard)
            IsCut = Played < Length * EnoughOfIt;
        level = 0;
        foreach (float sample in sound)
            level = Math.Max(level, Math.Abs(sample));
    }

    public void BlameOn(PlayedClip next) => CutBy = next.Name;

    public bool Shares(Voice other) => other != voice && other.Source == voice.Source;
}
