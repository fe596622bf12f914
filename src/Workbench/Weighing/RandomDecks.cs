using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures which cards help to win, using random decks of the cards available at each mission.</summary>
static class RandomDecks
{
    const int DecksForMission = 40;
    const int FirstMission = 201;

    /// <returns>percentage points by which decks with each card win more often than others in the same missions</returns>
    public static async Task<Dictionary<CreatureType, Measured>> Measure(FightCrew crew, Band worth)
    {
        var missions = GameContent.Missions.Where(static it => it.Id >= FirstMission).ToList();
        var gainsOfMissions = await Task.WhenAll(missions.Select(it => MeasureIn(it, crew)));
        var percentOfCards = gainsOfMissions.SelectMany(static it => it).ToLookup(static it => it.Card, static it => 100 * it.Gain);
        return percentOfCards.ToDictionary(static it => it.Key, it => new Measured(it.Average(), worth, Doubt.OfMean([.. it])));
    }

    /// <returns>how much each card raises the win rate</returns>
    static async Task<IEnumerable<(CreatureType Card, double Gain)>> MeasureIn(MissionInfo mission, FightCrew crew)
    {
        var plan = MissionPlan.Of(mission);
        CreatureType[] open = Career.Usual.GetChoice(mission);
        var dice = new Random(mission.Id);
        var decks = Enumerable.Range(0, DecksForMission).Select(_ => DeckFinder.DrawDeck(open, dice)).ToList();
        bool[] wins = await Task.WhenAll(decks.Select(IsWonWith));
        // a card that is in all decks or in none can't be compared
        var comparable = open.Where(card => decks.Exists(it => it.Contains(card)) && decks.Exists(it => !it.Contains(card)));
        return comparable.Select(card => (card, ShareOfWins(card, isIn: true) - ShareOfWins(card, isIn: false)));

        async Task<bool> IsWonWith(CreatureType[] deck, int seed)
        {
            var ends = await crew.Fight(mission, new MissionPlan(plan.Level, plan.BusLevel, deck), CardPlayer.Policy.Plain, seed, seeds: 1);
            return ends[0].IsWon;
        }

        double ShareOfWins(CreatureType card, bool isIn) =>
            wins.Where((_, i) => decks[i].Contains(card) == isIn).Average(static isWon => isWon ? 1.0 : 0);
    }
}
