namespace Skelmoor.Workbench;

/// <summary>
/// How far a figure that was measured by fights may be from the truth by chance. A figure that misses its target is measured again with
/// more battles, and counts as off only if these leave no doubt.
/// </summary>
static class Doubt
{
    /// <summary>How many times the usual battles a second measurement takes.</summary>
    public const int Times = 5;

    /// <summary>In standard errors. Of a thousand figures hardly three are farther from the truth.</summary>
    const double Errors = 3;

    /// <summary>Measures something, and again with more battles if the first result isn't right.</summary>
    /// <param name="measure">gets the number of times the usual battles</param>
    public static async Task<T> MeasureTwice<T>(Func<int, Task<T>> measure, Predicate<T> isRight)
    {
        var found = await measure(1);
        return isRight(found) ? found : await measure(Times);
    }

    /// <summary>The doubt of a share of wins, in percent points.</summary>
    public static double OfWins(int wins, int battles)
    {
        // a few fights that were all won don't prove that none is ever lost
        double share = (wins + 1.0) / (battles + 2);
        return 100 * Errors * Math.Sqrt(share * (1 - share) / battles);
    }

    /// <summary>The doubt of the mean of these values; infinite for fewer than two.</summary>
    public static double OfMean(IReadOnlyCollection<double> values)
    {
        if (values.Count < 2)
            return double.PositiveInfinity;
        double mean = values.Average();
        double variance = values.Sum(it => (it - mean) * (it - mean)) / (values.Count - 1);
        return Errors * Math.Sqrt(variance / values.Count);
    }

    /// <summary>The doubt of the difference between two figures that were measured apart.</summary>
    public static double Between(double one, double other) => Math.Sqrt(one * one + other * other);
}
