namespace Skelmoor.Bake;

/// <summary>Remembers the last samples; the building block of strings, pipes and rooms.</summary>
public sealed class DelayLine(int longest)
{
    readonly float[] samples = new float[longest + 2];
    int at;

    public void Write(float sample)
    {
        at = at + 1 == samples.Length ? 0 : at + 1;
        samples[at] = sample;
    }

    /// <param name="delay">in samples, with a fraction; 0 is the last one written</param>
    public float Read(double delay)
    {
        int whole = (int)delay;
        float part = (float)(delay - whole);
        return Past(whole) * (1 - part) + Past(whole + 1) * part;
    }

    float Past(int delay)
    {
        int index = at - delay;
        return samples[index < 0 ? index + samples.Length : index];
    }
}
