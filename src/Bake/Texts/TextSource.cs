using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// The texts of one language, with a file for each subject. A line is "key = text". One that begins with a blank continues the text above,
/// and one with "#" is a comment. "\n" begins a new line in the game.
/// </summary>
sealed partial class TextSource
{
    /// <param name="Line">counted from 1</param>
    public sealed record Entry(string File, int Line, string Key, string Text)
    {
        /// <summary>Whether the entry refers to the text of another key.</summary>
        public bool IsAlias => Text.StartsWith(TextTable.AliasPrefix);

        /// <summary>The key that an alias refers to.</summary>
        public string AliasedKey => Text[1..];
    }

    readonly Faults faults;

    /// <summary>In the order of files and lines.</summary>
    public List<Entry> Entries { get; } = [];

    public TextSource(Sources sources, TextLanguage language)
    {
        faults = sources.Faults;
        foreach (string file in sources.GetFiles($"texts/{language.Code}", "*.txt"))
            Read(file, sources.ReadText(file).Split('\n'));

        CheckKeys();

        foreach (var entry in Entries)
        {
            CheckMarkup(entry);
            CheckPlaceholders(entry);
        }
    }

    void Read(string file, string[] lines)
    {
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd();
            if (line == "" || line[0] == '#')
                continue;

            bool isContinuation = char.IsWhiteSpace(line[0]);
            if (isContinuation && Entries is [.., var above] && above.File == file)
            {
                Entries[^1] = above with { Text = $"{above.Text} {ParseText(line)}".TrimStart() };
                continue;
            }

            string[] halves = line.Split('=', 2, StringSplitOptions.TrimEntries);
            var entry = new Entry(file, i + 1, halves[0], ParseText(halves[^1]));
            if (halves.Length < 2 || entry.Key == "" || entry.Key.Any(char.IsWhiteSpace))
                Report(entry, "this line is neither \"key = text\" nor a comment");
            else
                Entries.Add(entry);
        }
    }

    static string ParseText(string text) => text.Trim().Replace("\\n", "\n");

    public void Report(Entry entry, string reason) => faults.Add(entry.File, $"line {entry.Line}: {reason}");

    void CheckKeys()
    {
        foreach (var same in Entries.GroupBy(entry => entry.Key))
        {
            foreach (var duplicate in same.Skip(1))
                Report(duplicate, $"duplicate key {same.Key}, first in line {same.First().Line} of {same.First().File}");
        }
    }

    void CheckMarkup(Entry entry)
    {
        string remaining = ColoredSpan().Replace(entry.Text, "");
        if (remaining.Contains("<c") || remaining.Contains("</c"))
            Report(entry, $"{entry.Key}: invalid colour: write <c=ff8800>like this</c>, and don't nest colours");
    }

    /// <summary>Checks placeholders such as {0}. A gap in their numbers or a single brace would stop the game.</summary>
    void CheckPlaceholders(Entry entry)
    {
        if (Placeholder().Replace(entry.Text, "").AsSpan().ContainsAny('{', '}'))
            Report(entry, $"{entry.Key}: unmatched brace");

        var names = Placeholder().Matches(entry.Text).Select(match => match.Groups[1].Value).Distinct();
        var digits = names.Where(name => name.All(char.IsAsciiDigit));
        // a mistyped number may be too long for an int
        BigInteger[] numbers = [.. digits.Select(it => BigInteger.Parse(it, CultureInfo.InvariantCulture))];
        if (numbers.Length > 0 && numbers.Max() >= numbers.Length)
            Report(entry, $"{entry.Key}: {{{numbers.Max()}}} is used, but not all placeholders before it");
    }

    [GeneratedRegex(@"\{([^{}]+)\}")]
    private static partial Regex Placeholder();

    [GeneratedRegex("<c=[0-9A-Fa-f]{6}>((?!<c=).)*?</c>", RegexOptions.Singleline)]
    private static partial Regex ColoredSpan();
}
