using System.Text;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>An invalid line or other problem in the settings file.</summary>
/// <param name="Line">0 if the whole file is affected</param>
/// <param name="Text">the original line</param>
/// <param name="Name">the name of the setting, or at least its section</param>
/// <param name="Reason">an explanation for the person who edits the file</param>
public sealed record SettingFault(int Line, string Text, string Name, string Reason)
{
    /// <summary>Whether this prevents the game from starting. Saves are encrypted with the keys, so no default would work.</summary>
    public bool IsFatal => Name.StartsWith("keys.");

    public override string ToString() => Line == 0 ? $"{SettingsFile.Name}: {Reason}" : $"{SettingsFile.Name}:{Line}: {Text}: {Reason}";
}

/// <summary>
/// The settings of an installation: "settings.ini" next to the program, which documents each of them in comments. Missing and invalid
/// settings get their defaults, so that the game can still start.
/// </summary>
public static class SettingsFile
{
    public const string Name = "settings.ini";

    static Dictionary<string, string>? values;
    static IReadOnlyList<SettingFault> faults = [];

    /// <summary>The faults in the file, in line order.</summary>
    public static IReadOnlyList<SettingFault> Faults
    {
        get
        {
            _ = Values;
            return faults;
        }
    }

    static Dictionary<string, string> Values
    {
        get
        {
            if (values == null)
                (values, faults) = Read(Path.Combine(AppContext.BaseDirectory, Name));

            return values;
        }
    }

    public static string GetString(string name) => Values.GetValueOrDefault(name) ?? ProgramSetting.All[name].Default;

    /// <summary>Returns a whole number, which can be hexadecimal in the file.</summary>
    public static uint GetUInt(string name) =>
        ProgramSetting.ParseUInt(GetString(name)) ?? throw new InvalidDataException($"{name} is not a valid number: {GetString(name)}");

    public static bool IsOn(string name) => GetString(name) == "yes";

    /// <summary>Changes a setting for this run, but not in the file. For tools and tests.</summary>
    public static void Set(string name, string value) => Values[name] = value;

    /// <summary>Clears all values, so that the file is read again on next use.</summary>
    public static void Reload() => values = null;

    /// <summary>Reads a settings file. Invalid lines are returned as faults, not as values.</summary>
    public static (Dictionary<string, string> Values, IReadOnlyList<SettingFault> Faults) Read(string path)
    {
        try
        {
            var content = Parse(BusyFile.Retry(() => File.ReadLines(path, Encoding.UTF8)));
            bool isEmpty = content.Values.Count == 0 && content.Faults.Count == 0;
            return isEmpty ? ([], [new SettingFault(Line: 0, Text: "", Name: "", "is empty")]) : content;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return ([], [new SettingFault(Line: 0, Text: "", Name: "", error.Message)]);
        }
    }

    public static (Dictionary<string, string> Values, IReadOnlyList<SettingFault> Faults) Parse(IEnumerable<string> lines)
    {
        var validValues = new Dictionary<string, string>();
        var invalidLines = new List<SettingFault>();
        string section = "";
        foreach (var (index, text) in lines.Select(line => line.Trim()).Index())
        {
            if (text == "" || text[0] == '#')
                continue;

            if (text[0] == '[' && text[^1] == ']')
            {
                section = text[1..^1].Trim() + ".";
                continue;
            }

            string[] parts = text.Split('=', 2, StringSplitOptions.TrimEntries);
            string name = section + parts[0];
            if (FindFault(name, parts, validValues) is { } reason)
                invalidLines.Add(new SettingFault(index + 1, text, name, reason));
            else
                validValues[name] = parts[1];
        }

        return (validValues, invalidLines);
    }

    static string? FindFault(string name, string[] parts, Dictionary<string, string> validValues)
    {
        if (parts.Length < 2)
            return "neither \"name = value\" nor a section";
        if (!ProgramSetting.All.TryGetValue(name, out var setting))
            return "unknown setting";
        if (validValues.ContainsKey(name))
            return "duplicate setting";

        return setting.IsValid(parts[1]) ? null : $"it should be {setting.ValidValuesText}";
    }
}
