using static Skelmoor.Debugging.CardPlayer;

namespace Skelmoor.Workbench;

/// <summary>One mission as each of the workbench's players fared in it.</summary>
/// <param name="People">in the deck</param>
/// <param name="Short">the plain player with cards and bus two levels lower</param>
/// <param name="Trials">the plain player with decks of a single idea</param>
sealed record MissionScores(int Id, bool HasBoss, int People, Score Idle, Score Cheap, Score Plain, Score Short, DeckTrial[] Trials)
{
    const int LevelsShort = 2;

    /// <summary>The plain player's figures are judged mission by mission, those of the others over a set: they need fewer battles.</summary>
    const int IdleSeeds = 5, PlainSeeds = 160, OtherSeeds = 20;

    public static MissionScores Measure(MissionInfo mission, int firstSeed)
    {
        var plan = MissionPlan.Of(mission);
        return new MissionScores(
            mission.Id, mission.HasBoss, plan.Deck.Count(UnitsManager.IsCollectableHumanPerson),
            Score.Measure(mission, plan, Policy.Idle, firstSeed, IdleSeeds),
            Score.Measure(mission, plan, Policy.Cheap, firstSeed, OtherSeeds),
            Score.MeasureClosely(mission, plan, Policy.Plain, firstSeed, PlainSeeds),
            Score.Measure(mission, plan.ShortBy(LevelsShort), Policy.Plain, firstSeed, OtherSeeds),
            DeckTrial.Measure(mission, firstSeed));
    }
}
