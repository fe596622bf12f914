namespace Skelmoor.Bake;

/// <summary>Many short bursts of noise at random moments: gravel, splinters, a biscuit. Long and dense ones are rain.</summary>
/// <param name="burst">seconds until one burst is silent</param>
/// <param name="period">samples after which it starts again, for loops; 0 is never</param>
public sealed class Grains(double perSecond, double burst, int seed, int period = 0)
{
    readonly Noise noise = new(Colour.White, seed, period);
    readonly Noise chance = new(Colour.White, seed + 1, period);
    readonly float fall = Units.Decay(burst);
    float strength;

    public float Next()
    {
        float luck = (chance.Next() + 1) / 2;
        float wanted = (float)(perSecond / Units.Rate);
        strength *= fall;
        // what is left of the luck says how strong the burst is; small ones are frequent, as in everything that breaks
        if (luck < wanted)
            strength = Math.Max(strength, luck / wanted * luck / wanted);
        return noise.Next() * strength;
    }
}
