namespace Skelmoor.Bake;

/// <summary>
/// A table in a text file. The first line names the columns. Cells are separated by one or more tabs, so that columns can be aligned. "-"
/// is an empty cell, and a cell that starts with "#" begins a comment.
/// </summary>
public sealed class Table
{
    readonly Sources sources;

    public string File { get; }
    public IReadOnlyList<Row> Rows { get; }

    /// <param name="Line">counted from 1</param>
    public sealed record Row(Table Table, int Line, Dictionary<string, string> Cells)
    {
        public string GetText(string column) => Cells.GetValueOrDefault(column, "");

        /// <summary>Reads a number; null for an empty cell. Reports a cell that isn't a number.</summary>
        public float? GetNumber(string column)
        {
            string text = GetText(column);
            if (text == "")
                return null;
            if (ContentNumber.TryParseDouble(text, out double number) && number >= 0)
                return (float)number;

            Report($"\"{text}\" in column \"{column}\" is not a number");
            return null;
        }

        public void Report(string reason) => Table.sources.Faults.Add(Table.File, $"line {Line}: {reason}");
    }

    public Table(Sources sources, string file, params string[] columns)
    {
        this.sources = sources;
        File = file;

        if (sources.Has(file))
        {
            Rows = Read(sources.ReadText(file).Split('\n'), columns);
            return;
        }

        sources.ReportUnusable(file, "this file is missing");
        Rows = [];
    }

    List<Row> Read(string[] lines, string[] columns)
    {
        var rows = new List<Row>();
        // the columns' names; null until the first line with cells
        string[]? names = null;
        for (int i = 0; i < lines.Length; i++)
        {
            string[] cells = SplitCells(lines[i]);
            if (cells.Length == 0)
                continue;

            if (names == null)
            {
                names = cells;
                CheckColumns(names, columns, i + 1);
                continue;
            }

            if (cells.Length != names.Length)
                sources.Faults.Add(File, $"line {i + 1}: {cells.Length} cells for {names.Length} columns (write \"-\" for an empty one)");

            var cellsByName = new Dictionary<string, string>();
            foreach (var (name, cell) in names.Zip(cells))
                cellsByName.TryAdd(name, cell == "-" ? "" : cell);

            rows.Add(new Row(this, i + 1, cellsByName));
        }

        return rows;
    }

    void CheckColumns(string[] names, string[] columns, int line)
    {
        foreach (string unknown in names.Except(columns))
            sources.Faults.Add(File, $"line {line}: unknown column \"{unknown}\"");

        foreach (string missing in columns.Except(names))
            sources.Faults.Add(File, $"line {line}: column \"{missing}\" is missing");

        foreach (var duplicates in names.GroupBy(name => name).Where(duplicates => duplicates.Count() > 1))
            sources.Faults.Add(File, $"line {line}: duplicate column \"{duplicates.Key}\"");
    }

    /// <summary>Returns the cells of a line; none for an empty line or a comment.</summary>
    internal static string[] SplitCells(string line) =>
        [.. line.Split('\t', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .TakeWhile(cell => !cell.StartsWith('#'))];
}
