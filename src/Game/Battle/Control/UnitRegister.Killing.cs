namespace Skelmoor;

/// <summary>Ends of whole sides, for developers and special endings.</summary>
public sealed partial class UnitRegister
{
    const int MoreThanAnybodyHas = int.MaxValue / 2;

    /// <summary>All but bases.</summary>
    public void KillFightingUnits()
    {
        foreach (var unit in Units.Where(static it => it.Type != UnitType.Base).ToArray())
        {
            // One death may have brought another.
            if (!unit.Exists() || unit.IsDead)
                continue;
            int direction = GameController.Instance.Dice.Next(0, 2) == 1 ? 1 : -1;
            AttackManager.DoAttack(null, unit, MoreThanAnybodyHas, DamageType.Melee, direction);
        }
    }

    /// <summary>All of one side, its base too.</summary>
    public void EliminateUnits(UnitTeam team)
    {
        foreach (var unit in GetUnits(team).ToArray())
        {
            var how = FireManager.CanBurnTarget(unit, null) ? DamageType.Fire : DamageType.Melee;
            AttackManager.DoAttack(null, unit, int.MaxValue, how, 1);
        }
    }
}
