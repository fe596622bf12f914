/*
 * Run hands each file's text to a check that returns null if the text is good, or else one
 * sentence about what is wrong. Check does the shared part: it reports a missing file itself, and
 * adds any returned sentence to the faults under the file's name. The checks thus don't touch the
 * fault list, and each returns at the first fault it finds.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Skelmoor.Bake;
using Skelmoor.Crypt;

namespace Skelmoor.Workbench;

/// <summary>Checks the small files that the game needs at every start.</summary>
static partial class StartFilesCheck
{
    public static void Run(Sources sources)
    {
        // single digits, because Game.VersionToInt reads them as one number
        Check(sources, Game.VersionFile, text =>
            Version().IsMatch(text.Trim()) ? null : $"\"{text.Trim()}\" isn't three single digits, such as 3.2.1");
        Check(sources, BuildNumber.File, FindFaultInBuild);
        Check(sources, Migration.PacksFile, FindFaultInPacks);
    }

    static void Check(Sources sources, string file, Func<string, string?> findFault)
    {
        if (!sources.Has(file))
            sources.Faults.Add(file, "this file is missing");
        else if (findFault(sources.ReadText(file)) is { } fault)
            sources.Faults.Add(file, fault);
    }

    public static string? FindFaultInBuild(string text)
    {
        // Blank lines and comments don't count. The empty entries must go first, because line[0]
        // would fail on an empty string.
        var allLines = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        string[] lines = [.. allLines.Where(line => line[0] != '#')];
        // The number must come before the date. The prefixes also guarantee an equals sign, so
        // that Split('=')[1] below exists.
        bool isNumberAndDate = lines.Length == 2
            && lines[0].StartsWith("number=", StringComparison.Ordinal) && lines[1].StartsWith("date=", StringComparison.Ordinal);
        if (!isNumberAndDate)
            return "expected two lines: number=1 and date=\"2026-12-26\"";

        string number = lines[0].Split('=')[1];
        string date = lines[1].Split('=')[1].Trim('"');
        if (!ContentNumber.TryParseInt(number, out int count) || count < 1)
            return $"\"{number}\" isn't a build number";

        bool isDate = DateTime.TryParseExact(date, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out _);
        return isDate ? null : $"\"{date}\" isn't a date, such as 2026-12-26";
    }

    static string? FindFaultInPacks(string text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return "this file is empty, but should contain old players' purchases";

        try
        {
            // Damaged text can show up as an exception here or as lines of the wrong shape below,
            // so both lead to a fault.
            string list = CryptUtils.DecryptString(text, Migration.PacksFileXorKey);
            string[] lines = list.Split('\n', StringSplitOptions.RemoveEmptyEntries);
            // Each line needs exactly one comma with a whole number after it: "abc,3" passes,
            // "abc" and "a,b,3" don't.
            bool isGood = Array.TrueForAll(lines,
                line => line.Split(',') is [_, var count] && ContentNumber.TryParseInt(count, out _));
            return isGood ? null : "it isn't a list of players and their purchases";
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            return "it can't be decrypted: " + error.Message;
        }
    }

    [GeneratedRegex(@"^\d\.\d\.\d$")]
    private static partial Regex Version();
}
