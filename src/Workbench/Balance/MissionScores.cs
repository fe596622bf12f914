using static Skelmoor.Debugging.CardPlayer;

namespace Skelmoor.Workbench;

/// <summary>How each of the workbench's players did in one mission.</summary>
/// <param name="PeopleCount">number of people in the deck</param>
/// <param name="FirstTry">the ordinary player with his usual deck</param>
/// <param name="Refilled">the ordinary player who buys full rage in each fight, as soon as it is offered</param>
/// <param name="RefilledLate">the same, once the fight gets hard</param>
/// <param name="MeleeRefilled">the same as <c>Refilled</c> without shooters; only where the mission calls for guns</param>
/// <param name="OrdinaryWeak">the ordinary player with cards and bus two levels lower</param>
/// <param name="Trials">the quick player with decks of a single idea</param>
/// <param name="AdviceTrials">the quick player before and after he follows the advice of a defeat</param>
sealed record MissionScores(
    int Id, bool HasBoss, int PeopleCount, Score Idle, Score FirstTry, Score Ordinary,
    Score Refilled, Score RefilledLate, Score? MeleeRefilled,
    Score Thinking, Score OrdinaryWeak, Score ThinkingWeak, DeckTrial[] Trials, AdviceTrial[] AdviceTrials)
{
    const int LevelReduction = 2;

    /// <summary>Battles per score. Scores that only count for a whole set need fewer than those for a single mission.</summary>
    const int IdleSeeds = 3, Seeds = 120, FewSeeds = 60;

    public double LongestIdle =>
        new[] { FirstTry, Ordinary, Refilled, Thinking, OrdinaryWeak, ThinkingWeak }.Max(it => it.LongestIdle);

    public static async Task<MissionScores> Measure(FightPool pool, MissionInfo mission, int firstSeed)
    {
        var plan = MissionPlan.ForKnownMission(mission);
        int peopleCount = plan.Deck.Count(UnitsManager.IsCollectableHumanPerson);

        // these fights run at the same time, and are awaited at the end
        var idle = Fight(plan, Policy.Idle, IdleSeeds);
        var firstTry = Danger.Measure(pool, mission, firstSeed);
        // most missions call for no other deck
        var ordinary = plan.Deck.SequenceEqual(MissionPlan.ForMission(mission).Deck) ? firstTry : Fight(plan, Policy.Ordinary, Seeds);
        var refilled = Fight(plan with { RageRefill = Refill.AtOnce }, Policy.Ordinary, FewSeeds);
        var refilledLate = Fight(plan with { RageRefill = Refill.WhenHard }, Policy.Ordinary, FewSeeds);
        var thinking = MarginOfError.MeasureWithRetry(factor => Fight(plan, Policy.Thinking, Seeds * factor), it =>
            BalanceSheet.GetMetrics(mission.Id, mission.HasBoss, peopleCount, it).All(metric => metric.IsMet));
        var ordinaryWeak = Fight(plan.Weaken(LevelReduction), Policy.Ordinary, FewSeeds);
        var thinkingWeak = Fight(plan.Weaken(LevelReduction), Policy.Thinking, FewSeeds);

        var trials = await DeckTrial.Measure(pool, mission, firstSeed, factor: 1);
        var adviceTrials = MarginOfError.MeasureWithRetry(
            factor => AdviceTrial.Measure(pool, mission, trials, firstSeed, factor), results => results.All(it => it.Lead.IsMet));

        Score? meleeRefilled = null;
        var melee = trials.FirstOrDefault(it => it.Idea == DeckTrial.Melee);
        if (melee != null && DefeatAdvice.FindMissingDamage(mission, melee.Cards) == DamageType.Range)
        {
            var meleePlan = DeckTrial.CreatePlan(mission, melee.Cards) with { RageRefill = Refill.AtOnce };
            meleeRefilled = await Fight(meleePlan, Policy.Ordinary, FewSeeds);
        }

        return new MissionScores(
            mission.Id, mission.HasBoss, peopleCount, await idle, await firstTry, await ordinary,
            await refilled, await refilledLate, meleeRefilled,
            await thinking, await ordinaryWeak, await thinkingWeak, trials, await adviceTrials);

        Task<Score> Fight(MissionPlan fightPlan, Policy policy, int seedCount) =>
            Score.Measure(pool, mission, fightPlan, policy, firstSeed, seedCount);
    }

    /// <summary>Measures the thinking player with low levels again, in more battles.</summary>
    public async Task<MissionScores> RemeasureWeak(FightPool pool, MissionInfo mission, int firstSeed) => this with
    {
        ThinkingWeak = await Score.Measure(
            pool, mission, MissionPlan.ForKnownMission(mission).Weaken(LevelReduction), Policy.Thinking, firstSeed,
            FewSeeds * MarginOfError.RetryFactor),
    };

    /// <summary>Tries the decks again, in more battles.</summary>
    public async Task<MissionScores> RemeasureTrials(FightPool pool, MissionInfo mission, int firstSeed) =>
        this with { Trials = await DeckTrial.Measure(pool, mission, firstSeed, MarginOfError.RetryFactor) };
}
