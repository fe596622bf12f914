namespace Skelmoor;

/// <summary>Kills whole sides, for developers and special endings.</summary>
public sealed partial class UnitRegister
{
    const int MoreThanAnybodyHas = int.MaxValue / 2 - 1;

    /// <summary>Kills all on the road but the bases.</summary>
    public void KillFightingUnits()
    {
        foreach (var unit in Units.Where(static it => it.Type != UnitType.Base).ToArray())
        {
            // One death may have brought another.
            if (!unit.Exists() || unit.IsDead)
                continue;
            if (GetUnits(unit.Team).Contains(unit))
                Kill(unit, MoreThanAnybodyHas, DamageType.Melee, GameController.Instance.Dice.Direction());
            else
                Log.Warning("Unit not found " + unit);
        }
    }

    /// <summary>Kills all of one side, its base too.</summary>
    public void EliminateUnits(UnitTeam team)
    {
        foreach (var unit in GetUnits(team).ToArray())
        {
            var how = FireManager.CanBurnTarget(unit, null) ? DamageType.Fire : DamageType.Melee;
            Kill(unit, int.MaxValue, how, 1);
        }
    }

    /// <summary>Hits the unit past its shield: a single point of that would swallow any blow.</summary>
    static void Kill(ICommonBehaviour unit, int damage, DamageType how, int direction)
    {
        // A base ignores hits without a dealer, so it counts as its own.
        var dealer = unit.Type == UnitType.Base ? unit : null;
        AttackManager.DoAttack(dealer, unit, damage, how, direction, static it => it.DamagePastShield = true);
    }
}
