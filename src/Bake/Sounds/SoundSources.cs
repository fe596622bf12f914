namespace Skelmoor.Bake;

/// <summary>What a layer can begin with.</summary>
static class SoundSources
{
    static readonly StepParameter pitch = new("pitch", Measure.Hz);

    public static readonly StepKind[] All =
    [
        Tone("sine", Wave.Sine),
        Tone("triangle", Wave.Triangle),
        Tone("saw", Wave.Saw),
        Tone("square", Wave.Square),
        new("fm", true, [pitch, new("ratio", Measure.Number, "1"), new("depth", Measure.Number, "1")], Bent),
        new("noise", true, [new("colour", Measure.Word, "pink", ["white", "pink", "brown"])], Noisy),
        new("grains", true, [new("rate", Measure.Hz), new("burst", Measure.Seconds, "8ms")], Grainy),
        new("hit", true, [new("softness", Measure.Seconds, "0.1ms")], Hit),
        new("engine", true, [pitch, new("uneven", Measure.Number, "30%"), new("burst", Measure.Seconds, "12ms")], Engine),
        new("string", true, [pitch, new("ring", Measure.Seconds, "1s"), new("bright", Measure.Number, "50%")], Plucked),
        new("voice", true, [pitch, new("rough", Measure.Number, "20%"), new("breath", Measure.Number, "10%")], Voice),
    ];

    static StepKind Tone(string name, Wave wave) => new(name, true,
        [pitch, new("players", Measure.Number, "1"), new("apart", Measure.Number, "0.4%"), new("vibrato", Measure.Number, "0")],
        (signal, values) => Play(signal, values, wave));

    /// <summary>Lets one or more players sound a wave. They never agree on a pitch, which makes them sound like several.</summary>
    static void Play(SoundSignal signal, StepValues values, Wave wave)
    {
        int players = (int)values.Of("players");
        double apart = values.Of("apart");
        var vibrato = values.Over("vibrato");
        var hz = values.Over("pitch");
        var dice = new Random(signal.Seed());
        for (int player = 0; player < players; player++)
        {
            double off = players == 1 ? 1 : 1 + apart * (2.0 * player / (players - 1) - 1);
            double shake = 5 + dice.NextDouble();
            var oscillator = new Oscillator(wave, player == 0 ? 0 : dice.NextDouble());
            double[] pitches = signal.Pitches(time => hz(time) * off * (1 + vibrato(time) * Math.Sin(time * shake * Math.Tau)));
            for (int i = 0; i < pitches.Length; i++)
                signal.Samples[i] += oscillator.Next(pitches[i]) / MathF.Sqrt(players);
        }
    }

    static void Bent(SoundSignal signal, StepValues values)
    {
        var carrier = new Oscillator(Wave.Sine);
        var bender = new Oscillator(Wave.Sine);
        var depth = values.Over("depth");
        double ratio = values.Of("ratio");
        var hz = values.Over("pitch");
        double[] pitches = signal.Pitches(hz);
        double[] bends = signal.Pitches(time => hz(time) * ratio);
        signal.Make(i => carrier.Next(pitches[i], bender.Next(bends[i]) * depth(signal.Time(i)) / Math.Tau));
    }

    static void Noisy(SoundSignal signal, StepValues values)
    {
        var noise = new Noise(Enum.Parse<Colour>(values.Word("colour"), ignoreCase: true), signal.Seed(), signal.Period);
        signal.Make(_ => noise.Next());
    }

    static void Grainy(SoundSignal signal, StepValues values)
    {
        var grains = new Grains(values.Of("rate"), values.Of("burst"), signal.Seed(), signal.Period);
        signal.Make(_ => grains.Next());
    }

    /// <summary>Makes the hit of a hammer: the softer it is, the longer it stays, and the duller is what it hits.</summary>
    static void Hit(SoundSignal signal, StepValues values)
    {
        int contact = Math.Max(Units.Samples(values.Of("softness")), 1);
        double strength = Math.PI / 2 / contact;
        signal.Make(i =>
        {
            int since = signal.Period > 0 ? i % signal.Period : i;
            return since < contact ? (float)(strength * Math.Sin(Math.PI * (since + 0.5) / contact)) : 0;
        });
    }

    /// <summary>Makes the bursts of four cylinders of which no two fire alike; the pitch counts them all.</summary>
    static void Engine(SoundSignal signal, StepValues values)
    {
        double uneven = values.Of("uneven");
        float fall = Units.Decay(values.Of("burst"));
        var dice = new Random(signal.Seed());
        float[] strengths = [1, (float)(1 - uneven * dice.NextDouble()), (float)(1 - uneven), (float)(1 - uneven * dice.NextDouble())];
        var noise = new Noise(Colour.Pink, signal.Seed(), signal.Period);
        // all four have fired when the loop comes round
        var hz = values.Over("pitch");
        double[] rounds = signal.Pitches(time => hz(time) / 4);
        double turn = 0;
        float burst = 0;
        signal.Make(i =>
        {
            int before = (int)(turn * 4);
            turn += rounds[i] / Units.Rate;
            turn -= Math.Floor(turn);
            int cylinder = (int)(turn * 4);
            burst = cylinder == before ? burst * fall : strengths[cylinder];
            return burst * (0.6f + 0.4f * noise.Next());
        });
    }

    static void Plucked(SoundSignal signal, StepValues values)
    {
        var plucked = new PluckedString(values.Of("pitch"), values.Of("ring"), values.Of("bright"), signal.Seed());
        signal.Make(_ => plucked.Next());
    }

    static void Voice(SoundSignal signal, StepValues values)
    {
        var throat = new Throat(signal.Seed(), signal.Period);
        var rough = values.Over("rough");
        var breath = values.Over("breath");
        double[] pitches = signal.Pitches(values.Over("pitch"));
        signal.Make(i => throat.Next(pitches[i], rough(signal.Time(i)), breath(signal.Time(i))));
    }
}
