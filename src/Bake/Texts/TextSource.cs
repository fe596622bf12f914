using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// The texts of one language as people write them: a folder of pages, one for each subject. A line is "key = text"; lines that begin
/// with a blank go on with the text above, "\n" breaks a line of the game, and lines that begin with "#" are comments.
/// </summary>
sealed partial class TextSource
{
    /// <param name="Line">counted from 1</param>
    public sealed record Entry(string File, int Line, string Key, string Text)
    {
        /// <summary>Whether it takes the text of another key.</summary>
        public bool IsAlias => Text.StartsWith(TextTable.Alias);
    }

    readonly Faults faults;

    /// <summary>Page by page, as they stand there.</summary>
    public List<Entry> Entries { get; } = [];

    public TextSource(Sources sources, TextLanguage language)
    {
        faults = sources.Faults;
        foreach (string file in sources.Files($"texts/{language.Code}", "*.txt"))
            Read(file, sources.Text(file).Split('\n'));
        CheckKeys();
        foreach (var entry in Entries)
        {
            CheckMarkup(entry);
            CheckGaps(entry);
        }
    }

    void Read(string file, string[] lines)
    {
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd();
            if (line == "" || line[0] == '#')
                continue;
            if (char.IsWhiteSpace(line[0]) && Entries.Count > 0 && Entries[^1].File == file)
            {
                Entries[^1] = Entries[^1] with { Text = $"{Entries[^1].Text} {WithBreaks(line)}".TrimStart() };
                continue;
            }
            string[] halves = line.Split('=', 2, StringSplitOptions.TrimEntries);
            var entry = new Entry(file, i + 1, halves[0], WithBreaks(halves[^1]));
            if (halves.Length < 2 || entry.Key == "" || entry.Key.Any(char.IsWhiteSpace))
                Note(entry, "this is neither \"key = text\" nor a comment");
            else
                Entries.Add(entry);
        }
    }

    static string WithBreaks(string text) => text.Trim().Replace("\\n", "\n");

    public void Note(Entry entry, string reason) => faults.Add(entry.File, $"line {entry.Line}: {reason}");

    void CheckKeys()
    {
        foreach (var same in Entries.GroupBy(entry => entry.Key))
        {
            foreach (var again in same.Skip(1))
                Note(again, $"{same.Key} stands in line {same.First().Line} of {same.First().File} already");
        }
    }

    void CheckMarkup(Entry entry)
    {
        string rest = ColoredSpan().Replace(entry.Text, "");
        if (rest.Contains("<c") || rest.Contains("</c"))
            Note(entry, $"{entry.Key}: colours are written <c=ff8800>like this</c>, one after the other");
    }

    /// <summary>Checks the places such as {0}. The game fills them in by their numbers, and one brace alone stops it.</summary>
    void CheckGaps(Entry entry)
    {
        if (Gap().Replace(entry.Text, "").AsSpan().ContainsAny('{', '}'))
            Note(entry, $"{entry.Key}: a brace stands alone");
        var names = Gap().Matches(entry.Text).Select(static gap => gap.Groups[1].Value).Distinct();
        // a slip of the finger may be longer than an int
        BigInteger[] numbers = [.. names.Where(static it => it.All(char.IsAsciiDigit))
            .Select(static it => BigInteger.Parse(it, CultureInfo.InvariantCulture))];
        if (numbers.Length > 0 && numbers.Max() >= numbers.Length)
            Note(entry, $"{entry.Key}: {{{numbers.Max()}}} stands there, but not all numbers below it");
    }

    [GeneratedRegex(@"\{([^{}]+)\}")]
    private static partial Regex Gap();

    [GeneratedRegex("<c=[0-9A-Fa-f]{6}>((?!<c=).)*?</c>", RegexOptions.Singleline)]
    private static partial Regex ColoredSpan();
}
