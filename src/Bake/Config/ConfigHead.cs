using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// The line that opens a table and names its rows:
/// <code>
/// [param_]                 single values, a line each: the rest of the key, and the value
/// [mission_]  set  coins   a row a line: the rest of the key, and a cell under each field
/// [rank_1..]  XP  reward   the same with rows that are numbered from 1: a line begins with the first field
/// [weeklyEvent_instance]   one row, a field a line
/// [unit_z_*]               fields of all rows whose keys begin with "unit_z_", unless a row has its own; also a field a line
/// </code>
/// A field in quotes holds text, even where a cell looks like a number.
/// </summary>
sealed partial class ConfigHead
{
    readonly string name;

    /// <summary>The next row's number; null if the baker doesn't count them.</summary>
    int? nextNumber;

    /// <summary>How the keys begin; the whole key if the table is one row.</summary>
    public string Beginning { get; }

    public string[] Fields { get; }

    /// <summary>Whether its fields belong to all rows with this <see cref="Beginning"/>.</summary>
    public bool IsCommon { get; }

    public bool IsCounted => nextNumber != null;

    public bool IsOneRow => IsCommon || Fields.Length == 0 && !Beginning.EndsWith('_');

    /// <summary>How many cells each line has.</summary>
    public int Width
    {
        get
        {
            if (Fields.Length == 0)
                return 2;
            return IsCounted ? Fields.Length : Fields.Length + 1;
        }
    }

    /// <summary>Why this is no head; null if it is one.</summary>
    public string? Fault
    {
        get
        {
            if (Beginning == "")
                return $"{name} should look like [param_], [rank_1..] or [unit_*]";
            if (Fields.Length == 0)
                return IsCounted ? $"{name} lacks the names of its fields" : null;
            if (IsOneRow)
                return $"{name} is written with a field a line, so none stands beside it";
            if (!IsCounted && !Beginning.EndsWith('_'))
                return $"{name} is one row, which is written with a field a line";
            return null;
        }
    }

    public ConfigHead(string[] cells)
    {
        name = cells[0];
        Fields = cells[1..];
        var parts = Name().Match(name);
        Beginning = parts.Groups["beginning"].Value;
        IsCommon = parts.Groups["all"].Success;
        if (int.TryParse(parts.Groups["first"].Value, out int first))
            nextNumber = first;
    }

    public string NextKey() => Beginning + nextNumber++;

    [GeneratedRegex(@"^\[(?<beginning>[^\[\]\s]+?)((?<first>[0-9]+)\.\.|(?<all>\*))?\]$")]
    private static partial Regex Name();
}
