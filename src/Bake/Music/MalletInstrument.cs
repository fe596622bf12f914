namespace Skelmoor.Bake;

/// <summary>Bars struck with a mallet: a glockenspiel, the bell that stops a bus, slates, glasses.</summary>
/// <param name="ringSeconds">seconds that a bar of 1000 Hz rings</param>
/// <param name="hardness">hardness of the mallet, from 0 (felt) to 1 (brass)</param>
/// <param name="material">one of <see cref="Resonator.Materials"/></param>
sealed class MalletInstrument(double ringSeconds, double hardness, string material = "bar") : IInstrument
{
    public float[] Play(Phrase phrase)
    {
        // only instruments that can slur get phrases of several notes
        var note = phrase.Notes[0];
        double seconds = ringSeconds * Math.Sqrt(1000 / note.Hz);
        float[] sound = new float[Units.ToSamples(seconds)];

        var bar = new Resonator(material, note.Hz, seconds);
        // a second bar, slightly out of tune, makes the tone livelier
        var twin = new Resonator(material, note.Hz * 1.0012, seconds);
        var mallet = new StateVariableFilter(FilterType.Low, 1500 + 9000 * hardness * note.Force);
        float gain = (float)(4 * PlayedNote.GetGain(note.Force));
        for (int i = 0; i < sound.Length; i++)
        {
            float hit = mallet.Next(i == 0 ? 1 : 0);
            sound[i] = (bar.Next(hit) + 0.5f * twin.Next(hit)) * gain;
        }

        return sound;
    }
}
