namespace Skelmoor;

/// <summary>A bottle of cold: it freezes whoever stands round it, and again with every hit that it takes.</summary>
public sealed class NitrogenBehaviour : BarrelBehaviour
{
    /// <summary>It wears the paraffin drum's clothes.</summary>
    static readonly Color frost = Color.FromHex("8fd8ff");

    AoeObject? freezeAoe;

    public override CreatureType CreatureType => CreatureType.item_nitrogen;

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Animator.Object.Get<FigureRenderer>()!.Tint = frost;
        Freeze();
    }

    void Freeze()
    {
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.NitrogenExplosion());
        freezeAoe = GameController.Instance.AoeTemplates.Spawn(Aoe.Template.Freeze, Object.WorldPosition, SpawnInfo);
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead)
            return false;
        if (freezeAoe.Exists())
            freezeAoe.Object.Destroy();
        bool isKill = base.Attacked(dealer, damage, dmgType, dmgDirX, options);
        if (!isKill)
            Freeze();
        return isKill;
    }
}
