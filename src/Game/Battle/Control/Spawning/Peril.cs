using System.Reflection;

namespace Skelmoor;

/// <summary>
/// What makes an enemy dangerous, so that other people are needed against him. Perils are only for advice and don't affect the fight. Each
/// has a text; the most important come first. Armour makes bullets nearly useless, while a shell only weakens them. A hide and a padding do
/// the same to blows.
/// </summary>
public enum Peril { Armour, Shell, Hide, Padding, Bursts, BlowsItselfUp, FromAfar, Quick, Rises, Fireproof, Blastproof }

/// <summary>Names what makes an enemy with this behaviour dangerous. Also applies to derived classes.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class HasPerilAttribute(Peril peril) : Attribute
{
    public Peril Peril => peril;
}

/// <summary>Finds the perils of an enemy from his stats and his behaviour class.</summary>
public static class Perils
{
    /// <summary>Resistance at which blows, bullets or fire are nearly useless against an enemy.</summary>
    const float NearlyImmuneResist = 0.8f;

    /// <summary>Resistance that the player notices: to bullets, blows and barrels.</summary>
    const float NotableRangeResist = 0.3f, NotableMeleeResist = 0.15f, NotableBlastResist = 0.5f;

    const int MinQuickSpeed = 8;

    /// <summary>
    /// Returns the enemy's perils. If he has to be shot, his own range is left out, because people keep away from him anyway.
    /// </summary>
    public static IEnumerable<Peril> Get(CreatureTemplate enemy)
    {
        var perils = Enum.GetValues<Peril>().Where(it => Has(enemy, it));
        bool mustBeShot = Has(enemy, Peril.Hide);
        return mustBeShot ? perils.Where(it => it != Peril.FromAfar) : perils;
    }

    public static bool Has(CreatureTemplate enemy, Peril peril)
    {
        if (IsInStats(enemy, peril))
            return true;

        var behaviour = UnitBehaviours.GetClass(enemy.UnitId);
        return behaviour != null && behaviour.GetCustomAttributes<HasPerilAttribute>().Any(it => it.Peril == peril);
    }

    static bool IsInStats(CreatureTemplate enemy, Peril peril)
    {
        return peril switch
        {
            Peril.Armour => GetResist(DamageType.Range) >= NearlyImmuneResist,
            Peril.Shell => GetResist(DamageType.Range) is >= NotableRangeResist and < NearlyImmuneResist,
            Peril.Hide => GetResist(DamageType.Melee) >= NearlyImmuneResist,
            Peril.Padding => GetResist(DamageType.Melee) is >= NotableMeleeResist and < NearlyImmuneResist,
            Peril.Bursts => enemy.Traits.SmallExplosionInfo != null,
            Peril.FromAfar => enemy.IsRanged,
            Peril.Quick => enemy.AverageSpeed >= MinQuickSpeed,
            Peril.Rises => enemy.Traits.ResurrectInfo != null,
            Peril.Fireproof => GetResist(DamageType.Fire) >= NearlyImmuneResist,
            // A barrel strikes as it lands, and only some explode.
            Peril.Blastproof => GetResist(DamageType.Explosion) >= NotableBlastResist && GetResist(DamageType.Melee) >= NotableBlastResist,
            _ => false,
        };

        float GetResist(DamageType type) => enemy.DamageResistConfig.GetResist(type);
    }
}
