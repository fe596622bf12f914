namespace Skelmoor;

/// <summary>A zombie that explodes when it dies: at each event of the death clip, with increasing range. It leaves no corpse.</summary>
[HasPeril(Peril.Bursts)]
public abstract class BurstingBehaviour : ZombieBehaviour
{
    /// <summary>Strength of the next explosion.</summary>
    int expStrength = 1;

    protected override void Die()
    {
        MarkDisintegrated();
        base.Die();
        GameController.Instance.BattleEffects.SpawnBloodExplosion(XYZ);
    }

    protected override void OnDieAnimEvent() => SpawnExplosion(expStrength++);

    /// <param name="ignoredTargets">units that aren't hit; later entries count too</param>
    protected void SpawnExplosion(int strength, List<CommonBehaviour>? ignoredTargets = null)
    {
        // As strong as the kind's row says, regardless of the zombie's level.
        int damage = Creature.Template.MeleeDamage.Value;
        DamageExplosion.Create(XYZ).InitUnitExplosion(
            new DamageExplosion.ExplosionInfo(strength, this, damage) { IgnoreTargets = ignoredTargets });
    }
}

/// <summary>A bursting zombie whose explosions also poison.</summary>
[BehaviourOf(CreatureType.z_yellowFat)]
public sealed class YellowFatBehaviour : BurstingBehaviour, IPoisonExplosionApplyer
{
    public int PoisonDamage => 4;
}
