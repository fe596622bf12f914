namespace Skelmoor.Bake;

/// <summary>Makes the buzz and the breath of a voice. A <see cref="VowelFilter"/> turns them into vowels.</summary>
/// <param name="period">samples after which the noise repeats, for loops; 0 is never</param>
public sealed class VoiceOscillator(int seed, int period = 0)
{
    readonly Oscillator cords = new(Wave.Saw);
    readonly Oscillator creak = new(Wave.Sine);
    readonly Noise breath = new(NoiseColor.White, seed, period);
    readonly Noise drift = new(NoiseColor.Brown, seed + 1, period);

    /// <param name="roughness">0 to 1: from a clear voice to that of a drowned zombie</param>
    /// <param name="breathiness">0 to 1</param>
    public float Next(double hz, double roughness, double breathiness)
    {
        // no singer holds a note perfectly steady
        double wander = 1 + drift.Next() * (0.006 + 0.03 * roughness);
        float buzz = cords.Next(hz * wander);
        // every second beat of the vocal cords is weaker, which creaks
        float beatStrength = 1 + (float)roughness * 0.8f * creak.Next(hz / 2 * wander);
        float air = breath.Next() * (1 + buzz) * 0.5f;
        return buzz * beatStrength * (float)(1 - breathiness) + air * (float)breathiness;
    }
}
