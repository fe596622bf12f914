namespace Skelmoor;

/// <summary>
/// The types of areas, of their effects, and of events in them. See <see cref="AoeObject"/>. Their numbers never change, so a few are
/// unused.
/// </summary>
public static class Aoe
{
    public enum Event { None, Spawn }

    public enum Template
    {
        None, RedBarrelExplosion, MolotovExplosion, SmallFireExplosion, NecromancerZone, FirefighterExplosion, SimpleDust, Freeze,
        GrenadeExplosion, RedBarrelExplosionZeroLvl, PumpkinExplosion = 11, QueenSpecialGrenadeExplosion,
    }

    public enum Effect
    {
        None, Igniter_RedBarrel, Visual_FireZoneMedium, Visual_FireZoneSmall, Igniter_Molotov, DamageOnce_RedBarrel,
        DamageOnce_SmallExplosion, Igniter_SmallExplosion, Visual_DustExplosion, Visual_RoadCrack, Visual_SmallExplosionAnimation,
        Spawner_Necromancer, DamageOnce_FirefighterExplosion, ZoneFireDamage_Molotov, ZoneFireDamage_RedBarrel,
        ZoneFireDamage_SmallExplosion, Visual_SnowRoad, Freeze_Nitrogen, Visual_Snow, DamageOnce_RedBarrelZeroLvl = 20,
        Igniter_RedBarrelZeroLvl, ZoneFireDamage_RedBarrelZeroLvl, DamageOnce_Grenade, PumpkinExplosion,
    }
}
