namespace Skelmoor;

/// <summary>
/// A zombie that bursts when it dies: at each moment that the death clip marks, and wider each time. No corpse is left.
/// </summary>
[Peril(Peril.Bursts)]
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

    /// <param name="spared">units that the blast spares; later entries count too</param>
    protected void SpawnExplosion(int strength, List<CommonBehaviour>? spared = null)
    {
        // As strong as the kind's row says, whatever the zombie's level.
        int damage = Creature.Template.MeleeDamage.Value;
        DamageExplosion.Make(XYZ).InitUnitExplosion(new DamageExplosion.ExplosionInfo(strength, this, damage) { IgnoreTargets = spared });
    }
}

/// <summary>A bursting zombie whose blasts also poison.</summary>
[BehaviourOf(CreatureType.z_yellowFat)]
public sealed class YellowFatBehaviour : BurstingBehaviour, IPoisonExplosionApplyer
{
    public int PoisonDamage => 4;
}
