using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// The texts of one language as people write them: "key = text", a line each. Lines that begin with a blank go on with the text
/// above, "\n" breaks a line of the game, and lines that begin with "#" are comments.
/// </summary>
sealed partial class TextSource
{
    const string Folder = "texts";

    /// <param name="Line">counted from 1</param>
    public sealed record Entry(string Key, string Text, int Line);

    readonly Faults faults;

    public string File { get; }

    /// <summary>In the order of the file.</summary>
    public List<Entry> Entries { get; } = [];

    public TextSource(Sources sources, TextLanguage language)
    {
        faults = sources.Faults;
        File = $"{Folder}/{language.Code}.txt";
        if (sources.Has(File))
            Read(sources.Text(File).Split('\n'));
        CheckKeys();
        foreach (var entry in Entries)
            CheckMarkup(entry);
    }

    void Read(string[] lines)
    {
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].TrimEnd();
            if (line == "" || line[0] == '#')
                continue;
            if (char.IsWhiteSpace(line[0]) && Entries.Count > 0)
            {
                Entries[^1] = Entries[^1] with { Text = $"{Entries[^1].Text} {Broken(line)}".TrimStart() };
                continue;
            }
            string[] halves = line.Split('=', 2, StringSplitOptions.TrimEntries);
            if (halves.Length < 2 || halves[0] == "" || halves[0].Any(char.IsWhiteSpace))
                Note(i + 1, "this is neither \"key = text\" nor a comment");
            else
                Entries.Add(new Entry(halves[0], Broken(halves[1]), i + 1));
        }
    }

    static string Broken(string text) => text.Trim().Replace("\\n", "\n");

    public void Note(int line, string reason) => faults.Add(File, $"line {line}: {reason}");

    void CheckKeys()
    {
        foreach (var same in Entries.GroupBy(entry => entry.Key))
        {
            foreach (var again in same.Skip(1))
                Note(again.Line, $"{same.Key} stands in line {same.First().Line} already");
        }
    }

    void CheckMarkup(Entry entry)
    {
        string rest = ColoredSpan().Replace(entry.Text, "");
        if (rest.Contains("<c") || rest.Contains("</c"))
            Note(entry.Line, $"{entry.Key}: colours are written <c=ff8800>like this</c>, one after the other");
    }

    [GeneratedRegex("<c=[0-9A-Fa-f]{6}>((?!<c=).)*?</c>", RegexOptions.Singleline)]
    private static partial Regex ColoredSpan();
}
