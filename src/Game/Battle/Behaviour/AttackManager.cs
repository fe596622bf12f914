namespace Skelmoor;

/// <summary>Deals all damage in a battle.</summary>
public static class AttackManager
{
    /// <param name="dealer">the attacker; null for fire, poison and falling items</param>
    /// <param name="damage">before special powers, the target side's multipliers and its resistance</param>
    /// <param name="dmgDirX">direction of the blow along the road: 1, -1, or 0 for none</param>
    /// <param name="setOptions">sets what is special about the hit</param>
    /// <returns>true if the hit killed</returns>
    public static bool DoAttack(
        ICommonBehaviour? dealer, ICommonBehaviour target, int damage,
        DamageType dmgType, int dmgDirX, Action<AttackOptions>? setOptions = null)
    {
        var options = new AttackOptions();
        setOptions?.Invoke(options);

        if (target == null)
            throw new ArgumentNullException(nameof(target), "AttackManager can't attack target who == null");

        var battle = GameController.Instance;
        if (dealer != null)
            damage = battle.BattleSpecialPowerManager.ModifyDamage(dealer, target, damage, dmgType);

        damage = battle.GetTeam(target.Team).DamageModificationManager.ModifyReceivedDamage(dmgType, damage, target);
        bool isKill = target.Attacked(dealer, damage, dmgType, dmgDirX, options);
        // The attacker's event reports the damage before resistance.
        dealer?.RaiseWasAttacking(target, damage, dmgType, dmgDirX, isKill);

        return isKill;
    }

    /// <summary>Hits a target past its shield, a single point of which would otherwise absorb the whole blow.</summary>
    /// <param name="dealer">null if nobody strikes; but bases ignore such hits, so a base has to be its own dealer</param>
    /// <returns>true if the hit killed</returns>
    public static bool DoAttackPastShield(
        ICommonBehaviour? dealer, ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX) =>
        DoAttack(dealer, target, damage, dmgType, dmgDirX, options => options.DamagePastShield = true);
}
