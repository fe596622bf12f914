namespace Skelmoor;

/// <summary>A kind that is only another look of an original kind.</summary>
/// <param name="RealType">the original kind, which provides level, skin, price and way of fighting</param>
public sealed record CreatureGuise(CreatureType RealType, CreatureTraits Traits)
{
    public static CreatureGuise Read(ConfigValues row) =>
        new(row.GetParsed("of", EnumUtils.Parse<CreatureType>), CreatureTraits.Read(row));
}
