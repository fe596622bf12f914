namespace Skelmoor.Bake;

/// <summary>How long a type takes for a blow, a shot and a reload, and how much room it takes on the road.</summary>
/// <param name="Melee">seconds; none leaves the clip's own</param>
public sealed record Body(float? Melee, float? Fire, float? Reload, float Radius)
{
    public static readonly Body Plain = new(null, null, null, 9);

    /// <summary>Seconds that replace those of a clip: keys and events are shares of them and move along.</summary>
    public float? Seconds(string state) => state switch
    {
        "MeleeCritical" => Melee * 1.2f,
        "Fire" or "Fire2" or "FireNear" or "Fire_Default" or "Action" => Fire,
        "Reload" => Reload,
        _ when state.StartsWith("Melee") => Melee,
        _ => null,
    };
}

/// <summary>The rows of "bodies.tsv": which types there are.</summary>
public sealed class Bodies
{
    public const string File = "config/bodies.tsv";

    readonly Dictionary<string, Body> bodies = [];

    public IEnumerable<string> Types => bodies.Keys;

    public Bodies(Sources sources)
    {
        foreach (var row in new Table(sources, File, "type", "melee", "fire", "reload", "radius").Rows)
        {
            var body = new Body(row.Number("melee"), row.Number("fire"), row.Number("reload"), row.Number("radius") ?? Body.Plain.Radius);
            if (!bodies.TryAdd(row.Text("type"), body))
                row.Note($"{row.Text("type")} has two rows");
        }
    }

    /// <summary>A skin has the body of its type.</summary>
    public Body? Find(string figure) => bodies.GetValueOrDefault(TypeOf(figure));

    public static string TypeOf(string figure) => figure.Split('#')[0];
}
