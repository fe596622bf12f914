using static Skelmoor.Debugging.CardPlayer;

namespace Skelmoor.Workbench;

/// <summary>One mission as each of the workbench's players fared in it.</summary>
/// <param name="People">in the deck</param>
/// <param name="OrdinaryShort">with cards and bus two levels lower, as is the next</param>
/// <param name="Trials">the plain player with decks of a single idea</param>
sealed record MissionScores(
    int Id, bool HasBoss, int People, Score Idle, Score Ordinary, Score Thinking, Score OrdinaryShort, Score ThinkingShort, DeckTrial[] Trials)
{
    const int LevelsShort = 2;

    /// <summary>At level the figures are judged mission by mission, all others over a set: they need fewer battles.</summary>
    const int IdleSeeds = 3, Seeds = 120, ShortSeeds = 60;

    public static async Task<MissionScores> Measure(FightCrew crew, MissionInfo mission, int firstSeed)
    {
        var plan = MissionPlan.ForRoad(mission);
        var idle = Fight(plan, Policy.Idle, IdleSeeds);
        var ordinary = Fight(plan, Policy.Ordinary, Seeds);
        var thinking = Fight(plan, Policy.Thinking, Seeds);
        var ordinaryShort = Fight(plan.ShortBy(LevelsShort), Policy.Ordinary, ShortSeeds);
        var thinkingShort = Fight(plan.ShortBy(LevelsShort), Policy.Thinking, ShortSeeds);
        var trials = DeckTrial.Measure(crew, mission, firstSeed);
        return new MissionScores(
            mission.Id, mission.HasBoss, plan.Deck.Count(UnitsManager.IsCollectableHumanPerson),
            await idle, await ordinary, await thinking, await ordinaryShort, await thinkingShort, await trials);

        Task<Score> Fight(MissionPlan with, Policy policy, int seeds) => Score.Measure(crew, mission, with, policy, firstSeed, seeds);
    }
}
