using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// The line that opens a table and names its rows:
/// <code>
/// [param_]                 single values, one per line: the rest of the key, and the value
/// [mission_]  set  coins   one row per line: the rest of the key, and a cell for each field
/// [rank_1..]  XP  reward   one row per line, numbered from 1: a cell for each field
/// [weeklyEvent_instance]   one row, with one field per line
/// [unit_z_*]               default fields for all rows whose keys begin with "unit_z_", one per line
/// </code>
/// A field whose name is quoted is always text, even if a cell looks like a number.
/// </summary>
sealed partial class ConfigHeader
{
    readonly string name;

    /// <summary>The next row's number; null if the rows aren't numbered.</summary>
    int? nextNumber;

    /// <summary>The prefix of the keys; the whole key if the table is one row.</summary>
    public string Prefix { get; }

    public string[] Fields { get; }

    /// <summary>Whether the fields apply to all rows with this prefix.</summary>
    public bool IsShared { get; }

    public bool IsNumbered => nextNumber != null;

    /// <summary>Whether the table is one row, with a field in each line.</summary>
    public bool IsSingleRow => IsShared || !IsNumbered && !Prefix.EndsWith('_');

    /// <summary>How many cells each line must have.</summary>
    public int Width
    {
        get
        {
            // a key or a field's name, and its value
            if (Fields.Length == 0)
                return 2;

            return IsNumbered ? Fields.Length : Fields.Length + 1;
        }
    }

    /// <summary>What is wrong with the line; null if it is valid.</summary>
    public string? Fault
    {
        get
        {
            if (Prefix == "")
                return $"{name} should look like [param_], [rank_1..] or [unit_*]";
            if (Fields.Length == 0)
                return IsNumbered ? $"{name} has no field names" : null;

            return IsSingleRow ? $"the fields of {name} belong below it, one per line" : null;
        }
    }

    public ConfigHeader(string[] cells)
    {
        name = cells[0];
        Fields = cells[1..];

        var parts = Name().Match(name);
        Prefix = parts.Groups["beginning"].Value;
        IsShared = parts.Groups["all"].Success;

        if (int.TryParse(parts.Groups["first"].Value, out int first))
            nextNumber = first;
    }

    public string GetNextKey() => Prefix + nextNumber++;

    [GeneratedRegex(@"^\[(?<beginning>[^\[\]\s]+?)((?<first>[0-9]+)\.\.|(?<all>\*))?\]$")]
    private static partial Regex Name();
}
