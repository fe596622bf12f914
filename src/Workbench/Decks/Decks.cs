using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Keeps the top decks true: fights each from its recorded seed, and finds new ones for missions whose decks no longer hold.</summary>
static class Decks
{
    const string FindWord = "find", CheckShare = "--check", FindShare = "--find";

    const string Heading = """
        # The decks that the service shows for each mission. "./workbench decks" fights them again, "./workbench decks find" writes this file.
        # mission, seed, stars, level of the bus, level of the cards, then the cards

        """;

    public static int? Run(string[] words)
    {
        if (words is not ([] or [FindWord] or [CheckShare or FindShare, ..]))
            return null;
        var content = GameContent.Load();
        if (words is [CheckShare or FindShare, .. var ids])
        {
            Twin.Answer(Twin.MissionsOf(ids).SelectMany(mission => words[0] == FindShare ? Renew(mission) : Failing(mission)).ToArray());
            return content.Errors;
        }
        var missions = Campaign.InOrder(GameContent.Missions);
        var decks = Twin.AskSideBySide<FoundDeck[]>(missions, "decks", words is [] ? CheckShare : FindShare)
            .SelectMany(static it => it).OrderBy(static it => it.Mission).ToList();
        return words is [] ? Report(decks) : Write(decks, missions);
    }

    static IEnumerable<FoundDeck> Failing(MissionInfo mission) => FoundDeck.ByMission[mission.Id].Where(static it => DeckFinder.Fight(it) != it.Stars);

    static IEnumerable<FoundDeck> Renew(MissionInfo mission)
    {
        var known = FoundDeck.ByMission[mission.Id];
        return known.Count() == DeckFinder.Wanted && !Failing(mission).Any() ? known : DeckFinder.Find(mission);
    }

    static int Report(List<FoundDeck> failing)
    {
        foreach (var deck in failing)
            Console.WriteLine($"{Describe(deck)}: off");
        Console.WriteLine($"{failing.Count} of {FoundDeck.ByMission.Sum(static it => it.Count())} decks don't earn their stars");
        return failing.Count == 0 ? 0 : 1;
    }

    static int Write(List<FoundDeck> decks, List<MissionInfo> missions)
    {
        File.WriteAllText(Path.Combine(Check.ContentFolder, FoundDeck.File), Heading + string.Concat(decks.Select(static it => Describe(it) + '\n')));
        var counts = missions.Select(mission => (mission.Id, Count: decks.Count(it => it.Mission == mission.Id))).ToList();
        foreach (var (id, count) in counts.Where(static it => it.Count < DeckFinder.Wanted))
            Console.WriteLine($"mission {id}: only {count} decks");
        Console.WriteLine($"{decks.Count} decks");
        return counts.Exists(static it => it.Count == 0) ? 1 : 0;
    }

    static string Describe(FoundDeck deck) => $"{deck}\t# {string.Join(' ', DeckFinder.CardsOf(deck))}";
}
