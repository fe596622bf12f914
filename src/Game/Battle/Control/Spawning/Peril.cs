using System.Reflection;

namespace Skelmoor;

/// <summary>
/// What makes an enemy more than one of the crowd, so that somebody else is asked for. Each names a text; what matters most comes first.
/// </summary>
public enum Peril { Armour, Shell, Hide, Padding, Bursts, FromAfar, Quick, Rises, Fireproof, Blastproof }

/// <summary>Says what a trick means for the player's people. It holds for derived classes, too.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class PerilAttribute(Peril peril) : Attribute
{
    public Peril Peril => peril;
}

/// <summary>Finds the perils of an enemy in his numbers, and in the class of his trick.</summary>
public static class Perils
{
    /// <summary>Of the damage that is held off: so much makes hands, guns or fire all but useless, and so little is still felt.</summary>
    const float Useless = 0.8f, Felt = 0.3f, FeltByHands = 0.15f, FeltByBarrels = 0.5f;

    /// <summary>Faster than most people.</summary>
    const int QuickSpeed = 8;

    /// <summary>Whoever has to be shot is kept away, so nothing more is said of his reach.</summary>
    public static IEnumerable<Peril> Of(CreatureTemplate enemy) =>
        Enum.GetValues<Peril>().Where(it => Has(enemy, it) && !(it == Peril.FromAfar && Has(enemy, Peril.Hide)));

    public static bool Has(CreatureTemplate enemy, Peril peril) => IsInNumbers(enemy, peril)
        || UnitBehaviours.ClassOf(enemy.UnitId)?.GetCustomAttributes<PerilAttribute>().Any(it => it.Peril == peril) == true;

    static bool IsInNumbers(CreatureTemplate enemy, Peril peril) => peril switch
    {
        Peril.Armour => enemy.DamageResistConfig.GetResist(DamageType.Range) >= Useless,
        Peril.Shell => enemy.DamageResistConfig.GetResist(DamageType.Range) is >= Felt and < Useless,
        Peril.Hide => enemy.DamageResistConfig.GetResist(DamageType.Melee) >= Useless,
        Peril.Padding => enemy.DamageResistConfig.GetResist(DamageType.Melee) is >= FeltByHands and < Useless,
        Peril.Bursts => enemy.Nature.Blast != null,
        Peril.FromAfar => enemy.IsRanged,
        Peril.Quick => enemy.MoveSpeedVisual >= QuickSpeed,
        Peril.Rises => enemy.Nature.Rising != null,
        Peril.Fireproof => enemy.DamageResistConfig.GetResist(DamageType.Fire) >= Useless,
        // a barrel strikes as it lands, and only some go off
        Peril.Blastproof => enemy.DamageResistConfig.GetResist(DamageType.Explosion) >= FeltByBarrels
            && enemy.DamageResistConfig.GetResist(DamageType.Melee) >= FeltByBarrels,
        _ => false,
    };
}
