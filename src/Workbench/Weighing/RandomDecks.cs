using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures which cards win, by fights with random decks of the cards that a player can have at each mission.</summary>
static class RandomDecks
{
    const int DecksForMission = 40, FirstMission = 201;

    /// <returns>by how many percent points decks with each card win more often than others in the same missions</returns>
    public static async Task<Dictionary<CreatureType, Measured>> Measure(FightCrew crew, Band worth)
    {
        var missions = GameContent.Missions.Where(static it => it.Id >= FirstMission).ToList();
        var found = (await Task.WhenAll(missions.Select(it => Fight(crew, it))))
            .SelectMany(static it => it).ToLookup(static it => it.Card, static it => 100 * it.Gain);
        return found.ToDictionary(static it => it.Key, it => new Measured(it.Average(), worth, Doubt.OfMean([.. it])));
    }

    static async Task<IEnumerable<(CreatureType Card, double Gain)>> Fight(FightCrew crew, MissionInfo mission)
    {
        var plan = MissionPlan.Of(mission);
        CreatureType[] open = Career.Usual.GetChoice(mission);
        var dice = new Random(mission.Id);
        var decks = Enumerable.Range(0, DecksForMission).Select(_ => DeckFinder.DrawDeck(open, dice)).ToList();
        bool[] wins = await Task.WhenAll(decks.Select(IsWonWith));
        return open.Where(card => decks.Exists(it => it.Contains(card)) && !decks.TrueForAll(it => it.Contains(card)))
            .Select(card => (card, ShareOfWins(card, isIn: true) - ShareOfWins(card, isIn: false)));

        async Task<bool> IsWonWith(CreatureType[] deck, int seed)
        {
            var ends = await crew.Fight(mission, new MissionPlan(plan.Level, plan.BusLevel, deck), CardPlayer.Policy.Plain, seed, seeds: 1);
            return ends[0].IsWon;
        }
        double ShareOfWins(CreatureType card, bool isIn) =>
            wins.Where((_, i) => decks[i].Contains(card) == isIn).Average(static isWon => isWon ? 1.0 : 0);
    }
}
