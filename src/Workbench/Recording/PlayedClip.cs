namespace Skelmoor.Workbench;

/// <summary>One playback of a clip, from its start until it is silent.</summary>
sealed class PlayedClip(Voice voice, double start)
{
    /// <summary>The share of a sound after which listeners recognise it.</summary>
    const double RecognisableShare = 2 / 3.0;

    /// <summary>A softer sound can't be heard.</summary>
    const float MinLevel = 0.001f;

    /// <summary>The loudest sample of the last block.</summary>
    float level;

    /// <summary>Whether the clip ended too early, on purpose or not.</summary>
    bool hasEndedEarly;

    public string Name { get; } = voice.Clip.Name;
    public double Start { get; } = start;
    public double Length => voice.Clip.Length;

    /// <summary>Seconds of the clip played so far.</summary>
    public double SecondsPlayed { get; private set; }

    /// <summary>
    /// What cut off the clip: the next clip on the same source, or the end of the object; null if it was stopped on purpose, like the roof
    /// gun. A stop that a player hears as a fault goes unnoticed here.
    /// </summary>
    public string? CutBy { get; private set; }

    public bool IsOver => voice.CanBeRemoved;

    /// <summary>Whether the clip was cut off before listeners could recognise it; never true for loops.</summary>
    public bool IsCut => hasEndedEarly && CutBy != null;

    public bool IsHeard => level > MinLevel;

    public void Process(ReadOnlySpan<float> sound)
    {
        // a loop can end at any time, and so can a clip that has been heard long enough to be recognised
        bool canEnd = voice.Loops || SecondsPlayed >= Length * RecognisableShare;
        if (!voice.Finished)
            SecondsPlayed = voice.Time;
        else if (!hasEndedEarly && !canEnd && IsHeard)
        {
            hasEndedEarly = true;
            // if another clip has replaced this one, SetCutBy names it afterwards
            CutBy = voice.Source.IsActiveInScene ? null : "the end of its object";
        }

        level = 0;
        foreach (float sample in sound)
            level = Math.Max(level, Math.Abs(sample));
    }

    public void SetCutBy(PlayedClip next) => CutBy = next.Name;

    /// <summary>Whether this clip's source has switched to this sound.</summary>
    public bool WasReplacedBy(Voice other) => voice.Finished && other != voice && other.Source == voice.Source;
}
