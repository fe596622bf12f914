using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>How one kind of player did in one mission, over many seeds.</summary>
/// <param name="Losses">battles lost, without those that were stopped because they took too long</param>
/// <param name="ThreeStarWins">battles that earned all three stars</param>
/// <param name="Stars">average stars of a win</param>
/// <param name="Seconds">average length of a win, or of a battle if none was won</param>
/// <param name="SecondsPerCard">average time between two played cards</param>
/// <param name="LargestShare">share of the hires that went to the person hired most</param>
/// <param name="SecondsUnopposed">longest time from the last enemy to the end of a win</param>
/// <param name="LongestIdle">the longest that a person stood idle near an enemy, in seconds</param>
sealed record Score(
    int Battles, int Wins, int Losses, int ThreeStarWins, double Stars, double Seconds,
    double SecondsPerCard, double LargestShare, double SecondsUnopposed, double LongestIdle)
{
    public double StarsMargin { get; private init; }
    public double SecondsMargin { get; private init; }
    public double LargestShareMargin { get; private init; }
    public double SecondsPerCardMargin { get; private init; }
    public double WinsMargin => MarginOfError.ForWins(Wins, Battles);

    public static async Task<Score> Measure(
        FightPool pool, MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int firstSeed, int seedCount) =>
        From(await pool.RunFights(mission, plan, policy, firstSeed, seedCount));

    public static Score From(IReadOnlyList<Fight.Outcome> all)
    {
        var won = all.Where(it => it.IsWon).ToList();
        var timedBattles = won.Count > 0 ? won : all;
        double[] seconds = [.. timedBattles.Select(it => it.Seconds)];
        double[] stars = [.. won.Select(it => (double)it.Stars)];
        int hiredCount = all.Sum(it => it.HiredCount);
        int droppedCount = all.Sum(it => it.DroppedCount);
        var (favourite, favouriteHires) = FindFavourite(all);
        return new Score(
            Battles: all.Count,
            Wins: won.Count,
            Losses: all.Count(it => it.IsDecided && !it.IsWon),
            ThreeStarWins: all.Count(it => it.Stars == MissionsStorage.MaxStars),
            Stars: stars.DefaultIfEmpty().Average(),
            Seconds: seconds.Average(),
            SecondsPerCard: all.Sum(it => it.Seconds) / Math.Max(1, hiredCount + droppedCount),
            LargestShare: (double)favouriteHires / Math.Max(1, hiredCount),
            SecondsUnopposed: won.Select(it => it.SecondsUnopposed).DefaultIfEmpty().Max(),
            LongestIdle: all.Max(it => it.LongestIdle))
        {
            StarsMargin = MarginOfError.ForMean(stars),
            SecondsMargin = MarginOfError.ForMean(seconds),
            LargestShareMargin = MarginOfError.ForMean([.. all.Select(it => GetShare(favourite, it))]),
            SecondsPerCardMargin = MarginOfError.ForMean([.. all.Select(it => it.Seconds / Math.Max(1, it.HiredCount + it.DroppedCount))]),
        };
    }

    static (CreatureType Person, int Hires) FindFavourite(IEnumerable<Fight.Outcome> all)
    {
        var hiresByPerson = all.SelectMany(it => it.Hires).GroupBy(it => it.Key, it => it.Value);
        return hiresByPerson.Select(it => (Person: it.Key, Hires: it.Sum())).DefaultIfEmpty().MaxBy(it => it.Hires);
    }

    static double GetShare(CreatureType person, Fight.Outcome battle) =>
        (double)battle.Hires.GetValueOrDefault(person) / Math.Max(1, battle.HiredCount);

    public static double GetWinRate(IEnumerable<Score> scores) =>
        (double)scores.Sum(it => it.Wins) / scores.Sum(it => it.Battles);

    public double PercentWon => 100 * GetWinRate([this]);

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{PercentWon,4:0} % won {Stars,4:0.0} stars {Seconds,4:0} s");
}
