using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Percentage points that a card adds to a newcomer's wins. Until he owns more than six, the game puts all his cards into the deck, even
/// those that he was given. None of them may make it worse.
/// </summary>
sealed record AutomaticDeckTrial(CreatureType Card, Metric Wins)
{
    const int Seeds = 40;

    static readonly Band winsTarget = new(0, double.PositiveInfinity);

    /// <summary>Tries each card in all missions of this set where the campaign's player has it, but can't choose his deck.</summary>
    public static Task<AutomaticDeckTrial[]> Measure(FightPool pool, IReadOnlyList<MissionInfo> set, int firstSeed)
    {
        var missions = set.Where(HasAutomaticDeck).ToList();
        var cards = missions.SelectMany(GetDeck).Distinct();
        return Task.WhenAll(cards.Select(card =>
            MarginOfError.MeasureWithRetry(factor => Evaluate(card, Seeds * factor), it => it.Wins.IsMet)));

        async Task<AutomaticDeckTrial> Evaluate(CreatureType card, int seedCount)
        {
            var missionsWithCard = missions.FindAll(it => GetDeck(it).Contains(card));
            var with = Task.WhenAll(missionsWithCard.Select(it => Fight(it, GetDeck(it), seedCount)));
            var without = Task.WhenAll(missionsWithCard.Select(it => Fight(it, [.. GetDeck(it).Where(other => other != card)], seedCount)));
            return new AutomaticDeckTrial(card, WinShare.From(await with).GetLead(WinShare.From(await without), winsTarget));
        }

        Task<Score> Fight(MissionInfo mission, IReadOnlyList<CreatureType> deck, int seedCount)
        {
            var plan = MissionPlan.ForMission(mission) with { Deck = deck };
            return Score.Measure(pool, mission, plan, CardPlayer.Policy.Ordinary, firstSeed, seedCount);
        }
    }

    /// <summary>Whether the player has several cards there, but no more than fit into the deck.</summary>
    static bool HasAutomaticDeck(MissionInfo mission) =>
        CampaignHistory.Default.Arrivals[mission.Id].Owned.Length is > 1 and <= UnitsManager.MaxUnitsForBattle;

    static IReadOnlyList<CreatureType> GetDeck(MissionInfo mission) => MissionPlan.ForMission(mission).Deck;
}
