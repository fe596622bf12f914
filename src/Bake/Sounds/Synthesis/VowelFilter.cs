namespace Skelmoor.Bake;

/// <summary>Turns a buzz into a vowel.</summary>
public sealed class VowelFilter : IFilter
{
    /// <summary>The formants of a grown man in Hz: pitches that a mouth lets through.</summary>
    static readonly Dictionary<string, double[]> vowels = new()
    {
        ["ah"] = [730, 1090, 2440],
        ["eh"] = [530, 1840, 2480],
        ["ee"] = [270, 2290, 3010],
        ["oh"] = [500, 850, 2410],
        ["oo"] = [310, 870, 2240],
        ["uh"] = [590, 1150, 2390],
        ["er"] = [490, 1350, 1690],
        ["mm"] = [250, 1000, 2200],
    };

    /// <summary>How loud each of a vowel's formants is.</summary>
    static readonly float[] strengths = [1, 0.55f, 0.25f];

    readonly StateVariableFilter[] formants = [new(FilterType.Band, 500), new(FilterType.Band, 1000), new(FilterType.Band, 2400)];

    public static IEnumerable<string> Vowels => vowels.Keys;

    /// <summary>Forms a vowel, or something between two.</summary>
    /// <param name="blend">0 is the first vowel, 1 the second</param>
    /// <param name="size">1 is a man, 1.17 a woman, 0.8 something large in a doorway</param>
    public void SetVowel(string from, string to, double blend, double size = 1)
    {
        for (int i = 0; i < formants.Length; i++)
        {
            double hz = vowels[from][i] + (vowels[to][i] - vowels[from][i]) * blend;
            formants[i].Configure(hz * size, q: 5 + 2 * i);
        }
    }

    public float Next(float input)
    {
        float sum = 0;
        for (int i = 0; i < formants.Length; i++)
            sum += formants[i].Next(input) * strengths[i];

        return sum * 2;
    }
}
