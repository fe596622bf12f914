namespace Skelmoor;

/// <summary>Somebody blows up as he dies.</summary>
/// <param name="Template">what goes off</param>
/// <param name="Chance">in percent; with 0 his class sees to it</param>
/// <param name="BurnsToAshes">nothing is left of the body</param>
/// <param name="OffsetX">how far along the last blow it goes off</param>
public sealed record DeathBlast(Aoe.Template Template, int Chance, bool BurnsToAshes, float OffsetX)
{
    public static DeathBlast? Read(ConfigValues row)
    {
        var template = row.Parsed("deathBlast", EnumNames.Parse<Aoe.Template>, nameof(Aoe.Template.None));
        return template == Aoe.Template.None ? null : new DeathBlast(
            template,
            row.Whole("deathBlastChance", 100, min: 0, max: 100),
            row.Switch("deathBlastBurns", false),
            row.Number("deathBlastX", 0));
    }
}
