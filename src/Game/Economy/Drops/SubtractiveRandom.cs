using System.Buffers.Binary;

namespace Skelmoor;

/// <summary>
/// A random number generator whose state can be saved. It uses Knuth's subtractive method: the difference of two entries in a ring of 55
/// numbers.
/// </summary>
public sealed class SubtractiveRandom
{
    /// <summary>The length of a state: two indices and a table, whose first number is unused.</summary>
    public const int StateLength = 2 + TableLength;

    const int TableLength = 56;
    const int Modulus = int.MaxValue;

    /// <summary>The first digits of the golden ratio.</summary>
    const int Golden = 161803398;

    /// <summary>Spreads the initial numbers over the table.</summary>
    const int Stride = 21;

    /// <summary>The distance between the two indices.</summary>
    const int IndexDistance = 31;

    readonly int[] table = new int[TableLength];
    int first;
    int second = IndexDistance;

    public SubtractiveRandom(int seed)
    {
        // As a long, because the smallest int has no absolute value.
        int positiveSeed = (int)(Math.Abs((long)seed) % Modulus);
        // Each number is the difference of the two before it, and consecutive numbers are spread over the table.
        int last = ToPositive(Golden - positiveSeed);
        int next = 1;
        table[^1] = last;

        for (int i = 1; i < TableLength - 1; i++)
        {
            int index = Stride * i % (TableLength - 1);
            table[index] = next;
            next = ToPositive(last - next);
            last = table[index];
        }

        // Mixes the numbers, because some of them hardly depend on the seed yet.
        for (int round = 0; round < 4; round++)
        {
            for (int i = 1; i < TableLength; i++)
            {
                // The ring begins at 1.
                int otherIndex = 1 + (i - 1 + IndexDistance) % (TableLength - 1);
                table[i] = ToPositive(table[i] - table[otherIndex]);
            }
        }
    }

    SubtractiveRandom(int[] state)
    {
        first = state[0];
        second = state[1];
        state.AsSpan(2).CopyTo(table);
    }

    /// <exception cref="FormatException">not a valid state</exception>
    public static SubtractiveRandom Read(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length != StateLength * sizeof(int))
            throw new FormatException($"The state of a random generator has {StateLength * sizeof(int)} bytes, not {bytes.Length}");

        int[] state = new int[StateLength];
        for (int i = 0; i < state.Length; i++)
            state[i] = BinaryPrimitives.ReadInt32LittleEndian(bytes[(i * sizeof(int))..]);

        bool hasValidIndices = state[0] is >= 0 and < TableLength && state[1] is >= 0 and < TableLength && state[0] != state[1];
        if (!hasValidIndices || state.AsSpan(2).ContainsAnyExceptInRange(0, Modulus - 1))
            throw new FormatException("The state of a random generator contains a number out of range");

        return new SubtractiveRandom(state);
    }

    public byte[] Write()
    {
        byte[] bytes = new byte[StateLength * sizeof(int)];
        int[] state = [first, second, .. table];
        for (int i = 0; i < state.Length; i++)
            BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(i * sizeof(int)), state[i]);

        return bytes;
    }

    /// <summary>Returns a whole number from min to end - 1; min if both are equal.</summary>
    public int Next(int min, int end)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(end, min);
        return (int)(min + (long)(NextDouble() * ((long)end - min)));
    }

    /// <summary>Returns a number from 0 to below 1.</summary>
    public double NextDouble() => Next() * (1.0 / Modulus);

    int Next()
    {
        first = GetNextIndex(first);
        second = GetNextIndex(second);
        table[first] = ToPositive(table[first] - table[second]);
        return table[first];
    }

    static int GetNextIndex(int index) => index + 1 < TableLength ? index + 1 : 1;

    static int ToPositive(int difference) => difference < 0 ? difference + Modulus : difference;
}
