/*
 * Turns the text of a tune into a Tune, one line at a time. ReadLine sorts lines by their first
 * words: settings go into fields, while a line with bars goes to the NoteReader of its instrument
 * in the open Draft. The next section line, or the end of the text, makes CloseSection turn that
 * Draft into a Section. Names in the order and begin lines are looked up only after the last line,
 * so they may stand above the sections they name. Faults are collected with their line numbers and
 * reading goes on, so one run can report several.
 */
namespace Skelmoor.Bake;

/// <summary>Reads a tune from its file in <c>content/music</c>; <c>content/music/README.md</c> explains how one is written.</summary>
public sealed class TuneReader
{
    /// <summary>A section while it is being read. A part may continue on later lines.</summary>
    sealed class Draft(string name, int line)
    {
        public readonly string Name = name;
        public readonly int Line = line;
        public readonly Dictionary<string, NoteReader> Parts = [];

        /// <summary>The section that supplies the parts that this one lacks.</summary>
        public Section? Base;
        public double Tempo, EndTempo;
    }

    /// <summary>Quarters per minute.</summary>
    const int MinTempo = 60, MaxTempo = 240;

    readonly string file;
    readonly Faults faults;
    readonly Dictionary<string, Section> sections = [];
    readonly List<Section> playedSections = [];

    // the names after "order" and "begin", and the lines where they are written
    string[] sectionOrder = [], entrySections = [];
    int orderLine = 1, entryLine;

    /// <summary>The section whose lines are being read; null before the first one.</summary>
    Draft? draft;

    /// <summary>Quarters in a bar.</summary>
    double bar = 4;

    /// <summary>The tempo of sections that don't have their own.</summary>
    double tempo = 100;

    /// <summary>Number of the current line.</summary>
    int line;

    TuneReader(string file, Faults faults)
    {
        this.file = file;
        this.faults = faults;
    }

    /// <summary>
    /// Returns a tune even if there were faults, so the caller has to look at the faults before
    /// using it.
    /// </summary>
    public static Tune Read(string file, string text, Faults faults)
    {
        var reader = new TuneReader(file, faults);
        foreach (string line in text.Split('\n'))
        {
            reader.line++;
            reader.ReadLine(line.Trim());
        }

        // No section line follows the last section, so it is closed here, before ArrangeSections
        // looks for it.
        reader.CloseSection();
        reader.ArrangeSections();
        return new Tune(Path.GetFileNameWithoutExtension(file), [.. reader.playedSections], reader.entrySections);
    }

    /// <summary>
    /// Faults that show only after their line has passed give its number in at.
    /// </summary>
    void ReportFault(string reason, int? at = null) => faults.Add(file, $"line {at ?? line}: {reason}");

    void ReadLine(string text)
    {
        if (text.Length == 0 || text.StartsWith('#'))
            return;

        // Tested before the first word, so any line with a | counts as a part.
        if (text.Contains('|'))
        {
            ReadPart(text);
            return;
        }

        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (parts)
        {
            case ["metre", var beats and ("2/4" or "3/4" or "4/4")]:
                // "3/4" gives '3' - '0' = 3. A NoteReader receives this when it is created, so
                // parts already begun in a section keep their metre.
                bar = beats[0] - '0';
                break;
            case ["tempo", ..]:
                ReadTempo(text["tempo".Length..]);
                break;
            case ["order", ..]:
                sectionOrder = parts[1..];
                orderLine = line;
                break;
            case ["begin", ..]:
                entrySections = parts[1..];
                entryLine = line;
                break;
            case ["section", var name]:
                OpenSection(name, other: null);
                break;
            case ["section", var name, "like", var other]:
                OpenSection(name, other);
                break;
            default:
                ReportFault($"\"{text}\" is not a part with bars, or a line with metre, tempo, order, begin or section");
                break;
        }
    }

    void ReadTempo(string text)
    {
        float[] tempi = Sources.ParseFloats(text) ?? [];
        // With a single number, first and last are the same and the tempo stays steady; "100 80"
        // glides.
        if (tempi.Length is 1 or 2 && tempi.All(it => it is >= MinTempo and <= MaxTempo))
            SetTempo(tempi[0], tempi[^1]);
        else
            ReportFault($"a tempo is one number from {MinTempo} to {MaxTempo}, or two for a tempo that changes");
    }

    void SetTempo(double first, double last)
    {
        // Before the first section this sets the default. Later it changes only the open section,
        // and the next one starts from the default again.
        if (draft == null)
        {
            tempo = first;
            return;
        }

        draft.Tempo = first;
        draft.EndTempo = last;
    }

    void OpenSection(string name, string? other)
    {
        // Comes first so that a section can be like the one directly above it, which is stored
        // only when closed.
        CloseSection();
        draft = new Draft(name, line) { Tempo = tempo, EndTempo = tempo };
        if (other != null && !sections.TryGetValue(other, out draft.Base))
            ReportFault($"there is no section {other} above this line");
    }

    void ReadPart(string text)
    {
        // "bass | c | % |" becomes "bass", "c", "%" and "": the name, the bars, and an empty end
        // that proves the last bar is closed.
        string[] bars = [.. text.Split('|').Select(it => it.Trim())];
        string name = bars[0];
        if (draft == null)
        {
            ReportFault("notes before the first section");
            return;
        }

        if (!Band.Players.TryGetValue(name, out var player))
        {
            ReportFault($"unknown instrument \"{name}\"");
            return;
        }

        if (bars[^1] != "")
        {
            ReportFault("the last bar must end with |");
            return;
        }

        // Later lines of a part continue with the same reader, which keeps its position, note
        // length, loudness and slurs.
        if (!draft.Parts.TryGetValue(name, out var reader))
        {
            reader = new NoteReader(player.BaseKey, bar);
            draft.Parts.Add(name, reader);
        }

        // Bars are counted from the start of this line, not of the section.
        for (int i = 1; i < bars.Length - 1; i++)
        {
            if (reader.Read(bars[i]) is { } fault)
                ReportFault($"{name}, bar {i}: {fault}");
        }
    }

    void CloseSection()
    {
        if (draft == null)
            return;

        double longestPart = draft.Parts.Values.Select(part => part.Length).DefaultIfEmpty().Max();
        // A base dictates the length; otherwise the longest part does. In 4/4, parts of 32 and 28
        // quarters report 7 bars instead of 8.
        double length = draft.Base?.Length ?? longestPart;
        if (length == 0)
            ReportFault($"section {draft.Name} is empty", draft.Line);

        foreach (var (name, part) in draft.Parts)
        {
            if (part.Length != length)
                ReportFault($"section {draft.Name}: {name} has {part.Length / bar} bars instead of {length / bar}", draft.Line);
        }

        // A copy, so that replacing parts here leaves the base section as it is.
        var parts = new Dictionary<string, Note[]>(draft.Base?.Parts ?? []);
        foreach (var (name, part) in draft.Parts)
            parts[name] = part.GetNotes();

        sections[draft.Name] = new Section(draft.Name, length, draft.Tempo, draft.EndTempo, parts);
        draft = null;
    }

    void ArrangeSections()
    {
        if (sectionOrder.Length == 0)
            ReportFault("order is missing", at: 1);

        foreach (string name in sectionOrder)
        {
            if (sections.TryGetValue(name, out var section))
                playedSections.Add(section);
            else
                ReportFault($"unknown section {name}", orderLine);
        }

        // A name missing from both order and the sections is reported here; one that is in order
        // but unknown was reported above.
        foreach (string name in entrySections.Except(sectionOrder))
            ReportFault($"section {name} isn't played, so nothing can begin there", entryLine);
    }
}
