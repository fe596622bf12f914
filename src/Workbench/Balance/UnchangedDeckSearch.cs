using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>A deck that stays the same for a whole set, and the missions that it loses at least as often as it wins them.</summary>
/// <param name="Stops">how many those are; in doubt are others that it may only win by chance</param>
sealed record UnchangedDeck(CreatureType[] Cards, double WinRate, int[] LostMissions, Measured Stops)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"wins {100 * WinRate:0} % with {string.Join('+', Cards)}, and is stopped by {(LostMissions.Length == 0 ? "nobody" : string.Join(' ', LostMissions))}");
}

/// <summary>
/// Looks for the best deck for all missions of a set at once: random ones fight, and the best of them are changed by a card or two, again
/// and again. If it loses nowhere, no road asks for anybody in particular.
/// </summary>
/// <param name="player">some decks are only good for a player who sends people in groups</param>
/// <param name="stops">how many missions should stop it</param>
sealed class UnchangedDeckSearch(FightCrew crew, IReadOnlyList<MissionInfo> set, CardPlayer.Policy player, Band stops, int firstSeed)
{
    static readonly Band lost = new(0, 50);

    const int Drawn = 20, Rounds = 5, KeptAtFirst = 8, Kept = 5, ChangesOfEach = 3, MostCardsChanged = 2, BattlesOfWinner = 12;

    sealed class Entrant(CreatureType[] cards)
    {
        public CreatureType[] Cards => cards;
        public string Key => string.Join(' ', cards.Order());
        public List<Fight.Outcome> Ends { get; } = [];

        /// <summary>The share of wins; between equal ones stars decide.</summary>
        public double Worth => Ends.Average(static it => it.IsWon ? 1 + it.Stars / 10.0 : 0);
    }

    /// <summary>All that can be had when the set begins.</summary>
    readonly CreatureType[] open = Career.Usual.GetChoice(set[0]);
    readonly Random dice = new(firstSeed);
    int seed = firstSeed;

    public async Task<UnchangedDeck> Run()
    {
        List<Entrant> best = [new([.. MissionPlan.Of(set[0]).Deck]),
            .. Enumerable.Range(0, Drawn).Select(_ => new Entrant(DeckFinder.DrawDeck(open, dice)))];
        var tried = new HashSet<string>();
        for (int round = 0; round < Rounds; round++)
        {
            tried.UnionWith(best.Select(static it => it.Key));
            // new ones see every other mission first
            await FightAll(best.Where(static it => it.Ends.Count == 0), [.. set.Where((_, i) => i % 2 == round % 2)]);
            best = Best(best, KeptAtFirst);
            await FightAll(best, set);
            best = Best(best, Kept);
            if (round < Rounds - 1)
                best.AddRange(best.SelectMany(it => Enumerable.Range(0, ChangesOfEach).Select(_ => new Entrant(Change(it.Cards))))
                    .Where(it => tried.Add(it.Key)).ToList());
        }
        return await Doubt.MeasureTwice(times => Judge(best[0].Cards, BattlesOfWinner * times), static it => it.Stops.IsRight);
    }

    static List<Entrant> Best(IEnumerable<Entrant> entrants, int count) =>
        [.. entrants.OrderByDescending(static it => it.Worth).Take(count)];

    async Task FightAll(IEnumerable<Entrant> entrants, IReadOnlyList<MissionInfo> missions)
    {
        int now = seed++;
        await Task.WhenAll(entrants.ToList().Select(async entrant =>
        {
            var ends = await Task.WhenAll(missions.Select(it => Fight(it, entrant.Cards, now, seeds: 1)));
            entrant.Ends.AddRange(ends.SelectMany(static it => it));
        }));
    }

    /// <summary>Measures a deck in new battles, for luck may have chosen it.</summary>
    async Task<UnchangedDeck> Judge(CreatureType[] cards, int battles)
    {
        var ends = await Task.WhenAll(set.Select(async it => (Mission: it.Id,
            Won: WinShare.Of((await Fight(it, cards, seed, battles)).Count(static end => end.IsWon), battles).In(lost))));
        int[] lostMissions = [.. ends.Where(static it => it.Won.IsRight).Select(static it => it.Mission)];
        return new UnchangedDeck(cards, ends.Average(static it => it.Won.Value) / 100, lostMissions,
            new Measured(lostMissions.Length, stops, ends.Count(static it => !it.Won.IsRight && !it.Won.IsOff)));
    }

    Task<IReadOnlyList<Fight.Outcome>> Fight(MissionInfo mission, CreatureType[] cards, int first, int seeds) =>
        crew.Fight(mission, MissionPlan.Of(mission).Change(cards), player, first, seeds);

    CreatureType[] Change(CreatureType[] cards)
    {
        CreatureType[] changed = [.. cards];
        for (int i = dice.Next(1, MostCardsChanged + 1); i > 0; i--)
        {
            CreatureType[] others = [.. open.Except(changed)];
            changed[dice.Next(changed.Length)] = others[dice.Next(others.Length)];
        }
        return changed.Any(UnitsManager.IsCollectableHumanPerson) ? changed : cards;
    }
}
