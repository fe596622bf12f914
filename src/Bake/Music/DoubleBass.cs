namespace Skelmoor.Bake;

/// <summary>A double bass, plucked with the soft side of a finger.</summary>
sealed class DoubleBass : IInstrument
{
    const double Damper = 0.15;

    public float[] Play(Phrase phrase)
    {
        var note = phrase.Notes[0];
        float[] sound = new float[Units.Samples(phrase.Length + Damper)];
        var wire = new PluckedString(note.Hz, ring: 2.6, bright: 0.08 + 0.2 * note.Force, phrase.Luck);
        var body = new StateVariableFilter(Pass.Band, 105, 1.1);
        var belly = new StateVariableFilter(Pass.Low, 600);
        // a pluck leaves the string off its middle, which can't be heard but moves every loudspeaker
        var middle = new StateVariableFilter(Pass.High, 34);
        float gain = (float)(12 * Brass.Loudness(note.Force));
        int held = Units.Samples(phrase.Length);
        int rise = Units.Samples(0.006);
        for (int i = 0; i < sound.Length; i++)
        {
            float tone = middle.Next(belly.Next(wire.Next()));
            float shape = Math.Min((float)i / rise, 1) * (i < held ? 1 : 1 - (float)(i - held) / (sound.Length - held));
            sound[i] = (tone + 0.9f * body.Next(tone)) * gain * shape;
        }
        return sound;
    }
}
