namespace Skelmoor;

/// <summary>An explosive barrel: it explodes and burns when it is destroyed, or when the player taps it.</summary>
public sealed class RedBarrelBehaviour : BarrelBehaviour, NoiseManager.INoiseEntity
{
    const float TapSize = 40;

    SceneObject? barrelButton;

    public override CreatureType CreatureType => CreatureType.item_red_barrel;
    public NoiseManager.NoiseEmitter? NoiseEmitter { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        // Delayed, because a tap needs the battle's camera, which is created after a mission's barrels.
        if (!IsDead)
            barrelButton = TapArea.AddButtonTo(Animator.Object, TapSize, OnBarrelButtonClicked);
    }

    public void OnBarrelButtonClicked()
    {
        if (GameController.Instance.IsInProgress)
            AttackManager.DoAttackPastShield(this, this, HealthPoints.Total, DamageType.Melee, dmgDirX: -1);
    }

    protected override void Die()
    {
        PlayDeath();
        // The next tap is for its victims' loot.
        barrelButton?.Destroy();

        var blast = IsMissionObject ? Aoe.Template.RedBarrelExplosionZeroLvl : Aoe.Template.RedBarrelExplosion;
        GameController.Instance.AoeTemplates.Spawn(blast, XYZ, SpawnInfo);
        GameController.Instance.UnitRegister.UnregisterUnit(this);
        NoiseEmitter?.EmitNoise(Creature!.Template.Noise);
    }
}
