using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Prints the scores of missions, with "off" after each value that misses its target.</summary>
sealed class BalanceSheet
{
    const int FirstMission = 1;

    /// <summary>The fewest people in a deck of whom none should get most of the hires.</summary>
    const int MinPeopleForChoice = 4;

    /// <summary>How many missions count as the easy start of a set, and as its hard end.</summary>
    const int MissionsAtEitherEnd = 4;

    /// <summary>The highest win rates, in percent, for one person alone, for two, and for either in under a minute.</summary>
    public const double MaxSingleWinPercent = 50, MaxPairWinPercent = 88, MaxFastWinPercent = 5;

    static readonly Band unlimited = new(double.NegativeInfinity, double.PositiveInfinity);
    static readonly Band thinkingWinsTarget = new(80, 100), thinkingStarsTarget = new(2, 3);
    static readonly Band firstSecondsTarget = new(50, 70), normalSecondsTarget = new(90, 200), bossSecondsTarget = new(90, 240);
    static readonly Band secondsPerCardTarget = new(0, 10), largestShareTarget = new(0, 45);
    static readonly Band secondsUnopposedTarget = new(0, 10);
    static readonly Band ordinaryWinsTarget = new(80, 94), weakWinsTarget = new(20, 80);

    /// <summary>Seconds for which fear or frost may hold a person near an enemy. Somebody who is stuck for less goes unseen.</summary>
    static readonly Band longestIdleTarget = new(0, 25);

    /// <summary>Percentage points by which the ordinary player's win rate drops to the next mission, and over a whole set.</summary>
    static readonly Band fallToNextTarget = new(double.NegativeInfinity, 30), fallInSetTarget = new(5, 40);

    /// <summary>The thinking player's win rate where he can choose cards, and his lead over the ordinary player in points.</summary>
    static readonly Band allThinkingWinsTarget = new(90, 100), leadTarget = new(10, 100);
    static readonly Band weakLeadTarget = new(20, 100), starLeadTarget = new(0, 100);

    /// <summary>Percentage points that bought rage adds to wins and third stars: money mustn't decide a fight.</summary>
    static readonly Band refillGainTarget = new(double.NegativeInfinity, 8);

    /// <summary>Win rate of a melee deck with bought rage where a mission calls for guns, in percent.</summary>
    static readonly Band meleeRefillWinsTarget = new(0, 10);

    /// <summary>Percentage of missions whose best deck contains the same unit.</summary>
    static readonly Band cardShareTarget = new(0.1, 50);

    /// <summary>How many missions of a set punish a wrong deck, and how many stop even the best unchanged deck.</summary>
    static readonly Band requirementsTarget = new(3, double.PositiveInfinity), lossTarget = new(2, double.PositiveInfinity);

    /// <summary>The formats of the columns from <see cref="GetMetrics"/>.</summary>
    static readonly (string Format, int Width)[] columnFormats =
        [("0 '%'", 10), ("0.0", 5), ("0", 5), ("0.0", 7), ("0 '%'", 6), ("0", 6)];

    public int Misses { get; private set; }

    public void PrintSet(SetScores set)
    {
        Console.WriteLine(
            $"set {set.Set} | idle: lost  s | ordinary: won   stars    s | thinking: won stars        s s per card most hired s unopposed "
            + " | weak: ordinary   thinking | buys rage | wrong deck, right deck");

        var requirementsByMission = DeckRequirement.FindAll(set.Missions);
        var previous = set.Missions[0].Ordinary;
        foreach (var mission in set.Missions)
        {
            string[] columns =
            [
                $"{mission.Id,5}",
                FormatIdle(mission.Idle),
                FormatOrdinary(mission.Ordinary, previous),
                FormatThinking(mission),
                $"{mission.OrdinaryWeak.PercentWon,13:0} %{mission.ThinkingWeak.PercentWon,8:0} %",
                $"{mission.Refilled.PercentWon,7:0} %",
                $"{requirementsByMission.GetValueOrDefault(mission.Id)}",
            ];
            Console.WriteLine(string.Join(" | ", columns));
            previous = mission.Ordinary;
        }

        var mostIdle = set.Missions.MaxBy(it => it.LongestIdle)!;
        Console.WriteLine(
            $"      longest time idle near an enemy{Format(mostIdle.LongestIdle, longestIdleTarget, "0 's'", 6)} in mission {mostIdle.Id}");

        if (set.IsComplete)
            PrintSetSummary(set);

        Console.WriteLine();
    }

    /// <summary>Returns the thinking player's win rate in the harder half of a set when his cards lack levels.</summary>
    public static Metric GetWeakWins(IReadOnlyCollection<MissionScores> set) =>
        WinShare.From([.. set.Skip(set.Count / 2).Select(it => it.ThinkingWeak)]).ToMetric(weakWinsTarget);

