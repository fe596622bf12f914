namespace Skelmoor.Bake;

/// <summary>
/// Mixes the band onto two channels, in a small hall. The tune loops, so the notes that still ring at its end, and their echo, continue at
/// its start.
/// </summary>
public static class Mixdown
{
    /// <summary>The average loudness of every tune, in decibels relative to full scale.</summary>
    const double LoudnessDecibels = -20.5;

    const double EchoSeconds = 1.6;

    public static SoundClip Mix(Tune tune)
    {
        double seconds = tune.Sections.Sum(section => section.GetSeconds(section.Length));
        int frames = Units.ToSamples(seconds);
        float[] left = new float[frames];
        float[] right = new float[frames];
        float[] echoInput = new float[frames];

        // added in a fixed order, because floating-point sums depend on it
        var sounds = Conductor.CreateAllPhrases(tune).AsParallel().AsOrdered()
            .Select(it => (it.Player, it.Side, it.Phrase.Start, Sound: it.Player.Instrument.Play(it.Phrase)));
        foreach (var (player, side, start, sound) in sounds)
        {
            int firstSample = Units.ToSamples(start);
            float level = Units.ToGain(player.Level);
            double angle = (side + 1) * Math.PI / 4;
            Add(sound, left, firstSample, level * (float)Math.Cos(angle));
            Add(sound, right, firstSample, level * (float)Math.Sin(angle));
            Add(sound, echoInput, firstSample, level * (float)player.Distance);
        }

        AddEcho(echoInput, left, right);
        return Finish(left, right);
    }

    static void Add(float[] sound, float[] track, int index, float gain)
    {
        // a sound that would begin before the tune begins near its end
        index = (index % track.Length + track.Length) % track.Length;
        foreach (float sample in sound)
        {
            track[index] += sample * gain;
            index = index + 1 == track.Length ? 0 : index + 1;
        }
    }

    static void AddEcho(float[] echoInput, float[] left, float[] right)
    {
        var reverb = new Reverb(EchoSeconds, dullness: 0.35);
        // the echo of the end continues at the start
        for (int i = Math.Max(echoInput.Length - Units.ToSamples(EchoSeconds), 0); i < echoInput.Length; i++)
            reverb.NextStereo(echoInput[i]);

        for (int i = 0; i < echoInput.Length; i++)
        {
            var (leftEcho, rightEcho) = reverb.NextStereo(echoInput[i]);
            left[i] += leftEcho;
            right[i] += rightEcho;
        }
    }

    static SoundClip Finish(float[] left, float[] right)
    {
        double power = left.Zip(right, (one, other) => (double)one * one + (double)other * other).Sum() / 2 / left.Length;
        float gain = (float)(Units.ToGain(LoudnessDecibels) / Math.Sqrt(power));
        // half the sample rate is enough for music: the band hardly plays above 10 kHz
        left = Downsampler.Halve(left);
        right = Downsampler.Halve(right);

        short[] samples = new short[left.Length * 2];
        for (int i = 0; i < left.Length; i++)
        {
            samples[i * 2] = (short)(Mastering.SoftClip(left[i] * gain) * short.MaxValue);
            samples[i * 2 + 1] = (short)(Mastering.SoftClip(right[i] * gain) * short.MaxValue);
        }

        return new SoundClip(samples, channels: 2, Units.SampleRate / 2);
    }
}
