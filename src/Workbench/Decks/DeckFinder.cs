using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Searches for the best decks for a mission. Random decks fight with reduced levels, in rounds with fewer decks and more battles each.
/// The finalists must also win with the normal levels.
/// </summary>
static class DeckFinder
{
    public const int Wanted = 5;

    /// <summary>How many of these decks the player should own on arrival.</summary>
    public const int WantedOfOwn = 3;

    const int Drawn = 24;

    /// <summary>With normal levels too many decks would win.</summary>
    const int LevelsShort = 2;

    /// <summary>Where all enemies come at once, a simpler player loses even with the best deck.</summary>
    const CardPlayer.Policy Player = CardPlayer.Policy.Thinking;

    /// <summary>Battles per deck in each round, and the number of decks kept after it.</summary>
    static readonly (int Battles, int Kept)[] rounds = [(1, 32), (2, 20), (3, 14)];

    /// <summary>Consecutive wins that a deck needs, since one may be luck, and seeds to try.</summary>
    const int WinsInRow = 3, MostSeeds = 20;

    public static async Task<FoundDeck[]> Find(FightCrew crew, MissionInfo mission)
    {
        var searchOfOwn = FindAmong(Career.Usual.GetUsable(mission), crew, mission);
        var searchOfAny = FindAmong(Career.Usual.GetChoice(mission), crew, mission);
        var decks = (await searchOfOwn).Take(WantedOfOwn).Concat(await searchOfAny);
        return [.. decks.DistinctBy(static it => string.Join(' ', it.Cards)).Take(Wanted)];
    }

    /// <summary>Whether the campaign's player has these cards on first arrival at the mission.</summary>
    public static bool IsOfOwn(FoundDeck deck)
    {
        var usable = Career.Usual.GetUsable(MissionsStorage.Instance.Missions[deck.Mission]);
        return !CardsOf(deck).Except(usable).Any();
    }

    static async Task<FoundDeck[]> FindAmong(CreatureType[] open, FightCrew crew, MissionInfo mission)
    {
        var usual = MissionPlan.Of(mission);
        var decks = DrawDecks(open, mission).ConvertAll(static it => (Cards: it, Stars: 0));
        int seed = 1;
        foreach (var (battles, kept) in rounds)
        {
            int firstSeed = seed;
            seed += battles;
            int[] stars = await Task.WhenAll(decks.Select(it => CountStars(it.Cards, firstSeed, battles)));
            var counted = decks.Select((it, i) => (it.Cards, Stars: it.Stars + stars[i]));
            decks = [.. counted.OrderByDescending(static it => it.Stars).Take(kept)];
        }
        var found = await Task.WhenAll(decks.Select(it => FindSeed(crew, mission, usual, it.Cards)));
        return [.. found.OfType<FoundDeck>()];

        async Task<int> CountStars(CreatureType[] cards, int firstSeed, int battles)
        {
            var plan = new MissionPlan(usual.Level, usual.BusLevel, cards).ShortBy(LevelsShort);
            var ends = await crew.Fight(mission, plan, Player, firstSeed, battles);
            return ends.Sum(static it => it.Stars);
        }
    }

    /// <summary>Returns random decks, and for each a variant that suits the mission.</summary>
    static List<CreatureType[]> DrawDecks(CreatureType[] open, MissionInfo mission)
    {
        var dice = new Random(mission.Id);
        var drawn = Enumerable.Range(0, Drawn).Select(_ => DrawDeck(open, dice)).ToList();
        // some missions call for people who are rare in random decks
        var fitted = drawn.ConvertAll(deck => Sort(RoadDeck.Choose(mission, deck, open.OrderBy(_ => dice.Next()), static _ => 0)));
        var useful = drawn.Concat(fitted).Where(static it => it.Any(CanBreakBarricade));
        return [.. useful.DistinctBy(static it => string.Join(' ', it))];
    }

    /// <returns>the deck with a seed from which it wins several times in a row; null if there is none</returns>
    static async Task<FoundDeck?> FindSeed(FightCrew crew, MissionInfo mission, MissionPlan usual, CreatureType[] cards)
    {
        // the first few seeds are usually enough
        const int atOnce = 4;
        List<Fight.Outcome> ends = [];
        while (ends.Count < MostSeeds)
        {
            ends.AddRange(await crew.Fight(mission, new MissionPlan(usual.Level, usual.BusLevel, cards), Player, ends.Count + 1, atOnce));
            for (int i = 0; i + WinsInRow <= ends.Count; i++)
            {
                if (ends.GetRange(i, WinsInRow).TrueForAll(static it => it.IsWon))
                    return new FoundDeck(mission.Id, i + 1, ends[i].Stars, usual.BusLevel,
                        usual.Level, Array.ConvertAll(cards, static it => (int)it));
            }
        }
        return null;
    }

    /// <returns>the decks that still win several times in a row, with new seeds and current levels</returns>
    public static async Task<FoundDeck[]> Renew(FightCrew crew, MissionInfo mission, IEnumerable<FoundDeck> known)
    {
        var usual = MissionPlan.Of(mission);
        var renewed = await Task.WhenAll(known.Select(it => FindSeed(crew, mission, usual, CardsOf(it))));
        return [.. renewed.OfType<FoundDeck>()];
    }

    /// <summary>Returns the stars that a deck earns from its seed; 0 if it doesn't win.</summary>
    public static async Task<int> Fight(FightCrew crew, FoundDeck deck)
    {
        var mission = MissionsStorage.Instance.Missions[deck.Mission];
        var plan = new MissionPlan(deck.Level, deck.BusLevel, CardsOf(deck));
        var ends = await crew.Fight(mission, plan, Player, deck.Seed, seeds: 1);
        return ends[0].Stars;
    }

    public static CreatureType[] CardsOf(FoundDeck deck) => Array.ConvertAll(deck.Cards, static it => (CreatureType)it);

    public static CreatureType[] DrawDeck(CreatureType[] open, Random dice)
    {
        // makes decks differ even with few cards to choose from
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
