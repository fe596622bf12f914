namespace Skelmoor.Bake;

/// <summary>A small drum under brushes. A roll is many weak strokes.</summary>
sealed class Snare : IInstrument
{
    public float[] Play(Phrase phrase)
    {
        var note = phrase.Notes[0];
        double lasts = note.Rolled ? phrase.Length + 0.15 : 0.32;
        float[] sound = new float[Units.Samples(lasts)];
        var noise = new Noise(Colour.Pink, phrase.Seed);
        var wires = new StateVariableFilter(Pass.Band, 4800 + 2000 * note.Force, 0.6);
        var skin = new Resonator("drum", 185, 0.16);
        var random = new Random(phrase.Seed);
        float fall = Units.Decay(note.Rolled ? 0.11 : 0.2);
        float strength = 0;
        int nextStroke = 0;
        float gain = (float)(2.6 * Brass.Loudness(note.Force));
        for (int i = 0; i < sound.Length; i++)
        {
            float hit = 0;
            if (i == nextStroke)
            {
                strength += note.Rolled ? 0.5f : 1;
                hit = note.Rolled ? 0.08f : 0.35f;
                bool goesOn = note.Rolled && i < Units.Samples(phrase.Length);
                nextStroke = goesOn ? i + Units.Samples(0.052 + 0.012 * random.NextDouble()) : -1;
            }
            strength *= fall;
            // bristles arrive one after the other
            float arrival = Math.Min(i / (0.004f * Units.Rate), 1);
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
        float[] sound = new float[Units.Samples(0.55)];
        double force = phrase.Notes[0].Force;
        var felt = new StateVariableFilter(Pass.Low, 240 + 300 * force);
        var noise = new Noise(Colour.White, phrase.Seed);
        var envelope = new Envelope(0.004, 0.42);
        double phase = 0;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Units.Rate;
            // the blow stretches the skin, so the pitch falls
            phase += (52 + 46 * Math.Exp(-time / 0.035)) / Units.Rate;
            float thump = felt.Next(noise.Next()) * (float)Math.Exp(-time / 0.012) * 0.8f;
            sound[i] = (float)((Math.Sin(Math.Tau * phase) * envelope.At(time) + thump) * 2.4 * Brass.Loudness(force));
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
        double lasts = note.Rolled ? phrase.Length + 0.2 : 0.28;
        float[] sound = new float[Units.Samples(lasts)];
        var shake = new Grains(note.Rolled ? 90 : 160, 0.012, phrase.Seed);
        var jingles = new StateVariableFilter(Pass.Band, 7800, 1.6);
        var envelope = note.Rolled ? new Envelope(0.08, 0.1, 0.8, 0.2) : new Envelope(0.003, 0.2);
        float gain = (float)(3.2 * Brass.Loudness(note.Force));
        for (int i = 0; i < sound.Length; i++)
            sound[i] = jingles.Next(shake.Next()) * envelope.At((double)i / Units.Rate, phrase.Length) * gain;
        return sound;
    }
}
