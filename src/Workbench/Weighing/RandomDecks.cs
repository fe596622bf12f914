using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures which cards help to win, using random decks of the cards available at each mission.</summary>
static class RandomDecks
{
    const int DecksForMission = 40;
    const int FirstMission = 201;

    /// <returns>percentage points by which decks with each card win more often than others in the same missions</returns>
    public static async Task<Dictionary<CreatureType, Metric>> Measure(FightPool pool, Band target)
    {
        var missions = GameContent.Missions.Where(it => it.Id >= FirstMission).ToList();
        var missionGains = await Task.WhenAll(missions.Select(it => MeasureIn(it, pool)));
        var cardGains = missionGains.SelectMany(it => it).ToLookup(it => it.Card, it => 100 * it.Gain);
        return cardGains.ToDictionary(it => it.Key, it => new Metric(it.Average(), target, MarginOfError.ForMean([.. it])));
    }

    /// <returns>how much each card raises the win rate</returns>
    static async Task<IEnumerable<(CreatureType Card, double Gain)>> MeasureIn(MissionInfo mission, FightPool pool)
    {
        var plan = MissionPlan.ForMission(mission);
        CreatureType[] available = CampaignHistory.Default.GetObtainableCards(mission);
        var random = new Random(mission.Id);
        var decks = Enumerable.Range(0, DecksForMission).Select(_ => DeckFinder.GetRandomDeck(available, random)).ToList();
        bool[] wins = await Task.WhenAll(decks.Select((deck, i) => IsWonWith(deck, seed: i)));
        // a card that is in all decks or in none can't be compared
        var comparable = available.Where(card =>
        {
            int decksWithCard = decks.Count(it => it.Contains(card));
            return decksWithCard > 0 && decksWithCard < decks.Count;
        });
        return comparable.Select(card => (card, GetWinRate(card, isIn: true) - GetWinRate(card, isIn: false)));

        async Task<bool> IsWonWith(CreatureType[] deck, int seed)
        {
            var deckPlan = new MissionPlan(plan.Level, plan.BusLevel, deck);
            var outcomes = await pool.RunFights(mission, deckPlan, CardPlayer.Policy.Quick, seed, seedCount: 1);
            return outcomes[0].IsWon;
        }

        double GetWinRate(CreatureType card, bool isIn) =>
            wins.Where((_, i) => decks[i].Contains(card) == isIn).Average(isWon => isWon ? 1.0 : 0);
    }
}
