namespace Skelmoor.Bake;

/// <summary>Turns a recipe into sound. The same recipe always gives the same sound.</summary>
static class SoundGenerator
{
    /// <summary>How often a loop is played first and discarded, so that filters and rooms are already ringing.</summary>
    const int WarmupLoops = 2;

    public static float[] Make(SoundRecipe recipe, int take)
    {
        int length = Units.ToSamples(recipe.Length);
        int period = recipe.IsLoop ? length : 0;
        var sum = new float[length];
        foreach (var layer in recipe.Layers)
        {
            for (int turn = 0; turn < Math.Max(layer.StartTimes.Count, 1); turn++)
            {
                // each layer has its own seed, so that a change to one doesn't affect the others
                var dice = new Random(GetSeed($"{recipe.Name} {layer.Name} {take} {turn}"));
                double startSeconds = layer.StartTimes.Count == 0 ? 0 : layer.StartTimes[turn].Draw(dice, 0)(0);
                int start = Units.ToSamples(Math.Max(startSeconds, 0));
                int partLength = recipe.IsLoop ? length : Math.Max(length - start, 0);
                float[] part = Apply(layer.Steps, new float[partLength], period, dice, turn);
                for (int i = 0; i < part.Length; i++)
                    sum[(start + i) % length] += part[i];
            }
        }
        float[] whole = Apply(recipe.MasterSteps, sum, period, new Random(GetSeed($"{recipe.Name} {take}")), turn: 0);
        return Mastering.Finish(whole, recipe.Loudness, recipe.IsLoop);
    }

    static float[] Apply(List<SoundStep> steps, float[] content, int period, Random dice, int turn)
    {
        int warmupLength = period * WarmupLoops;
        var signal = new SoundSignal(warmupLength + content.Length, period, dice);
        for (int i = 0; i < signal.Samples.Length; i++)
            signal.Samples[i] = content[i % content.Length];
        foreach (var step in steps)
            step.Kind.Apply(signal, new StepValues(step, dice, turn));
        return signal.Samples[warmupLength..];
    }

    /// <summary>Returns the same seed on every machine (FNV-1a).</summary>
    static int GetSeed(string text)
    {
        uint seed = 2166136261;
        foreach (char letter in text)
            seed = (seed ^ letter) * 16777619;
        return (int)(seed & int.MaxValue);
    }
}
