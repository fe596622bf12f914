namespace Skelmoor.Bake;

/// <summary>The samples of a layer while it is made.</summary>
/// <param name="period">samples after which a loop restarts; 0 if the sound doesn't loop</param>
sealed class SoundSignal(int length, int period, Random random)
{
    public float[] Samples { get; } = new float[length];

    /// <summary>Samples after which noise must repeat; 0 if the sound doesn't loop.</summary>
    public int Period { get; } = period;

    /// <summary>Returns a new seed on each call.</summary>
    public int NextSeed() => random.Next();

    /// <summary>Returns the seconds since the layer began, or since the loop last restarted.</summary>
    public double GetSeconds(int sample) => (double)(Period > 0 ? sample % Period : sample) / Units.SampleRate;

    public void Fill(Func<int, float> next)
    {
        for (int i = 0; i < Samples.Length; i++)
            Samples[i] = next(i);
    }

    public void Filter(IFilter filter)
    {
        for (int i = 0; i < Samples.Length; i++)
            Samples[i] = filter.Next(Samples[i]);
    }

    /// <summary>Returns the pitch at each sample. In a loop the pitch is adjusted slightly, so that it contains whole cycles.</summary>
    public double[] GetPitches(Func<double, double> hz)
    {
        var pitches = new double[Samples.Length];
        for (int i = 0; i < pitches.Length; i++)
            pitches[i] = hz(GetSeconds(i));

        if (Period == 0)
            return pitches;

        double cycles = pitches.Take(Period).Sum() / Units.SampleRate;
        double bend = Math.Max(Math.Round(cycles), 1) / cycles;
        for (int i = 0; i < pitches.Length; i++)
            pitches[i] *= bend;

        return pitches;
    }
}
