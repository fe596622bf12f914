using Skelmoor.Workbench;

namespace Skelmoor.Tests;

public sealed class LoudnessMeterTests
{
    readonly LoudnessMeter meter = new();

    void Play(double frequency, double decibels, double seconds)
    {
        float[] sound = new float[(int)(seconds * Mixer.SampleRate) * 2];
        double amplitude = Math.Pow(10, decibels / 20);
        for (int i = 0; i < sound.Length; i++)
            sound[i] = (float)(amplitude * Math.Sin(2 * Math.PI * frequency * (i / 2) / Mixer.SampleRate));

        meter.Process(sound);
    }

    /// <summary>The standard's own example; a bass note, which counts less; a long quiet part, which is ignored.</summary>
    /// <param name="thenDecibels">the level of the quiet part; 0 if there is none</param>
    [Theory]
    [InlineData(997, -23, 0, -23)]
    [InlineData(40, -23, 0, -29.3)]
    [InlineData(997, -23, -60, -23)]
    public void The_loudness_meter_agrees_with_known_levels(double frequency, double decibels, double thenDecibels, double loudness)
    {
        Play(frequency, decibels, 10);
        if (thenDecibels != 0)
            Play(frequency, thenDecibels, 20);

        meter.Finish();
        Assert.Equal(loudness, meter.Loudness, 0.15);
    }
}
