using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The base class of all zombies. A zombie walks until a target is within reach, rests now and then, and attacks. So does one of the
/// bandits.
/// </summary>
[BehaviourOf(CreatureType.b_crazy)]
public partial class ZombieBehaviour : CommonUnitBehaviour
{
    /// <summary>The number in the name of the last zombie.</summary>
    static int nameGenerator;

    /// <summary>Whether the zombie appeared under the bus, and so doesn't see it.</summary>
    public bool InitedInBusZone { get; set; }

    /// <summary>Whether the zombie, which was there before the bus, still waits until a unit is hired or the gunner fires.</summary>
    public bool WaitingBeforeMoving { get; set; }

    /// <summary>Chance in percent that the zombie uses its special action when it can. Starts at its kind's value.</summary>
    public int SpecialActionProbability { get; set; }

    public override bool Debuffable => false;

    /// <summary>Whether bullets can't hurt the zombie now.</summary>
    public virtual bool DeflectsBullets => false;

    public override void SpawnerInitialization(Spawner.SpawnInfo info)
    {
        base.SpawnerInitialization(info);
        InitMeleeZombie(info);
    }

    public void InitMeleeZombie(Spawner.SpawnInfo info)
    {
        InitCommonZombie(info);
        CustomZombieInit();
        if (!DenyStartMainRoutineOnInit)
            this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    protected virtual void InitCommonZombie(Spawner.SpawnInfo spawnInfo)
    {
        InitCreature(spawnInfo, UnitType.Zombie, ++nameGenerator);
        SpecialActionProbability = Creature.Template.SpecialActionProbability;
        InitedInBusZone = XZ.X < UnitMover.BusWheelCenter;
        WaitingBeforeMoving = spawnInfo.Options.FromStartWave && Creature.Template.IdleCount > 0;
        JoinBattle(GetMoveDirectionX(), findsTargetsEverywhere: false, fireZonesTracker: null);
    }

    /// <summary>Lets derived classes set up their special actions.</summary>
    protected virtual void CustomZombieInit() { }

    public override Enemies GetTargets() => GameController.Instance.UnitRegister.GetUnitsForOtherTeam(Team);

    /// <summary>Returns where the zombie walks: to the other end of the road, or if neutral, to the nearest target.</summary>
    public int GetMoveDirectionX()
    {
        if (Team != UnitTeam.Neutral)
            return Spawner.TeamToDir(Team);

        var nearest = UnitTargeter.FindNearestTargetForNeutralZombieAttacker(this, GetTargets(), out int direction);
        return nearest != null ? direction : GameController.Instance.Dice.Direction();
    }

    /// <summary>Whether the zombie may strike this target. Some leave bases alone.</summary>
    public override bool CanStrike(ICommonBehaviour target)
    {
        if (target.Type != UnitType.Base)
            return true;

        // The final wave of a bandit mission is neutral, and would otherwise attack the barricade that it comes from.
        bool sparesBarricade = SpawnInfo.Options.FromFinalWave && target.Team == UnitTeam.Right;
        return !InitedInBusZone && !sparesBarricade;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead || IsImmortal)
            return false;

        int healthBefore = Creature.HealthPoints.Current;
        int finalDamage = TakeDamage(dealer, damage, dmgType, dmgDirX, options);
        if (finalDamage < 0)
            CrashByDamageValue(options.Critical, finalDamage, damage, options, dmgType);
        if (options.PlaySound)
            PlayHitSound(dealer, dmgType, options.Critical);

        base.Attacked(dealer, damage, dmgType, dmgDirX, options);

        if (!IsDead)
        {
            // If the attacker is behind the zombie, it will turn round.
            if (!WouldKeepPassing(dealer))
                Mover.CheckChangeMoveDirByForcedTarget(-dmgDirX, dealer);

            return false;
        }

        bool isStrong = options.Critical || FxZombieMegaDamage.IsStrongHit(healthBefore, finalDamage);
        if (isStrong && Creature.Template.Traits.CanBeTornApart && FxZombieMegaDamage.IsSuitableDamage(dmgType))
            TearApart();

        Die();
        return true;
    }

    /// <summary>
    /// Whether the attacker stands beside the zombie's path, out of its reach, and turns whenever it passes him. If the zombie turned as
    /// well, it would walk to and fro in front of him.
    /// </summary>
    bool WouldKeepPassing(ICommonBehaviour? attacker) =>
        attacker is CommonUnitBehaviour { Targeter.FindsTargetsEverywhere: true } && !Targeter.IsTargetInVerticalMeleeZone(attacker);

    /// <summary>Throws an error for a hit that would heal, with all possible causes.</summary>
    void CrashByDamageValue(bool isCritical, int dmgVal, int damage, AttackOptions options, DamageType dmgType)
    {
        var battle = GameController.Instance;
        string critical = isCritical ? $"crit mult {options.CritMultiplier}" : "no crit";
        string deck = string.Concat(battle.LeftTeam.BattleSynergyManager.Deck.Select(card => $"{card} "));
        int modifiedDamage = battle.GetTeam(Team).DamageModificationManager.ModifyReceivedDamage(dmgType, damage: 100, this);
        throw new InvalidOperationException($"CrashByDamageValue: {dmgVal}; dmgType {dmgType}; Zombie: {CreatureType}; damage {damage}; "
            + $"{critical}; Left deck: {deck}; DmgModifManager 100 -> {modifiedDamage}");
    }

    void TearApart()
    {
        MarkDisintegrated();
        // The flying pieces replace the body.
        ClipDeath = BattleUnit.GetClip(ClipData.HashEmpty);
        SpawnMegaDamage();
    }

    /// <summary>Shows how the zombie is torn apart.</summary>
    protected void SpawnMegaDamage() => GameController.Instance.BattleEffects.ShowTornApart(this);

    protected override void Die()
    {
        base.Die();
        this.RunRoutineOnSceneObject(CoDie(ClipDeath), Segment.FixedStep);
        PlayDeathSound();
    }

    protected virtual void PlayDeathSound()
    {
        if (UnitsManager.IsBigZombie(CreatureType))
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.BigZombieDeath());
        else
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.CommonZombieDeath());
    }

    /// <summary>Kills a target outright: first its shield, then all its health.</summary>
    protected void MakeFatalDamage(ICommonBehaviour target)
    {
        if (target.Creature is not { } victim)
            return;

        if (victim.HealthPoints.ShieldCurrent > 0)
            AttackManager.DoAttack(this, target, victim.HealthPoints.ShieldCurrent, DamageType.Explosion, MoveDirectionX);

        AttackManager.DoAttack(this, target, victim.HealthPoints.Current, DamageType.Explosion, MoveDirectionX);
    }

    /// <summary>Shows or hides the glow of a zombie whose special action is ready.</summary>
    protected void ToggleSpecialGlow(bool enable)
    {
        if (enable && !IsDead)
            BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.ZombieSpecial);
        else
            BattleUnit.StopMoraleIndication(FearAndRageAnimation.AnimationType.ZombieSpecial);
    }
}
