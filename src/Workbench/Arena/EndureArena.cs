using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.Services;
using static Skelmoor.CreatureType;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays several seasons of the arena as three players, with real fights and a restart before each visit. Rare visitors must reach the
/// same leagues as daily ones. Results are sent twice but must only count once, and an unpaid prize must be offered again. Then runs
/// <see cref="ArenaPay"/>.
/// </summary>
sealed class EndureArena
{
    /// <param name="PointsPerLevel">bonus points in each stat of a unit, for each of its levels</param>
    /// <param name="Units">people from front to back, four per column</param>
    sealed record Player(string Name, int Level, double PointsPerLevel, bool HasPowers,
        double MinLeague, double MaxLeague, params CreatureType[] Units);

    /// <param name="MinHours">fewest hours between two visits</param>
    sealed record Habit(string Name, int MinHours, int MaxHours);

    /// <param name="Leagues">the league at the end of each season</param>
    sealed record Tally(List<int> Leagues, int Days, int Rank, int Fights,
        int Tags, int Periods, int DoublePayments, int LostResults, int Errors);

    const int Seasons = 12;

    /// <summary>One in this many answers is lost, and one in this many visits is late.</summary>
    const int AnswersPerLoss = 10, VisitsPerAbsence = 15;

    const int AbsenceHours = 50;

    /// <summary>How far a player's average league may be from that of a daily visitor. Luck alone makes a smaller difference.</summary>
    const double MaxDifference = 0.75;

    /// <summary>The most series per visit: a player who is promoted right away also tries the next league.</summary>
    const int MaxSeriesPerVisit = 2;

    static readonly Player[] players =
    [
        new("weak", Level: 4, PointsPerLevel: 1, HasPowers: false, MinLeague: 1, MaxLeague: 3,
            h_builder, h_naked, h_carlos, h_jailer, h_cop, h_farmer),
        new("middling", 9, 1.5, false, 1, LeagueRoom.TopLeague, h_builder, h_jailer, h_mechanic, h_firefighter, h_cop, h_judi, h_farmer),
        new("strong", 13, 2.5, true, LeagueRoom.TopLeague, LeagueRoom.TopLeague,
            h_berserker, h_carol, h_sonya, h_mechanic, h_cop, h_judi, h_jailerrifle),
    ];

    static readonly Habit[] habits = [new("daily", 14, 30), new("every-other-day", 47, 51), new("weekly", 160, 176)];

    static IEnumerable<(Player Player, Habit Habit)> Cases => players.SelectMany(player => habits.Select(habit => (player, habit)));

    /// <summary>The same in each run, so that the result only changes with the game.</summary>
    readonly Random random = new(7);
    readonly ArenaClient arena = new();
    readonly List<int> leagues = [];
    DateTime now = new(2030, 1, 1);
    GridDeck deck = null!;
    int fights, tags, periods;

    /// <summary>Results that counted twice or not at all.</summary>
    int doublePayments, lostResults;

    public static int Run()
    {
        var tallies = Cases.AsParallel().AsOrdered()
            .Select(it => ChildProcess.GetResult<Tally>("endure", "arena", GetName(it))).ToArray();
        int faults = 0;
        double dailyLeague = 0;
        foreach (var (testCase, tally) in Cases.Zip(tallies))
        {
            var (player, habit) = testCase;
            double league = tally.Leagues.Average();
            // each player's daily visits come first
            if (habit == habits[0])
                dailyLeague = league;

            bool fitsPlayer = league >= player.MinLeague && league <= player.MaxLeague;
            bool isLikeDaily = Math.Abs(league - dailyLeague) <= MaxDifference;
            bool isOff = !fitsPlayer || !isLikeDaily;
            if (isOff)
                faults++;

            faults += tally.DoublePayments + tally.LostResults + tally.Errors;

            Console.WriteLine(
                $"{GetName(testCase),-25} ends seasons in league {league,4:0.0}{(isOff ? " off" : "")} "
                + $"({string.Join(' ', tally.Leagues)}), days {tally.Days}, rank {tally.Rank}, "
                + $"fights {tally.Fights}, tags won {tally.Tags}, league periods {tally.Periods}; "
                + $"paid twice {tally.DoublePayments}, lost results {tally.LostResults}, errors {tally.Errors}");
        }

        return ArenaPay.Run() && faults == 0 ? 0 : 1;
    }

    static string GetName((Player Player, Habit Habit) testCase) => $"{testCase.Player.Name}-{testCase.Habit.Name}";

    /// <summary>Plays as the player and habit with this name, in a child process. Returns null for an unknown name.</summary>
    public static int? Run(string name)
    {
        var matchingCases = Cases.Where(it => GetName(it) == name).ToList();
        if (matchingCases.Count == 0)
            return null;

        var (player, habit) = matchingCases[0];
        ChildProcess.SendResult(TempDataFolder.Use(() => new EndureArena().Simulate(player, habit)));
        return 0;
    }

