using System.Collections.Concurrent;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Looks for the levels and the barricade with which a mission is as hard as its place in the set wants: roughly at first, then by one
/// small change after the other. Which enemies come, and after which pauses, is written by hand.
/// </summary>
sealed class MissionFit(FightCrew crew, MissionInfo mission, double target, int firstSeed)
{
    /// <summary>The first set that is fitted: the lessons of the one before rely on its waves.</summary>
    public const int FirstSet = 2;

    /// <summary>
    /// Percent that the ordinary player should win in a set's first and last mission, and how many less where the usual deck fails.
    /// </summary>
    const double WinsAtBegin = 92, WinsAtEnd = 77, LessForOneKind = 6;

    /// <summary>Percent points by which the thinking player should win more often.</summary>
    const double Lead = 13;

    /// <summary>The most percent of wins that can be asked of the thinking player.</summary>
    const double MostWins = 97;

    /// <summary>How long a win should take; outside of this a fight is too short to decide anything, or drags on.</summary>
    const double FewestSeconds = 95, MostSeconds = 185;

    const double LeastStars = 2.15;

    /// <summary>How many levels up and down are tried at first.</summary>
    const int RoughReach = 5;

    const int RoughBattles = 40, Battles = 70, Rounds = 2;

    /// <summary>Factor by which a barricade's health changes from one trial to the next.</summary>
    const double BarricadeStep = 1.3;

    /// <summary>
    /// Keeps the seeds apart from those by which "balance" judges: rows that fit only the judged battles would be worthless.
    /// </summary>
    const int SeedsFromJudge = 5_000;

    readonly MissionPlan plan = MissionPlan.ForRoad(mission);
    readonly int seed = firstSeed + SeedsFromJudge;

    int Id => mission.Id;

    /// <param name="MoreAtLast">levels that only the final wave gains</param>
    readonly record struct Change(int Levels, int MoreAtLast, int BarricadeSteps);

    sealed record Trial(Change Change, Opposition Opposition, Score Ordinary, Score Thinking)
    {
        public override string ToString() =>
            string.Create(CultureInfo.InvariantCulture, $"{Ordinary.PercentWon,3:0} % {Thinking.PercentWon,3:0} %");
    }

    /// <summary>Measures missions, and writes what fits them into their rows.</summary>
    public static void Write(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        var found = new ConcurrentDictionary<int, Opposition>();
        var fits = missions.Select(it => new MissionFit(crew, it, TargetFor(it, PlaceOf(it)), firstSeed)).ToList();
        Console.WriteLine("mission  wanted | ordinary and thinking hands won -> win");
        // a few at once keep every processor busy, and one after the other is done
        Parallel.ForEachAsync(fits, async (it, _) => found[it.Id] = await it.Run()).Wait();
        Put(MissionTable.Waves, "startWave", static it => it.StartWave);
        Put(MissionTable.Waves, "mainWave", static it => it.MainWave);
        Put(MissionTable.Waves, "finalWave", static it => it.FinalWave);
        Put(MissionTable.Missions, "zombieBaseHp", static it => $"{it.Barricade}");

        void Put(string file, string column, Func<Opposition, string> value) =>
            MissionTable.Write(file, column, found.ToDictionary(static it => it.Key, it => value(it.Value)));
    }

    /// <summary>Returns where a mission stands in its set, from 0 to 1.</summary>
    static double PlaceOf(MissionInfo mission)
    {
        var set = Campaign.InOrder(GameContent.Missions.Where(it => it.SetId == mission.SetId));
        return set.IndexOf(mission) / Math.Max(1.0, set.Count - 1);
    }

    static double TargetFor(MissionInfo mission, double place) =>
        double.Lerp(WinsAtBegin, WinsAtEnd, place)
        - (RoadWish.FindMissing(mission, MissionPlan.Of(mission).Deck) == null ? 0 : LessForOneKind);

    async Task<Opposition> Run()
    {
        var before = await Try(default);
        var best = before;
        List<Trial> tried = [before];
        var near = await FindRoughly();
        for (int round = 0; round < Rounds; round++)
        {
            var known = tried.Select(static it => it.Opposition).ToHashSet();
            tried.AddRange(await Task.WhenAll(Vary(near).Where(it => known.Add(Apply(it))).Select(Try)));
            best = tried.MinBy(CostOf)!;
            near = best.Change;
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Id,7} {target,5:0} % | {before} -> {best}"));
        return best.Opposition;
    }

    /// <summary>Returns this change, and others that differ from it in one thing.</summary>
    static Change[] Vary(Change it) =>
    [
        it,
        it with { Levels = it.Levels + 1 }, it with { Levels = it.Levels - 1 },
        it with { MoreAtLast = it.MoreAtLast + 3 }, it with { MoreAtLast = it.MoreAtLast - 3 },
        it with { BarricadeSteps = it.BarricadeSteps + 1 }, it with { BarricadeSteps = it.BarricadeSteps - 1 },
    ];

    /// <summary>
    /// Applies a change to the mission's own rows, each time anew: levels that have met at the lowest one would never part again.
    /// </summary>
    Opposition Apply(Change it) =>
        Opposition.Of(mission).Raise(it.Levels, it.MoreAtLast).ScaleBarricade(Math.Pow(BarricadeStep, it.BarricadeSteps));

    async Task<Change> FindRoughly()
    {
        var changes = Enumerable.Range(-RoughReach, 2 * RoughReach + 1).OrderBy(Math.Abs)
            .Select(static it => new Change(it, 0, 0)).DistinctBy(Apply);
        var trials = await Task.WhenAll(
            changes.Select(async it => (Change: it, Score: await Fight(Apply(it), CardPlayer.Policy.Ordinary, RoughBattles))));
        return trials.MinBy(it => Math.Abs(it.Score.PercentWon - target)).Change;
    }

    async Task<Trial> Try(Change change)
    {
        var opposition = Apply(change);
        var ordinary = Fight(opposition, CardPlayer.Policy.Ordinary, Battles);
        var thinking = Fight(opposition, CardPlayer.Policy.Thinking, Battles);
        return new Trial(change, opposition, await ordinary, await thinking);
    }

    Task<Score> Fight(Opposition opposition, CardPlayer.Policy policy, int battles) =>
        Score.Measure(crew, opposition.PutInto(mission), plan, policy, seed, battles);

    /// <summary>Weighs how far a trial is from what is wanted, in percent of wins that are missing or too many.</summary>
    double CostOf(Trial trial) =>
        Math.Abs(trial.Ordinary.PercentWon - target)
        + 1.5 * Math.Max(0, Math.Min(MostWins, target + Lead) - trial.Thinking.PercentWon)
        + 0.4 * Math.Max(0, trial.Thinking.Seconds - MostSeconds)
        + 0.3 * Math.Max(0, FewestSeconds - trial.Thinking.Seconds)
        + 40 * Math.Max(0, LeastStars - trial.Thinking.Stars);
}
