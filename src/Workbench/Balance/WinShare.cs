namespace Skelmoor.Workbench;

/// <summary>The percentage of battles that were won.</summary>
/// <param name="Doubt">margin of error, in percentage points</param>
readonly record struct WinShare(double Percent, double Doubt)
{
    public static WinShare Of(int wins, int battles) => new(100.0 * wins / battles, Workbench.Doubt.OfWins(wins, battles));

    /// <summary>The mean of these scores, equally weighted.</summary>
    public static WinShare Of(IReadOnlyCollection<Score> scores) => OfAll([.. scores.Select(static it => Of(it.Wins, it.Battles))]);

    /// <summary>The mean share of battles that earned the third star.</summary>
    public static WinShare OfThirdStars(IReadOnlyCollection<Score> scores) =>
        OfAll([.. scores.Select(static it => Of(it.WithAllStars, it.Battles))]);

    static WinShare OfAll(IReadOnlyCollection<WinShare> shares) =>
        new(shares.Average(static it => it.Percent), Math.Sqrt(shares.Sum(static it => it.Doubt * it.Doubt)) / shares.Count);

    public Measured In(Band target) => new(Percent, target, Doubt);

    /// <summary>Percentage points by which this share exceeds another, independent one.</summary>
    public Measured MoreThan(WinShare other, Band target) =>
        new(Percent - other.Percent, target, Workbench.Doubt.Between(Doubt, other.Doubt));
}
