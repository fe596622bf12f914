namespace Skelmoor;

/// <summary>The bus as a base: its health, its shield, its end.</summary>
public sealed class BusBehaviour : CommonBaseBehaviour
{
    public const float BusCenterX = -347, BusRight = -197;
    const float FootprintWidth = 320, FootprintDepth = 1000;
    const int UsualDurability = 360;

    public override CreatureType CreatureType => CreatureType.h_base;
    static int Durability => GameController.Settings.BusDurability > 0 ? GameController.Settings.BusDurability : UsualDurability;

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Width = FootprintWidth;
        Depth = FootprintDepth;
        HealthPoints = new HealthPoints(Durability, 0);
        Type = UnitType.Base;
        GameController.Instance.UnitRegister.RegisterUnit(this);
        InitSounds();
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

    /// <summary>The road is free.</summary>
    public void BeginVictoryMove() { }
}