    Tally Simulate(Player player, Habit habit)
    {
        FreshStart.Reset();

        var content = GameContent.Load();
        deck = CreateDeck(player);
        if (!deck.IsAllowed(RivalServices.CreateRoster()))
            throw new InvalidOperationException(
                $"The {player.Name} player's deck breaks the rules. Perhaps one of its people has become more expensive.");

        var start = now;
        while (leagues.Count < Seasons)
        {
            FreshStart.Restart();
            // the restart has reset both
            ServiceClock.Source = () => now;
            ServiceDice.Seeds = random;
            Visit();
            now = now.AddHours(GetHoursUntilVisit(habit));
        }

        return new Tally(leagues, (now - start).Days, (int)arena.Room["CurUserRank"]!,
            fights, tags, periods, doublePayments, lostResults, content.ErrorCount);
    }

    static GridDeck CreateDeck(Player player)
    {
        const int cellsInRow = 4, peopleInColumn = 4, frontColumn = 3, backColumn = 1;
        int points = (int)(player.Level * player.PointsPerLevel);
        return GridDeck.From([.. player.Units.Select((unit, index) =>
        {
            int column = index < peopleInColumn ? frontColumn : backColumn;
            int row = index % peopleInColumn;
            int cell = row * cellsInRow + column;
            return new GridUnit((int)unit, player.Level, points, points, points, cell, Skin: 0, player.HasPowers);
        })]);
    }

    int GetHoursUntilVisit(Habit habit)
    {
        int hours = random.Next(habit.MinHours, habit.MaxHours);
        return random.Next(VisitsPerAbsence) == 0 ? hours + AbsenceHours : hours;
    }

    void Visit()
    {
        int previousResultNumber = arena.LastPaidResultNumber;
        var result = Expect(arena.GetStatus(deck))["StatusData"];
        if (result != null && random.Next(AnswersPerLoss) == 0)
        {
            // killed before the prize was recorded as paid, so it must come again
            arena.LastPaidResultNumber = previousResultNumber;
            var repeated = Expect(arena.GetStatus(deck))["StatusData"];
            if (!JsonNode.DeepEquals(result, repeated))
                lostResults++;
        }

        if (result != null)
            periods++;
        if (result?["SeasonEndData"] is { } season)
            leagues.Add((int)season["OldLeague"]!);

        // now it is recorded, and mustn't come again
        if (Expect(arena.GetStatus())["StatusData"] != null)
            doublePayments++;

        FightEverybody();
    }

    void FightEverybody()
    {
        int league = arena.League;
        // another series only if the last one promoted the player
        for (int series = 0; series < MaxSeriesPerVisit && arena.League == league + series; series++)
            FightSeries();

        foreach (string rival in arena.RivalIds)
            FightAgain(rival);
    }

    void FightSeries()
    {
        var series = Expect(arena.SendRequest("BeginFightRoom"));
        bool isAnswerLost = random.Next(AnswersPerLoss) == 0;
        if (isAnswerLost)
            return;

        var rivals = series["UserIds"]!.AsArray();
        var beatenRivals = new List<int>();
        for (int rivalIndex = 0; rivalIndex < rivals.Count; rivalIndex++)
        {
            var rival = new JsonObject
            {
                ["Deck"] = series["Decks"]![rivalIndex]!.DeepClone(),
                ["Skins"] = series["Skins"]![rivalIndex]!.DeepClone(),
                ["SpecPowers"] = series["SpecPowers"]![rivalIndex]!.DeepClone(),
            };
            if (TryBeat(rival))
                beatenRivals.Add(rivalIndex);
        }

        int[] defeatedBefore = ServiceJson.Read<int[]>(series["Defeated"]);
        tags += beatenRivals.Except(defeatedBefore).Count();
        EndTwice(() => arena.EndSeries(beatenRivals.Select(index => (string)rivals[index]!)));
    }

    void FightAgain(string rival)
    {
        var request = new { UserId = rival };
        var fight = Expect(arena.SendRequest("BeginFightUser", request));
        if (fight["Deck"] == null || !TryBeat(fight))
            return;

        int before = arena.TagCount;
        EndTwice(() => arena.SendRequest("EndFightUser", request));
        tags++;

        if (arena.TagCount <= before)
            lostResults++;
    }

    bool TryBeat(JsonNode rival)
    {
        fights++;
        return Duel.Run(deck, ServiceJson.Read<GridDeck>(rival), random.Next()) == true;
    }

    /// <summary>Reports a result twice, as the game does if the answer was lost. The second time must change nothing.</summary>
    void EndTwice(Func<JsonNode?> end)
    {
        var first = Expect(end());
        int tagsNow = arena.TagCount;
        var second = end();
        bool isSameStatus = (int?)second?["Status"] == (int?)first["Status"];
        if (!isSameStatus || arena.Code != 200)
            lostResults++;
        if (arena.TagCount != tagsNow)
            doublePayments++;
    }

    JsonNode Expect(JsonNode? response) => response ?? throw new InvalidOperationException($"The arena answered {arena.Code} on {now:d}");
}