    /// <summary>Counts the missions that punish a wrong deck. The margin of error counts those where it may have won by luck.</summary>
    public static Metric CountRequirements(IReadOnlyList<MissionScores> set)
    {
        var missionRequirements = DeckRequirement.FindAll(set).Values;
        int uncertainCount = missionRequirements.Count(it => it.IsUncertain);
        return new Metric(missionRequirements.Count(it => it.IsRequired), requirementsTarget, uncertainCount);
    }

    /// <summary>How many missions must stop this player's best unchanged deck; there is no limit for the thinking player.</summary>
    public static Band GetLossTarget(CardPlayer.Policy player) => player == CardPlayer.Policy.Thinking ? unlimited : lossTarget;

    void PrintSetSummary(SetScores set)
    {
        var ordinaryScores = set.Missions.Select(it => it.Ordinary).ToList();
        var wins = WinShare.From(ordinaryScores).ToMetric(ordinaryWinsTarget);
        var start = WinShare.From([.. ordinaryScores.Take(MissionsAtEitherEnd)]);
        var end = WinShare.From([.. ordinaryScores.TakeLast(MissionsAtEitherEnd)]);
        var fall = start.GetLead(end, fallInSetTarget);
        Console.WriteLine($"      ordinary player: wins{Format(wins, "0 '%'", 6)}"
            + $"  {start.Percent:0} % at the start, {end.Percent:0} % at the end, difference{Format(fall, "0", 4)}");

        Console.WriteLine($"      thinking player with weak cards: wins in the later half{Format(GetWeakWins(set.Missions), "0 '%'", 6)}");
        Console.WriteLine($"      missions that punish a wrong deck{Format(CountRequirements(set.Missions), "0", 3)}");
        if (set.NewcomerCards.Length > 0)
        {
            var gains = set.NewcomerCards.Select(it => $"{it.Card}{Format(it.Wins, "+0;-0", 4).TrimEnd()}");
            Console.WriteLine($"      while all cards are in the deck, each adds points: {string.Join(", ", gains)}");
        }

        PrintSmallDeck("best single person", set.SmallDecks?.Single, MaxSingleWinPercent);
        PrintSmallDeck("best two people", set.SmallDecks?.Pair, MaxPairWinPercent);
        PrintSmallDeck("in under a minute", set.SmallDecks?.Fast, MaxFastWinPercent);

        // the quick player hires at once, the thinking one in groups
        foreach (var (when, deck) in new[] { "at once", "in groups" }.Zip(set.UnchangedDecks))
            Console.WriteLine($"      best unchanged deck, hired {when,-9}: missions lost{Format(deck.Losses, "0", 4)} {deck}");
    }

    /// <summary>
    /// Prints the thinking player's lead over the ordinary one. He should win more often, and earn no fewer third stars.
    /// </summary>
    public void PrintThinkingGain(IReadOnlyCollection<MissionScores> missions)
    {
        if (missions.Count == 0)
            return;

        var thinking = GetWins(missions, it => it.Thinking);
        var ordinary = GetWins(missions, it => it.Ordinary);
        var winsLead = thinking.GetLead(ordinary, leadTarget);

        var thinkingWeak = GetWins(missions, it => it.ThinkingWeak);
        var ordinaryWeak = GetWins(missions, it => it.OrdinaryWeak);
        var weakWinsLead = thinkingWeak.GetLead(ordinaryWeak, weakLeadTarget);

        var stars = GetStars(missions, it => it.Thinking).GetLead(GetStars(missions, it => it.Ordinary), starLeadTarget);
        Console.WriteLine($"thinking player: wins{Format(thinking.ToMetric(allThinkingWinsTarget), "0.0 '%'", 8)}");
        Console.WriteLine($"  lead over the ordinary player in points: wins{Format(winsLead, "0.0", 6)}"
            + $" wins with weak cards{Format(weakWinsLead, "0.0", 6)} third stars{Format(stars, "+0.0;-0.0", 6)}");
        PrintRefillGain(missions);
    }

    /// <summary>Prints what bought rage adds. It should hardly add wins, and save no wrong deck.</summary>
    void PrintRefillGain(IReadOnlyCollection<MissionScores> missions)
    {
        // players would buy it in the hardest missions, at the end of each set; mission 312 is in set 3
        var hardMissions = missions.GroupBy(it => it.Id / 100).SelectMany(set => set.TakeLast(MissionsAtEitherEnd)).ToList();
        PrintGain("at once", it => it.Refilled);
        PrintGain("when it is hard", it => it.RefilledLate);

        Score[] meleeScores = [.. missions.Select(it => it.MeleeRefilled).OfType<Score>()];
        if (meleeScores.Length > 0)
        {
            var wins = WinShare.From(meleeScores).ToMetric(meleeRefillWinsTarget);
            Console.WriteLine($"melee deck with bought rage: wins{Format(wins, "0.0 '%'", 8)}"
                + $" in the {meleeScores.Length} missions that require guns");
        }

        void PrintGain(string when, Func<MissionScores, Score> getScore)
        {
            var wins = GetWins(missions, getScore).GetLead(GetWins(missions, it => it.Ordinary), refillGainTarget);
            var stars = GetStars(missions, getScore).GetLead(GetStars(missions, it => it.Ordinary), refillGainTarget);
            var hardWinsGain = GetWins(hardMissions, getScore).GetLead(GetWins(hardMissions, it => it.Ordinary), unlimited);
            Console.WriteLine($"rage bought {when,-15} adds points: wins{Format(wins, "0.0", 6)} third stars{Format(stars, "0.0", 6)}"
                + $" wins in the last missions of sets{Format(hardWinsGain, "0.0", 6)}");
        }
    }

