namespace Skelmoor.Bake;

/// <summary>
/// The configuration: many small files, joined into the one table that the game reads. <see cref="ConfigHeader"/> explains their format.
/// </summary>
public sealed class ConfigFolder
{
    public const string File = "config/primarydata.json";
    const string Folder = "config";

    readonly ConfigRows rows = new();

    public ConfigFolder(Sources sources)
    {
        // bodies are part of the baked figures
        foreach (string file in sources.GetFiles(Folder, "*.tsv").Except([Bodies.File]))
        {
            string[] lines = sources.ReadText(file).Split('\n');
            new ConfigFile(file, rows, sources.Faults).Read(lines);
        }

        AddPrizeRows(sources);
        rows.ApplySharedFields();

        foreach (var (key, location) in rows.Duplicates)
            sources.Faults.Add(location.File, $"line {location.Line}: {key} is both a row and a single value");
    }

    /// <summary>Adds a row for each prize that is drawn on a map.</summary>
    void AddPrizeRows(Sources sources)
    {
        int number = 0;
        foreach (var mapFile in MapFile.ReadAll(sources))
        {
            foreach (var (position, reward, location) in mapFile.Prizes)
            {
                var row = rows.GetOrAddRow($"tileReward_{number++}", location);
                row.Fields["set"] = ConfigCell.Read($"{mapFile.Set}", isText: false, location);
                row.Fields["position"] = ConfigCell.Read(position, isText: true, location);
                row.Fields["reward"] = ConfigCell.Read(reward, isText: true, location);
            }
        }
    }

    /// <summary>Returns the table that the game reads.</summary>
    public byte[] ToJson() => rows.ToJson();

    /// <summary>Returns where a value is written, or the file where it belongs.</summary>
    /// <param name="field">empty for a whole row or a single value</param>
    /// <param name="suffix">marks keys and fields that one build reads instead of the plain ones</param>
    public SourceLocation GetLocation(string key, string field, string? suffix = null) =>
        rows.Find(key + suffix, field)
        ?? rows.Find(key, field + suffix)
        ?? rows.Find(key, field)
        ?? rows.Find(key, "")
        ?? rows.GuessLocation(key);
}
