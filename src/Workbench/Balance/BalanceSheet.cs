using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Prints the scores of missions, with "off" after each figure that misses its target.</summary>
sealed class BalanceSheet
{
    const int FirstMission = 1;

    /// <summary>With fewer people in the deck, most hires may go to one of them.</summary>
    const int PeopleForChoice = 4;

    /// <summary>How many missions count as the easy start of a set, and as its hard end.</summary>
    const int MissionsAtEitherEnd = 4;

    /// <summary>The highest win rates, in percent, for one person alone, for two, and for either in under a minute.</summary>
    public const double MostOfSingle = 50, MostOfPair = 88, MostOfHasty = 5;

    static readonly Band any = new(double.NegativeInfinity, double.PositiveInfinity);
    static readonly Band thinkingWins = new(80, 100), thinkingStars = new(2, 3);
    static readonly Band firstSeconds = new(50, 70), usualSeconds = new(90, 200), bossSeconds = new(90, 240);
    static readonly Band secondsPerCard = new(0, 10), largestShare = new(0, 45), secondsAlone = new(0, 10), longestStand = new(0, 25);
    static readonly Band ordinaryWins = new(80, 94), shortWins = new(20, 80);

    /// <summary>Percentage points by which the ordinary player's win rate drops to the next mission, and over a whole set.</summary>
    static readonly Band fallToNext = new(double.NegativeInfinity, 30), fallInSet = new(5, 40);

    /// <summary>The thinking player's win rate where he can choose cards, and his lead over the ordinary player in points.</summary>
    static readonly Band allThinkingWins = new(90, 100), lead = new(10, 100), shortLead = new(20, 100), starLead = new(0, 100);

    /// <summary>Percentage points that bought rage adds to wins and third stars: money mustn't decide a fight.</summary>
    static readonly Band worthOfRefill = new(double.NegativeInfinity, 8);

    /// <summary>Win rate of a melee deck with bought rage where a mission calls for guns, in percent.</summary>
    static readonly Band handsWithRefill = new(0, 10);

    /// <summary>Percentage of missions whose best deck contains the same unit.</summary>
    static readonly Band bestDecks = new(0.1, 50);

    /// <summary>How many missions of a set punish a wrong deck, and how many stop even the best unchanged deck.</summary>
    static readonly Band questions = new(3, double.PositiveInfinity), stops = new(2, double.PositiveInfinity);

    static readonly (string Format, int Width)[] formatsOfFigures =
        [("0 '%'", 10), ("0.0", 5), ("0", 5), ("0.0", 7), ("0 '%'", 6), ("0", 6)];

    public int Misses { get; private set; }

    public void PrintSet(SetScores set)
    {
        Console.WriteLine(
            $"set {set.Set} | idle: lost  s | ordinary: won  stars    s | thinking: won stars        s   s a card   favourite   s alone"
            + " | short: ordinary  thinking | buys rage | wrong deck and right one");
        var questionsByMission = DeckQuestion.FindIn(set.Missions);
        var before = set.Missions[0].Ordinary;
        foreach (var mission in set.Missions)
        {
            string[] columns =
            [
                $"{mission.Id,5}",
                Idle(mission.Idle),
                Ordinary(mission.Ordinary, before),
                Thinking(mission),
                $"{mission.OrdinaryShort.PercentWon,13:0} %{mission.ThinkingShort.PercentWon,8:0} %",
                $"{mission.Refilled.PercentWon,7:0} %",
                $"{questionsByMission.GetValueOrDefault(mission.Id)}",
            ];
            Console.WriteLine(string.Join(" | ", columns));
            before = mission.Ordinary;
        }
        var slowest = set.Missions.MaxBy(static it => it.LongestStand)!;
        Console.WriteLine($"      longest stand near an enemy{Judge(slowest.LongestStand, longestStand, "0 's'", 6)} in {slowest.Id}");
        if (set.IsWhole)
            PrintWhole(set);
        Console.WriteLine();
    }

    /// <summary>Returns the thinking player's win rate in the harder half of a set when his cards lack levels.</summary>
    public static Measured LaterShort(IReadOnlyCollection<MissionScores> set) =>
        WinShare.Of([.. set.Skip(set.Count / 2).Select(static it => it.ThinkingShort)]).In(shortWins);

