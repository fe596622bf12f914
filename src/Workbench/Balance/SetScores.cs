using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>How all players did in the missions of a set, and how many missions small or unchanged decks win.</summary>
/// <param name="Unchanged">the best decks of the plain and of the thinking player</param>
sealed record SetScores(int Set, IReadOnlyList<MissionScores> Missions, LeanDecks? Lean, UnchangedDeck[] Unchanged)
{
    /// <summary>The first set where a player has enough cards to choose a deck.</summary>
    public const int FirstSetWithChoice = 2;

    /// <summary>The first set where a player has enough cards to change the deck between missions.</summary>
    const int FirstSetWithChange = 3;

    /// <summary>Whether all missions of the set were fought, so that the targets for whole sets apply.</summary>
    public bool IsWhole { get; private init; }

    /// <param name="missions">in playing order</param>
    public static async Task<SetScores> Measure(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed, bool isWhole)
    {
        int set = missions[0].SetId;
        var scores = isWhole ? MeasureWhole(crew, missions, firstSeed) : MeasureEach(crew, missions, firstSeed);
        LeanDecks? lean = null;
        if (isWhole && set >= FirstSetWithChoice)
            lean = await new LeanSearch(crew, missions, firstSeed).Run();
        UnchangedDeck[] unchanged = [];
        if (isWhole && set >= FirstSetWithChange)
            unchanged = await Task.WhenAll(FindUnchangedDeck(CardPlayer.Policy.Plain), FindUnchangedDeck(CardPlayer.Policy.Thinking));
        return new SetScores(set, await scores, lean, unchanged) { IsWhole = isWhole };

        Task<UnchangedDeck> FindUnchangedDeck(CardPlayer.Policy player) =>
            new UnchangedDeckSearch(crew, missions, player, BalanceSheet.StopsFor(player), firstSeed).Run();
    }

    static Task<MissionScores[]> MeasureEach(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed) =>
        Task.WhenAll(missions.Select(it => MissionScores.Measure(crew, it, firstSeed)));

    /// <summary>Measures the missions. Figures that miss a target of the whole set are measured again, in more battles.</summary>
    static async Task<MissionScores[]> MeasureWhole(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed)
    {
        var scores = await MeasureEach(crew, missions, firstSeed);
        if (!BalanceSheet.LaterShort(scores).IsRight)
            scores = await Task.WhenAll(scores.Zip(missions, (it, mission) => it.MeasureShortAgain(crew, mission, firstSeed)));
        if (!BalanceSheet.CountQuestions(scores).IsRight)
            scores = await Task.WhenAll(scores.Zip(missions, (it, mission) => it.TryDecksAgain(crew, mission, firstSeed)));
        return scores;
    }
}
