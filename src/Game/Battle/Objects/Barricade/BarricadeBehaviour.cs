namespace Skelmoor;

/// <summary>What bars the road at its right end. The Sodden come from behind it; its fall wins the battle.</summary>
public sealed class BarricadeBehaviour : CommonBaseBehaviour
{
    public const float BarricadeWidth = 88, BarricadeDepth = 1000;

    public override CreatureType CreatureType => CreatureType.z_base;
    public ZombieSpawner ZombieSpawner { get; private set; } = null!;

    protected override void OnCreate() => ZombieSpawner = new SceneObject("spawner", Object).Add<ZombieSpawner>();

    public void InitCampaignBarricade() => InitBarricade((int)GameController.Settings.Mission!.HP);

    public void InitBarricade(int healthPoints)
    {
        Init(new Spawner.SpawnInfo { Spawner = ZombieSpawner, Options = new Spawner.Options(CreatureType, XZ.X, XZ.Y, 0) });
        Width = BarricadeWidth;
        Depth = BarricadeDepth;
        HealthPoints = new HealthPoints(healthPoints, 0);
        InitSounds();
        Type = UnitType.Base;
        GameController.Instance.UnitRegister.RegisterUnit(this);
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        PlayBarricadeAttackedSound();
        if (IsDead || dealer == null)
            return false;
        base.Attacked(dealer, damage, dmgType, dmgDirX, options);
        HealthPoints.Subtract(damage, options.DamagePastShield);
        if (!IsDead)
            return false;
        GameController.Instance.UnitRegister.UnregisterUnit(this);
        RaiseBaseDestroyed();
        RaiseExplosionsFinished();
        return true;
    }
}
