/*
 * Builds the table of steps that reshape an existing signal, from envelope and volume to filters,
 * resonators, vowels and echo. Treatment turns a name, parameters and a function into a StepKind;
 * Filter, Material and Vowel spare the table repeated definitions. Each function reads its values
 * first and then replaces the samples in place through Fill or Filter. These go from the first
 * sample to the last, which matters because filters, oscillators and rooms remember what they were
 * given before.
 */
namespace Skelmoor.Bake;

/// <summary>The steps that change a sound.</summary>
static class SoundTreatments
{
    /// <summary>Samples between updates of a gliding filter; few enough to be inaudible.</summary>
    const int Stride = 16;

    /// <summary>
    /// The names in each parameter list are the keys with which the functions below ask for their
    /// values, so a renamed parameter must be renamed in its function too.
    /// </summary>
    public static readonly StepKind[] All =
    [
        Treatment("fall", [new("time", Measure.Seconds), new("rise", Measure.Seconds, "1ms"), new("hold", Measure.Seconds, "0s")], Fall),
        Treatment("volume", [new("level", Measure.Decibels)], Volume),
        Treatment("tremble", [new("rate", Measure.Hz), new("depth", Measure.Decibels, "6dB")], Tremble),
        Filter("low", Pass.Low),
        Filter("high", Pass.High),
        Filter("band", Pass.Band),
        Filter("notch", Pass.Notch),
        .. Resonator.Materials.Select(Material),
        Treatment("pipe", [new("pitch", Measure.Hz), new("ring", Measure.Seconds, "0.2s"), new("dull", Measure.Number, "30%")],
            (signal, values) => signal.Filter(new Comb(values.Of("pitch"), values.Of("ring"), values.Of("dull")))),
        Treatment("mouth", [Vowel("from"), Vowel("to"), new("by", Measure.Seconds, "0.3s"), new("size", Measure.Number, "1")], Say),
        Treatment("drive", [new("by", Measure.Decibels)], (signal, values) => signal.Filter(new Saturation(values.Of("by")))),
        Treatment("room",
            [new("ring", Measure.Seconds), new("level", Measure.Decibels, "-12dB"), new("dull", Measure.Number, "50%")], Echo),
    ];

    /// <summary>
    /// Marks the step as one that makes no sound of its own, whatever its function does.
    /// </summary>
    static StepKind Treatment(string name, StepParameter[] parameters, Action<SoundSignal, StepValues> change) =>
        new(name, IsSource: false, parameters, change);

    /// <summary>
    /// The vowels that Mouth knows are the allowed words, so one added there can be used here at
    /// once.
    /// </summary>
    static StepParameter Vowel(string name) => new(name, Measure.Word, "", [.. Mouth.Vowels]);

    /// <summary>
    /// Makes the four passes from one definition, which differ only in the captured pass. The
    /// filter is created inside the lambda, so that no state is carried over from one use of the
    /// step to the next.
    /// </summary>
    static StepKind Filter(string name, Pass pass) => Treatment(name,
        [new("pitch", Measure.Hz), new("q", Measure.Number, "0.7")],
        (signal, values) =>
        {
            var hz = values.Over("pitch");
            var q = values.Over("q");
            var filter = new StateVariableFilter(pass, hz(0), q(0));
            signal.Fill(i =>
            {
                // Tuning on every 16th sample saves work, and the filter keeps its last tuning in
                // between. The index 0 is included, so a glide is followed from the first sample.
                if (i % Stride == 0)
                    filter.Tune(hz(signal.Time(i)), q(signal.Time(i)));
                return filter.Next(signal.Samples[i]);
            });
        });

    static StepKind Material(string name) => Treatment(name,
        [new("pitch", Measure.Hz), new("ring", Measure.Seconds, "0.2s")],
        (signal, values) => signal.Filter(new Resonator(name, values.Of("pitch"), values.Of("ring"))));

    /// <summary>Lets the layer rise, hold and fade, quickly at first and then slowly.</summary>
    static void Fall(SoundSignal signal, StepValues values)
    {
        double rise = values.Of("rise");
        // The moment at which the hold ends, not its duration: a rise of 0.1 s and a hold of 0.5 s
        // give 0.6.
        double hold = rise + values.Of("hold");
        double time = values.Of("time");
        signal.Fill(i => signal.Samples[i] * (float)LevelAt(signal.Time(i)));

        // Goes through rise, hold and fall in this order, and each test relies on the ones before
        // it having failed. The divisors can't be 0 where they are used: a rise of 0 skips the
        // first branch, and a time of 0 ends in the third.
        double LevelAt(double now)
        {
            if (now < rise)
                return Math.Sin(now / rise * Math.PI / 2);
            if (now < hold)
                return 1;
            if (now >= hold + time)
                return 0;
            // The exponential part alone would still be at 0.007 after the whole time. The linear
            // factor takes it down to 0, so the sound ends without a step.
            return Math.Exp(-5 * (now - hold) / time) * (1 - (now - hold) / time);
        }
    }

    static void Volume(SoundSignal signal, StepValues values)
    {
        var level = values.Over("level");
        signal.Fill(i =>
        {
            double decibels = level(signal.Time(i));
            // From -60 dB down the sample becomes exactly 0, so that a level can mean real
            // silence.
            return decibels <= -60 ? 0 : signal.Samples[i] * Units.Gain(decibels);
        });
    }

    static void Tremble(SoundSignal signal, StepValues values)
    {
        var wave = new Oscillator(Wave.Sine);
        double depth = values.Of("depth") / 2;
        double[] rates = signal.Pitches(values.Over("rate"));
        // With a depth of 6 dB, the variable is 3 and the sine moves the level between 3 - 3 = 0
        // and -3 - 3 = -6 dB. The original level is therefore the loudest.
        signal.Fill(i => signal.Samples[i] * Units.Gain(depth * wave.Next(rates[i]) - depth));
    }

    static void Say(SoundSignal signal, StepValues values)
    {
        var mouth = new Mouth();
        double by = values.Of("by");
        double size = values.Of("size");
        signal.Fill(i =>
        {
            // The position between the vowels is capped at 1, so the second vowel is held once the
            // glide is over. This has to come before Next, so that the mouth has a vowel from the
            // first sample on.
            if (i % Stride == 0)
                mouth.Say(values.Word("from"), values.Word("to"), Math.Min(signal.Time(i) / by, 1), size);
            return mouth.Next(signal.Samples[i]);
        });
    }

    /// <summary>
    /// Keeps the dry sound at full level and adds the echo to it, so the level changes the echo
    /// alone. The room must get each sample exactly once and in order, because its echo is made
    /// from the earlier ones.
    /// </summary>
    static void Echo(SoundSignal signal, StepValues values)
    {
        var room = new Room(values.Of("ring"), values.Of("dull"));
        float level = Units.Gain(values.Of("level"));
        // at 0 dB, the echo is as loud as the sound itself
        signal.Fill(i => signal.Samples[i] + room.Next(signal.Samples[i]) * level * 2);
    }
}
