namespace Skelmoor;

/// <summary>A section of an event's main wave, and how many times it repeats.</summary>
public sealed record WaveData(string Wave, int IterationsCount)
{
    public static List<WaveData> ReadAll(ConfigValues values, string prefix) =>
        ReadRows(values, prefix, row =>
            new WaveData(row.GetString("Wave", kind: TextKinds.LoopingWave), row.GetInt("IterationsCount", min: 1)));

    /// <summary>Reads a required wave. An empty wave is reported like a missing one.</summary>
    public static string ReadRequired(ConfigValues values, string name, string kind)
    {
        if (values.TryGetValue(name, out object? value) && value is "")
            values.ReportFault(name, "the wave is empty");

        return values.GetString(name, kind: kind);
    }

    /// <summary>Reads the rows numbered from 0, up to the first gap. At least one is required.</summary>
    public static List<T> ReadRows<T>(ConfigValues values, string prefix, Func<ConfigValues, T> read)
    {
        List<T> rows = [];
        while (values.TryGetValue(prefix + rows.Count, out object? value) && value is ConfigValues row)
            rows.Add(read(row));

        if (rows.Count == 0)
            values.ReportFault(prefix + 0, ConfigFault.Missing);

        return rows;
    }
}