    /// <summary>Prints how many wins and third stars one buff per fight adds. It should help, but not decide.</summary>
    public void PrintBuffGain(IEnumerable<BuffTrial> trials)
    {
        foreach (var it in trials)
        {
            string when = it.IsImmediate ? "at once" : "when it is hard";
            Console.WriteLine($"{it.Buff,-17} used {when,-15} adds points: wins{Format(it.Wins, "+0.0;-0.0", 6)}"
                + $" third stars{Format(it.ThirdStars, "+0.0;-0.0", 6)}".TrimEnd());
        }
    }

    static WinShare GetWins(IEnumerable<MissionScores> missions, Func<MissionScores, Score> getScore) =>
        WinShare.From([.. missions.Select(getScore)]);

    static WinShare GetStars(IEnumerable<MissionScores> missions, Func<MissionScores, Score> getScore) =>
        WinShare.FromThirdStars([.. missions.Select(getScore)]);

    /// <summary>Prints how often each card is in the best decks found by "./workbench decks find".</summary>
    public void PrintCardShares(IEnumerable<CreatureType> cards)
    {
        // decks of the campaign player's own cards say nothing about those that he lacks
        var best = FoundDeck.ByMission.Select(decks =>
            decks.FirstOrDefault(it => !DeckFinder.UsesOwnedCards(it)) ?? decks.First());
        var bestCards = best.Select(DeckFinder.GetCards).ToList();
        var shares = cards.Select(card => (Card: card, Share: 100.0 * bestCards.Count(it => it.Contains(card)) / bestCards.Count));
        var entries = shares.OrderByDescending(it => it.Share)
            .Select(it => $"{it.Card}{Format(it.Share, cardShareTarget, "0.0 '%'", 7).TrimEnd()}");
        Console.WriteLine($"share of missions whose best deck contains a card: {string.Join(", ", entries)}");
    }

    void PrintSmallDeck(string label, SmallDeck? deck, double max)
    {
        if (deck != null)
            Console.WriteLine($"      {label,-18}{Format(deck.Wins.ToMetric(new Band(0, max)), "0 '%'", 6)} {deck}");
    }

    string FormatIdle(Score score) => Format(100.0 * score.Losses / score.Battles, new Band(100, 100), "0 '%'", 6) + $"{score.Seconds,3:0}";

    string FormatOrdinary(Score score, Score previous)
    {
        var fall = WinShare.From([previous]).GetLead(WinShare.From([score]), fallToNextTarget);
        Count(fall);
        return string.Create(CultureInfo.InvariantCulture,
            $"{score.PercentWon,9:0} %{(fall.IsMissed ? " off" : "    ")}{score.Stars,6:0.0} {score.Seconds,4:0}");
    }

    /// <summary>Returns the thinking player's metrics in a mission, in the order of the columns.</summary>
    public static Metric[] GetMetrics(int mission, bool hasBoss, int peopleCount, Score score) =>
    [
        new(score.PercentWon, thinkingWinsTarget, score.WinsMargin),
        new(score.Stars, thinkingStarsTarget, score.StarsMargin),
        new(score.Seconds, GetSecondsTarget(mission, hasBoss), score.SecondsMargin),
        new(score.SecondsPerCard, secondsPerCardTarget, score.SecondsPerCardMargin),
        new(100 * score.LargestShare, peopleCount >= MinPeopleForChoice ? largestShareTarget : unlimited, 100 * score.LargestShareMargin),
        new(score.SecondsUnopposed, secondsUnopposedTarget),
    ];

    static Band GetSecondsTarget(int mission, bool hasBoss)
    {
        if (mission == FirstMission)
            return firstSecondsTarget;

        return hasBoss ? bossSecondsTarget : normalSecondsTarget;
    }

    string FormatThinking(MissionScores mission)
    {
        var metrics = GetMetrics(mission.Id, mission.HasBoss, mission.PeopleCount, mission.Thinking);
        return string.Concat(metrics.Zip(columnFormats, (metric, column) => Format(metric, column.Format, column.Width)));
    }

    /// <summary>Formats a value that doesn't depend on chance, and counts misses.</summary>
    string Format(double value, Band target, string format, int width) => Format(new Metric(value, target), format, width);

    /// <summary>Formats a value, with "off" if it misses its target, and counts the miss.</summary>
    string Format(Metric value, string format, int width)
    {
        Count(value);
        return value.Format(format, width);
    }

    void Count(Metric metric)
    {
        if (metric.IsMissed)
            Misses++;
    }
}
