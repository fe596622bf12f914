using static Skelmoor.Debugging.CardPlayer;

namespace Skelmoor.Workbench;

/// <summary>How each of the workbench's players did in one mission.</summary>
/// <param name="People">number of people in the deck</param>
/// <param name="FirstTry">the ordinary player with his usual deck</param>
/// <param name="Refilled">the ordinary player who buys full rage in each fight, as soon as it is offered</param>
/// <param name="RefilledLate">the same, once the fight gets hard</param>
/// <param name="HandsRefilled">the same as <c>Refilled</c> without shooters; only where the mission calls for guns</param>
/// <param name="OrdinaryShort">the ordinary player with cards and bus two levels lower</param>
/// <param name="Trials">the plain player with decks of a single idea</param>
sealed record MissionScores(
    int Id, bool HasBoss, int People, Score Idle, Score FirstTry, Score Ordinary,
    Score Refilled, Score RefilledLate, Score? HandsRefilled,
    Score Thinking, Score OrdinaryShort, Score ThinkingShort, DeckTrial[] Trials)
{
    const int LevelsShort = 2;

    /// <summary>Battles per figure. Figures for a whole set need fewer than those for a single mission.</summary>
    const int IdleSeeds = 3, Seeds = 120, FewSeeds = 60;

    public double LongestStand =>
        new[] { FirstTry, Ordinary, Refilled, Thinking, OrdinaryShort, ThinkingShort }.Max(static it => it.LongestStand);

    public static async Task<MissionScores> Measure(FightCrew crew, MissionInfo mission, int firstSeed)
    {
        var plan = MissionPlan.ForRoad(mission);
        int people = plan.Deck.Count(UnitsManager.IsCollectableHumanPerson);
        var idle = Fight(plan, Policy.Idle, IdleSeeds);
        var firstTry = Danger.Measure(crew, mission, firstSeed);
        // most missions call for no other deck
        var ordinary = plan.Deck.SequenceEqual(MissionPlan.Of(mission).Deck) ? firstTry : Fight(plan, Policy.Ordinary, Seeds);
        var refilled = Fight(plan with { BuysRage = Refill.AtOnce }, Policy.Ordinary, FewSeeds);
        var refilledLate = Fight(plan with { BuysRage = Refill.WhenHard }, Policy.Ordinary, FewSeeds);
        var thinking = Doubt.MeasureTwice(times => Fight(plan, Policy.Thinking, Seeds * times), it =>
            BalanceSheet.FiguresOf(mission.Id, mission.HasBoss, people, it).All(static figure => figure.IsRight));
        var ordinaryShort = Fight(plan.ShortBy(LevelsShort), Policy.Ordinary, FewSeeds);
        var thinkingShort = Fight(plan.ShortBy(LevelsShort), Policy.Thinking, FewSeeds);
        var trials = Doubt.MeasureTwice(times => DeckTrial.Measure(crew, mission, firstSeed, times),
            it => Told.FindWishes(mission, it).All(static wish => wish.Lead.IsRight));
        Score? handsRefilled = null;
        var hands = (await trials).FirstOrDefault(static it => it.Idea == DeckTrial.Hands);
        if (hands != null && RoadWish.FindMissing(mission, hands.Cards) == DamageType.Range)
        {
            var planOfHands = DeckTrial.PlanFor(mission, hands.Cards) with { BuysRage = Refill.AtOnce };
            handsRefilled = await Fight(planOfHands, Policy.Ordinary, FewSeeds);
        }
        return new MissionScores(
            mission.Id, mission.HasBoss, people, await idle, await firstTry, await ordinary,
            await refilled, await refilledLate, handsRefilled,
            await thinking, await ordinaryShort, await thinkingShort, await trials);

        Task<Score> Fight(MissionPlan with, Policy policy, int seeds) => Score.Measure(crew, mission, with, policy, firstSeed, seeds);
    }

    /// <summary>Measures the thinking player with low levels again, in more battles.</summary>
    public async Task<MissionScores> MeasureShortAgain(FightCrew crew, MissionInfo mission, int firstSeed) => this with
    {
        ThinkingShort = await Score.Measure(
            crew, mission, MissionPlan.ForRoad(mission).ShortBy(LevelsShort), Policy.Thinking, firstSeed, FewSeeds * Doubt.Times),
    };

    /// <summary>Tries the decks again, in more battles.</summary>
    public async Task<MissionScores> TryDecksAgain(FightCrew crew, MissionInfo mission, int firstSeed) =>
        this with { Trials = await DeckTrial.Measure(crew, mission, firstSeed, Doubt.Times) };
}
