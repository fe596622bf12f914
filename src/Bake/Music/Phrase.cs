namespace Skelmoor.Bake;

/// <summary>What a player does in one breath: a single note, or several that are slurred.</summary>
/// <param name="Start">seconds from the start of the tune</param>
/// <param name="Seed">of the small differences from the same phrase played again</param>
public sealed record Phrase(double Start, PlayedNote[] Notes, int Seed)
{
    /// <summary>Seconds until the last note ends; it may ring on.</summary>
    public double Length => Notes[^1].At + Notes[^1].Length;
}

/// <param name="At">seconds from the start of the phrase</param>
/// <param name="Length">seconds</param>
/// <param name="Key">a key of the piano, with a fraction for how far the player misses it</param>
/// <param name="Force">0 to 1</param>
/// <param name="Rolled">whether a drum is rolled for the whole length</param>
public readonly record struct PlayedNote(double At, double Length, double Key, double Force, bool Rolled)
{
    public double Hz => Units.Note(Key);
}

/// <summary>Turns phrases into sound. Several threads use it at once, so it keeps nothing between phrases.</summary>
public interface IInstrument
{
    /// <summary>Seconds until a note is heard. Players begin earlier by so much.</summary>
    double Slowness => 0;

    /// <summary>Whether slurred notes are one phrase. Otherwise each begins anew.</summary>
    bool Slurs => false;

    /// <summary>Returns samples about as loud as any other instrument's at the same force.</summary>
    float[] Play(Phrase phrase);
}
