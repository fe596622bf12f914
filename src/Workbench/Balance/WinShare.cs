namespace Skelmoor.Workbench;

/// <summary>The percentage of battles that were won.</summary>
/// <param name="Margin">margin of error, in percentage points</param>
readonly record struct WinShare(double Percent, double Margin)
{
    public static WinShare From(int wins, int battles) => new(100.0 * wins / battles, MarginOfError.ForWins(wins, battles));

    /// <summary>Returns the mean of these scores, equally weighted.</summary>
    public static WinShare From(IReadOnlyCollection<Score> scores) => Average([.. scores.Select(it => From(it.Wins, it.Battles))]);

    /// <summary>Returns the mean share of battles that earned the third star.</summary>
    public static WinShare FromThirdStars(IReadOnlyCollection<Score> scores) =>
        Average([.. scores.Select(it => From(it.ThreeStarWins, it.Battles))]);

    static WinShare Average(IReadOnlyCollection<WinShare> shares) =>
        new(shares.Average(it => it.Percent), Math.Sqrt(shares.Sum(it => it.Margin * it.Margin)) / shares.Count);

    public Metric ToMetric(Band target) => new(Percent, target, Margin);

    /// <summary>Returns the percentage points by which this share exceeds another, independent one.</summary>
    public Metric GetLead(WinShare other, Band target) =>
        new(Percent - other.Percent, target, MarginOfError.ForDifference(Margin, other.Margin));
}
