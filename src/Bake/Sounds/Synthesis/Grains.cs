namespace Skelmoor.Bake;

/// <summary>Many short bursts of noise at random moments. They sound like gravel, or like rain if they are long and dense.</summary>
/// <param name="burstSeconds">seconds until one burst is silent</param>
/// <param name="period">samples after which the noise repeats, for loops; 0 is never</param>
public sealed class Grains(double perSecond, double burstSeconds, int seed, int period = 0)
{
    readonly Noise noise = new(NoiseColor.White, seed, period);
    readonly Noise triggerNoise = new(NoiseColor.White, seed + 1, period);
    readonly float decay = Units.GetDecay(burstSeconds);
    float strength;

    public float Next()
    {
        float randomValue = (triggerNoise.Next() + 1) / 2;
        float chance = (float)(perSecond / Units.SampleRate);
        strength *= decay;
        // squared, because weak bursts are the most frequent when something breaks
        if (randomValue < chance)
            strength = Math.Max(strength, randomValue / chance * randomValue / chance);

        return noise.Next() * strength;
    }
}
