using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor.Workbench;

/// <summary>Everything in the player's profile that can be counted: numbers, and the entries of lists.</summary>
sealed class Belongings
{
    /// <summary>Larger numbers are dates.</summary>
    const double MaxCount = 1e9;

    /// <summary>Saved items that the player doesn't own, by the beginnings of their names. All others count.</summary>
    static readonly string[] notOwned =
    [
        // where he was last
        "Missions.LastPlayed", "SetManager.ActiveSet", "SetManager.Showed",
        // what the map and the driver have shown him
        "DiscountManager.VPLastLevel", "TutorialStorage.counterTutorials",
        // enemies also appear in the book while the result covers them
        "ZombiepediaManager.",
        // random until the first save
        "SyncManager.userId",
    ];

    static readonly char[] separators = ['|', ';', ','];

    readonly SortedDictionary<string, double> counts = new(StringComparer.Ordinal);

    /// <summary>Counts what the player has now.</summary>
    public Belongings()
    {
        string profile = SaveGameService.Instance.CollectProfile().ToJsonString();
        foreach (var (name, item) in JsonNode.Parse(profile)!.AsObject())
        {
            if (!notOwned.Any(it => name.StartsWith(it, StringComparison.Ordinal)))
                Add(name, item);
        }
    }

    void Add(string name, JsonNode? item)
    {
        switch (item?.GetValueKind())
        {
            case JsonValueKind.Object:
                foreach (var (key, part) in item.AsObject())
                    Add($"{name} {key}", part);

                break;

            case JsonValueKind.Array:
                foreach (var (i, part) in item.AsArray().Index())
                    Add($"{name} {i}", part);

                break;

            case JsonValueKind.String:
                AddEntries(name, item.GetValue<string>());
                break;

            case JsonValueKind.Number when item.GetValue<double>() < MaxCount:
                counts[name] = item.GetValue<double>();
                break;
        }
    }

    /// <summary>Adds the entries of a list such as "item_stew 4|item_bread 2" or "h_naked h_cop".</summary>
    void AddEntries(string name, string list)
    {
        string[] entries = list.IndexOfAny(separators) < 0 ? list.Split(' ') : list.Split(separators);
        foreach (string entry in entries.Where(it => it != ""))
        {
            int lastSpace = entry.LastIndexOf(' ');
            double amount = 0;
            bool hasAmount = lastSpace > 0 && double.TryParse(entry[lastSpace..], CultureInfo.InvariantCulture, out amount);
            string key = $"{name} {(hasAmount ? entry[..lastSpace] : entry)}";
            // an entry counts even if its amount is 0
            counts[key] = counts.GetValueOrDefault(key) + 1 + amount;
        }
    }

    /// <summary>Returns what the player has gained since then, by its name in the profile. Losses are negative.</summary>
    public IEnumerable<(string Name, double Gain)> GetGains(Belongings before) => counts.Keys.Union(before.counts.Keys)
        .Select(name => (Name: name, Gain: counts.GetValueOrDefault(name) - before.counts.GetValueOrDefault(name)))
        .Where(it => it.Gain != 0);
}
