/*
 * Defines the steps that work on samples already in a signal, such as envelopes, filters and
 * reverb. Each entry of the table joins a name and its parameters to a function, which
 * SoundGenerator calls through StepKind.Apply, in the order of the recipe. The functions overwrite
 * the signal in place, so each step hears the result of the one before. Filters and oscillators
 * are created anew in each call, and because they carry state from sample to sample, they rely on
 * Fill and Filter going through the samples in order.
 */
using static Skelmoor.Bake.SoundValueKind;

namespace Skelmoor.Bake;

/// <summary>The steps that change a sound.</summary>
static class SoundModifiers
{
    /// <summary>Samples between updates of a gliding filter; few enough to be inaudible.</summary>
    const int SamplesPerUpdate = 16;

    /// <summary>
    /// The order of the parameters is part of the recipe language, because RecipeReader matches
    /// words without a name by place: "fall 2s 10ms" sets time and then rise. The functions look
    /// values up by the same names, so both must change together.
    /// </summary>
    public static readonly StepKind[] All =
    [
        Modifier("fall", [new("time", Seconds), new("rise", Seconds, "1ms"), new("hold", Seconds, "0s")], ApplyEnvelope),
        Modifier("volume", [new("level", Decibels)], ApplyVolume),
        Modifier("tremble", [new("rate", Hz), new("depth", Decibels, "6dB")], ApplyTremolo),
        Filter("low", FilterType.Low),
        Filter("high", FilterType.High),
        Filter("band", FilterType.Band),
        Filter("notch", FilterType.Notch),
        .. Resonator.Materials.Select(Material),
        Modifier("pipe", [new("pitch", Hz), new("ring", Seconds, "0.2s"), new("dull", Number, "30%")],
            (signal, values) => signal.Filter(new CombFilter(values.GetValue("pitch"), values.GetValue("ring"), values.GetValue("dull")))),
        Modifier("mouth", [Vowel("from"), Vowel("to"), new("by", Seconds, "0.3s"), new("size", Number, "1")], ApplyVowel),
        Modifier("drive", [new("by", Decibels)], (signal, values) => signal.Filter(new Saturation(values.GetValue("by")))),
        Modifier("room", [new("ring", Seconds), new("level", Decibels, "-12dB"), new("dull", Number, "50%")], ApplyReverb),
    ];

    /// <summary>
    /// With IsSource false, RecipeReader refuses the step at the beginning of a layer, but allows
    /// it anywhere in the master layer.
    /// </summary>
    static StepKind Modifier(string name, StepParameter[] parameters, Action<SoundSignal, StepValues> change) =>
        new(name, IsSource: false, parameters, change);

    /// <summary>
    /// The empty default makes RecipeReader report a vowel that is left out, unless the list of
    /// choices contains an empty word.
    /// </summary>
    static StepParameter Vowel(string name) => new(name, Word, "", [.. VowelFilter.Vowels]);

    static StepKind Filter(string name, FilterType type) => Modifier(name,
        [new("pitch", Hz), new("q", Number, "0.7")],
        (signal, values) =>
        {
            var hz = values.GetCurve("pitch");
            var q = values.GetCurve("q");
            var filter = new StateVariableFilter(type, hz(0), q(0));
            // The curves are created once, outside the loop, and only evaluated here. In a loop
            // the time restarts with each period, and so does a glide.
            signal.Fill(i =>
            {
                double time = signal.GetSeconds(i);
                if (i % SamplesPerUpdate == 0)
                    filter.Configure(hz(time), q(time));

                return filter.Next(signal.Samples[i]);
            });
        });

    /// <summary>
    /// Called once for each name in Resonator.Materials, so a material added there becomes a step
    /// without a change here. Pitch and ring are read once and can't glide.
    /// </summary>
    static StepKind Material(string name) => Modifier(name,
        [new("pitch", Hz), new("ring", Seconds, "0.2s")],
        (signal, values) => signal.Filter(new Resonator(name, values.GetValue("pitch"), values.GetValue("ring"))));

    /// <summary>Lets the layer rise, hold and fade, quickly at first and then slowly.</summary>
    static void ApplyEnvelope(SoundSignal signal, StepValues values)
    {
        double rise = values.GetValue("rise");
        double fallStart = rise + values.GetValue("hold");
        double time = values.GetValue("time");
        signal.Fill(i => signal.Samples[i] * (float)GetLevel(signal.GetSeconds(i)));

        double GetLevel(double now)
        {
            // A quarter of a sine wave, which reaches 0.71 halfway through the rise. If rise is 0,
            // this branch is never taken, so there is no division by zero.
            if (now < rise)
                return Math.Sin(now / rise * Math.PI / 2);
            if (now < fallStart)
                return 1;
            // Must come before the formula below: with a time of 0 it returns here, and nothing is
            // divided by zero. Halfway through the fall, the formula gives exp(-2.5) * 0.5, or
            // about 0.04.
            if (now >= fallStart + time)
                return 0;

            // an exponential curve alone would never reach silence
            return Math.Exp(-5 * (now - fallStart) / time) * (1 - (now - fallStart) / time);
        }
    }

    static void ApplyVolume(SoundSignal signal, StepValues values)
    {
        var level = values.GetCurve("level");
        signal.Fill(i =>
        {
            double decibels = level(signal.GetSeconds(i));
            // such as at the end of a glide to silence
            return decibels <= -60 ? 0 : signal.Samples[i] * Units.ToGain(decibels);
        });
    }

    static void ApplyTremolo(SoundSignal signal, StepValues values)
    {
        var wave = new Oscillator(Wave.Sine);
        // Half the depth on each side of the middle, which is then moved down by the same half.
        // For 6 dB the level swings between 0 and -6 dB, so the step never makes a sound louder.
        double depth = values.GetValue("depth") / 2;
        // GetPitches fits whole cycles into a loop, so that the trembling doesn't jump where it
        // restarts. A rate of 3 Hz in a loop of 1.1 s makes 3.3 cycles, which become 3.
        double[] rates = signal.GetPitches(values.GetCurve("rate"));
        signal.Fill(i => signal.Samples[i] * Units.ToGain(depth * wave.Next(rates[i]) - depth));
    }

    static void ApplyVowel(SoundSignal signal, StepValues values)
    {
        var filter = new VowelFilter();
        double glideSeconds = values.GetValue("by");
        double size = values.GetValue("size");
        signal.Fill(i =>
        {
            // The first sample is an update too, so the vowel is set before the filter is first
            // used. With a glide of 0.3 s, the position is 0.5 after 0.15 s and stays at 1 from
            // 0.3 s on.
            if (i % SamplesPerUpdate == 0)
                filter.SetVowel(values.GetWord("from"), values.GetWord("to"), Math.Min(signal.GetSeconds(i) / glideSeconds, 1), size);

            return filter.Next(signal.Samples[i]);
        });
    }

    static void ApplyReverb(SoundSignal signal, StepValues values)
    {
        // The reverb starts out empty. In a loop, the rounds that SoundGenerator discards fill it,
        // so that the echo of the end is heard at the start.
        var reverb = new Reverb(values.GetValue("ring"), values.GetValue("dull"));
        float level = Units.ToGain(values.GetValue("level"));
        // at 0 dB, the echo is as loud as the sound itself
        signal.Fill(i => signal.Samples[i] + reverb.Next(signal.Samples[i]) * level * 2);
    }
}
