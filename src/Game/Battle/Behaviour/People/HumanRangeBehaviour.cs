using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A living person who shoots. A shooter stops where the enemy base comes into range, and strikes only targets that can't be shot.
/// </summary>
public partial class HumanRangeBehaviour : CommonHumanBehaviour
{
    readonly Func<ICommonBehaviour, bool> isAllowedDistantTarget;
    readonly Func<ICommonBehaviour, float> coAttackMelee;
    bool isEnemyBaseReached;

    // Where the shooter stopped, and where the edge of the enemy base was then.
    float enemyBaseReachedPositionX;
    float enemyBaseCheckedSpawnerX;

    // Cached, because these delegates are passed at every step.
    public HumanRangeBehaviour()
    {
        isAllowedDistantTarget = IsAllowedDistantTarget;
        coAttackMelee = target => CoAttackMelee(target, ClipIdle);
    }

    protected UnitShootingUtils ShootingUtils { get; } = new();
    protected Weapon Weapon => Creature.Weapon!;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        ShootingUtils.Init(Targeter, () => BulletSpawnPos, Weapon.RangeRadius, Weapon.ShootAngle);
        IsFireBullet |= Creature.Template.Traits.HasFireBullets;
        this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);
    }

    /// <summary>Hides a mounted gunner, so that he can't be seen, hit or targeted.</summary>
    protected void HideFromBattle()
    {
        BattleUnit.AnimatorSprite.Visible = false;
        BattleUnit.DestroyCollider();
        GameController.Instance.UnitRegister.UnregisterUnit(this);
    }

    /// <summary>The shooter's main routine.</summary>
    protected virtual IEnumerator<float> CoStates() => CoMain();

    public override bool SetTarget(ICommonBehaviour? newTarget)
    {
        bool isNew = base.SetTarget(newTarget);
        if (isNew)
            isAimedToTarget = false;

        return isNew;
    }

    public override void MoveAwayFromBusWay()
    {
        isEnemyBaseReached = false;
        base.MoveAwayFromBusWay();
    }

    /// <summary>Idles for one step, or uses the time to reload.</summary>
    protected override float CoIdleForOneFixedStep() =>
        Weapon.Cage.IsReloaded() ? base.CoIdleForOneFixedStep() : Timing.WaitFor(CoReload());

    /// <summary>Takes one step forwards, or uses the time to reload.</summary>
    protected override float CoMoveWithoutTarget() =>
        Weapon.Cage.IsReloaded() ? base.CoMoveWithoutTarget() : Timing.WaitFor(CoReload());

    protected override float CoNextAction() =>
        Targeter.GetMeleeTarget(Target, extraMoveX: 0) is { } meleeTarget ? CoMeleeAttackTarget(meleeTarget) : CoHasNoMeleeTarget();

    /// <summary>
    /// Whether the shooter fights this target. After the last wave, shooters walk past targets that bullets can't hurt, to the enemy base.
    /// A team of shooters would otherwise fire at them forever.
    /// </summary>
    public override bool CanStrike(ICommonBehaviour target)
    {
        bool isBulletproof = target is ZombieBehaviour { DeflectsBullets: true } && Weapon.Damage.Type == DamageType.Range;
        if (!isBulletproof || Team == UnitTeam.Neutral)
            return true;

        return !GameController.Instance.GetOtherTeam(Team).Spawner.HaveWavesEnded;
    }

    /// <summary>Whether the shooter strikes this target instead of shooting. Bullets pass through bases.</summary>
    protected virtual bool WillOnlyMeleeAttackTarget(ICommonBehaviour target) => target.Type == UnitType.Base;

    /// <summary>
    /// Fights a target within melee reach: strikes, shoots, or moves to where a shot would hit. Shooters whose blows push always strike.
    /// </summary>
    protected virtual float CoMeleeAttackTarget(ICommonBehaviour target)
    {
        if (TryTurnToNewTarget(target, ClipIdle, out float wait))
            return wait;
        if (Creature.PushInfo.HavePush || WillOnlyMeleeAttackTarget(target) || !CanShootWithoutReload())
            return CoAttackMelee(target, ClipIdle);
        if (ShootingUtils.IsGoodShootAngle(target))
            return CoAimAndShoot();

        return CoMoveToTargetVertically(target, coIfNotMoved: coAttackMelee);
    }

    /// <summary>Acts while no enemy is within melee reach: reloads, shoots, walks on, or waits at the enemy base.</summary>
    protected virtual float CoHasNoMeleeTarget()
    {
        if (!CanShootWithoutReload())
            return Timing.WaitFor(CoReload());
        if (IsBanditLeavingBase())
            return CoLeaveBase();

        StopIfEnemyBaseReached();
        if (Targeter.FindBestDistTargetForRangedHumanAttacker(Target, isAllowedDistantTarget) is { } target)
            return CoFightDistantTarget(target);
        if (isEnemyBaseReached)
            return CoWaitAtEnemyBase();

        return FindBaseToDestroy() is { } enemyBase ? CoMoveTo(enemyBase) : CoWalkOnOrLeaveBattle();
    }

    /// <summary>Waits for the next wave. Turns round if an enemy has slipped past and is fighting right behind.</summary>
    float CoWaitAtEnemyBase()
    {
        if (Targeter.FindEnemyBehind() is { } enemy && Mover.SetAndLookAtForcedTarget(enemy))
            ClearTarget();

        return CoIdleForOneFixedStep();
    }

    /// <summary>
    /// Whether shooters help to destroy the enemy base, instead of waiting there for its next wave. A team of shooters would otherwise
    /// wait forever.
    /// </summary>
    static bool MustDestroyBase(Spawner enemy) =>
        enemy.HaveWavesEnded || enemy.HasEndlessWave && GameController.Instance.BattleMode.IsWonByDestroyingBase;

    /// <summary>Returns the enemy base if shooters must destroy it. Bullets pass through it, so they strike it.</summary>
    CommonBaseBehaviour? FindBaseToDestroy()
    {
        if (Team == UnitTeam.Neutral || GameController.Instance.BattleMode.IsWaveByWaveGameplay)
            return null;

        var enemyTeam = GameController.Instance.GetOtherTeam(Team);
        if (!MustDestroyBase(enemyTeam.Spawner) || enemyTeam.Base == null || enemyTeam.Base.IsDead)
            return null;

        return Targeter.IsTargetInFront(enemyTeam.Base) ? enemyTeam.Base : null;
    }

    bool IsAllowedDistantTarget(ICommonBehaviour target)
    {
        bool isInBusWay = target.XZ.Y >= UnitMover.BusCornerZ;
        // A shooter who has made room for the bus doesn't go back for a target.
        if (DidMoveAwayFromBusWay && isInBusWay)
            return false;

        return target.Type != UnitType.Base && CanStrike(target);
    }

    float CoFightDistantTarget(ICommonBehaviour target)
    {
        if (TryTurnToNewTarget(target, ClipIdle, out float wait))
            return wait;
        if (WillOnlyMeleeAttackTarget(target))
            return CoMoveTo(target);

        bool isInRange = ShootingUtils.IsTargetInShootRangeRadius(target);
        if (isInRange && ShootingUtils.IsGoodShootAngle(target))
            return CoAimAndShoot();
        if (!isInRange && !isEnemyBaseReached)
            return CoMoveToTarget(target);

        return CoMoveToTargetVertically(target);
    }

    /// <summary>Takes one step across the road, to the line on which the shooter meets the target.</summary>
    /// <param name="coIfNotMoved">what to do if there is no step to make; if null, the shooter idles</param>
    protected float CoMoveToTargetVertically(ICommonBehaviour target, Func<ICommonBehaviour, float>? coIfNotMoved = null)
    {
        if (Mover.MoveByZ(target) != UnitMover.MoveResult.Moved)
            return coIfNotMoved?.Invoke(target) ?? CoIdleForOneFixedStep();

        BattleUnit.PlayClipIfNotPlaying(ClipMove);
        return Timing.WaitForFrame;
    }

    /// <summary>Stops the shooter where every unit that leaves the enemy base is in range.</summary>
    void StopIfEnemyBaseReached()
    {
        var battle = GameController.Instance;
        if (battle.BattleMode.IsWaveByWaveGameplay || Team == UnitTeam.Neutral)
            return;

        var spawner = battle.GetOtherTeam(Team).Spawner;
        float front = spawner.XPosUnderShooterFire;
        ValidateEnemyBaseReached(front);

        if (MustDestroyBase(spawner))
        {
            isEnemyBaseReached = false;
            return;
        }

        if (isEnemyBaseReached || battle.IsTeamWon(Team))
            return;

        // Slightly different for each shooter, so that they don't form a line.
        float positionToReach = front + (ExtraMoveX + 1) * MoveDirectionX;
        if (!ShootingUtils.IsPositionInShootRangeRadius(positionToReach))
            return;

        isEnemyBaseReached = true;
        enemyBaseCheckedSpawnerX = front;
        enemyBaseReachedPositionX = XZ.X;
    }

    /// <summary>Lets the shooter walk on if it was thrown back, or the enemy base has moved on.</summary>
    void ValidateEnemyBaseReached(float checkSpawnerX)
    {
        bool isBehind = (XZ.X - enemyBaseReachedPositionX) * MoveDirectionX < 0;
        bool hasBaseMovedOn = (checkSpawnerX - enemyBaseCheckedSpawnerX) * MoveDirectionX > 0;
        if (isBehind || hasBaseMovedOn)
            isEnemyBaseReached = false;
    }
}
