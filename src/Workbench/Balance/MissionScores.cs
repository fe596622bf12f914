using static Skelmoor.Debugging.CardPlayer;

namespace Skelmoor.Workbench;

/// <summary>One mission as each of the workbench's players fared in it.</summary>
/// <param name="People">in the deck</param>
/// <param name="Short">the plain player with cards and bus two levels lower</param>
/// <param name="Trials">the plain player with decks of a single idea</param>
sealed record MissionScores(int Id, bool HasBoss, int People, Score Idle, Score Ordinary, Score Plain, Score Short, DeckTrial[] Trials)
{
    const int LevelsShort = 2;

    /// <summary>The figures of plain and ordinary players are judged mission by mission, those of the others over a set: they need fewer battles.</summary>
    const int IdleSeeds = 3, PlainSeeds = 320, OrdinarySeeds = 120, ShortSeeds = 60;

    public static async Task<MissionScores> Measure(FightCrew crew, MissionInfo mission, int firstSeed)
    {
        var plan = MissionPlan.Of(mission);
        var idle = Score.Measure(crew, mission, plan, Policy.Idle, firstSeed, IdleSeeds);
        var ordinary = Score.Measure(crew, mission, plan, Policy.Ordinary, firstSeed, OrdinarySeeds);
        var plain = Score.MeasureClosely(crew, mission, plan, Policy.Plain, firstSeed, PlainSeeds);
        var @short = Score.Measure(crew, mission, plan.ShortBy(LevelsShort), Policy.Plain, firstSeed, ShortSeeds);
        var trials = DeckTrial.Measure(crew, mission, firstSeed);
        return new MissionScores(
            mission.Id, mission.HasBoss, plan.Deck.Count(UnitsManager.IsCollectableHumanPerson), await idle, await ordinary, await plain, await @short, await trials);
    }
}
