namespace Skelmoor.Bake;

/// <summary>
/// A reed organ. Each key sounds two reeds that aren't quite in tune, and a weak one an octave higher. The player treads the bellows, which
/// is heard in all notes.
/// </summary>
/// <param name="attack">seconds until a reed reaches its full loudness</param>
sealed class Harmonium(Timbre timbre, double attack) : IInstrument
{
    /// <summary>Seconds that a note takes to fade after its end.</summary>
    const double Release = 0.16;

    public double LatencySeconds => attack / 2;

    public float[] Play(Phrase phrase)
    {
        // only instruments that can slur get phrases of several notes
        var note = phrase.Notes[0];
        var random = new Random(phrase.Seed);
        float[] sound = new float[Units.ToSamples(phrase.Length + Release)];
        float[][] low = timbre.GetCycles(note.Key);
        float[][] high = timbre.GetCycles(note.Key + 12);

        double firstPhase = random.NextDouble();
        double secondPhase = random.NextDouble();
        double thirdPhase = random.NextDouble();
        double step = note.Hz / Units.SampleRate;
        // the reeds beat about as often at any pitch, as in a real harmonium
        double detune = (1.1 + random.NextDouble() * 0.5) / Units.SampleRate;
        for (int i = 0; i < sound.Length; i++)
        {
            double time = (double)i / Units.SampleRate;
            // all keys share the bellows, so their tread follows the time of the tune
            double tread = 1 + 0.06 * Math.Sin(Math.Tau * 0.55 * (phrase.Start + time));
            double opening = Math.Min(time / attack, 1);
            double closing = Math.Min((sound.Length - i) / (Release * Units.SampleRate), 1);
            double pressure = note.Force * tread * (0.8 + 0.2 * opening);

            firstPhase = AdvancePhase(firstPhase, step);
            secondPhase = AdvancePhase(secondPhase, step + detune);
            thirdPhase = AdvancePhase(thirdPhase, 2 * step - detune);

            float reeds = Timbre.Read(low, firstPhase, pressure)
                + 0.8f * Timbre.Read(low, secondPhase, pressure)
                + 0.28f * Timbre.Read(high, thirdPhase, pressure);
            // the last four factors open and close the reeds smoothly
            sound[i] = (float)(reeds * 0.75 * PlayedNote.GetGain(pressure) * opening * (2 - opening) * closing * closing);
        }

        return sound;
    }

    static double AdvancePhase(double phase, double step)
    {
        phase += step;
        return phase - (int)phase;
    }
}
