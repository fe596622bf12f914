/*
 * Parses one file line by line into rows that all configuration files share. A header line sets
 * the current table, and its shape decides where the cells of the lines below it go. Faults are
 * collected instead of thrown, so one pass can report several. Shared fields are only gathered
 * here; they reach the rows when ApplySharedFields runs after all files are read.
 */
namespace Skelmoor.Bake;

/// <summary>Reads a file of tables, each of which begins with its <see cref="ConfigHeader"/>.</summary>
sealed class ConfigFile(string file, ConfigRows rows, Faults faults)
{
    const string EmptyCell = "-";

    /// <summary>Line numbers of the current table's rows, by key.</summary>
    readonly Dictionary<string, int> rowLines = [];

    /// <summary>The header of the current table; null before the first table and after an invalid header.</summary>
    ConfigHeader? header;

    public void Read(string[] lines)
    {
        bool hasTable = false;
        for (int i = 0; i < lines.Length; i++)
        {
            string[] cells = Table.SplitCells(lines[i]);
            var location = new SourceLocation(file, i + 1);
            // Skipped lines still count, so reported line numbers match the file.
            if (cells.Length == 0)
                continue;

            if (lines[i][0] == '[')
            {
                BeginTable(new ConfigHeader(cells), location);
                // Set even if the header is invalid: the lines below it are then skipped without
                // further faults.
                hasTable = true;
            }
            else if (!hasTable)
            {
                Report(location, "the file must start with a table header, such as [param_]");
                return;
            }
            else if (header != null)
                ReadLine(header, cells, location);
        }

        if (!hasTable)
            Report(new SourceLocation(file, Line: 1), "this file has no table");
    }

    void BeginTable(ConfigHeader next, SourceLocation location)
    {
        // Keys must be unique only within a table. A later table may add fields to the same row,
        // and Add reports those that clash.
        rowLines.Clear();
        header = next.Fault == null ? next : null;

        if (next.Fault != null)
            Report(location, next.Fault);
        else
            rows.RegisterTable(next.Prefix, file);
    }

    void ReadLine(ConfigHeader header, string[] cells, SourceLocation location)
    {
        // The indexing below relies on this check: [mission_] with set and coins needs 3 cells,
        // [rank_1..] with XP and reward only 2.
        if (cells.Length != header.Width)
        {
            Report(location, $"{cells.Length} cells instead of {header.Width} (write \"{EmptyCell}\" for an empty one)");
            return;
        }

        // Must come first, because a shared header such as [unit_z_*] has no fields either and
        // would end up among the single values.
        if (header.IsSingleRow)
        {
            var row = header.IsShared ? rows.GetOrAddSharedRow(header.Prefix) : rows.GetOrAddRow(header.Prefix, location);
            Add(row, cells[0], cells[1], location);
        }
        else if (header.Fields.Length == 0)
            Add(rows.SingleValues, header.Prefix + cells[0], cells[1], location);
        else if (header.IsNumbered)
            AddRow(header.GetNextKey(), header.Fields, cells, location);
        else
            AddRow(header.Prefix + cells[0], header.Fields, cells[1..], location);
    }

    void AddRow(string key, string[] fields, string[] cells, SourceLocation location)
    {
        if (!rowLines.TryAdd(key, location.Line))
        {
            Report(location, $"duplicate row {key}, first in line {rowLines[key]}");
            return;
        }

        // The row exists even if all its cells are empty.
        var row = rows.GetOrAddRow(key, location);
        for (int i = 0; i < fields.Length; i++)
            Add(row, fields[i], cells[i], location);
    }

    void Add(ConfigRow row, string field, string cell, SourceLocation location)
    {
        // The field stays absent, so a shared field can still fill it. A quoted "-" is stored as
        // text.
        if (cell == EmptyCell)
            return;

        bool isText = ConfigCell.IsQuoted(field);
        string name = isText ? field[1..^1] : field;
        if (row.Fields.TryAdd(name, ConfigCell.Read(cell, isText, location)))
            return;

        var first = row.Fields[name].Location;
        Report(location, $"duplicate field {name}, first in line {first.Line} of {first.File}");
    }

    void Report(SourceLocation location, string reason) => faults.Add(location.File, $"line {location.Line}: {reason}");
}