    /// <summary>Counts the missions that punish a wrong deck. Its doubt counts those where luck may have saved it.</summary>
    public static Measured CountQuestions(IReadOnlyList<MissionScores> set)
    {
        var asked = DeckQuestion.FindIn(set).Values;
        return new Measured(asked.Count(static it => it.IsAsked), questions, asked.Count(static it => it.IsDoubtful));
    }

    /// <summary>How many missions must stop this player's best unchanged deck; any number will do for the thinking player.</summary>
    public static Band StopsFor(CardPlayer.Policy player) => player == CardPlayer.Policy.Thinking ? any : stops;

    void PrintWhole(SetScores set)
    {
        var ordinaries = set.Missions.Select(static it => it.Ordinary).ToList();
        var wins = WinShare.Of(ordinaries).In(ordinaryWins);
        var begin = WinShare.Of([.. ordinaries.Take(MissionsAtEitherEnd)]);
        var end = WinShare.Of([.. ordinaries.TakeLast(MissionsAtEitherEnd)]);
        var fall = begin.MoreThan(end, fallInSet);
        Console.WriteLine($"      ordinary hands win{Print(wins, "0 '%'", 6)}"
            + $" from {begin.Percent:0} % down to {end.Percent:0} %:{Print(fall, "0", 4)}"
            + $"  short wins the later half{Print(LaterShort(set.Missions), "0 '%'", 6)}"
            + $"  missions that punish a wrong deck{Print(CountQuestions(set.Missions), "0", 3)}");
        Print("best person alone", set.Lean?.Single, MostOfSingle);
        Print("best two", set.Lean?.Pair, MostOfPair);
        Print("in under a minute", set.Lean?.Hasty, MostOfHasty);
        foreach (var (when, deck) in new[] { "at once", "in groups" }.Zip(set.Unchanged))
            Console.WriteLine($"      best deck for all, sent {when,-9}{Print(deck.Stops, "0", 4)} {deck}");
    }

    /// <summary>
    /// Prints the thinking player's lead over the ordinary one. He should win more often, and earn no fewer third stars.
    /// </summary>
    public void PrintWorthOfThinking(IReadOnlyCollection<MissionScores> missions)
    {
        if (missions.Count == 0)
            return;
        var thinking = WonIn(missions, static it => it.Thinking);
        var ahead = thinking.MoreThan(WonIn(missions, static it => it.Ordinary), lead);
        var aheadShort = WonIn(missions, static it => it.ThinkingShort).MoreThan(WonIn(missions, static it => it.OrdinaryShort), shortLead);
        var stars = StarredIn(missions, static it => it.Thinking).MoreThan(StarredIn(missions, static it => it.Ordinary), starLead);
        Console.WriteLine($"who thinks wins{Print(thinking.In(allThinkingWins), "0.0 '%'", 8)} by a lead of{Print(ahead, "0.0", 6)}"
            + $" short{Print(aheadShort, "0.0", 6)} third stars{Print(stars, "+0.0;-0.0", 6)}");
        PrintWorthOfRefill(missions);
    }

    /// <summary>Prints what bought rage adds. It should hardly add wins, and save no wrong deck.</summary>
    void PrintWorthOfRefill(IReadOnlyCollection<MissionScores> missions)
    {
        // players would buy it in the hardest missions, at the end of each set
        var hard = missions.GroupBy(static it => it.Id / 100).SelectMany(static set => set.TakeLast(MissionsAtEitherEnd)).ToList();
        PrintBuyer("at once", static it => it.Refilled);
        PrintBuyer("when it is hard", static it => it.RefilledLate);
        Score[] hands = [.. missions.Select(static it => it.HandsRefilled).OfType<Score>()];
        if (hands.Length > 0)
            Console.WriteLine($"with bought rage hands alone win{Print(WinShare.Of(hands).In(handsWithRefill), "0.0 '%'", 8)}"
                + $" of the {hands.Length} roads that ask for guns");

        void PrintBuyer(string when, Func<MissionScores, Score> by)
        {
            var wins = WonIn(missions, by).MoreThan(WonIn(missions, static it => it.Ordinary), worthOfRefill);
            var stars = StarredIn(missions, by).MoreThan(StarredIn(missions, static it => it.Ordinary), worthOfRefill);
            var atEnds = WonIn(hard, by).MoreThan(WonIn(hard, static it => it.Ordinary), any);
            Console.WriteLine($"who buys rage {when} wins more often by{Print(wins, "0.0", 6)} and earns third stars by"
                + $"{Print(stars, "0.0", 6)}; at the ends of sets he wins by{Print(atEnds, "0.0", 6)}");
        }
    }

