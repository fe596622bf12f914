namespace Skelmoor;

/// <summary>The explosion of a unit that blows up when it dies.</summary>
/// <param name="Template">the kind of explosion</param>
/// <param name="Chance">in percent; 0 if the unit's class triggers it</param>
/// <param name="BurnsToAshes">whether the body disappears</param>
/// <param name="OffsetX">the offset in the direction of the last blow</param>
public sealed record DeathBlast(Aoe.Template Template, int Chance, bool BurnsToAshes, float OffsetX)
{
    public static DeathBlast? Read(ConfigValues row)
    {
        var template = row.GetParsed("deathBlast", EnumNames.Parse<Aoe.Template>, nameof(Aoe.Template.None));
        if (template == Aoe.Template.None)
            return null;

        return new DeathBlast(
            template,
            row.GetInt("deathBlastChance", 100, min: 0, max: 100),
            row.GetBool("deathBlastBurns", false),
            row.GetFloat("deathBlastX", 0));
    }
}
