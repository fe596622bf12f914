using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>A location in the sources.</summary>
/// <param name="Line">counted from 1; 0 for the file as a whole</param>
public sealed record SourceLocation(string File, int Line);

/// <summary>One value, as the game will read it.</summary>
sealed partial record ConfigCell(string Json, SourceLocation Location)
{
    static readonly JsonSerializerOptions jsonOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>
    /// Reads a cell. Numbers, true and false keep their type unless they are quoted. Everything else is text, in which "\n" begins a new
    /// line.
    /// </summary>
    /// <param name="isText">whether the cell is text even if it looks like a number</param>
    public static ConfigCell Read(string cell, bool isText, SourceLocation location)
    {
        if (IsQuoted(cell))
            return new(Text(cell[1..^1]), location);

        bool isPlain = !isText && NumberOrBool().IsMatch(cell);
        return new(isPlain ? cell : Text(cell), location);
    }

    public static bool IsQuoted(string cell) => cell.Length > 1 && cell[0] == '"' && cell[^1] == '"';

    /// <summary>Returns a text as a JSON string.</summary>
    public static string Text(string text) => JsonSerializer.Serialize(text.Replace("\\n", "\n"), jsonOptions);

    [GeneratedRegex(@"^(true|false|-?(0|[1-9][0-9]*)(\.[0-9]+)?)$")]
    private static partial Regex NumberOrBool();
}
