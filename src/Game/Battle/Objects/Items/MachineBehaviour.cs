namespace Skelmoor;

/// <summary>Something with a motor that wears itself out. Whoever breaks it before has a fire; one that is worn out goes quietly.</summary>
public abstract class MachineBehaviour : BarrelBehaviour
{
    protected float Parameter(BattleItemUpgradeManager.UpgradeType type) =>
        SpawnInfo.Spawner!.UnitUpgradesProvider.GetItemParameterValue(CreatureType, type, SpawnInfo);

    protected void WearOut(int damage) => AttackManager.DoAttack(this, this, damage, DamageType.Melee, 1);

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        bool isKill = base.Attacked(dealer, damage, dmgType, dmgDirX, options);
        if (isKill && dealer != this)
            GameController.Instance.AoeTemplates.Spawn(Aoe.Template.SmallFireExplosion, Object.WorldPosition, SpawnInfo);
        return isKill;
    }
}
