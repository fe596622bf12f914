namespace Skelmoor;

/// <summary>The explosion of a unit that blows up as it dies.</summary>
/// <param name="Template">the kind of explosion</param>
/// <param name="Chance">in percent; with 0 the unit's class sets it off</param>
/// <param name="BurnsToAshes">whether nothing is left of the body</param>
/// <param name="OffsetX">how far along the last blow it goes off</param>
public sealed record DeathBlast(Aoe.Template Template, int Chance, bool BurnsToAshes, float OffsetX)
{
    public static DeathBlast? Read(ConfigValues row)
    {
        var template = row.Parsed("deathBlast", EnumNames.Parse<Aoe.Template>, nameof(Aoe.Template.None));
        if (template == Aoe.Template.None)
            return null;
        return new DeathBlast(
            template,
            row.Whole("deathBlastChance", 100, min: 0, max: 100),
            row.Switch("deathBlastBurns", false),
            row.Number("deathBlastX", 0));
    }
}
