/*
 * Encodes generated samples with Qoa, decodes them and compares the result with the input. The
 * format is lossy, so the shape must match exactly but the samples just closely.
 */
namespace Skelmoor.Tests;

public class QoaTests
{
    const int Rate = 44100;

    /// <summary>Lengths end inside a slice, at the end of a block, and just after it.</summary>
    [Theory]
    [InlineData(1, 7, "tone")]
    [InlineData(1, 5120, "tone")]
    [InlineData(2, 5121, "tone")]
    [InlineData(2, 30_011, "noise")]
    [InlineData(1, 30_011, "square")]
    public void A_decoded_sound_is_close_to_the_original(int channels, int frames, string kind)
    {
        var sound = new SoundClip(Samples(kind, frames * channels), channels, Rate);
        var decoded = Qoa.Decode(Qoa.Encode(sound));
        Assert.Equal((channels, Rate, frames), (decoded.Channels, decoded.SampleRate, decoded.Frames));

        double loudness = Loudness(sound.Samples);
        // Subtracting two shorts gives an int, so large differences don't wrap around. The root
        // mean square of the error must stay below a fifth of the sound's own.
        double difference = Loudness([.. sound.Samples.Zip(decoded.Samples, (a, b) => a - b)]);
        Assert.True(difference < loudness * 0.2, $"{kind}: {difference:0} beside {loudness:0}");
    }

    static short[] Samples(string kind, int count)
    {
        // The fixed seed gives the same noise in each run, so a result can be repeated.
        var random = new Random(1);
        return [.. Enumerable.Range(0, count).Select(i => (short)(kind switch
        {
            "tone" => 20_000 * Math.Sin(i * 0.05),
            "noise" => random.Next(-6000, 6000),
            _ => i / 50 % 2 == 0 ? 9000 : -9000,
        }))];
    }

    static double Loudness(IEnumerable<short> samples) => Loudness([.. samples.Select(sample => (int)sample)]);

    static double Loudness(int[] samples) => Math.Sqrt(samples.Average(sample => (double)sample * sample));
}
