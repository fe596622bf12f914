using System.Diagnostics;
using System.Text;

namespace Skelmoor.Workbench;

/// <summary>Measures how long the game takes to read its configuration, and a much larger one.</summary>
public static class ConfigBench
{
    const int Rows = 3000;
    const int FieldsPerType = 4;

    /// <summary>Milliseconds of the first read in this process, as when the game starts.</summary>
    static readonly Lazy<double> first = new(ReadAndApply);

    /// <summary>Milliseconds to read the game's own table for the second time. The first time mostly compiles the code.</summary>
    public static double ApplyOwnTable()
    {
        byte[] json = Assets.ReadBytes(WebConfigLoader.DefaultConfigFile);
        long start = Stopwatch.GetTimestamp();
        if (!WebConfigLoader.Readers.Apply(ConfigValues.Read(json, new ConfigReport())))
            throw new InvalidOperationException("the game's own configuration has errors");

        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Milliseconds to read 3,000 rows of 12 fields, from the file's bytes to the game's objects.</summary>
    public static double Apply3000Rows() => first.Value;

    static double ReadAndApply()
    {
        string rows = string.Join(",\n", Enumerable.Range(0, Rows).Select(CreateRow));
        byte[] json = Encoding.UTF8.GetBytes($"{{{rows}}}");
        var reader = new Reader();
        long start = Stopwatch.GetTimestamp();
        new ConfigPipeline(reader).Apply(ConfigValues.Read(json, new ConfigReport(CommonReader.KeySuffixDev)));

        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        if (reader.Things.Count != Rows)
            throw new InvalidOperationException($"{reader.Things.Count} rows were read instead of {Rows}");

        return milliseconds;
    }

    static string CreateRow(int number)
    {
        var fields = Enumerable.Range(0, FieldsPerType).Select(field => $$"""
            "whole{{field}}": {{number}}, "number{{field}}": {{number}}.5, "text{{field}}": "Coins {{number}};stamina {{field}}"
            """);
        return $"\"thing_{number}\": {{ {string.Join(", ", fields)} }}";
    }

    sealed class Thing(ConfigValues row)
    {
        public int[] Integers { get; } = [.. GetNames("whole").Select(name => row.GetInt(name, min: 0, max: Rows))];
        public float[] Numbers { get; } = [.. GetNames("number").Select(name => row.GetFloat(name, 1, min: 0, max: Rows))];
        public string[] Texts { get; } = [.. GetNames("text").Select(name => row.GetString(name, ""))];

        static IEnumerable<string> GetNames(string kind) => Enumerable.Range(0, FieldsPerType).Select(field => kind + field);
    }

    sealed class Reader() : CommonReader("thing_")
    {
        public List<Thing> Things { get; } = [];

        public override bool LoadItems(ConfigValues dict) => ParseIncrementValues(dict, (_, row) => new Thing(row), Things.Add);

        public override void ClearLoadedItems() => Things.Clear();
    }
}
