namespace Skelmoor;

/// <summary>A kind that is only a variant of another.</summary>
/// <param name="Of">the original kind, which provides level, skin, price and way of fighting</param>
public sealed record CreatureGuise(CreatureType Of, CreatureNature Nature)
{
    public static CreatureGuise Read(ConfigValues row) => new(row.Parsed("of", EnumNames.Parse<CreatureType>), CreatureNature.Read(row));
}
