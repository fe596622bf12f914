using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Gives the configuration to all readers of the game, as its start does, and says where a fault stands in the sources.</summary>
static class ConfigCheck
{
    /// <summary>Players, developers and testers have rows of their own.</summary>
    static readonly string?[] builds = [null, CommonReader.KeySuffixDev, CommonReader.KeySuffixProdTest];

    public static void Run(Sources sources)
    {
        var config = new ConfigFolder(sources);
        foreach (string? build in builds)
        {
            foreach (var fault in FaultsIn(config, build))
            {
                var place = config.PlaceOf(fault.Key, fault.Field, build);
                sources.Faults.Add(place.File, place.Line == 0 ? fault.ToString() : $"line {place.Line}: {fault}");
            }
        }
    }

    static IEnumerable<ConfigFault> FaultsIn(ConfigFolder config, string? build)
    {
        var table = Apply(config, build);
        return table.Report.Faults.Concat(table.Report.Unread(table));
    }

    /// <summary>The table after all readers have had it.</summary>
    public static ConfigValues Apply(ConfigFolder config, string? build = null)
    {
        var table = ConfigValues.Read(config.Join(), new ConfigReport(build, isCurious: true));
        WebConfigLoader.Readers.Apply(table);
        return table;
    }
}
