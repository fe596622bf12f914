namespace Skelmoor.Workbench;

/// <summary>
/// Measures loudness as broadcasters do (ITU-R BS.1770), in blocks of 0.4 s that begin every 0.1 s. Silence doesn't count, nor what is far
/// softer than the rest.
/// </summary>
sealed class LoudnessMeter
{
    /// <summary>Seconds from the beginning of one block to that of the next.</summary>
    public const double HopSeconds = 0.1;

    public const double Silence = -70;

    const int FramesInHop = (int)(Mixer.Rate * HopSeconds), HopsInBlock = 4;

    // from the standard
    const double Offset = -0.691, RelativeGate = -10;

    readonly KFilter left = new(), right = new();
    readonly List<double> powers = [];
    double sum;
    int frames;

    /// <summary>One number for each hop: LUFS of the 0.4 s that end with it.</summary>
    public IReadOnlyList<double> Moments { get; private set; } = [];

    /// <summary>LUFS of all that was heard.</summary>
    public double Loudness { get; private set; } = Silence;

    /// <param name="sound">left and right by turns</param>
    public void Hear(ReadOnlySpan<float> sound)
    {
        for (int i = 0; i < sound.Length; i += 2)
        {
            double ofLeft = left.Next(sound[i]), ofRight = right.Next(sound[i + 1]);
            sum += ofLeft * ofLeft + ofRight * ofRight;
            if (++frames < FramesInHop)
                continue;
            powers.Add(sum / FramesInHop);
            sum = 0;
            frames = 0;
        }
    }

    /// <summary>Works out the figures, once all has been heard.</summary>
    public void Finish()
    {
        var moments = new List<double>();
        for (int end = 1; end <= powers.Count; end++)
        {
            int start = Math.Max(0, end - HopsInBlock);
            moments.Add(ToLufs(powers[start..end].Sum() / HopsInBlock));
        }
        Moments = moments;
        // the first ones are no whole blocks
        Loudness = LoudnessOf(Moments.Skip(HopsInBlock - 1));
    }

    /// <summary>LUFS of some of the <see cref="Moments"/> together.</summary>
    public static double LoudnessOf(IEnumerable<double> moments)
    {
        double[] heard = [.. moments.Where(static it => it > Silence)];
        if (heard.Length == 0)
            return Silence;
        double gate = Together(heard) + RelativeGate;
        return Together(heard.Where(it => it > gate));
    }

    /// <summary>LUFS of all these moments together, however soft some are.</summary>
    public static double Together(IEnumerable<double> moments) => 10 * Math.Log10(moments.Average(static it => Math.Pow(10, it / 10)));

    static double ToLufs(double power) => Math.Max(-120, Offset + 10 * Math.Log10(power));

    /// <summary>Weighs sound as ears do, which hardly hear the lowest bass. The numbers are the standard's for 48 kHz.</summary>
    sealed class KFilter
    {
        double x1, x2, y1, y2, z1, z2;

        public double Next(double x)
        {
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
