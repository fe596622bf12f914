using System.Collections.Concurrent;

namespace Skelmoor.Bake;

/// <summary>
/// The wave of a steady tone: the harder a player blows, the more overtones it has. Holds a cycle for every key and a few forces, between
/// which <see cref="Read"/> blends.
/// </summary>
/// <param name="softCutoffHz">Hz above which the overtones fade when played softly</param>
/// <param name="loudCutoffHz">Hz above which the overtones fade when played with full force</param>
/// <param name="steepness">how quickly the overtones fade above that; 2 is 12 dB an octave</param>
/// <param name="bellHz">Hz below which the instrument is too small to sound well</param>
/// <param name="hollowness">0 to 1: how much of every second overtone is missing, as in a pipe that is closed at one end</param>
sealed class Timbre(double softCutoffHz, double loudCutoffHz, double steepness, double bellHz, double hollowness = 0)
{
    /// <summary>Samples in a cycle.</summary>
    const int Size = 1024;

    const int ForceCount = 6;

    /// <summary>The highest overtone in Hz. Higher ones would alias.</summary>
    const double MaxHz = 12000;

    readonly ConcurrentDictionary<int, float[][]> cycles = [];

    /// <summary>Returns the wave of a key, one cycle for each force.</summary>
    public float[][] GetCycles(double key) => cycles.GetOrAdd((int)Math.Round(key), CreateCycles);

    float[][] CreateCycles(int key)
    {
        double hz = Units.ToHz(key);
        int count = (int)Math.Clamp(MaxHz / hz, 1, 60);
        float[][] newCycles = new float[ForceCount][];
        for (int force = 0; force < ForceCount; force++)
        {
            double cutoffHz = softCutoffHz * Math.Pow(loudCutoffHz / softCutoffHz, force / (ForceCount - 1.0));
            var cycle = new double[Size];
            double power = 0;
            for (int overtone = 1; overtone <= count; overtone++)
            {
                double overtoneHz = overtone * hz;
                double brightness = 1 / (1 + Math.Pow(overtoneHz / cutoffHz, steepness));
                double keptShare = overtone % 2 == 0 ? 1 - hollowness : 1;
                double strength = brightness * overtoneHz / (overtoneHz + bellHz) * keptShare;
                power += strength * strength / 2;

                // different phases, so that their peaks don't add up
                double phase = overtone * overtone * 1.7;
                for (int i = 0; i < Size; i++)
                    cycle[i] += strength * Math.Sin(Math.Tau * overtone * i / Size + phase);
            }

            double level = 1 / Math.Sqrt(power);
            // the first sample again at the end, so that Read always finds a next one
            newCycles[force] = [.. cycle.Append(cycle[0]).Select(sample => (float)(sample * level))];
        }

        return newCycles;
    }

    /// <summary>Returns one sample of a key's wave, blended from those of the two nearest forces.</summary>
    /// <param name="phase">0 to 1</param>
    /// <param name="force">0 to 1</param>
    public static float Read(float[][] cycles, double phase, double force)
    {
        double level = Math.Clamp(force, 0, 0.9999) * (ForceCount - 1);
        int lower = (int)level;
        float blend = (float)(level - lower);

        double position = phase * Size;
        int index = (int)position;
        float fraction = (float)(position - index);

        float[] low = cycles[lower];
        float[] high = cycles[lower + 1];
        float from = low[index] + (low[index + 1] - low[index]) * fraction;
        float to = high[index] + (high[index + 1] - high[index]) * fraction;
        return from + (to - from) * blend;
    }
}
