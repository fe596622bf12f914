namespace Skelmoor.Bake;

/// <summary>Remembers the last samples; the building block of strings, pipes and rooms.</summary>
public sealed class DelayLine(int maxDelay)
{
    readonly float[] samples = new float[maxDelay + 2];
    int writeIndex;

    public void Write(float sample)
    {
        writeIndex = writeIndex + 1 == samples.Length ? 0 : writeIndex + 1;
        samples[writeIndex] = sample;
    }

    /// <param name="delay">in samples, with a fraction; 0 is the last one written</param>
    public float Read(double delay)
    {
        int whole = (int)delay;
        float fraction = (float)(delay - whole);
        return ReadSample(whole) * (1 - fraction) + ReadSample(whole + 1) * fraction;
    }

    float ReadSample(int delay)
    {
        int index = writeIndex - delay;
        return samples[index < 0 ? index + samples.Length : index];
    }
}
