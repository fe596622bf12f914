using System.Text;
using System.Text.RegularExpressions;

namespace Skelmoor.Workbench;

/// <summary>
/// Writes measured values into hand-written tables, and changes nothing else. Columns aligned with tabs stay aligned.
/// </summary>
static class MissionTable
{
    public const string Missions = "config/missions.tsv", Waves = "config/waves.tsv";

    const int TabWidth = 8;
    const string EmptyCell = "-";

    /// <param name="text">a value or a comment</param>
    /// <param name="position">the column in which the text begins, with tabs expanded</param>
    sealed class Cell(string text, int position)
    {
        public string Text { get; set; } = text;
        public int Position { get; set; } = position;
        public int End => Position + Text.Length;
    }

    /// <param name="values">by mission number</param>
    public static void Write(string file, string column, IReadOnlyDictionary<int, string> values)
    {
        string path = Path.Combine(Check.ContentFolder, file);
        File.WriteAllText(path, Rewrite(File.ReadAllText(path), column, values));
    }

    /// <summary>
    /// Returns a file's text with these values in a column. A mission may have a row in each of its tables, which begin with "[".
    /// </summary>
    public static string Rewrite(string text, string column, IReadOnlyDictionary<int, string> values) =>
        string.Concat(Regex.Split(text, @"^(?=\[)", RegexOptions.Multiline).Select(it => RewriteTable(it, column, values)));

    static string RewriteTable(string table, string column, IReadOnlyDictionary<int, string> values)
    {
        var rows = table.Split('\n').Select(ReadCells).ToList();
        int columnIndex = rows[0].FindIndex(it => it.Text == column);
        if (columnIndex < 0)
            return table;

        foreach (var row in rows.Where(it => it.Count > columnIndex))
        {
            if (ContentNumber.TryParseInt(row[0].Text, out int mission) && values.TryGetValue(mission, out string? value))
                row[columnIndex].Text = value == "" ? EmptyCell : value;
        }

        AlignColumns(rows);
        return string.Join('\n', rows.Select(WriteCells));
    }

    /// <summary>Aligns the columns. If a cell is pushed aside by a longer one, all cells aligned with it move too.</summary>
    static void AlignColumns(List<List<Cell>> rows)
    {
        for (int i = 1; i < rows.Max(it => it.Count); i++)
        {
            foreach (var alignedRows in rows.Where(it => it.Count > i).GroupBy(it => it[i].Position))
            {
                int firstFree = alignedRows.Max(it => GetNextTabStop(it[i - 1].End));
                int position = Math.Max(alignedRows.Key, firstFree);
                foreach (var row in alignedRows)
                    row[i].Position = position;
            }
        }
    }

    static List<Cell> ReadCells(string line)
    {
        var cells = new List<Cell>();
        int position = 0;
        foreach (string text in line.Split('\t'))
        {
            if (text != "")
                cells.Add(new Cell(text, position));

            position = GetNextTabStop(position + text.Length);
        }

        return cells;
    }

    static string WriteCells(List<Cell> cells)
    {
        var line = new StringBuilder();
        int end = 0;
        foreach (var cell in cells)
        {
            int tabs = cell.Position / TabWidth - end / TabWidth;
            line.Append('\t', tabs).Append(cell.Text);
            end = cell.End;
        }

        return line.ToString();
    }

    static int GetNextTabStop(int position) => (position / TabWidth + 1) * TabWidth;
}
