using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Skelmoor.Engine;

/// <summary>
/// Expects the next sample of a channel from its last four, each with a weight, and learns from how wrong it was. Writer and reader
/// of a sound keep one each in step.
/// </summary>
struct QoaPredictor
{
    /// <summary>Bytes that a predictor takes in a file.</summary>
    public const int Size = 16;

    int sample0, sample1, sample2, sample3;
    int weight0, weight1, weight2, weight3;

    public static QoaPredictor Start => new() { weight2 = -(1 << 13), weight3 = 1 << 14 };

    /// <summary>The expected sample.</summary>
    public readonly int Next =>
        weight0 * sample0 + weight1 * sample1 + weight2 * sample2 + weight3 * sample3 >> 13;

    /// <summary>Grows with weights that run away, so that the writer turns to another slice in time.</summary>
    public readonly long Penalty
    {
        get
        {
            long squares = (long)weight0 * weight0 + (long)weight1 * weight1 + (long)weight2 * weight2 + (long)weight3 * weight3;
            long excess = Math.Max(0, (squares >> 18) - 0x8FF);
            return excess * excess;
        }
    }

    /// <summary>Returns the sample that lies that far from the expected one, and learns from it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Take(int step)
    {
        int sample = Math.Clamp(Next + step, short.MinValue, short.MaxValue);
        int lesson = step >> 4;
        weight0 += sample0 < 0 ? -lesson : lesson;
        weight1 += sample1 < 0 ? -lesson : lesson;
        weight2 += sample2 < 0 ? -lesson : lesson;
        weight3 += sample3 < 0 ? -lesson : lesson;
        sample0 = sample1;
        sample1 = sample2;
        sample2 = sample3;
        sample3 = sample;
        return sample;
    }

    /// <summary>
    /// Writes the predictor into a file. Weights that don't fit there are cut in the predictor too, or writer and reader would part.
    /// </summary>
    public void Write(Span<byte> file)
    {
        weight0 = Fit(weight0);
        weight1 = Fit(weight1);
        weight2 = Fit(weight2);
        weight3 = Fit(weight3);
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

    static int Fit(int weight) => Math.Clamp(weight, short.MinValue, short.MaxValue);
}
