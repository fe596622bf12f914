using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Skelmoor.Engine;

/// <summary>
/// Predicts a channel's next sample from a weighted sum of the last four, and adjusts the weights by its error. The encoder and decoder of
/// a sound each have one, in the same state.
/// </summary>
struct QoaPredictor
{
    /// <summary>Size of a predictor in a file, in bytes.</summary>
    public const int Size = 16;

    int sample0, sample1, sample2, sample3;
    int weight0, weight1, weight2, weight3;

    /// <summary>The predictor at the start of a sound. Its weights, like the other numbers here, are defined by the format.</summary>
    public static QoaPredictor Start => new() { weight2 = -(1 << 13), weight3 = 1 << 14 };

    /// <summary>The predicted sample.</summary>
    public readonly int Next =>
        (weight0 * sample0 + weight1 * sample1 + weight2 * sample2 + weight3 * sample3) >> 13;

    /// <summary>Increases when the weights diverge, so that the encoder chooses another slice in time.</summary>
    public readonly long Penalty
    {
        get
        {
            long squares = (long)weight0 * weight0 + (long)weight1 * weight1 + (long)weight2 * weight2 + (long)weight3 * weight3;
            long excess = Math.Max(0, (squares >> 18) - 0x8FF);
            return excess * excess;
        }
    }

    /// <summary>Returns the predicted sample plus this difference, and adjusts the weights.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Update(int step)
    {
        int sample = Math.Clamp(Next + step, short.MinValue, short.MaxValue);
        int adjustment = step >> 4;
        weight0 += sample0 < 0 ? -adjustment : adjustment;
        weight1 += sample1 < 0 ? -adjustment : adjustment;
        weight2 += sample2 < 0 ? -adjustment : adjustment;
        weight3 += sample3 < 0 ? -adjustment : adjustment;
        sample0 = sample1;
        sample1 = sample2;
        sample2 = sample3;
        sample3 = sample;

        return sample;
    }

    /// <summary>
    /// Writes the predictor to a file. Weights that don't fit are also clamped here, so that encoder and decoder stay in sync.
    /// </summary>
    public void Write(Span<byte> file)
    {
        weight0 = Clamp(weight0);
        weight1 = Clamp(weight1);
        weight2 = Clamp(weight2);
        weight3 = Clamp(weight3);
        ReadOnlySpan<int> numbers = [sample0, sample1, sample2, sample3, weight0, weight1, weight2, weight3];
        for (int i = 0; i < numbers.Length; i++)
            BinaryPrimitives.WriteInt16BigEndian(file[(i * 2)..], (short)numbers[i]);
    }

    public static QoaPredictor Read(ReadOnlySpan<byte> file) => new()
    {
        sample0 = Number(file, 0),
        sample1 = Number(file, 1),
        sample2 = Number(file, 2),
        sample3 = Number(file, 3),
        weight0 = Number(file, 4),
        weight1 = Number(file, 5),
        weight2 = Number(file, 6),
        weight3 = Number(file, 7),
    };

    static int Number(ReadOnlySpan<byte> file, int index) => BinaryPrimitives.ReadInt16BigEndian(file[(index * 2)..]);

    static int Clamp(int weight) => Math.Clamp(weight, short.MinValue, short.MaxValue);
}
