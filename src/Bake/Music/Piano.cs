namespace Skelmoor.Bake;

/// <summary>An old upright. Its strings are stiff, which sharpens their overtones, and the two of each key aren't quite in tune.</summary>
sealed class Piano : IInstrument
{
    const int OvertoneCount = 16;

    /// <summary>How much higher the overtones are than multiples of the tone. A string without stiffness would have 0.</summary>
    const double Stiffness = 0.0004;

    /// <summary>Seconds until a note is silent after its key is released.</summary>
    const double Release = 0.24;

    public float[] Play(Phrase phrase)
    {
        // only instruments that can slur get phrases of several notes
        var note = phrase.Notes[0];
        var random = new Random(phrase.Seed);
        // a string is always out of tune by the same amount
        var tuner = new Random((int)Math.Round(note.Key));
        double detune = 0.03 + 0.05 * tuner.NextDouble();

        double heldSeconds = phrase.Length;
        float[] sound = new float[Units.ToSamples(heldSeconds + Release)];
        for (int wire = 0; wire < 2; wire++)
        {
            double hz = Units.ToHz(note.Key + (wire == 0 ? 0 : detune));
            for (int overtone = 1; overtone <= OvertoneCount; overtone++)
            {
                double overtoneHz = hz * overtone * Math.Sqrt(1 + Stiffness * overtone * overtone);
                if (overtoneHz > 9000)
                    break;

                // the hammer strikes at an eighth of the string, and its felt dampens high overtones
                double feltCutoffHz = 900 + 2600 * note.Force;
                double excitation = Math.Abs(Math.Sin(Math.PI * overtone / 8.3)) / overtone;
                double strength = excitation / (1 + Math.Pow(overtoneHz / feltCutoffHz, 2));
                // high overtones fade sooner
                AddOvertone(sound, overtoneHz, strength, ringSeconds: 4.5 * Math.Pow(220 / overtoneHz, 0.55), random.NextDouble());
            }
        }

        AddKnock(sound, phrase.Seed);
        Damp(sound, heldSeconds);

        float gain = (float)(1.6 * PlayedNote.GetGain(note.Force));
        for (int i = 0; i < sound.Length; i++)
            sound[i] *= gain;

        return sound;
    }

    /// <summary>Adds a sine wave that fades. Each sample is calculated from the last two, which is faster than a sine.</summary>
    static void AddOvertone(float[] sound, double hz, double strength, double ringSeconds, double phase)
    {
        double angle = Math.Tau * hz / Units.SampleRate;
        double decay = Units.GetDecay(ringSeconds);
        double coefficient = 2 * decay * Math.Cos(angle);
        double last = strength * Math.Sin(phase * Math.Tau);
        double before = strength * Math.Sin(phase * Math.Tau - angle) / decay;
        for (int i = 0; i < sound.Length; i++)
        {
            double next = coefficient * last - decay * decay * before;
            before = last;
            last = next;
            sound[i] += (float)next;
        }
    }

    /// <summary>Adds the knock of the hammer, which is heard through the wood.</summary>
    static void AddKnock(float[] sound, int seed)
    {
        var noise = new Noise(NoiseColor.Pink, seed);
        var wood = new StateVariableFilter(FilterType.Band, 320, q: 1.2);
        float strength = 0.5f;
        float decay = Units.GetDecay(0.06);
        for (int i = 0; i < sound.Length && strength > 0.001f; i++)
        {
            sound[i] += wood.Next(noise.Next()) * strength;
            strength *= decay;
        }
    }

    /// <summary>Silences the strings after the key is released, and rounds the start so that it doesn't click.</summary>
    static void Damp(float[] sound, double heldSeconds)
    {
        int rise = Units.ToSamples(0.002);
        for (int i = 0; i < rise; i++)
            sound[i] *= (float)i / rise;

        int start = Units.ToSamples(heldSeconds);
        for (int i = start; i < sound.Length; i++)
        {
            double progress = (double)(i - start) / (sound.Length - start);
            // an exponential curve alone would never reach silence
            sound[i] *= (float)(Math.Exp(-5 * progress) * (1 - progress));
        }
    }
}
