namespace Skelmoor.Bake;

/// <summary>A single note, or several slurred ones.</summary>
/// <param name="Start">seconds from the start of the tune</param>
/// <param name="Seed">for the small differences between repetitions of a phrase</param>
public sealed record Phrase(double Start, PlayedNote[] Notes, int Seed)
{
    /// <summary>Seconds until the last note ends; it may ring on.</summary>
    public double Length => Notes[^1].Start + Notes[^1].Length;
}

/// <param name="Start">seconds from the start of the phrase</param>
/// <param name="Length">seconds</param>
/// <param name="Key">a piano key, with a fraction if the player is out of tune</param>
/// <param name="Force">0 to 1</param>
/// <param name="IsRolled">whether a drum is rolled for the whole length</param>
public readonly record struct PlayedNote(double Start, double Length, double Key, double Force, bool IsRolled)
{
    public double Hz => Units.ToHz(Key);

    /// <summary>Returns the gain for a force from 0 to 1, which covers 26 dB. All instruments use it, so that they stay balanced.</summary>
    public static double GetGain(double force) => Math.Pow(10, (force - 1) * 26 / 20);
}

/// <summary>Turns phrases into sound. Several threads use it at once, so it must not keep any state.</summary>
public interface IInstrument
{
    /// <summary>Seconds until a note is heard. Players begin that much earlier.</summary>
    double LatencySeconds => 0;

    /// <summary>Whether slurred notes are one phrase. Otherwise each is played separately.</summary>
    bool CanSlur => false;

    /// <summary>Returns samples about as loud as any other instrument's at the same force.</summary>
    float[] Play(Phrase phrase);
}
