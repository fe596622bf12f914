using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// Winning teams that the workbench has found, each a counter to the previous ones. Rivals in the upper leagues use them, so that nobody
/// beats a whole room with the same people. Teams that the tables no longer allow are skipped.
/// </summary>
public static class ProvenDecks
{
    /// <summary>The file in the content folder. Each line lists the people of one team.</summary>
    public const string File = "services/arenadecks.txt";

    static string[][]? all;

    public static IReadOnlyList<string[]> All => all ??=
    [
        .. Assets.ReadAllText(File).Split('\n').Select(line => line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(names => names.Length > 0),
    ];

    /// <summary>Returns all teams of these people that cost at most this much water, but not much less.</summary>
    public static List<List<Roster.Person>> GetAffordable(IReadOnlyCollection<Roster.Person> people, int water)
    {
        List<List<Roster.Person>> affordable = [];
        foreach (string[] names in All)
        {
            var team = people.Where(it => names.Contains(it.Name)).ToList();
            int cost = team.Sum(it => it.Cost);
            if (team.Count == names.Length && cost <= water && cost >= water * 3 / 4)
                affordable.Add(team);
        }

        return affordable;
    }
}
