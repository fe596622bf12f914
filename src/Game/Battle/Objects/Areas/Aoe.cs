namespace Skelmoor;

/// <summary>The words of area effects.</summary>
public static class Aoe
{
    public enum Template
    {
        None, RedBarrelExplosion, MolotovExplosion, SmallFireExplosion, NecromancerZone, FirefighterExplosion, SimpleDust, Freeze,
        GrenadeExplosion, RedBarrelExplosionZeroLvl, PumpkinExplosion = 11, QueenSpecialGrenadeExplosion,
    }
}
