namespace Skelmoor.Bake;

/// <summary>One source of the configuration: tables, each opened by its head. Cells are written as in all our tables.</summary>
sealed class ConfigFile(string file, ConfigRows rows, Faults faults)
{
    const string LeftOut = "-";

    /// <summary>The lines of the rows of the open table, by their keys.</summary>
    readonly Dictionary<string, int> rowLines = [];

    /// <summary>The head of the open table; null before the first table, and in one whose head is faulty.</summary>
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
            Note(place, $"{cells.Length} cells where {head.Width} should be (\"{LeftOut}\" is an empty one)");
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
        bool isText = ConfigCell.IsQuoted(field);
        string name = isText ? field[1..^1] : field;
        if (cell != LeftOut && !row.Fields.TryAdd(name, ConfigCell.Read(cell, isText, place)))
            Note(place, $"{name} stands in line {row.Fields[name].Place.Line} of {row.Fields[name].Place.File} already");
    }

    void Note(ConfigPlace place, string reason) => faults.Add(place.File, $"line {place.Line}: {reason}");
}
