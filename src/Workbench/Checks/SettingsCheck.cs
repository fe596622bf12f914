using Skelmoor.Bake;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Checks that the game's settings file lists every setting with its default, so that players can read what each one does.
/// </summary>
static class SettingsCheck
{
    public static void Run(Sources sources)
    {
        if (!sources.Has(SettingsFile.Name))
        {
            sources.Faults.Add(SettingsFile.Name, "this file is missing");
            return;
        }

        var (values, faults) = SettingsFile.Parse(sources.ReadText(SettingsFile.Name).Split('\n'));
        foreach (var fault in faults)
            sources.Faults.Add(SettingsFile.Name, $"line {fault.Line}: {fault.Text}: {fault.Reason}");

        // a developer's experiment mustn't reach the players
        foreach (var (name, value) in values)
        {
            if (ProgramSetting.All.TryGetValue(name, out var setting) && setting.Default != value)
                sources.Faults.Add(SettingsFile.Name, $"{name} = {value}: the default is \"{setting.Default}\"");
        }

        foreach (string missingName in ProgramSetting.All.Keys.Except(values.Keys).Except(faults.Select(it => it.Name)))
            sources.Faults.Add(SettingsFile.Name, $"{missingName} is missing");
    }
}
