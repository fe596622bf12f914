namespace Skelmoor.Bake;

/// <summary>The steps that make a sound. Every layer begins with one of them.</summary>
static class SoundSources
{
    static readonly StepParameter pitch = new("pitch", Measure.Hz);

    public static readonly StepKind[] All =
    [
        Tone("sine", Wave.Sine),
        Tone("triangle", Wave.Triangle),
        Tone("saw", Wave.Saw),
        Tone("square", Wave.Square),
        Source("fm", [pitch, new("ratio", Measure.Number, "1"), new("depth", Measure.Number, "1")], MakeFm),
        Source("noise", [new("colour", Measure.Word, "pink", ["white", "pink", "brown"])], MakeNoise),
        Source("grains", [new("rate", Measure.Hz), new("burst", Measure.Seconds, "8ms")], MakeGrains),
        Source("hit", [new("softness", Measure.Seconds, "0.1ms")], MakeHit),
        Source("engine", [pitch, new("uneven", Measure.Number, "30%"), new("burst", Measure.Seconds, "12ms")], MakeEngine),
        Source("string", [pitch, new("ring", Measure.Seconds, "1s"), new("bright", Measure.Number, "50%")], MakeString),
        Source("voice", [pitch, new("rough", Measure.Number, "20%"), new("breath", Measure.Number, "10%")], MakeVoice),
    ];

    static StepKind Source(string name, StepParameter[] parameters, Action<SoundSignal, StepValues> make) =>
        new(name, IsSource: true, parameters, make);

    static StepKind Tone(string name, Wave wave) => Source(name,
        [pitch, new("players", Measure.Number, "1"), new("apart", Measure.Number, "0.4%"), new("vibrato", Measure.Number, "0")],
        (signal, values) => MakeTone(signal, values, wave));

    /// <summary>Makes a wave, or mixes several copies of it that are slightly out of tune with each other.</summary>
    static void MakeTone(SoundSignal signal, StepValues values, Wave wave)
    {
        int players = (int)values.Of("players");
        double apart = values.Of("apart");
        var vibrato = values.Over("vibrato");
        var hz = values.Over("pitch");
        var dice = new Random(signal.Seed());
        for (int player = 0; player < players; player++)
        {
            double detune = players == 1 ? 1 : 1 + apart * (2.0 * player / (players - 1) - 1);
            double vibratoHz = 5 + dice.NextDouble();
            var oscillator = new Oscillator(wave, phase: player == 0 ? 0 : dice.NextDouble());
            double[] pitches = signal.Pitches(time => hz(time) * detune * (1 + vibrato(time) * Math.Sin(time * vibratoHz * Math.Tau)));
            for (int i = 0; i < pitches.Length; i++)
                signal.Samples[i] += oscillator.Next(pitches[i]) / MathF.Sqrt(players);
        }
    }

    static void MakeFm(SoundSignal signal, StepValues values)
    {
        var carrier = new Oscillator(Wave.Sine);
        var modulator = new Oscillator(Wave.Sine);
        var depth = values.Over("depth");
        double ratio = values.Of("ratio");
        var hz = values.Over("pitch");
        double[] pitches = signal.Pitches(hz);
        double[] modulatorPitches = signal.Pitches(time => hz(time) * ratio);
        signal.Fill(i =>
        {
            double bend = modulator.Next(modulatorPitches[i]) * depth(signal.Time(i)) / Math.Tau;
            return carrier.Next(pitches[i], bend);
        });
    }

    static void MakeNoise(SoundSignal signal, StepValues values)
    {
        var noise = new Noise(Enum.Parse<Colour>(values.Word("colour"), ignoreCase: true), signal.Seed(), signal.Period);
        signal.Fill(_ => noise.Next());
    }

    static void MakeGrains(SoundSignal signal, StepValues values)
    {
        var grains = new Grains(values.Of("rate"), values.Of("burst"), signal.Seed(), signal.Period);
        signal.Fill(_ => grains.Next());
    }

    /// <summary>Makes a hammer blow. A softer hammer stays in contact longer, which sounds duller.</summary>
    static void MakeHit(SoundSignal signal, StepValues values)
    {
        int contact = Math.Max(Units.Samples(values.Of("softness")), 1);
        double strength = Math.PI / 2 / contact;
        signal.Fill(i =>
        {
            int since = signal.Period > 0 ? i % signal.Period : i;
            return since < contact ? (float)(strength * Math.Sin(Math.PI * (since + 0.5) / contact)) : 0;
        });
    }

    /// <summary>Makes the bursts of four cylinders, each with its own strength. The pitch counts the bursts of all four.</summary>
    static void MakeEngine(SoundSignal signal, StepValues values)
    {
        double uneven = values.Of("uneven");
        float fall = Units.Decay(values.Of("burst"));
        var dice = new Random(signal.Seed());
        float[] strengths = [1, (float)(1 - uneven * dice.NextDouble()), (float)(1 - uneven), (float)(1 - uneven * dice.NextDouble())];
        var noise = new Noise(Colour.Pink, signal.Seed(), signal.Period);
        // a loop ends when all four have fired
        var hz = values.Over("pitch");
        double[] roundsPerSecond = signal.Pitches(time => hz(time) / 4);
        double round = 0;
        float burst = 0;
        signal.Fill(i =>
        {
            int before = (int)(round * 4);
            round += roundsPerSecond[i] / Units.Rate;
            round -= Math.Floor(round);
            int cylinder = (int)(round * 4);
            burst = cylinder == before ? burst * fall : strengths[cylinder];
            return burst * (0.6f + 0.4f * noise.Next());
        });
    }

    static void MakeString(SoundSignal signal, StepValues values)
    {
        var plucked = new PluckedString(values.Of("pitch"), values.Of("ring"), values.Of("bright"), signal.Seed());
        signal.Fill(_ => plucked.Next());
    }

    static void MakeVoice(SoundSignal signal, StepValues values)
    {
        var throat = new Throat(signal.Seed(), signal.Period);
        var rough = values.Over("rough");
        var breath = values.Over("breath");
        double[] pitches = signal.Pitches(values.Over("pitch"));
        signal.Fill(i => throat.Next(pitches[i], rough(signal.Time(i)), breath(signal.Time(i))));
    }
}
