namespace Skelmoor;

/// <summary>
/// A zombie who bursts when he dies: at each moment that the clip of his death marks, and wider each time. No body is left.
/// </summary>
public abstract class BurstingBehaviour : ZombieBehaviour
{
    int expStrength = 1;

    protected override void Die()
    {
        MarkDisintegrated();
        base.Die();
        GameController.Instance.BattleEffects.SpawnBloodExplosion(XYZ);
    }

    protected override void OnDieAnimEvent() => SpawnExplosion(expStrength++);

    /// <param name="spared">who is added later is spared as well</param>
    protected void SpawnExplosion(int strength, List<CommonBehaviour>? spared = null)
    {
        // As strong as his kind, whatever his level.
        int damage = Creature!.Template.MeleeDamage.Value;
        DamageExplosion.Make(XYZ).InitUnitExplosion(new DamageExplosion.ExplosionInfo(strength, this, damage) { IgnoreTargets = spared });
    }
}

/// <summary>His blasts poison, too.</summary>
[BehaviourOf(CreatureType.z_yellowFat)]
public sealed class YellowFatBehaviour : BurstingBehaviour, IPoisonExplosionApplyer
{
    public int PoisonDamage => 4;
}
