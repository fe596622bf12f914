namespace Skelmoor.Bake;

/// <summary>Turns a recipe into sound. The same recipe always gives the same sound.</summary>
static class SoundMaker
{
    /// <summary>Rounds of a loop that are made first and discarded, so that filters and rooms are already ringing.</summary>
    const int RoundsBefore = 2;

    public static float[] Make(SoundRecipe recipe, int take)
    {
        int length = Units.Samples(recipe.Length);
        int period = recipe.Loops ? length : 0;
        var sum = new float[length];
        foreach (var layer in recipe.Layers)
        {
            for (int turn = 0; turn < Math.Max(layer.Starts.Count, 1); turn++)
            {
                // each layer has its own seed, so that a change to one doesn't affect the others
                var dice = new Random(Seed($"{recipe.Name} {layer.Name} {take} {turn}"));
                int start = layer.Starts.Count == 0 ? 0 : Units.Samples(Math.Max(layer.Starts[turn].Draw(dice, 0)(0), 0));
                int partLength = recipe.Loops ? length : Math.Max(length - start, 0);
                float[] part = Apply(layer.Steps, new float[partLength], period, dice, turn);
                for (int i = 0; i < part.Length; i++)
                    sum[(start + i) % length] += part[i];
            }
        }
        float[] whole = Apply(recipe.Together, sum, period, new Random(Seed($"{recipe.Name} {take}")), turn: 0);
        return Mastering.Finish(whole, recipe.Loudness, recipe.Loops);
    }

    static float[] Apply(List<SoundStep> steps, float[] content, int period, Random dice, int turn)
    {
        int before = period * RoundsBefore;
        var signal = new SoundSignal(before + content.Length, period, dice);
        for (int i = 0; i < signal.Samples.Length; i++)
            signal.Samples[i] = content[i % content.Length];
        foreach (var step in steps)
            step.Kind.Do(signal, new StepValues(step, dice, turn));
        return signal.Samples[before..];
    }

    /// <summary>Returns the same seed on every machine (FNV-1a).</summary>
    static int Seed(string text)
    {
        uint seed = 2166136261;
        foreach (char letter in text)
            seed = (seed ^ letter) * 16777619;
        return (int)(seed & int.MaxValue);
    }
}
