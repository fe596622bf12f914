namespace Skelmoor;

/// <summary>
/// The number and date of the build, from "version/build-number.txt": two lines "name=value", and comments that start with "#".
/// </summary>
public static class BuildNumber
{
    internal const string File = "version/build-number.txt";

    static BuildNumber() => (Number, Date) = Parse(Assets.ReadAllText(File));

    public static string Number { get; }
    public static string Date { get; }

    internal static (string Number, string Date) Parse(string text)
    {
        var lines = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Where(line => line[0] != '#').ToArray();
        if (lines.Length < 2)
            throw new InvalidOperationException($"lines.Count is {lines.Length}");

        int posVersion = lines[0].IndexOf('='), posDate = lines[1].IndexOf('=');
        if (posVersion == -1 || posDate == -1)
            throw new InvalidOperationException("posVersion == -1 || posDate == -1");

        string number = lines[0][(posVersion + 1)..];
        string quotedDate = lines[1][(posDate + 1)..];
        // The quotes may be escaped.
        return (number, quotedDate.Replace("\\", "").Replace("\"", ""));
    }
}
