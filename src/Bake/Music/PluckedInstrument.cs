namespace Skelmoor.Bake;

/// <summary>A plucked string instrument, such as a double bass or a banjo.</summary>
/// <param name="ringSeconds">seconds that a string rings</param>
/// <param name="brightness">0 to 1, from thumb to nail; force adds to it</param>
/// <param name="bodyHz">Hz that the body makes louder</param>
/// <param name="topHz">Hz above which the body makes the string quieter</param>
sealed class PluckedInstrument(double ringSeconds, double brightness, double bodyHz, double topHz) : IInstrument
{
    /// <summary>Seconds that a note takes to fade after its end.</summary>
    const double Release = 0.15;

    public float[] Play(Phrase phrase)
    {
        // only instruments that can slur get phrases of several notes
        var note = phrase.Notes[0];
        float[] sound = new float[Units.ToSamples(phrase.Length + Release)];

        var wire = new PluckedString(note.Hz, ringSeconds, brightness + 0.2 * note.Force, phrase.Seed);
        var bodyFilter = new StateVariableFilter(FilterType.Band, bodyHz, q: 1.1);
        var topFilter = new StateVariableFilter(FilterType.Low, topHz);
        // removes the string's DC offset, which is inaudible but displaces loudspeakers
        var offsetFilter = new StateVariableFilter(FilterType.High, 34);

        float gain = (float)(12 * PlayedNote.GetGain(note.Force));
        int heldSamples = Units.ToSamples(phrase.Length);
        int rise = Units.ToSamples(0.006);
        for (int i = 0; i < sound.Length; i++)
        {
            float tone = offsetFilter.Next(topFilter.Next(wire.Next()));
            float shape = Math.Min((float)i / rise, 1);
            if (i >= heldSamples)
                shape *= 1 - (float)(i - heldSamples) / (sound.Length - heldSamples);

            sound[i] = (tone + 0.9f * bodyFilter.Next(tone)) * gain * shape;
        }

        return sound;
    }
}
