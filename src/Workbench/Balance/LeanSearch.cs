using System.Globalization;
using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>A deck of one or two people and their items, and how many missions of a set it wins.</summary>
sealed record LeanDeck(CreatureType[] People, CreatureType[] Items, WinShare Won)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{string.Join('+', People)} with {Rack}");

    string Rack => Items.Length == 0 ? "nothing" : string.Join('+', Items);
}

/// <summary>What few cards can do in a set.</summary>
/// <param name="Hasty">the deck with the most wins in under a minute, before much of a fight has begun; only those are counted</param>
sealed record LeanDecks(LeanDeck Single, LeanDeck Pair, LeanDeck Hasty);

/// <summary>
/// Looks for the best decks of few cards for a set. All people who can be had there are tried, on the highest level that the bus allows.
/// Those who do badly at first get no more battles, and the winners are judged by new ones.
/// </summary>
sealed class LeanSearch(FightCrew crew, IReadOnlyList<MissionInfo> set, int firstSeed)
{
    const int SinglesForItems = 3, SinglesForPairs = 5, PairsForItems = 2, RoundsOfWinner = 8;

    /// <summary>A win in fewer seconds is hasty; others take twice as long.</summary>
    const double MostOfHaste = 60;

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
        var single = await Finish(singles.Take(SinglesForItems), BalanceSheet.MostOfSingle);
        var pairs =
            singles.SelectMany(first => People.Where(it => it != first.People[0]).Select(it => (CreatureType[])[first.People[0], it]))
            .DistinctBy(static it => string.Join(' ', it.Order())).Select(it => new Entrant(it, single.Items));
        var pair = await Finish(await Race([.. pairs], kept: 16, PairsForItems), BalanceSheet.MostOfPair);
        var hasty = known.MaxBy(static it => (double)it.HastyWins / it.Battles)!;
        return new LeanDecks(single, pair, await JudgeTwice(hasty, static it => it.HastyWins, BalanceSheet.MostOfHasty));
    }

    /// <summary>Finds the best items for these people: none, each one and each pair are tried.</summary>
    async Task<LeanDeck> Finish(IEnumerable<Entrant> best, double mostWins)
    {
        CreatureType[] rack = [.. Rack];
        var pairs = rack.SelectMany((first, i) => rack.Skip(i + 1).Select(it => (CreatureType[])[first, it]));
        CreatureType[][] loads = [[], .. rack.Select(static it => (CreatureType[])[it]), .. pairs];
        var winner = (await Race([.. best.SelectMany(it => loads.Select(items => new Entrant(it.People, items)))], kept: 8, wanted: 1))[0];
        return await JudgeTwice(winner, static it => it.Wins, mostWins);
    }

    Task<LeanDeck> JudgeTwice(Entrant winner, Func<Entrant, int> winsOf, double mostWins) =>
        Doubt.MeasureTwice(times => Judge(winner, winsOf, RoundsOfWinner * times), it => it.Won.Percent <= mostWins);

    /// <summary>Measures a winner in new battles, for luck may have chosen it.</summary>
    async Task<LeanDeck> Judge(Entrant winner, Func<Entrant, int> winsOf, int rounds)
    {
        var judged = new Entrant(winner.People, winner.Items);
        for (int i = 0; i < rounds; i++)
            await FightOnce([judged], set);
        return new LeanDeck(judged.People, judged.Items, WinShare.Of(winsOf(judged), judged.Battles));
    }

    /// <summary>
    /// Lets all fight in every other mission, the better ones in all, and the best in all once more. Returns the winners.
    /// </summary>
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
            var ends =
                await Task.WhenAll(missions.Select(it => crew.Fight(it, PlanFor(entrant, it), CardPlayer.Policy.Plain, next, seeds: 1)));
            entrant.Battles += ends.Length;
            entrant.Wins += ends.Count(static it => it[0].IsWon);
            entrant.HastyWins += ends.Count(static it => it[0].IsWon && it[0].Seconds < MostOfHaste);
        }));
    }

    /// <summary>Returns the usual plan with these cards, all as high as the bus allows: a player who bets on one card does so.</summary>
    static MissionPlan PlanFor(Entrant entrant, MissionInfo mission)
    {
        var usual = MissionPlan.Of(mission);
        return usual.Change([.. entrant.People, .. entrant.Items]) with { Level = usual.BusLevel };
    }
}
