namespace Skelmoor.Bake;

/// <summary>The seconds in which a type strikes, shoots and reloads, and the space it takes on the road.</summary>
/// <param name="Melee">null keeps the clip's own time</param>
public sealed record Body(float? Melee, float? Fire, float? Reload, float Radius)
{
    public static readonly Body Default = new(Melee: null, Fire: null, Reload: null, Radius: 9);

    /// <summary>
    /// Returns the length of a state's clip for this type; null to keep the clip's own. Keys and events are scaled to match.
    /// </summary>
    public float? GetSeconds(string state) => state switch
    {
        "MeleeCritical" => Melee * 1.2f,
        "Fire" or "Fire2" or "FireNear" or "Fire_Default" or "Action" => Fire,
        "Reload" => Reload,
        _ when state.StartsWith("Melee") => Melee,
        _ => null,
    };
}

/// <summary>The rows of "bodies.tsv", one for each type.</summary>
public sealed class Bodies
{
    public const string File = "config/bodies.tsv";

    readonly Dictionary<string, Body> bodies = [];

    public IEnumerable<string> Types => bodies.Keys;

    public Bodies(Sources sources)
    {
        foreach (var row in new Table(sources, File, "type", "melee", "fire", "reload", "radius").Rows)
        {
            var body = new Body(ReadSeconds(row, "melee"), ReadSeconds(row, "fire"), ReadSeconds(row, "reload"), ReadRadius(row));
            if (!bodies.TryAdd(row.GetText("type"), body))
                row.Report($"{row.GetText("type")} has two rows");
        }
    }

    /// <summary>Reads seconds; null for an empty cell. Reports implausible ones: with 0 a unit would strike without a pause.</summary>
    static float? ReadSeconds(Table.Row row, string column)
    {
        const float min = 0.1f, max = 8;
        float? seconds = row.GetNumber(column);
        if (seconds is < min or > max)
            row.Report($"\"{row.GetText(column)}\" in column \"{column}\" should be {min} to {max} seconds");

        return seconds;
    }

    static float ReadRadius(Table.Row row)
    {
        const float min = 2, max = 40;
        float radius = row.GetNumber("radius") ?? Body.Default.Radius;
        if (radius is < min or > max)
            row.Report($"\"{row.GetText("radius")}\" in column \"radius\" should be {min} to {max}");

        return radius;
    }

    /// <summary>Returns the body of a figure; a skin has that of its type.</summary>
    public Body? Find(string figure) => bodies.GetValueOrDefault(RemoveSkinNumber(figure));

    /// <summary>Returns "z_dog" for its skin "z_dog#1".</summary>
    public static string RemoveSkinNumber(string figure) => figure.Split('#')[0];
}
