namespace Skelmoor.Bake;

/// <summary>
/// Rain on the tin roof of a bus shelter: soft noise, and single drops. Force is how hard it rains. Notes fade into each other, so that
/// the rain can continue without a gap.
/// </summary>
sealed class TinRoof : IInstrument
{
    const double FadeSeconds = 0.8;

    public double LatencySeconds => FadeSeconds / 2;

    public float[] Play(Phrase phrase)
    {
        // only instruments that can slur get phrases of several notes
        var note = phrase.Notes[0];
        var random = new Random(phrase.Seed);
        float[] sound = new float[Units.ToSamples(phrase.Length + FadeSeconds)];

        var wash = new Noise(NoiseColor.Pink, phrase.Seed);
        var washFilter = new StateVariableFilter(FilterType.Band, 1700, q: 0.6);
        for (int i = 0; i < sound.Length; i++)
            sound[i] = washFilter.Next(wash.Next()) * 1.1f;

        double dropsPerSecond = 12 + 50 * note.Force;
        double dropTime = 0;
        // no drop starts in the last 0.1 s, which would cut it off
        while (dropTime < phrase.Length + FadeSeconds - 0.1)
        {
            AddDrop(sound, Units.ToSamples(dropTime), random);
            // the exponentially distributed intervals of independent drops
            dropTime += -Math.Log(1 - random.NextDouble()) / dropsPerSecond;
        }

        int fade = Units.ToSamples(FadeSeconds);
        float gain = (float)PlayedNote.GetGain(note.Force);
        for (int i = 0; i < sound.Length; i++)
        {
            // with a sine the power stays the same where two notes overlap
            double edge = Math.Min(Math.Min(i, sound.Length - 1 - i) / (double)fade, 1);
            sound[i] *= (float)Math.Sin(edge * Math.PI / 2) * gain;
        }

        return sound;
    }

    static void AddDrop(float[] sound, int start, Random random)
    {
        double ringSeconds = 0.03 + 0.09 * random.NextDouble();
        var sheet = new Resonator("tin", 420 * Math.Pow(2, 1.8 * random.NextDouble()), ringSeconds);
        // many small drops, few big ones
        float strength = 0.04f + 0.26f * (float)Math.Pow(random.NextDouble(), 4);
        var splash = new StateVariableFilter(FilterType.Low, 1800 + 2500 * strength);
        int end = Math.Min(start + Units.ToSamples(ringSeconds), sound.Length);
        for (int i = start; i < end; i++)
            sound[i] += sheet.Next(splash.Next(i == start ? strength : 0)) * 3;
    }
}
