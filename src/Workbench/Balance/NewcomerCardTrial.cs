using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Percentage points that a card adds to the wins of a newcomer, who can't choose his deck yet. Not even a card that he was given may make
/// it worse.
/// </summary>
sealed record NewcomerCardTrial(CreatureType Card, Metric Wins)
{
    const int Seeds = 40;

    static readonly Band winsTarget = new(0, double.PositiveInfinity);

    /// <summary>
    /// Tries each card in all missions of this set where the campaign's player has it, but can't choose his deck. The first person isn't
    /// tried, because the others are meant to replace him: a newcomer who still hires him loses more often.
    /// </summary>
    public static Task<NewcomerCardTrial[]> Measure(FightPool pool, IReadOnlyList<MissionInfo> set, int firstSeed)
    {
        var missions = set.Where(it => !UnitsManager.CanChooseDeck(CountCards(it))).ToList();
        var cards = missions.SelectMany(GetDeck).Distinct().Except(GetDeck(MissionsStorage.Instance.FirstMission));
        return Task.WhenAll(cards.Select(card =>
            MarginOfError.MeasureWithRetry(factor => Evaluate(card, Seeds * factor), it => it.Wins.IsMet)));

        async Task<NewcomerCardTrial> Evaluate(CreatureType card, int seedCount)
        {
            var missionsWithCard = missions.FindAll(it => GetDeck(it).Contains(card));
            var with = Task.WhenAll(missionsWithCard.Select(it => Fight(it, GetDeck(it), seedCount)));
            var without = Task.WhenAll(missionsWithCard.Select(it => Fight(it, [.. GetDeck(it).Where(other => other != card)], seedCount)));
            return new NewcomerCardTrial(card, WinShare.From(await with).GetLead(WinShare.From(await without), winsTarget));
        }

        Task<Score> Fight(MissionInfo mission, IReadOnlyList<CreatureType> deck, int seedCount)
        {
            var plan = MissionPlan.ForMission(mission) with { Deck = deck };
            return Score.Measure(pool, mission, plan, CardPlayer.Policy.Ordinary, firstSeed, seedCount);
        }
    }

    static int CountCards(MissionInfo mission) => CampaignHistory.Default.Arrivals[mission.Id].Owned.Length;

    static IReadOnlyList<CreatureType> GetDeck(MissionInfo mission) => MissionPlan.ForMission(mission).Deck;
}
