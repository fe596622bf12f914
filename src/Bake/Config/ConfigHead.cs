using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// The line that opens a table and names its rows:
/// <code>
/// [param_]                 single values, a line each: the rest of the key, and the value
/// [mission_]  set  coins   a row a line: the rest of the key, and a cell under each field
/// [rank_1..]  XP  reward   the same, but the baker counts: the cells begin with the first field
/// [weeklyEvent_instance]   one row, a field a line
/// [unit_z_*]               fields that all rows have whose keys begin so, unless they say otherwise; also a field a line
/// </code>
/// A field in quotes holds text, even where a cell looks like a number.
/// </summary>
sealed partial class ConfigHead
{
    readonly string name;

    /// <summary>The next row's number, if the baker counts them.</summary>
    int? number;

    /// <summary>How the keys begin; the whole key if the table is one row.</summary>
    public string Beginning { get; }

    public string[] Fields { get; }

    /// <summary>Its fields belong to all rows with this beginning.</summary>
    public bool IsCommon { get; }

    public bool IsCounted => number != null;

    public bool IsOneRow => IsCommon || Fields.Length == 0 && !Beginning.EndsWith('_');

    /// <summary>Cells in each line.</summary>
    public int Width => Fields.Length == 0 ? 2 : IsCounted ? Fields.Length : Fields.Length + 1;

    /// <summary>Why this is no head; none if it is one.</summary>
    public string? Fault =>
        Beginning == "" ? $"{name} should look like [param_], [rank_1..] or [unit_*]"
        : Fields.Length == 0 && IsCounted ? $"{name} lacks the names of its fields"
        : Fields.Length > 0 && IsOneRow ? $"{name} is written with a field a line, so none stands beside it"
        : Fields.Length > 0 && !IsCounted && !Beginning.EndsWith('_') ? $"{name} is one row, which is written with a field a line"
        : null;

    public ConfigHead(string[] cells)
    {
        name = cells[0];
        Fields = cells[1..];
        var parts = Name().Match(name);
        Beginning = parts.Groups["beginning"].Value;
        IsCommon = parts.Groups["all"].Success;
        if (int.TryParse(parts.Groups["first"].Value, out int first))
            number = first;
    }

    public string NextKey() => Beginning + number++;

    [GeneratedRegex(@"^\[(?<beginning>[^\[\]\s]+?)((?<first>[0-9]+)\.\.|(?<all>\*))?\]$")]
    private static partial Regex Name();
}
