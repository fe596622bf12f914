using System.Globalization;
using Skelmoor.Services;
using Person = Skelmoor.Services.Roster.Person;

namespace Skelmoor.Workbench;

/// <summary>
/// Finds the team that beats the most rivals of the highest league, and prints its win rate. With "find" it first finds the teams that
/// those rivals use: each beats the previous ones most often.
/// </summary>
static class ArenaDecks
{
    const string FindCommand = "find", ShareOption = "--share";

    /// <summary>The highest win rate that any team may have against the highest league, in percent.</summary>
    const int MaxWinPercent = 80;

    const int TeamsToFind = 8;

    /// <summary>How many child processes search for a team at once, each with its own seed.</summary>
    const int Searches = 3;

    /// <summary>Random teams to try, and variations of the best team for each of them.</summary>
    const int Tries = 40, VariantsPerTry = 4;

    /// <summary>How many people of a new team must be missing from each known team.</summary>
    const int MinNewPeople = 2;

    /// <summary>Fights of every team, of those that do well in these, and of the best one for its final win rate.</summary>
    const int FirstFights = 8, MoreFights = 24, LastFights = 200;

    /// <summary>How far a team's win rate may be below the best one after the first fights.</summary>
    const double FirstFightsMargin = 0.15;

    /// <summary>The same on both sides, so that only the choice of people matters.</summary>
    const int Level = 12;

    const string Heading = "# The teams that rivals of the arena's upper leagues bring, each the best answer to those before it. "
        + "Written by \"./workbench arena find\".";

    sealed record Answer(string[] Names, double WinPercent, int Errors = 0);

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args is not ([] or [FindCommand] or [ShareOption, _, ..]))
            return null;

        var content = GameContent.Load();
        var roster = RivalServices.CreateRoster();
        if (args is [ShareOption, var seed, .. var known])
        {
            var random = new Random(int.Parse(seed, CultureInfo.InvariantCulture));
            var answer = FindBestTeam(roster, [.. known.Select(it => GetPeople(roster, it.Split(',')))], random);
            ChildProcess.SendResult(answer with { Errors = content.ErrorCount });
            return 0;
        }

        int errors = args is [FindCommand] ? Write(roster) : 0;
        // a seed that no search in Write uses
        var best = Search([], seed: 100);
        errors += best.Errors + content.ErrorCount;

        bool isOff = best.WinPercent > MaxWinPercent;
        Console.WriteLine($"{string.Join(' ', best.Names)} wins {best.WinPercent:0} % against the highest league{(isOff ? ": off" : "")}");

        if (errors > 0)
            Console.WriteLine($"{errors} errors");

        return isOff || errors > 0 ? 1 : 0;
    }

    /// <summary>Finds the teams, and writes them into the game's content.</summary>
    /// <returns>how many errors the fights logged</returns>
    static int Write(Roster roster)
    {
        List<string[]> foundTeams = [];
        int errors = 0;
        // there is no team to beat yet: a single person means random rivals
        string[] randomRivals = [roster.People[0].Name];
        for (int i = 0; i < TeamsToFind; i++)
        {
            var known = foundTeams.DefaultIfEmpty(randomRivals).Select(it => string.Join(',', it));
            var answer = Search([.. known], seed: i * Searches);
            foundTeams.Add(answer.Names);
            errors += answer.Errors;
            Console.WriteLine($"{answer.WinPercent,3:0} % {string.Join(' ', answer.Names)}");
        }

        File.WriteAllLines(Path.Combine(Check.ContentFolder, ProvenDecks.File),
            [Heading, .. foundTeams.Select(it => string.Join(' ', it))]);
        return errors;
    }

    /// <summary>Searches in several child processes at once. Returns the best team, and all errors.</summary>
    static Answer Search(string[] known, int seed)
    {
        var answers = Enumerable.Range(seed, Searches).AsParallel().WithDegreeOfParallelism(Searches)
            .Select(it => ChildProcess.GetResult<Answer>(["arena", ShareOption, $"{it}", .. known])).ToArray();
        return answers.MaxBy(it => it.WinPercent)! with { Errors = answers.Sum(it => it.Errors) };
    }

    static List<Person> GetPeople(Roster roster, string[] names) => [.. roster.People.Where(it => names.Contains(it.Name))];

    /// <summary>Finds the team that beats the known teams most often, or the highest league if there are none.</summary>
    static Answer FindBestTeam(Roster roster, List<List<Person>> known, Random random)
    {
        var generator = new DeckGenerator(roster, LeagueRoom.TopLeague, random);
        List<Person> best = [];
        double bestWinRate = -1;
        for (int i = 0; i < Tries; i++)
            TryTeam(generator.ChoosePeople(roster.Water));

        foreach (var team in known)
            TryTeam(CreateVariant(team));

        for (int i = 0; i < Tries * VariantsPerTry; i++)
            TryTeam(CreateVariant(best));

        return new Answer([.. best.Select(it => it.Name)], 100 * GetWinRate(best, LastFights));

        void TryTeam(List<Person> team)
        {
            bool isNew = known.TrueForAll(it => team.Except(it).Count() >= MinNewPeople);
            if (!isNew || GetWinRate(team, FirstFights) < bestWinRate - FirstFightsMargin)
                return;

            double winRate = GetWinRate(team, MoreFights);
            if (winRate <= bestWinRate)
                return;

            best = team;
            bestWinRate = winRate;
        }

        double GetWinRate(List<Person> team, int fights)
        {
            int wins = 0;
            for (int i = 0; i < fights; i++)
            {
                var deck = generator.Create(team, Level);
                var rival = CreateRandomRival();
                if (Duel.Run(deck, rival, random.Next()) == true)
                    wins++;
            }

            return wins / (double)fights;
        }

        GridDeck CreateRandomRival()
        {
            if (known.Count == 0)
                return generator.Create(roster.Water, Level);

            int index = random.Next(known.Count + 1);
            // a single person stands for random rivals, see Write
            bool isKnownTeam = index < known.Count && known[index].Count > 1;
            return generator.Create(isKnownTeam ? known[index] : generator.ChoosePeople(roster.Water), Level);
        }

        // replaces one or two people with random others
        List<Person> CreateVariant(List<Person> team)
        {
            List<Person> changed = [.. team];
            for (int i = random.Next(1, 3); i > 0 && changed.Count > 1; i--)
                changed.RemoveAt(random.Next(changed.Count));

            Person[] others = [.. roster.People];
            random.Shuffle(others);

            foreach (var person in others.Except(team))
            {
                if (changed.Sum(it => it.Cost) + person.Cost <= roster.Water)
                    changed.Add(person);
            }

            return changed;
        }
    }
}
