using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Holds the scores of missions against their targets, and prints them with "off" behind each figure that misses.</summary>
sealed class BalanceSheet
{
    const int FirstMission = 1;

    /// <summary>Before it the player has too few cards to be blamed for playing one.</summary>
    const int FirstMissionWithChoice = 106;
    const int PeopleForChoice = 4;

    static readonly Band any = new(0, double.PositiveInfinity);
    static readonly Band plainWins = new(90, 100), plainStars = new(2, 3);
    static readonly Band firstSeconds = new(50, 70), usualSeconds = new(90, 200), bossSeconds = new(90, 240);
    static readonly Band secondsPerCard = new(0, 10), largestShare = new(0, 45);
    static readonly Band shortWins = new(20, 80), cheapWins = new(0, 40);

    /// <summary>Missions that a wrong deck loses.</summary>
    static readonly Band questions = new(3, double.PositiveInfinity);

    readonly record struct Band(double Least, double Most);

    public int Misses { get; private set; }

    /// <param name="missions">in the order in which they are played</param>
    public void PrintSet(int set, IReadOnlyList<MissionScores> missions)
    {
        Console.WriteLine($"set {set} | idle: lost  s | cheap: won  stars    s | plain: won    stars        s   s a card   favourite"
            + " | short: won  stars    s | wrong deck and right one");
        var asked = DeckQuestion.FindIn(missions);
        foreach (var mission in missions)
        {
            Console.WriteLine($"{mission.Id,5} | {Idle(mission.Idle)} | {Other(mission.Cheap)} | {Plain(mission)} | {Other(mission.Short)}"
                + $" | {asked.GetValueOrDefault(mission.Id)}");
        }
        double cheap = Score.WinRate(missions.Where(static it => it.Id >= FirstMissionWithChoice).Select(static it => it.Cheap));
        double later = Score.WinRate(missions.Skip(missions.Count / 2).Select(static it => it.Short));
        Console.WriteLine($"      cheap wins{Judge(100 * cheap, "0 '%'", 6, cheapWins)}"
            + $"  short wins the later half{Judge(100 * later, "0 '%'", 6, shortWins)}"
            + $"  missions that punish a wrong deck{Judge(asked.Values.Count(static it => it.IsAsked), "0", 3, questions)}\n");
    }

    string Idle(Score score) => Judge(100.0 * score.Losses / score.Battles, "0 '%'", 6, new Band(100, 100)) + $"{score.Seconds,3:0}";

    static string Other(Score score) =>
        string.Create(CultureInfo.InvariantCulture, $"{100 * Score.WinRate([score]),8:0} % {score.Stars,6:0.0} {score.Seconds,4:0}");

    string Plain(MissionScores mission)
    {
        var score = mission.Plain;
        var seconds = mission.Id == FirstMission ? firstSeconds : mission.HasBoss ? bossSeconds : usualSeconds;
        return Judge(100 * Score.WinRate([score]), "0 '%'", 10, plainWins)
            + Judge(score.Stars, "0.0", 5, plainStars)
            + Judge(score.Seconds, "0", 5, seconds)
            + Judge(score.SecondsPerCard, "0.0", 7, secondsPerCard)
            + Judge(100 * score.LargestShare, "0 '%'", 6, mission.People >= PeopleForChoice ? largestShare : any);
    }

    string Judge(double figure, string format, int width, Band target)
    {
        const double rounding = 1e-9;
        bool isOff = figure < target.Least - rounding || figure > target.Most + rounding;
        Misses += isOff ? 1 : 0;
        return figure.ToString(format, CultureInfo.InvariantCulture).PadLeft(width) + (isOff ? " off" : "    ");
    }
}
