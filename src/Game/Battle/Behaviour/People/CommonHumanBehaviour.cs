using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A living person of the player, an enemy deck or the bandits. <see cref="HumanBehaviour"/> and <see cref="HumanRangeBehaviour"/> make
/// the decisions.
/// </summary>
public abstract partial class CommonHumanBehaviour : CommonUnitBehaviour, NoiseManager.INoiseEntity
{
    /// <summary>By how much guns of one kind differ in range.</summary>
    const int RangeSpread = 15;

    /// <summary>How long the sign of fear stays after the last fear, because morale may change several times a second.</summary>
    const double FearSignSeconds = 1;

    static readonly Vector3 healOffset = new(0, 30, 1);

    /// <summary>The number in the name of the last person.</summary>
    static int nameGenerator;

    readonly FxEmitRateController healParticlesController = new();
    Particles? healParticles;
    FxBalloon? balloon;
    double lastFearTime = double.MinValue;

    /// <summary>Wakes zombies. Null for all but people from the bus.</summary>
    public NoiseManager.NoiseEmitter? NoiseEmitter { get; set; }

    /// <summary>Whether the unit is afraid, because too many enemies and too few friends are near.</summary>
    public bool IsMoraleLow { get; private set; }

    /// <summary>The current speech balloon; null if there is none.</summary>
    public FxBalloon? Balloon => balloon.IsValid() ? balloon : null;

    /// <summary>Whether the player may have a button for the unit's special action.</summary>
    public bool IsControllable => GameController.Instance.BattleMode.IsControllable(Team);

    protected bool IsBandit => UnitsManager.IsBandit(CreatureType);
    protected bool IsHumanPerson => UnitsManager.IsAnyHumanPerson(CreatureType);

    public override void SpawnerInitialization(Spawner.SpawnInfo info)
    {
        base.SpawnerInitialization(info);
        InitHuman(info);
    }

    /// <summary>Sets the unit up. Overrides call this first, and start the unit's decisions at their end.</summary>
    protected virtual void InitHuman(Spawner.SpawnInfo info)
    {
        InitCreature(info, UnitType.Human, ++nameGenerator);

        if (Creature.Weapon is { } weapon)
        {
            weapon.RangeRadius += GameController.Instance.Dice.Next(-RangeSpread, RangeSpread + 1);
            weapon.CheckSandstormDebuff(SandEffect.Active);
        }

        Targeter.MoveDirectionSetEvent += FaceMoveDirection;

        int direction = Team == UnitTeam.Left ? 1 : -1;
        bool findsTargetsEverywhere = IsHumanPerson && GameController.Instance.BattleMode.FindsTargetsEverywhere;
        bool fearsFire = HaveIdle && GetResist(DamageType.Fire) < 1;
        JoinBattle(direction, findsTargetsEverywhere, fearsFire ? GameController.Instance.FireZonesTracker : null);

        if (ClipMove != 0)
            BattleUnit.PlayClip(ClipMove);
    }

    public override Enemies GetTargets() => UnitTargeter.GetHumanTargets(Team);

    protected override void OnDisable()
    {
        StopHealParticles();
        base.OnDisable();
    }

    void StopHealParticles() => healParticlesController.StopMinToMaxEmit();

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead || IsImmortal)
            return false;

        if (options.PlaySound && dmgType == DamageType.Poison)
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PoisonDamage(BattleUnit.AudioSource));
        else if (options.PlaySound)
            PlayHitSound(dealer, dmgType, options.Critical);

        TakeDamage(dealer, damage, dmgType, dmgDirX, options);
        base.Attacked(dealer, damage, dmgType, dmgDirX, options);

        if (!IsDead)
        {
            // If the attacker is behind the unit, it will turn round.
            Mover.CheckChangeMoveDirByForcedTarget(-dmgDirX, dealer);
            return false;
        }

        Events.Instance.RaiseUnitReceivedFatalDamage(this);
        Die();
        return true;
    }

    protected override void Die()
    {
        base.Die();
        SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.PlayHumanDeath(UnitsManager.GetGender(CreatureType)));
        this.RunRoutineOnSceneObject(CoDie(ClipDeath), Segment.FixedStep);
        SpawnBalloon(IsHumanPerson ? UnitReplics.ReplicType.HumanDead : UnitReplics.ReplicType.BanditDead,
            ignoreCooldown: GameController.Instance.BattleEffects.Chatter.AlwaysSaysLastWords);
        StopHealParticles();
    }

    public override void Heal(int healValue)
    {
        if (IsDead)
            return;

        var effects = GameController.Instance.BattleEffects;
        if (!Creature.HealthPoints.IsMax)
            effects.ShowHeal(this, healValue);

        Creature.HealthPoints.Restore(healValue);
        healParticles ??= effects.CreateHealParticles(BattleUnit.SpriteContainer, healOffset);
        healParticlesController.EmitFromMaxToMin(healParticles, FxEmitRateController.EmitReason.UnitHeal);
    }

    /// <summary>Sometimes lets the unit say a random line, unless another unit has just spoken.</summary>
    public virtual void SpawnBalloon(UnitReplics.ReplicType replicType, bool ignoreCooldown = false)
    {
        // A unit that turned into another as it died is gone before its last line.
        if (!IsActiveInScene || Balloon != null || !FxBalloon.CanSpawnBalloon(ignoreCooldown))
            return;
        if (!ignoreCooldown && !FxBalloon.CanMakeSmallTalk(this, replicType))
            return;

        if (UnitReplics.Instance.GetReplic(replicType, CreatureType) is { Length: > 0 } line)
            balloon = FxBalloon.Spawn(this, line, replicType);
    }

    protected override void SetConfuse(bool isConfuse)
    {
        if (isConfuse)
            SpawnBalloon(UnitReplics.ReplicType.HumanConfused);
        else if (Balloon is { ReplicType: UnitReplics.ReplicType.HumanConfused } confusedBalloon)
            confusedBalloon.BalloonHide();
    }

    protected override void OnMoralDebuffApplied(bool debuffApplied)
    {
        IsMoraleLow = debuffApplied;
        if (debuffApplied)
            lastFearTime = Clock.Fixed;

        var battle = GameController.Instance;
        // The call that follows a unit's removal is the last one, and has to hide the sign.
        bool isFighting = battle.IsInProgress && battle.UnitRegister.GetUnits(Team).Contains(this);
        if (isFighting && !Clock.HasReached(lastFearTime + FearSignSeconds))
            BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.Fear);
        else
            BattleUnit.StopMoraleIndication(FearAndRageAnimation.AnimationType.Fear);
    }
}
