namespace Skelmoor.Bake;

/// <summary>A piece for the band.</summary>
/// <param name="Sections">in playing order; a section may be repeated</param>
/// <param name="EntrySections">the sections at which the game may start it</param>
public sealed record Tune(string Name, Section[] Sections, string[] EntrySections)
{
    /// <summary>Returns how many seconds into the tune a section begins.</summary>
    public double GetStartSeconds(string section) => Sections.TakeWhile(it => it.Name != section).Sum(it => it.GetSeconds(it.Length));
}

/// <param name="Length">quarters</param>
/// <param name="Tempo">quarters a minute at its start; the band glides to <paramref name="EndTempo"/></param>
/// <param name="Parts">what each instrument plays, by its name</param>
public sealed record Section(string Name, double Length, double Tempo, double EndTempo, Dictionary<string, Note[]> Parts)
{
    /// <summary>Returns the seconds from the start of the section to a place in it.</summary>
    /// <param name="quarters">counted from the start of the section</param>
    public double GetSeconds(double quarters)
    {
        double change = (EndTempo - Tempo) / Length;
        if (Math.Abs(change) < 1e-6)
            return quarters * 60 / Tempo;

        // the sum of the seconds of all quarters on the way, which are 60 divided by the tempo there
        return 60 / change * Math.Log((Tempo + change * quarters) / Tempo);
    }
}

public enum Touch
{
    Plain,
    Accent,
    Short,
}

/// <param name="Start">quarters from the start of the section</param>
/// <param name="Length">quarters</param>
/// <param name="Keys">what sounds together, as keys of the piano; empty for drums and for a <paramref name="Chord"/></param>
/// <param name="Force">0 to 1</param>
/// <param name="IsSlurred">slurred with the note before</param>
public sealed record Note(double Start, double Length, int[] Keys, Chord? Chord, double Force, Touch Touch, bool IsSlurred, bool IsRolled)
{
    public double End => Start + Length;
}
