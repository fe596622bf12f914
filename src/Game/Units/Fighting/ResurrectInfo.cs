namespace Skelmoor;

/// <summary>Which kind rises from a unit's corpse, how often, and after how long.</summary>
/// <param name="ResurrectTo">the kind that rises; may be the dead unit's own</param>
/// <param name="MaxResurrectCount">how often one body can rise, including as earlier kinds</param>
/// <param name="CorpseResurrectTime">the delay before the body rises, ±10 %</param>
public sealed record ResurrectInfo(CreatureType ResurrectTo, int MaxResurrectCount, float CorpseResurrectTime)
{
    public const float DefaultSeconds = 10, VariationFraction = 0.1f;

    /// <summary>Reads "z_puke", "z_undead 5", or with the seconds "z_monk 1 0". Null if nothing rises.</summary>
    public static ResurrectInfo? Read(ConfigValues row, string name) =>
        row.GetParsed(name, Parse, defaultValue: "", kind: "rising \"z_undead 5\"");

    static ResurrectInfo? Parse(string text)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length == 0)
            return null;

        return new ResurrectInfo(
            EnumUtils.Parse<CreatureType>(parts[0]),
            parts.Length > 1 ? ContentNumber.ParseInt(parts[1]) : 1,
            parts.Length > 2 ? ContentNumber.ParseFloat(parts[2]) : DefaultSeconds);
    }
}
