using System.Reflection;

namespace Skelmoor;

/// <summary>
/// What makes an enemy dangerous, so that it takes other people to fight him. Each has a text; the most important come first.
/// </summary>
public enum Peril { Armour, Shell, Hide, Padding, Bursts, BlowsItselfUp, FromAfar, Quick, Rises, Fireproof, Blastproof }

/// <summary>Names what makes an enemy with this behaviour dangerous. Also applies to derived classes.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class PerilAttribute(Peril peril) : Attribute
{
    public Peril Peril => peril;
}

/// <summary>Finds the perils of an enemy from his stats and his behaviour class.</summary>
public static class Perils
{
    /// <summary>Resistance at which hands, guns or fire are nearly useless against an enemy.</summary>
    const float Useless = 0.8f;

    /// <summary>Resistance that the player notices: against guns, hands and barrels.</summary>
    const float Felt = 0.3f, FeltByHands = 0.15f, FeltByBarrels = 0.5f;

    const int QuickSpeed = 8;

    /// <summary>
    /// Returns the enemy's perils. If he has to be shot, his own range is left out, because people keep away from him anyway.
    /// </summary>
    public static IEnumerable<Peril> Of(CreatureTemplate enemy) =>
        Enum.GetValues<Peril>().Where(it => Has(enemy, it) && !(it == Peril.FromAfar && Has(enemy, Peril.Hide)));

    public static bool Has(CreatureTemplate enemy, Peril peril)
    {
        if (IsInNumbers(enemy, peril))
            return true;
        var trick = UnitBehaviours.ClassOf(enemy.UnitId);
        return trick != null && trick.GetCustomAttributes<PerilAttribute>().Any(it => it.Peril == peril);
    }

    static bool IsInNumbers(CreatureTemplate enemy, Peril peril)
    {
        return peril switch
        {
            Peril.Armour => Resist(DamageType.Range) >= Useless,
            Peril.Shell => Resist(DamageType.Range) is >= Felt and < Useless,
            Peril.Hide => Resist(DamageType.Melee) >= Useless,
            Peril.Padding => Resist(DamageType.Melee) is >= FeltByHands and < Useless,
            Peril.Bursts => enemy.Nature.Blast != null,
            Peril.FromAfar => enemy.IsRanged,
            Peril.Quick => enemy.AverageSpeed >= QuickSpeed,
            Peril.Rises => enemy.Nature.Rising != null,
            Peril.Fireproof => Resist(DamageType.Fire) >= Useless,
            // A barrel strikes as it lands, and only some explode.
            Peril.Blastproof => Resist(DamageType.Explosion) >= FeltByBarrels && Resist(DamageType.Melee) >= FeltByBarrels,
            _ => false,
        };

        float Resist(DamageType type) => enemy.DamageResistConfig.GetResist(type);
    }
}
