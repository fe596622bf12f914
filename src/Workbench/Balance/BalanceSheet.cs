using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Holds the scores of missions against their targets, and prints them with "off" behind each figure that misses.</summary>
sealed class BalanceSheet
{
    const int FirstMission = 1;

    /// <summary>Before it the player has too few cards to be blamed for playing one.</summary>
    const int PeopleForChoice = 4;

    /// <summary>A set begins easily, and its last missions are the hardest.</summary>
    const int MissionsAtEitherEnd = 4;

    static readonly Band any = new(0, double.PositiveInfinity);
    static readonly Band thinkingWins = new(80, 100), thinkingStars = new(2, 3);
    static readonly Band firstSeconds = new(50, 70), usualSeconds = new(90, 200), bossSeconds = new(90, 240);
    static readonly Band secondsPerCard = new(0, 10), largestShare = new(0, 45), secondsAlone = new(0, 10);
    static readonly Band ordinaryWins = new(80, 94), singleWins = new(0, 50), pairWins = new(0, 88), shortWins = new(20, 80);

    /// <summary>Points between the ordinary player's wins in two missions that follow each other, and between the ends of a set.</summary>
    static readonly Band drop = new(double.NegativeInfinity, 30), climb = new(5, 40);

    /// <summary>Of the thinking player in all missions that leave him a choice, and his lead over the ordinary one in points.</summary>
    static readonly Band allThinkingWins = new(90, 100), lead = new(10, 100), shortLead = new(20, 100), starLead = new(0, 100);

    /// <summary>Percent of the missions whose best deck holds the same unit.</summary>
    static readonly Band bestDecks = new(0.1, 50);

    /// <summary>Missions that a wrong deck loses.</summary>
    static readonly Band questions = new(3, double.PositiveInfinity);

    /// <summary>Missions that stop even the best deck if it never changes.</summary>
    static readonly Band stops = new(2, double.PositiveInfinity);

    readonly record struct Band(double Least, double Most);

    public int Misses { get; private set; }

    public void PrintSet(SetScores set)
    {
        Console.WriteLine($"set {set.Set} | idle: lost  s | ordinary: won  stars    s | thinking: won stars        s   s a card   favourite   s alone"
            + " | short: ordinary  thinking | wrong deck and right one");
        var asked = DeckQuestion.FindIn(set.Missions);
        double before = 0;
        foreach (var mission in set.Missions)
        {
            double ordinary = Percent([mission.Ordinary]);
            Console.WriteLine($"{mission.Id,5} | {Idle(mission.Idle)} | {Judge(ordinary, "0 '%'", 9, new Band(before - drop.Most, 100))}{Rest(mission.Ordinary)}"
                + $" | {Thinking(mission)} | {Percent([mission.OrdinaryShort]),13:0} %{Percent([mission.ThinkingShort]),8:0} % | {asked.GetValueOrDefault(mission.Id)}");
            before = ordinary;
        }
        var ordinaries = set.Missions.Select(static it => it.Ordinary).ToList();
        double begin = Percent(ordinaries.Take(MissionsAtEitherEnd)), end = Percent(ordinaries.TakeLast(MissionsAtEitherEnd));
        Console.WriteLine($"      ordinary hands win{Judge(Percent(ordinaries), "0 '%'", 6, ordinaryWins)}"
            + $" from {begin:0} % down to {end:0} %:{Judge(begin - end, "0", 4, climb)}"
            + $"  short wins the later half{Judge(Percent(set.Missions.Skip(set.Missions.Count / 2).Select(static it => it.ThinkingShort)), "0 '%'", 6, shortWins)}"
            + $"  missions that punish a wrong deck{Judge(asked.Values.Count(static it => it.IsAsked), "0", 3, questions)}");
        Print("best person alone", set.Single, singleWins);
        Print("best two", set.Pair, pairWins);
        if (set.Unchanged is { } deck)
            Console.WriteLine($"      best deck for all{Judge(deck.LostMissions.Length, "0", 4, stops)} {deck}");
        Console.WriteLine();
    }

    /// <summary>Whoever looks at the road before he hires should win more, and not at the cost of the bus.</summary>
    public void PrintWorthOfThinking(IReadOnlyCollection<MissionScores> missions)
    {
        if (missions.Count == 0)
            return;
        double wins = Percent(missions.Select(static it => it.Thinking)), ordinary = Percent(missions.Select(static it => it.Ordinary));
        double shortWins = Percent(missions.Select(static it => it.ThinkingShort)), ordinaryShort = Percent(missions.Select(static it => it.OrdinaryShort));
        double stars = 100 * Score.ThirdStarRate(missions.Select(static it => it.Thinking)), ordinaryStars = 100 * Score.ThirdStarRate(missions.Select(static it => it.Ordinary));
        Console.WriteLine($"who thinks wins{Judge(wins, "0.0 '%'", 8, allThinkingWins)} by a lead of{Judge(wins - ordinary, "0.0", 6, lead)}"
            + $" short{Judge(shortWins - ordinaryShort, "0.0", 6, shortLead)} third stars{Judge(stars - ordinaryStars, "+0.0;-0.0", 6, starLead)}");
    }

    /// <summary>Of all cards, by the best of each mission's top decks: "./workbench decks find" has looked for them.</summary>
    public void PrintBestDecks(IEnumerable<CreatureType> cards)
    {
        var best = FoundDeck.ByMission.Select(static it => DeckFinder.CardsOf(it.First())).ToList();
        var shares = cards.Select(card => (Card: card, Share: 100.0 * best.Count(it => it.Contains(card)) / best.Count)).OrderByDescending(static it => it.Share).ToList();
        Console.WriteLine("in the best deck of so many missions: " + string.Join(", ", shares.Select(it => $"{it.Card}{Judge(it.Share, "0.0 '%'", 7, bestDecks).TrimEnd()}")));
    }

    void Print(string what, LeanDeck? deck, Band target)
    {
        if (deck != null)
            Console.WriteLine($"      {what,-17}{Judge(100 * deck.WinRate, "0 '%'", 6, target)} {deck}");
    }

    static double Percent(IEnumerable<Score> scores) => 100 * Score.WinRate(scores);

    string Idle(Score score) => Judge(100.0 * score.Losses / score.Battles, "0 '%'", 6, new Band(100, 100)) + $"{score.Seconds,3:0}";

    static string Rest(Score score) => string.Create(CultureInfo.InvariantCulture, $"{score.Stars,6:0.0} {score.Seconds,4:0}");

    string Thinking(MissionScores mission)
    {
        var score = mission.Thinking;
        var seconds = mission.Id == FirstMission ? firstSeconds : mission.HasBoss ? bossSeconds : usualSeconds;
        return Judge(Percent([score]), "0 '%'", 10, thinkingWins)
            + Judge(score.Stars, "0.0", 5, thinkingStars)
            + Judge(score.Seconds, "0", 5, seconds)
            + Judge(score.SecondsPerCard, "0.0", 7, secondsPerCard)
            + Judge(100 * score.LargestShare, "0 '%'", 6, mission.People >= PeopleForChoice ? largestShare : any)
            + Judge(score.SecondsAlone, "0", 6, secondsAlone);
    }

    string Judge(double figure, string format, int width, Band target)
    {
        const double rounding = 1e-9;
        bool isOff = figure < target.Least - rounding || figure > target.Most + rounding;
        Misses += isOff ? 1 : 0;
        return figure.ToString(format, CultureInfo.InvariantCulture).PadLeft(width) + (isOff ? " off" : "    ");
    }
}
