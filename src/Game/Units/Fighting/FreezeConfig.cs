namespace Skelmoor;

/// <summary>How a unit's hits slow others down.</summary>
/// <param name="DamageTypes">the kinds of hits that slow down</param>
/// <param name="Strength">the share of speed that is lost; 1 stuns</param>
public sealed record FreezeConfig(IReadOnlyList<DamageType> DamageTypes, float DurationSeconds, float Strength)
{
    /// <param name="text">"Melee Range;2;0.5": kinds of damage, seconds, strength</param>
    /// <returns>null if any of them is empty or 0</returns>
    public static FreezeConfig? Parse(string text)
    {
        if (text == "")
            return null;

        string[] parts = text.Split(';');
        if (parts.Length != 3)
            throw new FormatException("expected three parts: kinds of damage, seconds, strength");

        var types = parts[0].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(EnumUtils.Parse<DamageType>).ToList();
        var config = new FreezeConfig(types, ContentNumber.ParseFloat(parts[1]), ContentNumber.ParseFloat(parts[2]));
        bool hasEffect = types.Count > 0 && config.DurationSeconds > 0 && config.Strength > 0;
        return hasEffect ? config : null;
    }
}
