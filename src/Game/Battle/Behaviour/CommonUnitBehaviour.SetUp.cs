namespace Skelmoor;

/// <summary>The set-up of people and zombies, and the damage that they take.</summary>
public abstract partial class CommonUnitBehaviour
{
    /// <summary>Sets the unit's name, stats and clips.</summary>
    /// <param name="number">identifies the unit in logs</param>
    protected void InitCreature(Spawner.SpawnInfo info, UnitType type, int number)
    {
        var realType = info.Options.RealType;
        Object.Name = $"{realType}_{number}";
        Init(info);

        var template = UnitsManager.Instance.GetCreature(realType) ?? throw new InvalidOperationException("Unknown creature: " + realType);
        Creature = new CreatureInstance(template, info);

        if (UnitsManager.GetSkinWeapon(new SkinnedCreature(realType, info.Options.Skin)) is { } weapon)
            creature.Weapon?.Type = weapon;

        Type = type;
        BattleUnit.TrackSpeed(creature.Speed);
        InitAnimationClips();
        Randomizer = UnitRandomizer.Create(this, info.Options.Bonus);
    }

    /// <summary>Starts the unit's targeting, movement and display.</summary>
    /// <param name="fireZonesTracker">null if fire doesn't keep the unit back</param>
    protected void JoinBattle(int direction, bool findsTargetsEverywhere, IFireZonesTracker? fireZonesTracker)
    {
        var template = creature.Template;
        Targeter.Init(direction, this, GetTargets(), findsTargetsEverywhere, template.AoeRadius, template.AoeHalfRadiusZ);
        unitMover.Init(this, Targeter, fireZonesTracker);
        GameController.Instance.UnitRegister.RegisterUnit(this);
        CreateHealthBar();

        if (!SandEffect.Active)
            return;

        Targeter.MoveDirectionSetEvent += CheckSlowdownBySandstorm;
        CheckSlowdownBySandstorm();
    }

    protected void FaceMoveDirection() => Scale = new Vector2(MoveDirectionX, 1);

    protected void PlayHitSound(ICommonBehaviour? dealer, DamageType dmgType, bool isCritical)
    {
        if (dmgType == DamageType.Range)
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.RangeHit(dealer));
        else
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.MeleeHit(isCritical, dealer));
    }

    /// <summary>Applies resistance and the critical factor to a hit, subtracts it from shield and health, and shows the damage.</summary>
    /// <returns>the resulting damage, even if less health was left</returns>
    protected int TakeDamage(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        int finalDamage = ApplyResistToDamage(dealer, dmgType, damage);
        if (options.Critical)
            finalDamage = (int)MathF.Round(options.CritMultiplier * finalDamage, MidpointRounding.ToEven);

        if (finalDamage > 0)
        {
            if (options.Critical)
                SpawnBloodSplashAndCritText(dmgDirX);

            creature.HealthPoints.Subtract(finalDamage, options.DamagePastShield);
            SpawnDamageText(finalDamage, dmgType, options.Critical, dealer);
        }

        if (!options.DenySpawnDamageEffect)
            SpawnDamageEffect(dealer, dmgDirX, finalDamage, dmgType, NeedSparkSpawn(dmgType), options.Critical);

        return finalDamage;
    }
}
