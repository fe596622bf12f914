using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Searches for the best decks for a mission. Random decks fight with reduced levels, in rounds with fewer decks and more battles each.
/// The finalists must also win with the normal levels.
/// </summary>
static class DeckFinder
{
    public const int TargetCount = 5;

    /// <summary>How many of these decks the player should own on arrival.</summary>
    public const int TargetOwnedCount = 3;

    const int RandomDeckCount = 24;

    /// <summary>With normal levels too many decks would win.</summary>
    const int LevelReduction = 2;

    /// <summary>Where all enemies come at once, a simpler player loses even with the best deck.</summary>
    const CardPlayer.Policy PlayerPolicy = CardPlayer.Policy.Thinking;

    /// <summary>Battles per deck in each round, and the number of decks kept after it.</summary>
    static readonly (int Battles, int Kept)[] rounds = [(1, 32), (2, 20), (3, 14)];

    /// <summary>Consecutive wins that a deck needs, since one may be luck, and seeds to try.</summary>
    const int WinsInRow = 3, MaxSeeds = 20;

    public static async Task<FoundDeck[]> Find(FightPool pool, MissionInfo mission)
    {
        var ownedSearch = FindDecks(CampaignHistory.Default.GetUsableOwnedCards(mission), pool, mission);
        var availableSearch = FindDecks(CampaignHistory.Default.GetObtainableCards(mission), pool, mission);
        var decks = (await ownedSearch).Take(TargetOwnedCount).Concat(await availableSearch);
        return [.. decks.DistinctBy(it => string.Join(' ', it.Cards)).Take(TargetCount)];
    }

    /// <summary>Whether the campaign's player has these cards on first arrival at the mission.</summary>
    public static bool UsesOwnedCards(FoundDeck deck)
    {
        var usable = CampaignHistory.Default.GetUsableOwnedCards(MissionsStorage.Instance.Missions[deck.Mission]);
        return GetCards(deck).All(usable.Contains);
    }

    static async Task<FoundDeck[]> FindDecks(CreatureType[] available, FightPool pool, MissionInfo mission)
    {
        var defaultPlan = MissionPlan.ForMission(mission);
        var decks = GetCandidateDecks(available, mission).ConvertAll(it => (Cards: it, Stars: 0));
        int seed = 1;
        foreach (var (battles, keptCount) in rounds)
        {
            int firstSeed = seed;
            seed += battles;

            int[] stars = await Task.WhenAll(decks.Select(it => CountStars(it.Cards, firstSeed, battles)));
            var counted = decks.Select((it, i) => (it.Cards, Stars: it.Stars + stars[i]));
            decks = [.. counted.OrderByDescending(it => it.Stars).Take(keptCount)];
        }

        var foundDecks = await Task.WhenAll(decks.Select(it => FindSeed(pool, mission, defaultPlan, it.Cards)));
        return [.. foundDecks.OfType<FoundDeck>()];

        async Task<int> CountStars(CreatureType[] cards, int firstSeed, int battles)
        {
            var plan = new MissionPlan(defaultPlan.Level, defaultPlan.BusLevel, cards).Weaken(LevelReduction);
            var outcomes = await pool.RunFights(mission, plan, PlayerPolicy, firstSeed, battles);
            return outcomes.Sum(it => it.Stars);
        }
    }

    /// <summary>Returns random decks, and for each a variant that suits the mission.</summary>
    static List<CreatureType[]> GetCandidateDecks(CreatureType[] available, MissionInfo mission)
    {
        var random = new Random(mission.Id);
        var randomDecks = Enumerable.Range(0, RandomDeckCount).Select(_ => GetRandomDeck(available, random)).ToList();
        // some missions call for people who are rare in random decks
        var fitted = randomDecks.ConvertAll(deck =>
            Sort(MissionDeck.Choose(mission, deck, owned: [.. available.OrderBy(_ => random.Next())], getLevel: _ => 0)));
        var useful = randomDecks.Concat(fitted).Where(it => it.Any(CanBreakBarricade));
        return [.. useful.DistinctBy(it => string.Join(' ', it))];
    }

    /// <returns>the deck with a seed from which it wins several times in a row; null if there is none</returns>
    static async Task<FoundDeck?> FindSeed(FightPool pool, MissionInfo mission, MissionPlan defaultPlan, CreatureType[] cards)
    {
        // the first few seeds are usually enough
        const int seedsAtOnce = 4;
        var plan = new MissionPlan(defaultPlan.Level, defaultPlan.BusLevel, cards);
        List<Fight.Outcome> outcomes = [];
        while (outcomes.Count < MaxSeeds)
        {
            outcomes.AddRange(await pool.RunFights(mission, plan, PlayerPolicy, outcomes.Count + 1, seedsAtOnce));

            for (int i = 0; i + WinsInRow <= outcomes.Count; i++)
            {
                if (outcomes.GetRange(i, WinsInRow).TrueForAll(it => it.IsWon))
                    return new FoundDeck(mission.Id, i + 1, outcomes[i].Stars, defaultPlan.BusLevel,
                        defaultPlan.Level, Array.ConvertAll(cards, it => (int)it));
            }
        }

        return null;
    }

    /// <returns>the decks that still win several times in a row, with new seeds and current levels</returns>
    public static async Task<FoundDeck[]> FindNewSeeds(FightPool pool, MissionInfo mission, IEnumerable<FoundDeck> known)
    {
        var defaultPlan = MissionPlan.ForMission(mission);
        var renewed = await Task.WhenAll(known.Select(it => FindSeed(pool, mission, defaultPlan, GetCards(it))));
        return [.. renewed.OfType<FoundDeck>()];
    }

    /// <summary>Returns the stars that a deck earns from its seed; 0 if it doesn't win.</summary>
    public static async Task<int> Fight(FightPool pool, FoundDeck deck)
    {
        var mission = MissionsStorage.Instance.Missions[deck.Mission];
        var plan = new MissionPlan(deck.Level, deck.BusLevel, GetCards(deck));
        var outcomes = await pool.RunFights(mission, plan, PlayerPolicy, deck.Seed, seedCount: 1);
        return outcomes[0].Stars;
    }

    public static CreatureType[] GetCards(FoundDeck deck) => Array.ConvertAll(deck.Cards, it => (CreatureType)it);

    public static CreatureType[] GetRandomDeck(CreatureType[] available, Random random)
    {
        // makes decks differ even with few cards to choose from
        const int maxLeftOut = 2;
        CreatureType[] cards = [.. available];
        random.Shuffle(cards);

        int size = Math.Clamp(cards.Length - random.Next(maxLeftOut + 1), 1, UnitsManager.MaxUnitsForBattle);
        return Sort(cards.Take(size));
    }

    static CreatureType[] Sort(IEnumerable<CreatureType> cards) =>
        [.. cards.OrderBy(it => UnitsManager.GetTemplate(it).PresentationOrderId)];

    static bool CanBreakBarricade(CreatureType card) =>
        UnitsManager.IsCollectableHumanPerson(card) && UnitsManager.GetTemplate(card).IsMeleeUnit;
}
