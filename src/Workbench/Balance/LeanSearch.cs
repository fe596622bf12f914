using System.Globalization;
using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>A deck of one or two people and their items, and its win rate in a set.</summary>
sealed record LeanDeck(CreatureType[] People, CreatureType[] Items, WinShare Won)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{string.Join('+', People)} with {Rack}");

    string Rack => Items.Length == 0 ? "nothing" : string.Join('+', Items);
}

/// <summary>The best small decks for a set.</summary>
/// <param name="Hasty">the deck with the most wins in under a minute; slower wins don't count</param>
sealed record LeanDecks(LeanDeck Single, LeanDeck Pair, LeanDeck Hasty);

/// <summary>
/// Searches for the best small decks for a set. Tries all people available there, at the highest level that the bus allows, and drops
/// decks that do badly at first.
/// </summary>
sealed class LeanSearch(FightCrew crew, IReadOnlyList<MissionInfo> set, int firstSeed)
{
    const int SinglesForItems = 3, SinglesForPairs = 5, PairsForItems = 2, RoundsOfWinner = 8;

    /// <summary>Normal wins take twice as long.</summary>
    const double HastySeconds = 60;

    sealed class Entrant(CreatureType[] people, CreatureType[] items)
    {
        public CreatureType[] People => people;
        public CreatureType[] Items => items;
        public int Battles { get; set; }
        public int Wins { get; set; }
        public int HastyWins { get; set; }
        public double WinRate => (double)Wins / Math.Max(1, Battles);
    }

    readonly CreatureType[] open = Career.Usual.GetChoice(set[^1]);
    readonly List<Entrant> known = [];
    int seed = firstSeed;

    IEnumerable<CreatureType> Rack =>
        open.Where(UnitsManager.IsHumanItem).OrderByDescending(static it => UnitsManager.TemplateOf(it).Cost.Amount);

    IEnumerable<CreatureType> People => open.Where(UnitsManager.IsCollectableHumanPerson);

    public async Task<LeanDecks> Run()
    {
        CreatureType[] usualItems = [.. Rack.Intersect([item_barrel, item_medkit])];
        var singles = await Race([.. People.Select(it => new Entrant([it], usualItems))], kept: 12, SinglesForPairs);
        var single = await AddItems(singles.Take(SinglesForItems), BalanceSheet.MostOfSingle);
        var pairs = await Race([.. PairUp(singles).Select(it => new Entrant(it, single.Items))], kept: 16, PairsForItems);
        var pair = await AddItems(pairs, BalanceSheet.MostOfPair);
        var hasty = known.MaxBy(static it => (double)it.HastyWins / it.Battles)!;
        return new LeanDecks(single, pair, await JudgeTwice(hasty, static it => it.HastyWins, BalanceSheet.MostOfHasty));
    }

    IEnumerable<CreatureType[]> PairUp(IEnumerable<Entrant> singles)
    {
        var pairs = singles.Select(static it => it.People[0])
            .SelectMany(first => People.Where(it => it != first).Select(second => (CreatureType[])[first, second]));
        return pairs.DistinctBy(static it => string.Join(' ', it.Order()));
    }

    /// <summary>Finds the best items for these people: none, one or two.</summary>
    async Task<LeanDeck> AddItems(IEnumerable<Entrant> best, double mostWins)
    {
        CreatureType[] rack = [.. Rack];
        var pairs = rack.SelectMany((first, i) => rack.Skip(i + 1).Select(second => (CreatureType[])[first, second]));
        CreatureType[][] loads = [[], .. rack.Select(static it => (CreatureType[])[it]), .. pairs];
        var entrants = best.SelectMany(it => loads.Select(items => new Entrant(it.People, items)));
        var winners = await Race([.. entrants], kept: 8, wanted: 1);
        return await JudgeTwice(winners[0], static it => it.Wins, mostWins);
    }

    Task<LeanDeck> JudgeTwice(Entrant winner, Func<Entrant, int> winsOf, double mostWins) =>
        Doubt.MeasureTwice(times => Judge(winner, winsOf, RoundsOfWinner * times), it => it.Won.Percent <= mostWins);

    /// <summary>Measures a winner in new battles, since it may have won by luck.</summary>
    async Task<LeanDeck> Judge(Entrant winner, Func<Entrant, int> winsOf, int rounds)
    {
        var judged = new Entrant(winner.People, winner.Items);
        for (int i = 0; i < rounds; i++)
            await FightOnce([judged], set);
        return new LeanDeck(judged.People, judged.Items, WinShare.Of(winsOf(judged), judged.Battles));
    }

    /// <summary>Tries all decks in half the missions, the better ones in all, and the best once more. Returns the winners.</summary>
    async Task<List<Entrant>> Race(List<Entrant> entrants, int kept, int wanted)
    {
        known.AddRange(entrants);
        await FightOnce(entrants, [.. set.Where(static (_, i) => i % 2 == 0)]);
        entrants = Best(entrants, kept);
        await FightOnce(entrants, set);
        entrants = Best(entrants, Math.Max(kept / 2, wanted));
        await FightOnce(entrants, set);
        return Best(entrants, wanted);
    }

    static List<Entrant> Best(List<Entrant> entrants, int count) => [.. entrants.OrderByDescending(static it => it.WinRate).Take(count)];

    async Task FightOnce(IEnumerable<Entrant> entrants, IReadOnlyList<MissionInfo> missions)
    {
        int next = seed++;
        await Task.WhenAll(entrants.Select(async entrant =>
        {
            var fights = missions.Select(it => crew.Fight(it, PlanFor(entrant, it), CardPlayer.Policy.Plain, next, seeds: 1));
            var ends = (await Task.WhenAll(fights)).SelectMany(static it => it).ToList();
            entrant.Battles += ends.Count;
            entrant.Wins += ends.Count(static it => it.IsWon);
            entrant.HastyWins += ends.Count(static it => it.IsWon && it.Seconds < HastySeconds);
        }));
    }

    /// <summary>Returns the usual plan with these cards, as high as the bus allows.</summary>
    static MissionPlan PlanFor(Entrant entrant, MissionInfo mission)
    {
        var usual = MissionPlan.Of(mission);
        return usual.Change([.. entrant.People, .. entrant.Items]) with { Level = usual.BusLevel };
    }
}
