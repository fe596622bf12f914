namespace Skelmoor.Bake;

/// <summary>
/// A horn of any size. Force makes it brighter as well as louder. Notes begin a little too low, long ones get a vibrato, and slurred ones
/// slide into each other.
/// </summary>
/// <param name="attack">seconds until a note reaches its full loudness</param>
/// <param name="breath">how much air is heard, 0 to 1</param>
sealed class WindInstrument(Timbre timbre, double attack, double breath = 0.5) : IInstrument
{
    /// <summary>Samples between updates of pitch and force.</summary>
    const int Step = 16;

    /// <summary>Seconds that the last note takes to fade after its end.</summary>
    const double Release = 0.09;

    public double LatencySeconds => attack / 2;

    public bool CanSlur => true;

    public float[] Play(Phrase phrase)
    {
        var random = new Random(phrase.Seed);
        float[] sound = new float[Units.ToSamples(phrase.Length + Release)];
        float[][] cyclesByForce = timbre.GetCycles(phrase.Notes.Average(note => note.Key));

        var air = new Noise(NoiseColor.White, phrase.Seed);
        var lips = new StateVariableFilter(FilterType.Band, Math.Clamp(phrase.Notes[0].Hz * 2.5, 300, 1800), q: 0.8);

        double vibratoHz = 4.7 + random.NextDouble() * 0.7;
        double phase = random.NextDouble();
        double key = phrase.Notes[0].Key;
        double force = phrase.Notes[0].Force;
        int current = 0;
        float gain = 0;
        for (int start = 0; start < sound.Length; start += Step)
        {
            double time = (double)start / Units.SampleRate;
            while (current + 1 < phrase.Notes.Length && time >= phrase.Notes[current + 1].Start)
                current++;

            var note = phrase.Notes[current];
            double noteTime = time - note.Start;
            // only long notes get a vibrato
            double vibrato = Math.Clamp((noteTime - 0.3) / 0.5, 0, 1) * Math.Sin(Math.Tau * vibratoHz * time);

            // lips slide to the next key in about 15 ms
            key += (note.Key - key) * 0.025;
            force += (note.Force * GetEnvelope(note, noteTime) - force) * 0.012;

            double fade = GetFade(time, sound.Length - start);
            // how hard the player blows now, which makes the sound brighter and louder
            double pressure = force * (0.55 + 0.45 * fade) * (1 + 0.035 * vibrato);

            // each phrase begins a little too low
            double hz = Units.ToHz(key + 0.08 * vibrato - 0.22 * Math.Exp(-time / 0.03));
            double step = hz / Units.SampleRate;
            float targetGain = (float)(fade * PlayedNote.GetGain(pressure));
            float hiss = (float)(breath * (0.012 + 0.14 * Math.Exp(-time / 0.018)));

            int end = Math.Min(start + Step, sound.Length);
            float slope = (targetGain - gain) / Step;
            for (int i = start; i < end; i++)
            {
                gain += slope;
                phase += step;
                phase -= (int)phase;
                sound[i] = (Timbre.Read(cyclesByForce, phase, pressure) + lips.Next(air.Next()) * hiss) * gain;
            }
        }

        return sound;
    }

    /// <summary>Returns the loudness of the phrase, 0 to 1. It rises like a sine at the start and closes smoothly at the end.</summary>
    double GetFade(double time, int remainingSamples)
    {
        double opening = Math.Min(time / attack, 1);
        double closing = Math.Clamp(remainingSamples / (Release * Units.SampleRate), 0, 1);
        return Math.Sin(opening * Math.PI / 2) * closing * closing * (3 - 2 * closing);
    }

    /// <summary>Returns the fraction of its force that a note has at this time: it swells a little, then fades.</summary>
    static double GetEnvelope(PlayedNote note, double noteTime)
    {
        double progress = Math.Clamp(noteTime / note.Length, 0, 1);
        return 0.96 + 0.1 * Math.Sin(Math.PI * Math.Min(progress * 1.4, 1)) - 0.1 * progress;
    }
}
