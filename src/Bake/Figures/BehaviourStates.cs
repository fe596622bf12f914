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
        var tables = sources.Files(Folder, "*.tsv").Select(file => new Table(sources, file, "types", "states"));
        foreach (var row in tables.SelectMany(static table => table.Rows))
        {
            var states = Read(row);
            foreach (string type in row.Text("types").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (sources.AreWhole && bodies.Find(type) == null && !sources.Has(FigureSource.FileOf(type)))
                    row.Note($"{type} has no figure");
                else if (!byType.TryAdd(type, states))
                    row.Note($"{type} has two rows");
                rows.TryAdd(type, row);
            }
        }
    }

    /// <summary>Returns a type's own states, each with its number of events.</summary>
    public IReadOnlyDictionary<string, int> Of(string type) => byType.GetValueOrDefault(type, []);

    /// <summary>Reports that a figure lacks this state if these tables name it, because they may have misspelt it.</summary>
    public void NoteMissing(string type, string state)
    {
        if (Of(type).ContainsKey(state))
            rows[type].Note($"{type} has no state {state}");
    }

    static Dictionary<string, int> Read(Table.Row row)
    {
        var states = new Dictionary<string, int>();
        foreach (string need in row.Text("states").Split(',', StringSplitOptions.TrimEntries))
        {
            if (need.Split(' ') is [var state, var number] && ContentNumber.TryWhole(number, out int events))
                states[state] = events;
            else
                row.Note($"\"{need}\" is not a state and its number of events");
        }
        return states;
    }
}
