/*
 * Synthesizes three drums, each turning the first note of a phrase into a new array of samples.
 * Noise or random grains pass through filters, and the snare and bass drum add a ringing or
 * falling tone. Filters, noise and envelopes are created anew in each call, so the mixdown can
 * play phrases in parallel. The seed of the phrase drives the randomness, which keeps a stroke the
 * same in every bake.
 */
namespace Skelmoor.Bake;

/// <summary>A small drum under brushes. A roll is many weak strokes.</summary>
sealed class Snare : IInstrument
{
    public float[] Play(Phrase phrase)
    {
        // only instruments that can slur get phrases of several notes
        var note = phrase.Notes[0];
        // A single stroke takes 0.32 seconds however long the note is written; a roll lasts as
        // long as its phrase, plus a tail to fade in.
        double seconds = note.IsRolled ? phrase.Length + 0.15 : 0.32;
        float[] sound = new float[Units.ToSamples(seconds)];

        var noise = new Noise(NoiseColor.Pink, phrase.Seed);
        var wires = new StateVariableFilter(FilterType.Band, 4800 + 2000 * note.Force, q: 0.6);
        var skin = new Resonator("drum", hz: 185, ringSeconds: 0.16);
        float gain = (float)(2.6 * PlayedNote.GetGain(note.Force));
        float decay = Units.GetDecay(note.IsRolled ? 0.11 : 0.2);
        float strength = 0;

        // the sample of the next stroke; -1 after the last one
        int nextStroke = 0;
        var random = new Random(phrase.Seed);
        for (int i = 0; i < sound.Length; i++)
        {
            float hit = 0;
            if (i == nextStroke)
            {
                // Adds to what is left of earlier strokes, so that a roll swells and then holds
                // roughly level instead of starting over.
                strength += note.IsRolled ? 0.5f : 1;
                hit = note.IsRolled ? 0.08f : 0.35f;
                bool isRolling = note.IsRolled && i < Units.ToSamples(phrase.Length);
                // Strokes follow each other after 52 to 64 ms, unevenly like a hand. No index
                // equals -1, so the tail only decays.
                nextStroke = isRolling ? i + Units.ToSamples(0.052 + 0.012 * random.NextDouble()) : -1;
            }

            strength *= decay;

            // bristles arrive one after the other
            float arrival = Math.Min(i / (0.004f * Units.SampleRate), 1);
            sound[i] = (wires.Next(noise.Next()) * strength * arrival + skin.Next(hit)) * gain;
        }

        return sound;
    }
}

/// <summary>The big drum at the back, with a cloth over it.</summary>
sealed class BassDrum : IInstrument
{
    public float[] Play(Phrase phrase)
    {
        float[] sound = new float[Units.ToSamples(0.55)];
        double force = phrase.Notes[0].Force;
        var felt = new StateVariableFilter(FilterType.Low, 240 + 300 * force);
        var noise = new Noise(NoiseColor.White, phrase.Seed);
        var envelope = new Envelope(Attack: 0.004, Decay: 0.42);
        // Summed sample by sample, because the frequency changes: 98 Hz at first, about 69 Hz
        // after 35 ms, then towards 52 Hz.
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Units.SampleRate;
            // the blow stretches the skin, so the pitch falls
            phase += (52 + 46 * Math.Exp(-time / 0.035)) / Units.SampleRate;

            float thump = felt.Next(noise.Next()) * (float)Math.Exp(-time / 0.012) * 0.8f;
            sound[i] = (float)((Math.Sin(Math.Tau * phase) * envelope.Evaluate(time) + thump) * 2.4 * PlayedNote.GetGain(force));
        }

        return sound;
    }
}

/// <summary>A tambourine, struck or shaken.</summary>
sealed class Tambourine : IInstrument
{
    public float[] Play(Phrase phrase)
    {
        var note = phrase.Notes[0];
        // The extra 0.2 seconds match the release of the roll's envelope below; change both
        // together, or the end is cut off.
        double seconds = note.IsRolled ? phrase.Length + 0.2 : 0.28;
        float[] sound = new float[Units.ToSamples(seconds)];

        var shake = new Grains(perSecond: note.IsRolled ? 90 : 160, burstSeconds: 0.012, phrase.Seed);
        var jingles = new StateVariableFilter(FilterType.Band, 7800, q: 1.6);
        var envelope = note.IsRolled
            ? new Envelope(Attack: 0.08, Decay: 0.1, Sustain: 0.8, Release: 0.2)
            : new Envelope(Attack: 0.003, Decay: 0.2);
        float gain = (float)(3.2 * PlayedNote.GetGain(note.Force));
        for (int i = 0; i < sound.Length; i++)
            sound[i] = jingles.Next(shake.Next()) * envelope.Evaluate((double)i / Units.SampleRate, phrase.Length) * gain;

        return sound;
    }
}
