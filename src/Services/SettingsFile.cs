using System.Globalization;

namespace Skelmoor.Services;

/// <summary>
/// What may differ from one installation to the next: "settings.ini" beside the program. A setting is named by its section
/// and name, such as "time.server". The file says what each one is for; one that is missing there is a fault.
/// </summary>
public static class SettingsFile
{
    const string Name = "settings.ini";

    static Dictionary<string, string>? values;

    static Dictionary<string, string> Values => values ??= Parse(File.ReadLines(Path.Combine(AppContext.BaseDirectory, Name)));

    public static string GetText(string name) => Values.GetValueOrDefault(name) ?? throw Fault(name, "is missing");

    /// <summary>A whole number, in hexadecimal digits after "0x".</summary>
    public static uint GetNumber(string name)
    {
        string text = GetText(name);
        bool isHexadecimal = text.StartsWith("0x", StringComparison.OrdinalIgnoreCase);
        var style = isHexadecimal ? NumberStyles.AllowHexSpecifier : NumberStyles.None;
        return uint.TryParse(isHexadecimal ? text[2..] : text, style, CultureInfo.InvariantCulture, out uint number)
            ? number
            : throw Fault(name, $"is no number: {text}");
    }

    /// <summary>"yes" or "no"</summary>
    public static bool IsOn(string name) => GetText(name) switch
    {
        "yes" => true,
        "no" => false,
        var other => throw Fault(name, $"is neither yes nor no: {other}"),
    };

    /// <summary>Holds for this run, in place of what the file says: for tools and tests.</summary>
    public static void Set(string name, string value) => Values[name] = value;

    /// <summary>The next question reads the file again.</summary>
    public static void Reload() => values = null;

    internal static Dictionary<string, string> Parse(IEnumerable<string> lines)
    {
        var found = new Dictionary<string, string>();
        string section = "";
        foreach (string line in lines.Select(line => line.Trim()))
        {
            if (line == "" || line[0] == '#')
                continue;
            if (line[0] == '[' && line[^1] == ']')
            {
                section = line[1..^1].Trim() + ".";
                continue;
            }
            if (line.Split('=', 2, StringSplitOptions.TrimEntries) is not [var name, var value])
                throw new InvalidDataException($"{Name}: neither a setting nor a section: {line}");
            found[section + name] = value;
        }
        return found;
    }

    static InvalidDataException Fault(string name, string reason) => new($"{Name}: {name} {reason}");
}
