using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// One set of the campaign: how all players fared in its missions, and how far few cards or an unchanged deck get in them.
/// </summary>
/// <param name="Unchanged">the best deck of the plain player, and that of the thinking one</param>
sealed record SetScores(int Set, IReadOnlyList<MissionScores> Missions, LeanDecks? Lean, UnchangedDeck[] Unchanged)
{
    /// <summary>The first set where a player has enough cards to be blamed for playing only one.</summary>
    public const int FirstSetWithChoice = 2;

    /// <summary>The first set where a player has enough cards to change the deck from road to road.</summary>
    const int FirstSetWithChange = 3;

    /// <summary>Whether all missions of the set were fought, so that the targets for whole sets apply.</summary>
    public bool IsWhole { get; private init; }

    /// <param name="missions">in the order in which they are played</param>
    /// <param name="isWhole">looks for decks that do well in all of them, which takes longer</param>
    public static async Task<SetScores> Measure(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed, bool isWhole)
    {
        int set = missions[0].SetId;
        var scores = isWhole ? MeasureWhole(crew, missions, firstSeed) : MeasureEach(crew, missions, firstSeed);
        var lean = !isWhole || set < FirstSetWithChoice ? null : await new LeanSearch(crew, missions, firstSeed).Run();
        UnchangedDeck[] unchanged = !isWhole || set < FirstSetWithChange ? [] : await Task.WhenAll(
            ((CardPlayer.Policy[])[CardPlayer.Policy.Plain, CardPlayer.Policy.Thinking])
            .Select(player => new UnchangedDeckSearch(crew, missions, player, BalanceSheet.StopsFor(player), firstSeed).Run()));
        return new SetScores(set, await scores, lean, unchanged) { IsWhole = isWhole };
    }

    static Task<MissionScores[]> MeasureEach(FightCrew crew, IReadOnlyList<MissionInfo> missions, int firstSeed) =>
        Task.WhenAll(missions.Select(it => MissionScores.Measure(crew, it, firstSeed)));

    /// <summary>Measures the missions, and then, in more battles, once more the figures that miss a target of the whole set.</summary>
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
