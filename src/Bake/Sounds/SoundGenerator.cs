namespace Skelmoor.Bake;

/// <summary>Turns a recipe into sound. The same recipe always gives the same sound.</summary>
static class SoundGenerator
{
    /// <summary>How often a loop is played first and discarded, so that filters and rooms are already ringing.</summary>
    const int WarmupLoops = 2;

    public static float[] Create(SoundRecipe recipe, int take)
    {
        int length = Units.ToSamples(recipe.Length);
        int period = recipe.IsLoop ? length : 0;
        var sum = new float[length];
        foreach (var layer in recipe.Layers)
        {
            for (int startIndex = 0; startIndex < Math.Max(layer.StartTimes.Count, 1); startIndex++)
            {
                // each layer has its own seed, so that a change to one doesn't affect the others
                var random = new Random(GetSeed($"{recipe.Name} {layer.Name} {take} {startIndex}"));
                double startSeconds = 0;
                if (layer.StartTimes.Count > 0)
                {
                    var startCurve = layer.StartTimes[startIndex].CreateCurve(random, startIndex: 0);
                    startSeconds = startCurve(0);
                }

                int start = Units.ToSamples(Math.Max(startSeconds, 0));
                int partLength = recipe.IsLoop ? length : Math.Max(length - start, 0);
                float[] part = Apply(layer.Steps, new float[partLength], period, random, startIndex);

                // what goes beyond the end of a loop continues at its start
                for (int i = 0; i < part.Length; i++)
                    sum[(start + i) % length] += part[i];
            }
        }

        var masterRandom = new Random(GetSeed($"{recipe.Name} {take}"));
        float[] whole = Apply(recipe.MasterSteps, sum, period, masterRandom, startIndex: 0);
        return Mastering.Finish(whole, recipe.Loudness, recipe.IsLoop);
    }

    /// <param name="period">samples after which a loop restarts; 0 if the sound doesn't loop</param>
    static float[] Apply(List<SoundStep> steps, float[] content, int period, Random random, int startIndex)
    {
        int warmupLength = period * WarmupLoops;
        var signal = new SoundSignal(warmupLength + content.Length, period, random);
        for (int i = 0; i < signal.Samples.Length; i++)
            signal.Samples[i] = content[i % content.Length];

        foreach (var step in steps)
            step.Kind.Apply(signal, new StepValues(step, random, startIndex));

        return signal.Samples[warmupLength..];
    }

    static int GetSeed(string text) => StableHash.Compute(text) & int.MaxValue;
}
