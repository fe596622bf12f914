namespace Skelmoor.Bake;

/// <summary>
/// The echo of a place, without the sound itself: eight paths of different length that feed each other. A bus shelter rings for
/// 0.2 seconds, a parish hall for 1.2.
/// </summary>
public sealed class Reverb : IFilter
{
    /// <summary>Samples on each path. No two have a common divisor, or some notes would ring longer than others.</summary>
    static readonly int[] lengths = [1031, 1327, 1523, 1801, 2053, 2311, 2633, 2917];

    // one element for each path
    readonly DelayLine[] paths = new DelayLine[lengths.Length];
    readonly float[] gains = new float[lengths.Length];
    readonly int[] delays = new int[lengths.Length];
    // what has come back from each path, without the treble that was lost
    readonly float[] outputs = new float[lengths.Length];
    readonly float brightness;

    /// <param name="ringSeconds">seconds until the bass of the echo is silent</param>
    /// <param name="dullness">0 to 1: bare tiles to coats and hymn books</param>
    public Reverb(double ringSeconds, double dullness = 0.5)
    {
        // small rooms have short paths
        double size = Math.Clamp(0.35 + ringSeconds * 0.5, 0.35, 1.3);
        for (int i = 0; i < paths.Length; i++)
        {
            delays[i] = (int)(lengths[i] * size);
            gains[i] = (float)Math.Pow(Units.GetDecay(ringSeconds), delays[i]);
            paths[i] = new DelayLine(delays[i]);
        }

        brightness = (float)(1 - Math.Min(dullness, 0.95));
    }

    public float Next(float input)
    {
        var (left, right) = NextStereo(input);
        return (left + right) * 0.7f;
    }

    /// <summary>Returns the echo in stereo.</summary>
    public (float Left, float Right) NextStereo(float input)
    {
        float sum = 0;
        for (int i = 0; i < paths.Length; i++)
        {
            outputs[i] += (paths[i].Read(delays[i] - 1) * gains[i] - outputs[i]) * brightness;
            sum += outputs[i];
        }

        // each path loses a quarter of the sum, which mixes the paths quickly and keeps the energy
        for (int i = 0; i < paths.Length; i++)
            paths[i].Write(input + outputs[i] - sum * 0.25f);

        float left = outputs[0] - outputs[2] + outputs[4] - outputs[6];
        float right = outputs[1] - outputs[3] + outputs[5] - outputs[7];
        return (left * 0.35f, right * 0.35f);
    }
}
