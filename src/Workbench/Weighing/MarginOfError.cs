namespace Skelmoor.Workbench;

/// <summary>
/// Margins of error for values measured by fights. A value that misses its target is measured again with more battles, and only counts as
/// off if it misses by more than the margin of error.
/// </summary>
static class MarginOfError
{
    /// <summary>Multiplies the number of battles for a second measurement.</summary>
    public const int RetryFactor = 5;

    /// <summary>In standard errors. Hardly three values in a thousand are farther from the truth.</summary>
    const double StandardErrors = 3;

    /// <summary>Measures something, and measures it again with more battles if the result misses its target.</summary>
    /// <param name="measure">receives a factor for the number of battles</param>
    public static async Task<T> MeasureWithRetry<T>(Func<int, Task<T>> measure, Predicate<T> isMet)
    {
        var result = await measure(1);
        return isMet(result) ? result : await measure(RetryFactor);
    }

    /// <summary>Returns the margin of error of a win rate, in percentage points.</summary>
    public static double ForWins(int wins, int battles)
    {
        // a few victories don't prove that no fight is ever lost
        double share = (wins + 1.0) / (battles + 2);
        return 100 * StandardErrors * Math.Sqrt(share * (1 - share) / battles);
    }

    /// <summary>Returns the margin of error of the mean of these values; infinite for fewer than two.</summary>
    public static double ForMean(IReadOnlyCollection<double> values)
    {
        if (values.Count < 2)
            return double.PositiveInfinity;

        double mean = values.Average();
        double variance = values.Sum(it => (it - mean) * (it - mean)) / (values.Count - 1);
        return StandardErrors * Math.Sqrt(variance / values.Count);
    }

    /// <summary>Returns the margin of error of the difference between two separately measured values.</summary>
    public static double ForDifference(double one, double other) => Math.Sqrt(one * one + other * other);
}
