namespace Skelmoor;

/// <summary>
/// A unit's speed, melee stats, readiness to act and resistance to pushes from before a special mode changed them, so that they can be
/// restored.
/// </summary>
public sealed class UnitState
{
    int restoreAgression;
    int restoreAgility;
    int restoreDamage;
    float restoreCrit;
    float restoreMeleeZoneX;
    float restoreMeleeZoneZ;
    bool restoreHaveResistForFreezeDebuff;
    float? restoreCustomSpeed;

    public void Save(CommonUnitBehaviour unit)
    {
        var creature = unit.Creature;
        restoreAgression = creature.Aggression;
        restoreAgility = creature.Agility;
        restoreDamage = unit.BaseMeleeDamage;
        restoreCrit = creature.MeleeDamage.CritChance;
        restoreMeleeZoneX = unit.Targeter.MeleeZoneX;
        restoreMeleeZoneZ = unit.Targeter.MeleeZoneZ;
        restoreHaveResistForFreezeDebuff = unit.HaveResistForPushFreezeDebuff;
        restoreCustomSpeed = creature.Speed.CustomSpeed;
    }

    public void Restore(CommonUnitBehaviour unit)
    {
        var creature = unit.Creature;
        creature.Aggression = restoreAgression;
        creature.Agility = restoreAgility;
        unit.BaseMeleeDamage = restoreDamage;
        creature.MeleeDamage.CritChance = restoreCrit;
        unit.Targeter.MeleeZoneX = restoreMeleeZoneX;
        unit.Targeter.MeleeZoneZ = restoreMeleeZoneZ;
        unit.HaveResistForPushFreezeDebuff = restoreHaveResistForFreezeDebuff;
        creature.Speed.SetCustomSpeed(restoreCustomSpeed);
    }
}
