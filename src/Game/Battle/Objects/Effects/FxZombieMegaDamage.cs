namespace Skelmoor;

/// <summary>Somebody of the Sodden flies apart.</summary>
public static class FxZombieMegaDamage
{
    /// <summary>The others are too big, or too dry.</summary>
    public static bool IsSuitableCreature(CreatureType type) => type is CreatureType.z_naked or CreatureType.z_nakedRun
        or CreatureType.z_puke or CreatureType.z_hunter or CreatureType.z_gorvash or CreatureType.z_soldier;

    public static bool IsSuitableDamage(DamageType type) =>
        type is DamageType.Melee or DamageType.Range or DamageType.Explosion or DamageType.ImmortalBoss;
}
