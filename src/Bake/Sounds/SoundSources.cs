/*
 * Defines the steps that fill an empty signal with sound: tones, noise, grains, hits, engines,
 * strings and voices. RecipeReader allows them only as the first step of a layer, and
 * SoundGenerator runs them once for each start of that layer. Randomness comes from seeds drawn
 * from the signal, so the same recipe gives the same sound as long as the order of the draws stays
 * the same. For loops, pitches are fitted to whole cycles by GetPitches, or the period is passed
 * on to the generator.
 */
using static Skelmoor.Bake.SoundValueKind;

namespace Skelmoor.Bake;

/// <summary>The steps that make a sound. Every layer begins with one of them.</summary>
static class SoundSources
{
    /// <summary>
    /// Must stay above All: static fields are initialized in the order of the text, so All would
    /// otherwise pick up null. It gives no default of its own.
    /// </summary>
    static readonly StepParameter pitch = new("pitch", Hz);

    /// <summary>
    /// RecipeReader matches words without a name to parameters by place, so a new parameter belongs
    /// at the end, where it doesn't change the meaning of existing recipes.
    /// </summary>
    public static readonly StepKind[] All =
    [
        Tone("sine", Wave.Sine),
        Tone("triangle", Wave.Triangle),
        Tone("saw", Wave.Saw),
        Tone("square", Wave.Square),
        Source("fm", [pitch, new("ratio", Number, "1"), new("depth", Number, "1")], GenerateFm),
        Source("noise", [new("colour", Word, "pink", ["white", "pink", "brown"])], GenerateNoise),
        Source("grains", [new("rate", Hz), new("burst", Seconds, "8ms")], GenerateGrains),
        Source("hit", [new("softness", Seconds, "0.1ms")], GenerateHit),
        Source("engine", [pitch, new("uneven", Number, "30%"), new("burst", Seconds, "12ms")], GenerateEngine),
        Source("string", [pitch, new("ring", Seconds, "1s"), new("bright", Number, "50%")], GenerateString),
        Source("voice", [pitch, new("rough", Number, "20%"), new("breath", Number, "10%")], GenerateVoice),
    ];

    static StepKind Source(string name, StepParameter[] parameters, Action<SoundSignal, StepValues> make) =>
        new(name, IsSource: true, parameters, make);

    /// <summary>
    /// The waves share their parameters and differ only in the wave that the lambda captures.
    /// </summary>
    static StepKind Tone(string name, Wave wave) => Source(name,
        [pitch, new("players", Number, "1"), new("apart", Number, "0.4%"), new("vibrato", Number, "0")],
        (signal, values) => GenerateTone(signal, values, wave));

    /// <summary>Makes a wave, or mixes several copies of it that are slightly out of tune with each other.</summary>
    static void GenerateTone(SoundSignal signal, StepValues values, Wave wave)
    {
        // The cast drops a fraction. With 0 players the loop below doesn't run and the signal
        // stays silent.
        int players = (int)values.GetValue("players");
        double maxDetune = values.GetValue("apart");
        var vibrato = values.GetCurve("vibrato");
        var hz = values.GetCurve("pitch");
        var random = new Random(signal.NextSeed());
        for (int player = 0; player < players; player++)
        {
            // the players are spread evenly around the pitch
            double detune = players == 1 ? 1 : 1 + maxDetune * (2.0 * player / (players - 1) - 1);
            // Each player sways at its own speed between 5 and 6 Hz, so that the copies don't move
            // together. This draw comes before the one for the phase; swapping them would change
            // existing sounds.
            double vibratoHz = 5 + random.NextDouble();
            var oscillator = new Oscillator(wave, phase: player == 0 ? 0 : random.NextDouble());
            // Fitted for each player separately, because each has its own detuning and must
            // complete whole cycles in a loop.
            double[] pitches = signal.GetPitches(time =>
            {
                double bend = 1 + vibrato(time) * Math.Sin(time * vibratoHz * Math.Tau);
                return hz(time) * detune * bend;
            });
            // Adds to the signal, which therefore has to be empty at first. Waves out of step add
            // up in power and not in amplitude, hence the square root: each of 4 players gets half
            // the amplitude.
            for (int i = 0; i < pitches.Length; i++)
                signal.Samples[i] += oscillator.Next(pitches[i]) / MathF.Sqrt(players);
        }
    }

    static void GenerateFm(SoundSignal signal, StepValues values)
    {
        var carrier = new Oscillator(Wave.Sine);
        var modulator = new Oscillator(Wave.Sine);
        var depth = values.GetCurve("depth");
        double ratio = values.GetValue("ratio");
        var hz = values.GetCurve("pitch");
        double[] pitches = signal.GetPitches(hz);
        // Fitted to the loop apart from the carrier, so the ratio can shift slightly. With 101 Hz,
        // a ratio of 1.4 and a loop of 1 s, the modulator makes 141 cycles instead of 141.4.
        double[] modulatorPitches = signal.GetPitches(time => hz(time) * ratio);
        signal.Fill(i =>
        {
            // The depth is in radians, and dividing by Tau turns it into cycles: a depth of 1
            // moves the phase by up to 0.16 of a cycle.
            double phaseOffset = modulator.Next(modulatorPitches[i]) * depth(signal.GetSeconds(i)) / Math.Tau;
            return carrier.Next(pitches[i], phaseOffset);
        });
    }

