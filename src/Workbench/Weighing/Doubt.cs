namespace Skelmoor.Workbench;

/// <summary>
/// How far chance may have moved what was measured by fights. Some of many figures miss by luck alone, so whatever misses is measured
/// again, by more battles, and is off only if those leave no doubt.
/// </summary>
static class Doubt
{
    /// <summary>How many times the usual battles a second measurement takes.</summary>
    public const int Times = 5;

    /// <summary>
    /// The standard errors that count as doubt. A run judges a thousand figures, and hardly one of them is farther from the truth.
    /// </summary>
    const double Errors = 3;

    /// <summary>Measures something, and again by more battles if the first result isn't right.</summary>
    /// <param name="measure">gets by how many times the usual battles</param>
    public static async Task<T> MeasureTwice<T>(Func<int, Task<T>> measure, Predicate<T> isRight)
    {
        var found = await measure(1);
        return isRight(found) ? found : await measure(Times);
    }

    /// <summary>
    /// The doubt of a share of wins, in percent points. A few fights that were all won don't prove that none is ever lost.
    /// </summary>
    public static double OfWins(int wins, int battles)
    {
        double share = (wins + 1.0) / (battles + 2);
        return 100 * Errors * Math.Sqrt(share * (1 - share) / battles);
    }

    /// <summary>The doubt of the mean of these values; infinite for fewer than two.</summary>
    public static double OfMean(IReadOnlyCollection<double> values)
    {
        if (values.Count < 2)
            return double.PositiveInfinity;
        double mean = values.Average();
        return Errors * Math.Sqrt(values.Sum(it => (it - mean) * (it - mean)) / (values.Count - 1) / values.Count);
    }

    /// <summary>The doubt of the difference between two figures that were measured apart.</summary>
    public static double Between(double one, double other) => Math.Sqrt(one * one + other * other);
}
