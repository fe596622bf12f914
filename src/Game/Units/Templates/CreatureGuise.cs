namespace Skelmoor;

/// <summary>A kind that is only a look of another.</summary>
/// <param name="Of">the kind behind the look, which gives level, skin, price and way of fighting</param>
public sealed record CreatureGuise(CreatureType Of, CreatureNature Nature)
{
    public static CreatureGuise Read(ConfigValues row) => new(row.Parsed("of", EnumNames.Parse<CreatureType>), CreatureNature.Read(row));
}
