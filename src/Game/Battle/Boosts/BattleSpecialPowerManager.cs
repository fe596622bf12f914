namespace Skelmoor;

/// <summary>What the special powers of people do in a battle.</summary>
public sealed class BattleSpecialPowerManager(UnitRegister unitRegister)
{
    readonly UnitRegister unitRegister = unitRegister;

    public int ModifyDamage(ICommonBehaviour dealer, ICommonBehaviour target, int damage, DamageType dmgType) => damage;
}
