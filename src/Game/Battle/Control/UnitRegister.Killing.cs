namespace Skelmoor;

/// <summary>Kills whole sides, for developers and tools.</summary>
public sealed partial class UnitRegister
{
    /// <summary>More than any unit's health. It can still be doubled without an overflow.</summary>
    const int LethalDamage = int.MaxValue / 2 - 1;

    /// <summary>Kills everything on the road except the bases.</summary>
    public void KillFightingUnits()
    {
        foreach (var unit in Units.Where(it => it.Type != UnitType.Base).ToArray())
        {
            // An earlier death may have caused this one.
            if (!unit.Exists() || unit.IsDead)
                continue;

            if (GetUnits(unit.Team).Contains(unit))
                Kill(unit, LethalDamage, DamageType.Melee, GameController.Instance.Dice.Direction());
            else
                Log.Warning("Unit not found " + unit);
        }
    }

    /// <summary>Kills all units of one side, including its base.</summary>
    public void EliminateUnits(UnitTeam team)
    {
        foreach (var unit in GetUnits(team).ToArray())
        {
            var damageType = FireManager.CanBurnTarget(unit) ? DamageType.Fire : DamageType.Melee;
            Kill(unit, int.MaxValue, damageType, direction: 1);
        }
    }

    static void Kill(ICommonBehaviour unit, int damage, DamageType damageType, int direction)
    {
        // A base ignores hits without a dealer.
        var dealer = unit.Type == UnitType.Base ? unit : null;
        AttackManager.DoAttackPastShield(dealer, unit, damage, damageType, direction);
    }
}
