namespace Skelmoor;

/// <summary>The explosion of a unit that blows up when it dies.</summary>
/// <param name="Template">the kind of explosion</param>
/// <param name="Chance">in percent; 0 if the unit's class triggers it</param>
/// <param name="BurningDisintegration">whether the body burns to ashes</param>
/// <param name="OffsetX">the offset in the direction of the last blow</param>
public sealed record SmallExplosionInfo(Aoe.Template Template, int Chance, bool BurningDisintegration, float OffsetX)
{
    public static SmallExplosionInfo? Read(ConfigValues row)
    {
        var template = row.GetParsed("deathBlast", EnumUtils.Parse<Aoe.Template>, nameof(Aoe.Template.None));
        if (template == Aoe.Template.None)
            return null;

        return new SmallExplosionInfo(
            template,
            row.GetInt("deathBlastChance", 100, min: 0, max: 100),
            row.GetBool("deathBlastBurns", false),
            row.GetFloat("deathBlastX", 0));
    }
}
