namespace Skelmoor;

/// <summary>Somebody whom the player only sees.</summary>
/// <param name="Of">who he really is: his level, skin and price are those of this one, and he fights as this one does</param>
public sealed record CreatureGuise(CreatureType Of, CreatureNature Nature)
{
    public static CreatureGuise Read(ConfigValues row) => new(row.Parsed("of", EnumNames.Parse<CreatureType>), CreatureNature.Read(row));
}
