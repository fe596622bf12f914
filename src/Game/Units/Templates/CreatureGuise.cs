namespace Skelmoor;

/// <summary>Somebody whom the player only sees. Who he really is has his level, skin and price, and fights as he does.</summary>
/// <param name="Of">who he really is</param>
public sealed record CreatureGuise(CreatureType Of, CreatureRising? Rising, CreatureRising? PowerRising)
{
    public static CreatureGuise Read(ConfigValues row) =>
        new(row.Parsed("of", EnumNames.Parse<CreatureType>), CreatureRising.Read(row, "rising"), CreatureRising.Read(row, "powerRising"));
}
