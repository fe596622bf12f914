using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Checks that the top decks still earn their stars with their seeds. "find" replaces those that don't.</summary>
static class Decks
{
    const string FindCommand = "find";

    const string Heading = """
        # The decks that the service shows for each mission. "./workbench decks" fights them again, "./workbench decks find" writes this file.
        # mission, seed, stars, level of the bus, level of the cards, then the cards

        """;

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args is not ([] or [FindCommand]))
            return null;

        var content = GameContent.Load();
        var missions = Campaign.SortMissions(GameContent.Missions);
        using var pool = new FightPool();

        bool isGood = args is [] ? Report(Collect(FindFailing)) : Write(Collect(Renew), missions);
        return isGood && content.ErrorCount + pool.ErrorCount == 0 ? 0 : 1;

        List<FoundDeck> Collect(Func<FightPool, MissionInfo, Task<FoundDeck[]>> find)
        {
            var missionDecks = Task.WhenAll(missions.Select(it => find(pool, it))).Result;
            return [.. missionDecks.SelectMany(it => it).OrderBy(it => it.Mission)];
        }
    }

    static async Task<FoundDeck[]> FindFailing(FightPool pool, MissionInfo mission)
    {
        var known = FoundDeck.ByMission[mission.Id].ToList();
        var stars = await Task.WhenAll(known.Select(it => DeckFinder.Fight(pool, it)));
        return [.. known.Where((it, i) => stars[i] != it.Stars)];
    }

    static async Task<FoundDeck[]> Renew(FightPool pool, MissionInfo mission)
    {
        FoundDeck[] known = [.. FoundDeck.ByMission[mission.Id]];
        if ((await FindFailing(pool, mission)).Length > 0)
            known = await DeckFinder.FindNewSeeds(pool, mission, known);

        bool areEnough = known.Length == DeckFinder.TargetCount && known.Count(DeckFinder.UsesOwnedCards) >= DeckFinder.TargetOwnedCount;
        return areEnough ? known : await DeckFinder.Find(pool, mission);
    }

    static bool Report(List<FoundDeck> failing)
    {
        foreach (var deck in failing)
            Console.WriteLine($"{Describe(deck)}: off");

        Console.WriteLine($"{failing.Count} of {FoundDeck.ByMission.Sum(it => it.Count())} decks don't earn their stars");
        int[] missionsWithoutUsableDeck = [.. FoundDeck.ByMission.Where(it => !it.Any(DeckFinder.UsesOwnedCards)).Select(it => it.Key)];
        if (missionsWithoutUsableDeck.Length > 0)
            Console.WriteLine($"On arrival the player can bring none of the decks for {string.Join(' ', missionsWithoutUsableDeck)}: off");

        return failing.Count + missionsWithoutUsableDeck.Length == 0;
    }

    static bool Write(List<FoundDeck> decks, List<MissionInfo> missions)
    {
        string lines = string.Concat(decks.Select(it => Describe(it) + '\n'));
        File.WriteAllText(Path.Combine(Check.ContentFolder, FoundDeck.File), Heading + lines);

        var counts = missions.Select(mission => (mission.Id, Count: decks.Count(it => it.Mission == mission.Id))).ToList();
        foreach (var (id, count) in counts.Where(it => it.Count < DeckFinder.TargetCount))
            Console.WriteLine($"mission {id}: only {count} decks");

        Console.WriteLine($"{decks.Count} decks");
        return counts.TrueForAll(it => it.Count > 0);
    }

    static string Describe(FoundDeck deck) => $"{deck}\t# {string.Join(' ', DeckFinder.GetCards(deck))}";
}
