namespace Skelmoor.Bake;

/// <summary>
/// The tables in "art/states": which states a behaviour plays besides those of the rig, and how many events each must have.
/// A row names the types that have the behaviour, and its states, such as "Idle2 0, Fire2 1".
/// </summary>
public sealed class BehaviourStates
{
    const string Folder = "art/states";

    readonly Dictionary<string, Dictionary<string, int>> byType = [];
    readonly Dictionary<string, Table.Row> rows = [];

    public BehaviourStates(Sources sources, Bodies bodies)
    {
        var tables = sources.GetFiles(Folder, "*.tsv").Select(file => new Table(sources, file, "types", "states"));
        foreach (var row in tables.SelectMany(table => table.Rows))
        {
            var states = Read(row);
            foreach (string type in row.GetText("types").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                bool hasFigure = bodies.Find(type) != null || sources.Has(FigureSource.GetFile(type));
                if (sources.AreComplete && !hasFigure)
                    row.Report($"{type} has no figure");
                else if (!byType.TryAdd(type, states))
                    row.Report($"{type} has two rows");

                rows.TryAdd(type, row);
            }
        }
    }

    /// <summary>Returns a type's own states, each with its number of events.</summary>
    public IReadOnlyDictionary<string, int> GetStates(string type) => byType.GetValueOrDefault(type, []);

    /// <summary>Reports a missing state in these tables as well if they require it, because it may be misspelt there.</summary>
    public void ReportMissing(string type, string state)
    {
        if (GetStates(type).ContainsKey(state))
            rows[type].Report($"{type} has no state {state}");
    }

    static Dictionary<string, int> Read(Table.Row row)
    {
        var states = new Dictionary<string, int>();
        foreach (string entry in row.GetText("states").Split(',', StringSplitOptions.TrimEntries))
        {
            if (entry.Split(' ') is [var state, var number] && ContentNumber.TryParseInt(number, out int events))
                states[state] = events;
            else
                row.Report($"\"{entry}\" is not a state with its number of events");
        }

        return states;
    }
}
