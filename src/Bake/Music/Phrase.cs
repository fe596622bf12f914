namespace Skelmoor.Bake;

/// <summary>What a player does in one breath: a single note, or several that are slurred.</summary>
/// <param name="Start">seconds from the start of the tune</param>
/// <param name="Luck">seed of the small differences from the same phrase played again</param>
public sealed record Phrase(double Start, PlayedNote[] Notes, int Luck)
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

/// <summary>Turns a phrase into sound. One instrument serves any number of players at once, so it keeps nothing between phrases.</summary>
public interface IInstrument
{
    /// <summary>Seconds that it takes to speak. Its players begin by so much earlier, to be heard on the beat.</summary>
    double Slowness => 0;

    /// <summary>Whether the instrument plays several notes in one breath. Any other begins each anew.</summary>
    bool Slurs => false;

    /// <summary>Returns one channel from the start of the phrase on, about as loud as any other instrument at the same force.</summary>
    float[] Play(Phrase phrase);
}
