using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Reads the configuration as the game does at startup, and reports each fault with its file and line.</summary>
static class ConfigCheck
{
    /// <summary>The builds for players, developers and testers, each of which has its own rows.</summary>
    static readonly string?[] builds = [null, CommonReader.KeySuffixDev, CommonReader.KeySuffixProdTest];

    /// <returns>false if a reader failed, so that other checks can't rely on its data</returns>
    public static bool Run(Sources sources)
    {
        bool isRead = true;
        var config = new ConfigFolder(sources);
        foreach (string? build in builds)
        {
            var table = LoadIntoGame(config, build);
            isRead &= !table.Report.IsIncomplete;

            if (!table.Report.IsIncomplete)
            {
                ConfigTextCheck.Run(table.Report);

                // a misspelt row would be reported again as unreachable
                if (table.Report.Faults.Count == 0)
                {
                    ReachCheck.Run(table);
                    MissionCheck.Run(table);
                }

                ReachCheck.CheckReferences(table);
                OutlierCheck.Run(table, config);
            }

            foreach (var fault in table.Report.Faults.Concat(table.Report.FindUnread(table)))
            {
                var location = config.GetLocation(fault.Key, fault.Field, build);
                sources.Faults.Add(location.File, location.Line == 0 ? fault.ToString() : $"line {location.Line}: {fault}");
            }
        }

        return isRead;
    }

    /// <summary>Reads the table, gives it to all readers, and returns it.</summary>
    public static ConfigValues LoadIntoGame(ConfigFolder config, string? build = null)
    {
        var table = ConfigValues.Read(config.ToJson(), new ConfigReport(build, isContentCheck: true));
        WebConfigLoader.Readers.Apply(table);
        return table;
    }
}
