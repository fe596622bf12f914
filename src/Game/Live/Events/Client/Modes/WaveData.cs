namespace Skelmoor;

/// <summary>A section of an event's main wave, and how many times it repeats.</summary>
public sealed record WaveData(string Wave, int IterationsCount)
{
    public static List<WaveData> ReadAll(ConfigValues values, string beginning) =>
        ReadRows(values, beginning, static row =>
            new WaveData(row.Text("Wave", kind: TextKinds.Round), row.Whole("IterationsCount", min: 1)));

    /// <summary>Reads a required wave. An empty wave is reported like a missing one.</summary>
    public static string ReadRequired(ConfigValues values, string name, string kind)
    {
        if (values.TryFind(name, out object? found) && found is "")
            values.Note(name, "the wave is empty");
        return values.Text(name, kind: kind);
    }

    /// <summary>Reads the rows numbered from 0, up to the first gap. At least one is required.</summary>
    public static List<T> ReadRows<T>(ConfigValues values, string beginning, Func<ConfigValues, T> read)
    {
        List<T> rows = [];
        while (values.TryFind(beginning + rows.Count, out object? found) && found is ConfigValues row)
            rows.Add(read(row));
        if (rows.Count == 0)
            values.Note(beginning + 0, ConfigFault.Missing);
        return rows;
    }
}