    /// <summary>Prints how many wins and third stars one flask per fight adds. It should help, but not decide.</summary>
    public void PrintWorthOfFlasks(IEnumerable<FlaskTrial> trials)
    {
        foreach (var it in trials)
        {
            string when = it.IsAtOnce ? "at once" : "when it is hard";
            Console.WriteLine($"{it.Flask,-17} drunk {when,-15} adds to wins{Print(it.Wins, "+0.0;-0.0", 6)}"
                + $" and to third stars{Print(it.ThirdStars, "+0.0;-0.0", 6)}".TrimEnd());
        }
    }

    static WinShare WonIn(IEnumerable<MissionScores> missions, Func<MissionScores, Score> by) => WinShare.Of([.. missions.Select(by)]);

    static WinShare StarredIn(IEnumerable<MissionScores> missions, Func<MissionScores, Score> by) =>
        WinShare.OfThirdStars([.. missions.Select(by)]);

    /// <summary>Prints how often each card is in the best decks found by "./workbench decks find".</summary>
    public void PrintBestDecks(IEnumerable<CreatureType> cards)
    {
        // decks of the campaign player's own cards say nothing about those that he lacks
        var best = FoundDeck.ByMission.Select(static decks => decks.FirstOrDefault(static it => !DeckFinder.IsOfOwn(it)) ?? decks.First());
        var cardsOfBest = best.Select(DeckFinder.CardsOf).ToList();
        var shares = cards.Select(card => (Card: card, Share: 100.0 * cardsOfBest.Count(it => it.Contains(card)) / cardsOfBest.Count));
        var figures = shares.OrderByDescending(static it => it.Share)
            .Select(it => $"{it.Card}{Judge(it.Share, bestDecks, "0.0 '%'", 7).TrimEnd()}");
        Console.WriteLine($"in the best deck of so many missions: {string.Join(", ", figures)}");
    }

    void Print(string what, LeanDeck? deck, double most)
    {
        if (deck != null)
            Console.WriteLine($"      {what,-17}{Print(deck.Won.In(new Band(0, most)), "0 '%'", 6)} {deck}");
    }

    string Idle(Score score) => Judge(100.0 * score.Losses / score.Battles, new Band(100, 100), "0 '%'", 6) + $"{score.Seconds,3:0}";

    string Ordinary(Score score, Score before)
    {
        var fall = WinShare.Of([before]).MoreThan(WinShare.Of([score]), fallToNext);
        Count(fall);
        return string.Create(CultureInfo.InvariantCulture,
            $"{score.PercentWon,9:0} %{(fall.IsOff ? " off" : "    ")}{score.Stars,6:0.0} {score.Seconds,4:0}");
    }

    /// <summary>Returns the thinking player's figures in a mission with their targets, in the order of the columns.</summary>
    public static Measured[] FiguresOf(int mission, bool hasBoss, int people, Score score) =>
    [
        new(score.PercentWon, thinkingWins, score.DoubtOfWins),
        new(score.Stars, thinkingStars, score.DoubtOfStars),
        new(score.Seconds, SecondsFor(mission, hasBoss), score.DoubtOfSeconds),
        new(score.SecondsPerCard, secondsPerCard, score.DoubtOfSecondsPerCard),
        new(100 * score.LargestShare, people >= PeopleForChoice ? largestShare : any, 100 * score.DoubtOfLargestShare),
        new(score.SecondsAlone, secondsAlone),
    ];

    static Band SecondsFor(int mission, bool hasBoss)
    {
        if (mission == FirstMission)
            return firstSeconds;
        return hasBoss ? bossSeconds : usualSeconds;
    }

    string Thinking(MissionScores mission)
    {
        var figures = FiguresOf(mission.Id, mission.HasBoss, mission.People, mission.Thinking);
        return string.Concat(figures.Zip(formatsOfFigures, (figure, column) => Print(figure, column.Format, column.Width)));
    }

    /// <summary>Formats a figure that doesn't depend on chance, and counts misses.</summary>
    string Judge(double figure, Band target, string format, int width) => Print(new Measured(figure, target), format, width);

    string Print(Measured figure, string format, int width)
    {
        Count(figure);
        return figure.Print(format, width);
    }

    void Count(Measured figure)
    {
        if (figure.IsOff)
            Misses++;
    }
}
