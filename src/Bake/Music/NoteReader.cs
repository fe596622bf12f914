using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// Reads the notes of one instrument in one section, bar by bar. <c>content/music/README.md</c> explains how they are written. Length and
/// loudness apply until they are changed.
/// </summary>
/// <param name="baseKey">the piano key of a plain c</param>
/// <param name="bar">quarters in a bar</param>
partial class NoteReader(int baseKey, double bar)
{
    static readonly Dictionary<string, double> dynamics = new()
    {
        ["pp"] = 0.22,
        ["p"] = 0.36,
        ["mp"] = 0.48,
        ["mf"] = 0.6,
        ["f"] = 0.75,
        ["ff"] = 0.9,
    };

    const string RestBar = "-", RepeatedBar = "%";

    // a rest, a stroke or roll of a drum, a named chord such as [Am], several keys such as {c e g}, or a single one such as bb'
    const string Sound =
        "(?<rest>r)"
        + "|(?<hit>x)"
        + "|(?<roll>z)"
        + @"|\[(?<chord>[^\]]+)\]"
        + @"|\{(?<keys>[^}]+)\}"
        + "|(?<keys>[a-g][b#]?[',]*)";

    [GeneratedRegex($@"^(?:{Sound})(?<length>\d+\.?)?(?<touch>[>!])?(?<tie>~)?$")]
    private static partial Regex NotePattern();

    [GeneratedRegex(@"^([a-g])([b#]?)([',]*)$")]
    private static partial Regex Key();

    // a word may contain blanks in brackets: "{c e g}4"
    [GeneratedRegex(@"[{\[][^}\]]*[}\]]\S*|\S+")]
    private static partial Regex WordPattern();

    readonly List<Note> notes = [];

    /// <summary>The loudness from each mark on. After a swell it glides to that of the next mark.</summary>
    readonly List<(double At, double Force, bool Glides)> forces = [(At: 0, dynamics["mf"], Glides: false)];

    // both in quarters
    double position;
    double noteLength = 1;

    // whether the next note is slurred with the last one, or continues it
    bool isSlurred;
    bool isTied;
    string previousBar = RestBar;

    public double Length => position;

    /// <summary>Returns how many semitones a note lies above the c below it.</summary>
    public static int GetSemitones(char letter, string sign)
    {
        // a letter's index is its distance from c
        int step = "c d ef g a b".IndexOf(letter);
        return sign switch
        {
            "b" => step - 1,
            "#" => step + 1,
            _ => step,
        };
    }

    /// <summary>Reads a bar, or several written as "-*4" or "%*4". Returns what is wrong with them, or null.</summary>
    public string? Read(string text)
    {
        string[] shorthand = text.Split('*');
        if (shorthand[0] is not (RestBar or RepeatedBar))
            return ReadBar(text);

        int times = 1;
        if (shorthand.Length > 1 && !int.TryParse(shorthand[1], CultureInfo.InvariantCulture, out times))
            return $"\"{text}\" has no valid number of repeats";

        string barText = shorthand[0] == RepeatedBar ? previousBar : RestBar;
        for (int i = 0; i < times; i++)
        {
            if (ReadBar(barText) is { } fault)
                return fault;
        }

        return null;
    }

    string? ReadBar(string text)
    {
        double start = position;
        previousBar = text;

        if (text == RestBar)
        {
            position += bar;
            return null;
        }

        foreach (Match word in WordPattern().Matches(text))
        {
            if (ReadWord(word.Value) is { } fault)
                return fault;
        }

        double quarters = position - start;

        // the next bar begins on time, even if this one is faulty
        position = start + bar;
        if (Math.Abs(quarters - bar) > 1e-6)
            return FormattableString.Invariant($"\"{text}\" has {quarters:0.###} quarters instead of {bar:0.###}");

        return null;
    }

    string? ReadWord(string word)
    {
        if (word[0] == '\\')
            return ReadMark(word[1..]);

        string note = word.TrimStart('(').TrimEnd(')');
        var match = NotePattern().Match(note);
        if (!match.Success)
            return $"\"{word}\" is not a note";

        string digits = match.Groups["length"].Value;
        if (digits != "")
        {
            if (!int.TryParse(digits.TrimEnd('.'), CultureInfo.InvariantCulture, out int denominator) || denominator == 0)
                return $"\"{word}\" has no valid length";

            bool isDotted = digits.EndsWith('.');
            noteLength = 4.0 / denominator * (isDotted ? 1.5 : 1);
        }

        bool isRest = match.Groups["rest"].Success;
        if (!isRest && Add(match) is { } fault)
            return fault;

        // both apply to the next note
        bool continuesSlur = isSlurred && !word.EndsWith(')');
        isSlurred = word.StartsWith('(') || continuesSlur;
        isTied = match.Groups["tie"].Success;
        position += noteLength;

        return null;
    }

    /// <summary>Adds a note at the current position. Returns what is wrong with it, or null.</summary>
    string? Add(Match match)
    {
        string chordName = match.Groups["chord"].Value;
        var chord = chordName == "" ? null : Chord.Read(chordName);
        if (chordName != "" && chord == null)
            return $"unknown chord \"{chordName}\"";

        var keys = new List<int>();
        foreach (string word in match.Groups["keys"].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var key = Key().Match(word);
            if (!key.Success)
                return $"\"{word}\" is not a note";

            int octaves = word.Count(letter => letter == '\'') - word.Count(letter => letter == ',');
            keys.Add(baseKey + GetSemitones(word[0], key.Groups[2].Value) + 12 * octaves);
        }

        if (isTied && notes is [.., var lastNote] && lastNote.Keys.SequenceEqual(keys))
        {
            notes[^1] = lastNote with { Length = lastNote.Length + noteLength };
            return null;
        }

        var touch = match.Groups["touch"].Value switch
        {
            ">" => Touch.Accent,
            "!" => Touch.Short,
            _ => Touch.Plain,
        };

        bool isRolled = match.Groups["roll"].Success;
        notes.Add(new Note(position, noteLength, [.. keys], chord, Force: 0, touch, isSlurred, isRolled));
        return null;
    }

    string? ReadMark(string mark)
    {
        if (mark is "<" or ">")
        {
            forces.Add((position, GetForce(position), Glides: true));
            return null;
        }

        if (!dynamics.TryGetValue(mark, out double force))
            return $"unknown loudness \"\\{mark}\"";

        forces.Add((position, force, Glides: false));
        return null;
    }

    double GetForce(double time)
    {
        int last = forces.FindLastIndex(force => force.At <= time + 1e-6);
        var from = forces[last];
        if (!from.Glides || last + 1 == forces.Count)
            return from.Force;

        var to = forces[last + 1];
        return from.Force + (to.Force - from.Force) * (time - from.At) / (to.At - from.At);
    }

    /// <summary>Returns all notes, now that the end of every swell is known.</summary>
    public Note[] GetNotes() => [.. notes.Select(note => note with { Force = GetForce(note.Start) })];
}
