using System.Collections.Concurrent;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Adjusts the enemies' levels and the barricade until a mission is as hard as its place in the set requires. Which enemies come, and
/// after which pauses, is written by hand.
/// </summary>
sealed class MissionFit(FightPool pool, MissionInfo mission, double target, int firstSeed)
{
    /// <summary>The first set to be fitted: the lessons of set 1 rely on its waves.</summary>
    public const int FirstSet = 2;

    /// <summary>The ordinary player's target win rates in a set's first and last mission, in percent.</summary>
    const double StartWinPercent = 92, EndWinPercent = 77;

    /// <summary>How much lower the target is in a mission that requires another deck, in percentage points.</summary>
    const double OtherDeckPenalty = 6;

    /// <summary>Percentage points by which the thinking player should win more often, and the highest win rate required of him.</summary>
    const double Lead = 13, MaxWinPercent = 97;

    /// <summary>How long a win should take: a shorter fight leaves nothing to decide, and a longer one drags on.</summary>
    const double MinSeconds = 95, MaxSeconds = 185;

    const double MinStars = 2.15;

    /// <summary>How many levels up and down are tried at first.</summary>
    const int LevelRange = 5;

    const int RoughBattles = 40, Battles = 70, Rounds = 2;

    /// <summary>Each step multiplies or divides the barricade's health by this.</summary>
    const double BarricadeStep = 1.3;

    /// <summary>Added to the seeds, so that missions aren't fitted to the same battles with which "balance" judges them.</summary>
    const int SeedOffset = 5_000;

    readonly MissionPlan plan = MissionPlan.ForKnownMission(mission);
    readonly int seed = firstSeed + SeedOffset;

    int Id => mission.Id;

    /// <param name="FinalWaveLevels">extra levels for the final wave</param>
    readonly record struct Change(int Levels, int FinalWaveLevels, int BarricadeSteps);

    sealed record Trial(Change Change, Opposition Opposition, Score Ordinary, Score Thinking)
    {
        public override string ToString() =>
            string.Create(CultureInfo.InvariantCulture, $"{Ordinary.PercentWon,3:0} % {Thinking.PercentWon,3:0} %");
    }

    /// <summary>Fits missions, and writes the results into their rows.</summary>
    public static void Write(FightPool pool, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        var oppositionByMission = new ConcurrentDictionary<int, Opposition>();
        var fits = missions.Select(it => new MissionFit(pool, it, GetTarget(it), firstSeed)).ToList();
        Console.WriteLine("mission  target | wins of the ordinary and the thinking player, before -> after");

        // a few at a time keep all cores busy, and finish one by one
        Parallel.ForEachAsync(fits, async (it, _) => oppositionByMission[it.Id] = await it.Run()).Wait();
        WriteColumn(MissionTable.Waves, "startWave", it => it.StartWave);
        WriteColumn(MissionTable.Waves, "mainWave", it => it.MainWave);
        WriteColumn(MissionTable.Waves, "finalWave", it => it.FinalWave);
        WriteColumn(MissionTable.Missions, "zombieBaseHp", it => $"{it.BarricadeHealth}");

        void WriteColumn(string file, string column, Func<Opposition, string> value) =>
            MissionTable.Write(file, column, oppositionByMission.ToDictionary(it => it.Key, it => value(it.Value)));
    }

    /// <summary>Returns a mission's position in its set, from 0 to 1.</summary>
    static double GetPosition(MissionInfo mission)
    {
        var set = Campaign.SortMissions(GameContent.Missions.Where(it => it.SetId == mission.SetId));
        return set.IndexOf(mission) / Math.Max(1.0, set.Count - 1);
    }

    static double GetTarget(MissionInfo mission)
    {
        double target = double.Lerp(StartWinPercent, EndWinPercent, GetPosition(mission));
        bool requiresOtherDeck = DefeatAdvice.FindMissingDamage(mission, MissionPlan.ForMission(mission).Deck) != null;
        return requiresOtherDeck ? target - OtherDeckPenalty : target;
    }

    async Task<Opposition> Run()
    {
        var before = await Evaluate(default);
        var best = before;
        List<Trial> trials = [before];
        var center = await FindRoughFit();
        for (int round = 0; round < Rounds; round++)
        {
            var known = trials.Select(it => it.Opposition).ToHashSet();
            // different changes may lead to the same opposition, which is only tried once
            var newChanges = Vary(center).Where(it => known.Add(Apply(it)));
            trials.AddRange(await Task.WhenAll(newChanges.Select(Evaluate)));
            best = trials.MinBy(GetCost)!;
            center = best.Change;
        }

        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Id,7} {target,5:0} % | {before} -> {best}"));
        return best.Opposition;
    }

    /// <summary>Returns this change and its neighbours, which differ in one value.</summary>
    static Change[] Vary(Change it) =>
    [
        it,
        it with { Levels = it.Levels + 1 }, it with { Levels = it.Levels - 1 },
        it with { FinalWaveLevels = it.FinalWaveLevels + 3 }, it with { FinalWaveLevels = it.FinalWaveLevels - 3 },
        it with { BarricadeSteps = it.BarricadeSteps + 1 }, it with { BarricadeSteps = it.BarricadeSteps - 1 },
    ];

    /// <summary>
    /// Applies a change to the mission's original rows, never to changed ones: there, all levels that were cut to the minimum are equal.
    /// </summary>
    Opposition Apply(Change it) =>
        Opposition.From(mission).Raise(it.Levels, it.FinalWaveLevels).ScaleBarricade(Math.Pow(BarricadeStep, it.BarricadeSteps));

    async Task<Change> FindRoughFit()
    {
        var levels = Enumerable.Range(-LevelRange, 2 * LevelRange + 1).OrderBy(Math.Abs);
        var changes = levels.Select(it => new Change(it, FinalWaveLevels: 0, BarricadeSteps: 0)).DistinctBy(Apply).ToList();
        var scores = await Task.WhenAll(changes.Select(it => Fight(Apply(it), CardPlayer.Policy.Ordinary, RoughBattles)));
        return changes.Zip(scores).MinBy(it => Math.Abs(it.Second.PercentWon - target)).First;
    }

    async Task<Trial> Evaluate(Change change)
    {
        var opposition = Apply(change);
        var ordinary = Fight(opposition, CardPlayer.Policy.Ordinary, Battles);
        var thinking = Fight(opposition, CardPlayer.Policy.Thinking, Battles);
        return new Trial(change, opposition, await ordinary, await thinking);
    }

    Task<Score> Fight(Opposition opposition, CardPlayer.Policy policy, int battles) =>
        Score.Measure(pool, opposition.ApplyTo(mission), plan, policy, seed, battles);

    /// <summary>Returns how far a trial is from its targets, in percentage points of wins.</summary>
    double GetCost(Trial trial)
    {
        double thinkingTarget = Math.Min(MaxWinPercent, target + Lead);
        double missingWins = Math.Max(0, thinkingTarget - trial.Thinking.PercentWon);
        double secondsTooMany = Math.Max(0, trial.Thinking.Seconds - MaxSeconds);
        double secondsTooFew = Math.Max(0, MinSeconds - trial.Thinking.Seconds);
        double missingStars = Math.Max(0, MinStars - trial.Thinking.Stars);
        // the factors say how many percentage points a second or a star counts
        return Math.Abs(trial.Ordinary.PercentWon - target)
            + 1.5 * missingWins + 0.4 * secondsTooMany + 0.3 * secondsTooFew + 40 * missingStars;
    }
}
