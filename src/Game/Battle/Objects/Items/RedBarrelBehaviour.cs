namespace Skelmoor;

/// <summary>A drum of paraffin: whoever breaks it, or taps it, has a fire.</summary>
public sealed class RedBarrelBehaviour : BarrelBehaviour, NoiseManager.INoiseEntity
{
    const float TapSize = 40;

    public override CreatureType CreatureType => CreatureType.item_red_barrel;
    public NoiseManager.NoiseEmitter? NoiseEmitter { get; set; }

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        TapArea.AddTo(Animator.Object, TapSize, OnBarrelButtonClicked);
    }

    void OnBarrelButtonClicked()
    {
        if (GameController.Instance.BattleState == GameController.BattleStateEnum.InProgress)
            AttackManager.DoAttack(this, this, HealthPoints.Total, DamageType.Melee, -1, static it => it.DamagePastShield = true);
    }

    protected override void Die()
    {
        base.Die();
        var blast = IsMissionObject ? Aoe.Template.RedBarrelExplosionZeroLvl : Aoe.Template.RedBarrelExplosion;
        GameController.Instance.AoeTemplates.Spawn(blast, Object.WorldPosition, SpawnInfo);
        NoiseEmitter?.EmitNoise(Creature!.Template.Noise);
    }
}
