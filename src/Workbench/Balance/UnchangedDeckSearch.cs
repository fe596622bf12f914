using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>A deck that stays the same for a whole set, and the missions that it loses at least half of the time.</summary>
/// <param name="Losses">
/// The number of lost missions. Its margin of error is the number of other missions whose win rate is too uncertain to exclude a loss.
/// </param>
sealed record UnchangedDeck(CreatureType[] Cards, double WinRate, int[] LostMissions, Metric Losses)
{
    public override string ToString()
    {
        string missionList = LostMissions.Length == 0 ? "none" : string.Join(' ', LostMissions);
        return string.Create(CultureInfo.InvariantCulture, $"({missionList}), wins {100 * WinRate:0} % with {string.Join('+', Cards)}");
    }
}

/// <summary>
/// Searches for the best deck for all missions of a set: starts with random decks, and keeps swapping a card or two in the best ones. If
/// the winner loses nowhere, the set never makes a player change the deck.
/// </summary>
/// <param name="player">how the player sends his people; some decks are only good if he sends them in groups</param>
/// <param name="lossTarget">how many missions should stop the winner</param>
sealed class UnchangedDeckSearch(FightPool pool, IReadOnlyList<MissionInfo> set, CardPlayer.Policy player, Band lossTarget, int firstSeed)
{
    /// <summary>The highest win rate at which a mission counts as lost.</summary>
    const double MaxLosingWinPercent = 50;

    const int RandomDeckCount = 20, Rounds = 5;

    /// <summary>How many decks stay in a round after half of the missions, and after all.</summary>
    const int KeptAfterHalf = 8, KeptAfterAll = 5;

    const int CopiesPerDeck = 3, MaxChangedCards = 2;

    /// <summary>New battles per mission that the best deck fights at the end.</summary>
    const int WinnerBattles = 12;

    sealed class Entrant(CreatureType[] cards)
    {
        public CreatureType[] Cards => cards;
        public string Key => string.Join(' ', cards.Order());
        public List<Fight.Outcome> Outcomes { get; } = [];

        /// <summary>The win rate, plus a small bonus for stars.</summary>
        public double Fitness => Outcomes.Average(it => it.IsWon ? 1 + it.Stars / 10.0 : 0);
    }

    /// <summary>All cards available when the set begins.</summary>
    readonly CreatureType[] available = CampaignHistory.Default.GetObtainableCards(set[0]);
    readonly Random random = new(firstSeed);
    int seed = firstSeed;

    public async Task<UnchangedDeck> Run()
    {
        List<Entrant> best = [new([.. MissionPlan.ForMission(set[0]).Deck])];
        for (int i = 0; i < RandomDeckCount; i++)
            best.Add(new Entrant(DeckFinder.GetRandomDeck(available, random)));

        var triedKeys = best.Select(it => it.Key).ToHashSet();
        for (int round = 0; round < Rounds; round++)
        {
            if (round > 0)
                best.AddRange(CreateVariants(best, triedKeys));

            // new decks fight in every other mission first
            var newDecks = best.Where(it => it.Outcomes.Count == 0);
            await FightAll(newDecks, [.. set.Where((_, i) => i % 2 == round % 2)]);
            best = TakeBest(best, KeptAfterHalf);
            await FightAll(best, set);
            best = TakeBest(best, KeptAfterAll);
        }

        return await MarginOfError.MeasureWithRetry(MeasureWinner, it => it.Losses.IsMet);

        Task<UnchangedDeck> MeasureWinner(int factor) => Evaluate(best[0].Cards, WinnerBattles * factor);
    }

    List<Entrant> CreateVariants(List<Entrant> decks, HashSet<string> triedKeys)
    {
        var changed = new List<Entrant>();
        foreach (var deck in decks)
        {
            for (int i = 0; i < CopiesPerDeck; i++)
            {
                var copy = new Entrant(CreateVariant(deck.Cards));
                if (triedKeys.Add(copy.Key))
                    changed.Add(copy);
            }
        }

        return changed;
    }

    static List<Entrant> TakeBest(IEnumerable<Entrant> entrants, int count) =>
        [.. entrants.OrderByDescending(it => it.Fitness).Take(count)];

    async Task FightAll(IEnumerable<Entrant> entrants, IReadOnlyList<MissionInfo> missions)
    {
        // the same battles for all decks
        int fightSeed = seed++;
        await Task.WhenAll(entrants.Select(async entrant =>
        {
            var outcomes = await Task.WhenAll(missions.Select(it => Fight(it, entrant.Cards, fightSeed, seedCount: 1)));
            entrant.Outcomes.AddRange(outcomes.SelectMany(it => it));
        }));
    }

    /// <summary>Measures a deck in new battles, since it may have won by luck.</summary>
    async Task<UnchangedDeck> Evaluate(CreatureType[] cards, int battles)
    {
        var wins = await Task.WhenAll(set.Select(it => MeasureWins(it, cards, battles)));
        int[] lostMissions = [.. set.Where((_, i) => IsLost(wins[i])).Select(it => it.Id)];
        int uncertainCount = wins.Count(MayBeLost);
        var losses = new Metric(lostMissions.Length, lossTarget, uncertainCount);
        return new UnchangedDeck(cards, wins.Average(it => it.Percent) / 100, lostMissions, losses);
    }

    static bool IsLost(WinShare wins) => wins.Percent <= MaxLosingWinPercent;

    /// <summary>Whether the win rate is too high for a lost mission, but by no more than the margin of error.</summary>
    static bool MayBeLost(WinShare wins) => !IsLost(wins) && wins.Percent - wins.Margin <= MaxLosingWinPercent;

    async Task<WinShare> MeasureWins(MissionInfo mission, CreatureType[] cards, int battles)
    {
        var outcomes = await Fight(mission, cards, seed, battles);
        return WinShare.From(outcomes.Count(it => it.IsWon), battles);
    }

    Task<IReadOnlyList<Fight.Outcome>> Fight(MissionInfo mission, CreatureType[] cards, int first, int seedCount) =>
        pool.RunFights(mission, MissionPlan.ForMission(mission).WithDeck(cards), player, first, seedCount);

    CreatureType[] CreateVariant(CreatureType[] cards)
    {
        CreatureType[] changed = [.. cards];
        for (int i = random.Next(1, MaxChangedCards + 1); i > 0; i--)
        {
            CreatureType[] others = [.. available.Except(changed)];
            changed[random.Next(changed.Length)] = others[random.Next(others.Length)];
        }

        // items alone can't break the barricade
        return changed.Any(UnitsManager.IsCollectableHumanPerson) ? changed : cards;
    }
}
