using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>How all players did in the missions of a set, and how many missions small or unchanged decks win.</summary>
/// <param name="NewcomerCards">what each card adds as long as the player can't choose his deck</param>
/// <param name="UnchangedDecks">the best decks of the quick and of the thinking player</param>
sealed record SetScores(
    int Set, IReadOnlyList<MissionScores> Missions, NewcomerCardTrial[] NewcomerCards, SmallDecks? SmallDecks,
    UnchangedDeck[] UnchangedDecks)
{
    /// <summary>The first set where a player has enough cards to choose a deck.</summary>
    public const int FirstSetWithChoice = 2;

    /// <summary>The first set where a player has enough cards to change the deck between missions.</summary>
    const int FirstSetWithDeckChanges = 3;

    /// <summary>Whether all missions of the set were fought, so that the targets for whole sets apply.</summary>
    public bool IsComplete { get; private init; }

    /// <param name="missions">in playing order</param>
    public static async Task<SetScores> Measure(FightPool pool, IReadOnlyList<MissionInfo> missions, int firstSeed, bool isComplete)
    {
        int set = missions[0].SetId;
        // not awaited yet: the pool fights these battles and those of the searches below at the same time
        var scores = isComplete ? MeasureWhole(pool, missions, firstSeed) : MeasureEach(pool, missions, firstSeed);
        var newcomerCards = isComplete ? NewcomerCardTrial.Measure(pool, missions, firstSeed) : Task.FromResult<NewcomerCardTrial[]>([]);

        SmallDecks? smallDecks = null;
        if (isComplete && set >= FirstSetWithChoice)
            smallDecks = await new SmallDeckSearch(pool, missions, firstSeed).Run();

        UnchangedDeck[] unchangedDecks = [];
        if (isComplete && set >= FirstSetWithDeckChanges)
            unchangedDecks = await Task.WhenAll(FindUnchangedDeck(CardPlayer.Policy.Quick), FindUnchangedDeck(CardPlayer.Policy.Thinking));

        return new SetScores(set, await scores, await newcomerCards, smallDecks, unchangedDecks) { IsComplete = isComplete };

        Task<UnchangedDeck> FindUnchangedDeck(CardPlayer.Policy player) =>
            new UnchangedDeckSearch(pool, missions, player, BalanceSheet.GetLossTarget(player), firstSeed).Run();
    }

    static Task<MissionScores[]> MeasureEach(FightPool pool, IReadOnlyList<MissionInfo> missions, int firstSeed) =>
        Task.WhenAll(missions.Select(it => MissionScores.Measure(pool, it, firstSeed)));

    /// <summary>Measures the missions. Values that miss a target of the whole set are measured again, in more battles.</summary>
    static async Task<MissionScores[]> MeasureWhole(FightPool pool, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        var scores = await MeasureEach(pool, missions, firstSeed);
        if (!BalanceSheet.GetWeakWins(scores).IsMet)
            scores = await Task.WhenAll(scores.Zip(missions, (it, mission) => it.RemeasureWeak(pool, mission, firstSeed)));
        if (!BalanceSheet.CountRequirements(scores).IsMet)
            scores = await Task.WhenAll(scores.Zip(missions, (it, mission) => it.RemeasureTrials(pool, mission, firstSeed)));

        return scores;
    }
}
