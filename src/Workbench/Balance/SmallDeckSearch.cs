using System.Globalization;
using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>A deck of one or two people and their items, and its win rate in a set.</summary>
sealed record SmallDeck(CreatureType[] People, CreatureType[] Items, WinShare Wins)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{string.Join('+', People)} with {ItemNames}");

    string ItemNames => Items.Length == 0 ? "nothing" : string.Join('+', Items);
}

/// <summary>The best small decks for a set.</summary>
/// <param name="Fast">the deck with the most wins in under a minute; slower wins don't count</param>
sealed record SmallDecks(SmallDeck Single, SmallDeck Pair, SmallDeck Fast);

/// <summary>
/// Searches for the best small decks for a set. Tries all people available there, at the highest level that the bus allows, and drops
/// decks that do badly at first.
/// </summary>
sealed class SmallDeckSearch(FightPool pool, IReadOnlyList<MissionInfo> set, int firstSeed)
{
    /// <summary>How many of the best people are tried with all items, and how many with each second person.</summary>
    const int SinglesForItems = 3, SinglesForPairs = 5;

    /// <summary>How many of the best pairs are tried with all items.</summary>
    const int PairsForItems = 2;

    /// <summary>How often a winner plays the set again to measure its win rate.</summary>
    const int WinnerRounds = 8;

    /// <summary>Seconds below which a win counts as fast. Normal wins take twice as long.</summary>
    const double FastWinSeconds = 60;

    sealed class Entrant(CreatureType[] people, CreatureType[] items)
    {
        public CreatureType[] People => people;
        public CreatureType[] Items => items;
        public int Battles { get; set; }
        public int Wins { get; set; }
        public int FastWins { get; set; }
        public double WinRate => (double)Wins / Math.Max(1, Battles);
    }

    readonly CreatureType[] available = CampaignHistory.Default.GetObtainableCards(set[^1]);
    readonly List<Entrant> allEntrants = [];
    int seed = firstSeed;

    /// <summary>The items, the most expensive first: the player saves up for the first one in the deck.</summary>
    IEnumerable<CreatureType> AllItems =>
        available.Where(UnitsManager.IsHumanItem).OrderByDescending(it => UnitsManager.GetTemplate(it).Cost.Amount);

    IEnumerable<CreatureType> People => available.Where(UnitsManager.IsCollectableHumanPerson);

    public async Task<SmallDecks> Run()
    {
        CreatureType[] defaultItems = [.. AllItems.Intersect([item_barrel, item_medkit])];
        var allSingles = People.Select(it => new Entrant([it], defaultItems));
        var singles = await FindWinners([.. allSingles], keptCount: 12, SinglesForPairs);
        var single = await FindBestWithItems(singles.Take(SinglesForItems), BalanceSheet.MaxSingleWinPercent);

        var allPairs = PairUp(singles).Select(it => new Entrant(it, single.Items));
        var pairs = await FindWinners([.. allPairs], keptCount: 16, PairsForItems);
        var pair = await FindBestWithItems(pairs, BalanceSheet.MaxPairWinPercent);

        var fastest = allEntrants.MaxBy(it => (double)it.FastWins / it.Battles)!;
        var fast = await EvaluateWithRetry(fastest, it => it.FastWins, BalanceSheet.MaxFastWinPercent);
        return new SmallDecks(single, pair, fast);
    }

    /// <summary>Pairs each of these people with everybody else.</summary>
    IEnumerable<CreatureType[]> PairUp(IEnumerable<Entrant> singles)
    {
        var pairs =
            from single in singles
            let first = single.People[0]
            from second in People
            where second != first
            select new[] { first, second };
        return pairs.DistinctBy(it => string.Join(' ', it.Order()));
    }

    /// <summary>Tries the people of these entrants with each choice of up to two items, and returns the best deck.</summary>
    async Task<SmallDeck> FindBestWithItems(IEnumerable<Entrant> best, double maxWinPercent)
    {
        var itemSets = GetItemSets();
        var entrants = best.SelectMany(it => itemSets.Select(items => new Entrant(it.People, items)));
        var winners = await FindWinners([.. entrants], keptCount: 8, winnerCount: 1);
        return await EvaluateWithRetry(winners[0], it => it.Wins, maxWinPercent);
    }

    /// <summary>Returns each choice of up to two items.</summary>
    List<CreatureType[]> GetItemSets()
    {
        CreatureType[] items = [.. AllItems];
        List<CreatureType[]> sets = [[], .. items.Select(it => new[] { it })];
        for (int first = 0; first < items.Length; first++)
        {
            for (int second = first + 1; second < items.Length; second++)
                sets.Add([items[first], items[second]]);
        }

        return sets;
    }

    Task<SmallDeck> EvaluateWithRetry(Entrant winner, Func<Entrant, int> getWins, double maxWinPercent) =>
        MarginOfError.MeasureWithRetry(factor => Evaluate(winner, getWins, WinnerRounds * factor), it => it.Wins.Percent <= maxWinPercent);

    /// <summary>Measures a winner in new battles, since it may have won by luck.</summary>
    async Task<SmallDeck> Evaluate(Entrant winner, Func<Entrant, int> getWins, int rounds)
    {
        var evaluated = new Entrant(winner.People, winner.Items);
        for (int i = 0; i < rounds; i++)
            await FightOnce([evaluated], set);

        return new SmallDeck(evaluated.People, evaluated.Items, WinShare.From(getWins(evaluated), evaluated.Battles));
    }

    /// <summary>Tries all decks in half the missions, the better ones in all, and the best once more. Returns the winners.</summary>
    async Task<List<Entrant>> FindWinners(List<Entrant> entrants, int keptCount, int winnerCount)
    {
        allEntrants.AddRange(entrants);
        await FightOnce(entrants, [.. set.Where((_, i) => i % 2 == 0)]);
        entrants = TakeBest(entrants, keptCount);
        await FightOnce(entrants, set);
        entrants = TakeBest(entrants, Math.Max(keptCount / 2, winnerCount));
        await FightOnce(entrants, set);
        return TakeBest(entrants, winnerCount);
    }

    static List<Entrant> TakeBest(List<Entrant> entrants, int count) =>
        [.. entrants.OrderByDescending(it => it.WinRate).Take(count)];

    async Task FightOnce(IEnumerable<Entrant> entrants, IReadOnlyList<MissionInfo> missions)
    {
        // the same battles for all decks
        int fightSeed = seed++;
        await Task.WhenAll(entrants.Select(async entrant =>
        {
            var fights = missions.Select(it =>
                pool.RunFights(it, CreatePlan(entrant, it), CardPlayer.Policy.Quick, fightSeed, seedCount: 1));
            var outcomes = (await Task.WhenAll(fights)).SelectMany(it => it).ToList();
            entrant.Battles += outcomes.Count;
            entrant.Wins += outcomes.Count(it => it.IsWon);
            entrant.FastWins += outcomes.Count(it => it.IsWon && it.Seconds < FastWinSeconds);
        }));
    }

    /// <summary>Returns the usual plan with these cards, as high as the bus allows.</summary>
    static MissionPlan CreatePlan(Entrant entrant, MissionInfo mission)
    {
        var defaultPlan = MissionPlan.ForMission(mission);
        return defaultPlan.WithDeck([.. entrant.People, .. entrant.Items]) with { Level = defaultPlan.BusLevel };
    }
}
