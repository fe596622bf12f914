namespace Skelmoor.Bake;

/// <summary>Reads a file of tables, each of which begins with its <see cref="ConfigHead"/>.</summary>
sealed class ConfigFile(string file, ConfigRows rows, Faults faults)
{
    const string EmptyCell = "-";

    /// <summary>Line numbers of the current table's rows, by key.</summary>
    readonly Dictionary<string, int> rowLines = [];

    /// <summary>The head of the current table; null before the first table and after a faulty head.</summary>
    ConfigHead? head;

    public void Read(string[] lines)
    {
        bool isOpen = false;
        for (int i = 0; i < lines.Length; i++)
        {
            string[] cells = Table.Cells(lines[i]);
            var place = new ConfigPlace(file, i + 1);
            if (cells.Length == 0)
                continue;
            if (lines[i][0] == '[')
            {
                Open(new ConfigHead(cells), place);
                isOpen = true;
            }
            else if (!isOpen)
            {
                Note(place, "no table is open: it begins with the name of its rows, such as [param_]");
                return;
            }
            else if (head != null)
                ReadLine(head, cells, place);
        }
        if (!isOpen)
            Note(new ConfigPlace(file, 1), "there is no table in this file");
    }

    void Open(ConfigHead next, ConfigPlace place)
    {
        rowLines.Clear();
        head = next.Fault == null ? next : null;
        if (next.Fault != null)
            Note(place, next.Fault);
        else
            rows.NoteTable(next.Beginning, file);
    }

    void ReadLine(ConfigHead head, string[] cells, ConfigPlace place)
    {
        if (cells.Length != head.Width)
        {
            Note(place, $"{cells.Length} cells where {head.Width} should be (\"{EmptyCell}\" is an empty one)");
            return;
        }
        if (head.IsOneRow)
            Add(head.IsCommon ? rows.Common(head.Beginning) : rows.Row(head.Beginning, place), cells[0], cells[1], place);
        else if (head.Fields.Length == 0)
            Add(rows.Singles, head.Beginning + cells[0], cells[1], place);
        else if (head.IsCounted)
            AddRow(head.NextKey(), head.Fields, cells, place);
        else
            AddRow(head.Beginning + cells[0], head.Fields, cells[1..], place);
    }

    void AddRow(string key, string[] fields, string[] cells, ConfigPlace place)
    {
        if (!rowLines.TryAdd(key, place.Line))
        {
            Note(place, $"{key} stands in line {rowLines[key]} already");
            return;
        }
        var row = rows.Row(key, place);
        for (int i = 0; i < fields.Length; i++)
            Add(row, fields[i], cells[i], place);
    }

    void Add(ConfigRow row, string field, string cell, ConfigPlace place)
    {
        if (cell == EmptyCell)
            return;
        bool isText = ConfigCell.IsQuoted(field);
        string name = isText ? field[1..^1] : field;
        if (row.Fields.TryAdd(name, ConfigCell.Read(cell, isText, place)))
            return;
        var first = row.Fields[name].Place;
        Note(place, $"{name} stands in line {first.Line} of {first.File} already");
    }

    void Note(ConfigPlace place, string reason) => faults.Add(place.File, $"line {place.Line}: {reason}");
}
