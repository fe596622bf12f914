using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>How one kind of player did in one mission, over many seeds.</summary>
/// <param name="WithAllStars">battles that earned all three stars</param>
/// <param name="Stars">average stars of a win</param>
/// <param name="Seconds">average length of a win, or of a battle if none was won</param>
/// <param name="SecondsPerCard">average time between two played cards</param>
/// <param name="LargestShare">share of the hires that went to the person hired most</param>
/// <param name="SecondsAlone">longest time from the last enemy to the end of a win</param>
/// <param name="LongestStand">the longest that a person stood idle near an enemy, in seconds</param>
sealed record Score(
    int Battles, int Wins, int Losses, int WithAllStars, double Stars, double Seconds,
    double SecondsPerCard, double LargestShare, double SecondsAlone, double LongestStand)
{
    public double DoubtOfStars { get; private init; }
    public double DoubtOfSeconds { get; private init; }
    public double DoubtOfLargestShare { get; private init; }
    public double DoubtOfSecondsPerCard { get; private init; }
    public double DoubtOfWins => Doubt.OfWins(Wins, Battles);

    public static async Task<Score> Measure(
        FightCrew crew, MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int firstSeed, int seeds) =>
        Of(await crew.Fight(mission, plan, policy, firstSeed, seeds));

    public static Score Of(IReadOnlyList<Fight.Outcome> all)
    {
        var won = all.Where(static it => it.IsWon).ToList();
        double[] seconds = [.. (won.Count > 0 ? won : all).Select(static it => it.Seconds)];
        double[] stars = [.. won.Select(static it => (double)it.Stars)];
        int hired = all.Sum(static it => it.Hired);
        int dropped = all.Sum(static it => it.Dropped);
        var (favourite, hiresOfFavourite) = FindFavourite(all);
        return new Score(
            Battles: all.Count,
            Wins: won.Count,
            Losses: all.Count(static it => it is { IsDecided: true, IsWon: false }),
            WithAllStars: all.Count(static it => it.Stars == MissionsStorage.MaxStars),
            Stars: stars.DefaultIfEmpty().Average(),
            Seconds: seconds.Average(),
            SecondsPerCard: all.Sum(static it => it.Seconds) / Math.Max(1, hired + dropped),
            LargestShare: (double)hiresOfFavourite / Math.Max(1, hired),
            SecondsAlone: won.Select(static it => it.SecondsAlone).DefaultIfEmpty().Max(),
            LongestStand: all.Max(static it => it.LongestStand))
        {
            DoubtOfStars = Doubt.OfMean(stars),
            DoubtOfSeconds = Doubt.OfMean(seconds),
            DoubtOfLargestShare = Doubt.OfMean([.. all.Select(it => ShareOf(favourite, it))]),
            DoubtOfSecondsPerCard = Doubt.OfMean([.. all.Select(static it => it.Seconds / Math.Max(1, it.Hired + it.Dropped))]),
        };
    }

    static (CreatureType Person, int Hires) FindFavourite(IEnumerable<Fight.Outcome> all)
    {
        var hiresByPerson = all.SelectMany(static it => it.Hires).GroupBy(static it => it.Key, static it => it.Value);
        return hiresByPerson.Select(static it => (Person: it.Key, Hires: it.Sum())).DefaultIfEmpty().MaxBy(static it => it.Hires);
    }

    static double ShareOf(CreatureType person, Fight.Outcome battle) =>
        (double)battle.Hires.GetValueOrDefault(person) / Math.Max(1, battle.Hired);

    public static double WinRate(IEnumerable<Score> scores) =>
        (double)scores.Sum(static it => it.Wins) / scores.Sum(static it => it.Battles);

    public double PercentWon => 100 * WinRate([this]);

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{PercentWon,4:0} % won {Stars,4:0.0} stars {Seconds,4:0} s");
}
