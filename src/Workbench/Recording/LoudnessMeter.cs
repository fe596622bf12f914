namespace Skelmoor.Workbench;

/// <summary>
/// Measures loudness (ITU-R BS.1770) in blocks of 0.4 s that begin every 0.1 s. Ignores silence, and anything much softer than the rest.
/// </summary>
sealed class LoudnessMeter
{
    /// <summary>Seconds between the beginnings of two blocks.</summary>
    public const double HopSeconds = 0.1;

    public const double Silence = -70;

    const int FramesPerHop = (int)(Mixer.SampleRate * HopSeconds), HopsPerBlock = 4;

    // from the standard
    const double Offset = -0.691, RelativeGate = -10;

    readonly KFilter left = new(), right = new();
    readonly List<double> powers = [];
    double sum;
    int frames;

    /// <summary>One value per hop: LUFS of the 0.4 s that end with it.</summary>
    public IReadOnlyList<double> MomentaryLoudness { get; private set; } = [];

    /// <summary>LUFS of everything heard.</summary>
    public double Loudness { get; private set; } = Silence;

    /// <param name="sound">interleaved stereo samples</param>
    public void Process(ReadOnlySpan<float> sound)
    {
        for (int i = 0; i < sound.Length; i += 2)
        {
            double leftSample = left.Next(sound[i]), rightSample = right.Next(sound[i + 1]);
            sum += leftSample * leftSample + rightSample * rightSample;

            if (++frames < FramesPerHop)
                continue;

            powers.Add(sum / FramesPerHop);
            sum = 0;
            frames = 0;
        }
    }

    /// <summary>Calculates the results at the end.</summary>
    public void Finish()
    {
        var moments = new List<double>();
        for (int end = 1; end <= powers.Count; end++)
        {
            int start = Math.Max(0, end - HopsPerBlock);
            moments.Add(ToLufs(powers[start..end].Sum() / HopsPerBlock));
        }

        MomentaryLoudness = moments;
        // the first blocks are incomplete
        Loudness = GetLoudness(MomentaryLoudness.Skip(HopsPerBlock - 1));
    }

    /// <summary>Returns the combined loudness of some <see cref="MomentaryLoudness"/>, without silence and much softer ones.</summary>
    public static double GetLoudness(IEnumerable<double> moments)
    {
        double[] heard = [.. moments.Where(it => it > Silence)];
        if (heard.Length == 0)
            return Silence;

        double gate = GetMeanLoudness(heard) + RelativeGate;
        return GetMeanLoudness(heard.Where(it => it > gate));
    }

    /// <summary>Returns the combined loudness of all these moments, however soft.</summary>
    public static double GetMeanLoudness(IEnumerable<double> moments) => 10 * Math.Log10(moments.Average(it => Math.Pow(10, it / 10)));

    // the logarithm of complete silence would be infinite
    static double ToLufs(double power) => Math.Max(-120, Offset + 10 * Math.Log10(power));

    /// <summary>The standard's filter for 48 kHz. It imitates human ears, which hardly hear the lowest bass.</summary>
    sealed class KFilter
    {
        double x1, x2, y1, y2, z1, z2;

        public double Next(double x)
        {
            // y raises the treble, and z removes the lowest bass
            double y = 1.53512485958697 * x - 2.69169618940638 * x1 + 1.19839281085285 * x2 + 1.69065929318241 * y1 - 0.73248077421585 * y2;
            double z = y - 2 * y1 + y2 + 1.99004745483398 * z1 - 0.99007225036621 * z2;
            x2 = x1;
            x1 = x;
            y2 = y1;
            y1 = y;
            z2 = z1;
            z1 = z;

            return z;
        }
    }
}
