using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Checks that the top decks still earn their stars with their seeds. "find" replaces those that don't.</summary>
static class Decks
{
    const string FindWord = "find";

    const string Heading = """
        # The decks that the service shows for each mission. "./workbench decks" fights them again, "./workbench decks find" writes this file.
        # mission, seed, stars, level of the bus, level of the cards, then the cards

        """;

    public static int? Run(string[] words)
    {
        if (words is not ([] or [FindWord]))
            return null;
        var content = GameContent.Load();
        var missions = Campaign.InOrder(GameContent.Missions);
        using var crew = new FightCrew();
        bool isGood = words is [] ? Report(Collect(FindFailing)) : Write(Collect(Renew), missions);
        return isGood && content.Errors + crew.Errors == 0 ? 0 : 1;

        List<FoundDeck> Collect(Func<FightCrew, MissionInfo, Task<FoundDeck[]>> find)
        {
            var decksOfMissions = Task.WhenAll(missions.Select(it => find(crew, it))).Result;
            return [.. decksOfMissions.SelectMany(static it => it).OrderBy(static it => it.Mission)];
        }
    }

    static async Task<FoundDeck[]> FindFailing(FightCrew crew, MissionInfo mission)
    {
        var known = FoundDeck.ByMission[mission.Id].ToList();
        var stars = await Task.WhenAll(known.Select(it => DeckFinder.Fight(crew, it)));
        return [.. known.Where((it, i) => stars[i] != it.Stars)];
    }

    static async Task<FoundDeck[]> Renew(FightCrew crew, MissionInfo mission)
    {
        FoundDeck[] known = [.. FoundDeck.ByMission[mission.Id]];
        if ((await FindFailing(crew, mission)).Length > 0)
            known = await DeckFinder.Renew(crew, mission, known);
        bool areEnough = known.Length == DeckFinder.Wanted && known.Count(DeckFinder.IsOfOwn) >= DeckFinder.WantedOfOwn;
        return areEnough ? known : await DeckFinder.Find(crew, mission);
    }

    static bool Report(List<FoundDeck> failing)
    {
        foreach (var deck in failing)
            Console.WriteLine($"{Describe(deck)}: off");
        Console.WriteLine($"{failing.Count} of {FoundDeck.ByMission.Sum(static it => it.Count())} decks don't earn their stars");
        int[] useless = [.. FoundDeck.ByMission.Where(static it => !it.Any(DeckFinder.IsOfOwn)).Select(static it => it.Key)];
        if (useless.Length > 0)
            Console.WriteLine($"On arrival the player can bring none of the decks for {string.Join(' ', useless)}: off");
        return failing.Count + useless.Length == 0;
    }

    static bool Write(List<FoundDeck> decks, List<MissionInfo> missions)
    {
        string lines = string.Concat(decks.Select(static it => Describe(it) + '\n'));
        File.WriteAllText(Path.Combine(Check.ContentFolder, FoundDeck.File), Heading + lines);
        var counts = missions.Select(mission => (mission.Id, Count: decks.Count(it => it.Mission == mission.Id))).ToList();
        foreach (var (id, count) in counts.Where(static it => it.Count < DeckFinder.Wanted))
            Console.WriteLine($"mission {id}: only {count} decks");
        Console.WriteLine($"{decks.Count} decks");
        return counts.TrueForAll(static it => it.Count > 0);
    }

    static string Describe(FoundDeck deck) => $"{deck}\t# {string.Join(' ', DeckFinder.CardsOf(deck))}";
}