    static void GenerateNoise(SoundSignal signal, StepValues values)
    {
        // The choices of the parameter must match the names in NoiseColor except for case, because
        // Enum.Parse throws on an unknown name.
        var color = Enum.Parse<NoiseColor>(values.GetWord("colour"), ignoreCase: true);
        var noise = new Noise(color, signal.NextSeed(), signal.Period);
        signal.Fill(_ => noise.Next());
    }

    static void GenerateGrains(SoundSignal signal, StepValues values)
    {
        var grains = new Grains(values.GetValue("rate"), values.GetValue("burst"), signal.NextSeed(), signal.Period);
        signal.Fill(_ => grains.Next());
    }

    /// <summary>Makes a hammer blow. A softer hammer stays in contact longer, which sounds duller.</summary>
    static void GenerateHit(SoundSignal signal, StepValues values)
    {
        // At least one sample, because the count is a divisor below.
        int contactSamples = Math.Max(Units.ToSamples(values.GetValue("softness")), 1);
        // Scales the blow so that its samples add up to about 1 however long the contact is: a
        // softer hammer gives a longer but lower bump. For 4 samples the sum is 1.03; a single
        // sample gets 1.57.
        double strength = Math.PI / 2 / contactSamples;
        signal.Fill(i =>
        {
            int samplesSinceHit = signal.Period > 0 ? i % signal.Period : i;
            // Half a sine wave, taken at the middle of each sample. Without the 0.5, a contact of
            // one sample would be sin(0), which is silence.
            return samplesSinceHit < contactSamples ? (float)(strength * Math.Sin(Math.PI * (samplesSinceHit + 0.5) / contactSamples)) : 0;
        });
    }

    /// <summary>Makes the bursts of four cylinders, each with its own strength. The pitch counts the bursts of all four.</summary>
    static void GenerateEngine(SoundSignal signal, StepValues values)
    {
        double unevenness = values.GetValue("uneven");
        float decay = Units.GetDecay(values.GetValue("burst"));
        var random = new Random(signal.NextSeed());
        // The first cylinder has full strength and the third is the weakest. The other two are
        // drawn between these limits; with an unevenness of 0.3 they lie from 0.7 to 1.
        float[] strengths =
            [1, (float)(1 - unevenness * random.NextDouble()), (float)(1 - unevenness), (float)(1 - unevenness * random.NextDouble())];
        var noise = new Noise(NoiseColor.Pink, signal.NextSeed(), signal.Period);

        // a loop ends when all four have fired
        var hz = values.GetCurve("pitch");
        // One round has four bursts, so a pitch of 40 Hz gives 10 rounds per second. Fitting the
        // rounds and not the bursts keeps the pattern of strengths intact when a loop restarts.
        double[] roundsPerSecond = signal.GetPitches(time => hz(time) / 4);

        // the position in a round, in which each cylinder fires once: from 0 to 1
        double round = 0;
        float burst = 0;
        signal.Fill(i =>
        {
            int before = (int)(round * 4);
            round += roundsPerSecond[i] / Units.SampleRate;
            round -= Math.Floor(round);
            int cylinder = (int)(round * 4);
            // A burst starts at the sample where the position enters the next quarter of the
            // round, and fades by a constant factor until the next one.
            burst = cylinder == before ? burst * decay : strengths[cylinder];
            return burst * (0.6f + 0.4f * noise.Next());
        });
    }

    static void GenerateString(SoundSignal signal, StepValues values)
    {
        // Pitch, ring and brightness are read once when the string is plucked, so they can't
        // glide.
        var wire = new PluckedString(values.GetValue("pitch"), values.GetValue("ring"), values.GetValue("bright"), signal.NextSeed());
        signal.Fill(_ => wire.Next());
    }

    static void GenerateVoice(SoundSignal signal, StepValues values)
    {
        var voice = new VoiceOscillator(signal.NextSeed(), signal.Period);
        var roughness = values.GetCurve("rough");
        var breathiness = values.GetCurve("breath");
        // Only the pitch is fitted to the loop. Roughness and breath are read from their curves at
        // each sample, so they can glide.
        double[] pitches = signal.GetPitches(values.GetCurve("pitch"));
        signal.Fill(i =>
        {
            double time = signal.GetSeconds(i);
            return voice.Next(pitches[i], roughness(time), breathiness(time));
        });
    }
}
