namespace Skelmoor.Workbench;

/// <summary>Splits sound into its frequencies.</summary>
static class Fourier
{
    /// <summary>Replaces samples by their spectrum (fast Fourier transform). The length must be a power of two.</summary>
    public static void Transform(double[] real, double[] imaginary)
    {
        SortByReversedBits(real, imaginary);
        for (int size = 2; size <= real.Length; size *= 2)
            JoinHalves(real, imaginary, size);
    }

    static void SortByReversedBits(double[] real, double[] imaginary)
    {
        int length = real.Length;
        for (int i = 1, j = 0; i < length; i++)
        {
            // adds 1 to j from its highest bit down, so that j is always i with its bits reversed
            int bit = length >> 1;
            for (; (j & bit) != 0; bit >>= 1)
                j ^= bit;

            j ^= bit;
            if (i >= j)
                continue;

            (real[i], real[j]) = (real[j], real[i]);
            (imaginary[i], imaginary[j]) = (imaginary[j], imaginary[i]);
        }
    }

    static void JoinHalves(double[] real, double[] imaginary, int size)
    {
        for (int k = 0; k < size / 2; k++)
        {
            var (sin, cos) = Math.SinCos(-Math.Tau * k / size);
            for (int i = k; i < real.Length; i += size)
            {
                int j = i + size / 2;
                double turnedReal = real[j] * cos - imaginary[j] * sin;
                double turnedImaginary = real[j] * sin + imaginary[j] * cos;
                real[j] = real[i] - turnedReal;
                imaginary[j] = imaginary[i] - turnedImaginary;
                real[i] += turnedReal;
                imaginary[i] += turnedImaginary;
            }
        }
    }
}
