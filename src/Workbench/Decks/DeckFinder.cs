using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Looks for the best decks among many that can be had on arrival at a mission. First they fight with levels that are too low, in rounds of
/// fewer decks and more battles each. Those that are left must win with the right levels.
/// </summary>
static class DeckFinder
{
    public const int Wanted = 5;

    /// <summary>How many of them the campaign's player can bring on arrival: advice is of use if it can be followed.</summary>
    public const int WantedOfOwn = 3;

    const int MostDrawn = 24, LevelsShort = 2;

    /// <summary>Where enemies come all at once, a player who doesn't think would lose even with the best deck.</summary>
    const CardPlayer.Policy Player = CardPlayer.Policy.Thinking;

    /// <summary>How many battles each deck fights in a round, and how many decks are kept after it.</summary>
    static readonly (int Battles, int Kept)[] rounds = [(1, 32), (2, 20), (3, 14)];

    /// <summary>Wins in a row that a deck needs: players are shown it, so it shouldn't have won by luck.</summary>
    const int WinsInRow = 3;
    const int MostSeeds = 20;

    /// <returns>the best first; fewer than five where there are too few cards, or too few that win</returns>
    public static async Task<FoundDeck[]> Find(FightCrew crew, MissionInfo mission)
    {
        var own = FindAmong(Career.Usual.GetUsable(mission), crew, mission);
        var any = FindAmong(Career.Usual.GetChoice(mission), crew, mission);
        return [.. (await own).Take(WantedOfOwn).Concat(await any).DistinctBy(static it => string.Join(' ', it.Cards)).Take(Wanted)];
    }

    /// <summary>Whether the campaign's player could bring this deck to its mission at once.</summary>
    public static bool IsOfOwn(FoundDeck deck) =>
        !CardsOf(deck).Except(Career.Usual.GetUsable(MissionsStorage.Instance.Missions[deck.Mission])).Any();

    static async Task<FoundDeck[]> FindAmong(CreatureType[] open, FightCrew crew, MissionInfo mission)
    {
        var usual = MissionPlan.Of(mission);
        var dice = new Random(mission.Id);
        var drawn = Enumerable.Range(0, MostDrawn).Select(_ => DrawDeck(open, dice)).ToList();
        // where a road asks for certain people, hardly a deck that is drawn blindly brings them
        var fitted = drawn.ConvertAll(deck => Sort(RoadDeck.Choose(mission, deck, open.OrderBy(_ => dice.Next()), static _ => 0)));
        var decks = drawn.Concat(fitted).Where(static it => it.Any(CanBreakBarricade))
            .DistinctBy(static it => string.Join(' ', it)).Select(static it => (Cards: it, Worth: 0.0)).ToList();
        int seed = 1;
        foreach (var (battles, kept) in rounds)
        {
            int first = seed;
            seed += battles;
            var ends = await Task.WhenAll(decks.Select(it =>
                crew.Fight(mission, new MissionPlan(usual.Level, usual.BusLevel, it.Cards).ShortBy(LevelsShort), Player, first, battles)));
            // stars decide between decks that win equally often
            decks = [.. decks.Zip(ends, static (deck, end) => deck with { Worth = deck.Worth + end.Sum(static it => it.Stars) })
                .OrderByDescending(static it => it.Worth).Take(kept)];
        }
        var found = await Task.WhenAll(decks.Select(it => FindSeed(crew, mission, usual, it.Cards)));
        return [.. found.OfType<FoundDeck>()];
    }

    /// <returns>the deck with a seed from which it wins several times; null if there is no such seed</returns>
    static async Task<FoundDeck?> FindSeed(FightCrew crew, MissionInfo mission, MissionPlan usual, CreatureType[] cards)
    {
        // mostly the first few tell
        const int atOnce = 4;
        List<Fight.Outcome> ends = [];
        while (ends.Count < MostSeeds)
        {
            ends.AddRange(await crew.Fight(mission, new MissionPlan(usual.Level, usual.BusLevel, cards), Player, ends.Count + 1, atOnce));
            int start = Enumerable.Range(0, ends.Count - WinsInRow + 1)
                .FirstOrDefault(i => ends.Skip(i).Take(WinsInRow).All(static it => it.IsWon), defaultValue: -1);
            if (start >= 0)
                return new FoundDeck(mission.Id, start + 1, ends[start].Stars, usual.BusLevel,
                    usual.Level, Array.ConvertAll(cards, static it => (int)it));
        }
        return null;
    }

    /// <returns>those of the decks that still win several times in a row, with new seeds and today's levels</returns>
    public static async Task<FoundDeck[]> Renew(FightCrew crew, MissionInfo mission, IEnumerable<FoundDeck> known)
    {
        var usual = MissionPlan.Of(mission);
        return [.. (await Task.WhenAll(known.Select(it => FindSeed(crew, mission, usual, CardsOf(it))))).OfType<FoundDeck>()];
    }

    /// <returns>the stars that it earns; 0 if it doesn't win</returns>
    public static async Task<int> Fight(FightCrew crew, FoundDeck deck) => (await crew.Fight(
        MissionsStorage.Instance.Missions[deck.Mission],
        new MissionPlan(deck.Level, deck.BusLevel, CardsOf(deck)), Player, deck.Seed, seeds: 1))[0].Stars;

    public static CreatureType[] CardsOf(FoundDeck deck) => Array.ConvertAll(deck.Cards, static it => (CreatureType)it);

    /// <summary>Draws a deck. While there are hardly more cards than seats, decks differ by the cards that they leave out.</summary>
    public static CreatureType[] DrawDeck(CreatureType[] open, Random dice)
    {
        const int mostLeftOut = 2;
        CreatureType[] cards = [.. open];
        dice.Shuffle(cards);
        int size = Math.Clamp(cards.Length - dice.Next(mostLeftOut + 1), 1, UnitsManager.MaxUnitsForBattle);
        return Sort(cards.Take(size));
    }

    static CreatureType[] Sort(IEnumerable<CreatureType> cards) =>
        [.. cards.OrderBy(static it => UnitsManager.TemplateOf(it).PresentationOrderId)];

    static bool CanBreakBarricade(CreatureType card) =>
        UnitsManager.IsCollectableHumanPerson(card) && UnitsManager.TemplateOf(card).IsMeleeUnit;
}
