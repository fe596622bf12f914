using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A living person who shoots. The decisions are here; the other part of this class aims, fires and reloads. A shooter stops where the
/// enemy base comes into range, and strikes only targets that can't be shot.
/// </summary>
public partial class HumanRangeBehaviour : CommonHumanBehaviour
{
    readonly Func<ICommonBehaviour, bool> isDistantTarget;
    readonly Func<ICommonBehaviour, float> coStrikeInstead;
    bool isEnemyBaseReached;

    // Where the shooter stopped, and where the edge of the enemy base was then.
    float enemyBaseReachedPositionX;
    float enemyBaseCheckedSpawnerX;

    // Made once, for they are handed on at every step.
    public HumanRangeBehaviour()
    {
        isDistantTarget = IsDistantTarget;
        coStrikeInstead = target => BeginAttackMelee(target, ClipIdle);
    }

    protected UnitShootingUtils ShootingUtils { get; } = new();
    protected Weapon Weapon => Creature.Weapon!;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        ShootingUtils.Init(Targeter, () => BulletSpawnPos, Weapon.RangeRadius, Weapon.ShootAngle);
        IsFireBullet |= Creature.Template.Nature.HasFireBullets;
        this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);
    }

    /// <summary>For a mounted gunner: out of sight, hit by no bullet, and unknown to the units on the road.</summary>
    protected void TakeCover()
    {
        BattleUnit.Sprite.Visible = false;
        BattleUnit.DestroyCollider();
        GameController.Instance.UnitRegister.UnregisterUnit(this);
    }

    /// <summary>The shooter's whole life.</summary>
    protected virtual IEnumerator<float> CoStates() => CoMain();

    public override bool SetTarget(ICommonBehaviour? newTarget)
    {
        bool isNew = base.SetTarget(newTarget);
        isAimedToTarget &= !isNew;
        return isNew;
    }

    public override void MoveAwayFromBusWay()
    {
        isEnemyBaseReached = false;
        base.MoveAwayFromBusWay();
    }

    /// <summary>The shooter uses every quiet moment to reload.</summary>
    protected override float BeginIdleForOneFixedStep() =>
        Weapon.Cage.IsReloaded() ? base.BeginIdleForOneFixedStep() : Timing.WaitFor(CoReload());

    protected override float BeginMoveWithoutTarget() =>
        Weapon.Cage.IsReloaded() ? base.BeginMoveWithoutTarget() : Timing.WaitFor(CoReload());

    protected override float BeginNextAction() =>
        Targeter.GetMeleeTarget(Target, 0) is { } near ? BeginMeleeAttackTarget(near) : BeginWithoutMeleeTarget();

    /// <summary>A target that isn't worth bullets. They pass through a base.</summary>
    protected virtual bool WillOnlyMeleeAttackTarget(ICommonBehaviour target) => target.Type == UnitType.Base;

    /// <summary>A target is within reach of a blow.</summary>
    protected virtual float BeginMeleeAttackTarget(ICommonBehaviour target)
    {
        if (IsNewTarget(target, ClipIdle, out float wait))
            return wait;
        if (Creature.PushInfo.HavePush || WillOnlyMeleeAttackTarget(target) || !CanShootWithoutReload())
            return BeginAttackMelee(target, ClipIdle);
        if (ShootingUtils.IsGoodShootAngle(target))
            return BeginAimAndShoot();
        return BeginMoveToTargetVertically(target, coStrikeInstead);
    }

    protected virtual float BeginWithoutMeleeTarget()
    {
        if (!CanShootWithoutReload())
            return Timing.WaitFor(CoReload());
        if (IsBanditLeavingBase())
            return BeginLeaveBase();
        StopAtEnemyBase();
        if (Targeter.FindBestDistTargetForRangedHumanAttacker(Target, isDistantTarget) is { } target)
            return BeginFightDistantTarget(target);
        if (isEnemyBaseReached)
            return BeginWaitAtEnemyBase();
        return FindBaseToBringDown() is { } enemyBase ? BeginMoveTo(enemyBase) : BeginGoOn();
    }

    /// <summary>Nobody waits for the next wave while an enemy who slipped past fights right behind.</summary>
    float BeginWaitAtEnemyBase()
    {
        if (Targeter.FindCloseBehind() is { } enemy && Mover.SetAndLookAtForcedTarget(enemy))
            ClearTarget();
        return BeginIdleForOneFixedStep();
    }

    /// <summary>The enemy base, once its waves have ended: bullets pass through it, so the shooter must walk up and strike.</summary>
    CommonBaseBehaviour? FindBaseToBringDown()
    {
        if (Team == UnitTeam.Neutral || GameController.Instance.BattleMode.IsWaveByWaveGameplay
            || GameController.Instance.GetOtherTeam(Team) is not { Spawner.HaveWavesEnded: true } enemies)
            return null;
        return enemies.Base is { IsDead: false } standing && Targeter.IsTargetInFront(standing) ? standing : null;
    }

    bool IsDistantTarget(ICommonBehaviour target) =>
        target.Type != UnitType.Base && (!DidMoveAwayFromBusWay || target.XZ.Y < UnitMover.BusCornerZ);

    float BeginFightDistantTarget(ICommonBehaviour target)
    {
        if (IsNewTarget(target, ClipIdle, out float wait))
            return wait;
        if (WillOnlyMeleeAttackTarget(target))
            return BeginMoveTo(target);
        bool isInRange = ShootingUtils.IsTargetInShootRangeRadius(target);
        if (isInRange && ShootingUtils.IsGoodShootAngle(target))
            return BeginAimAndShoot();
        if (!isInRange && !isEnemyBaseReached)
            return BeginMoveToTarget(target);
        return BeginMoveToTargetVertically(target);
    }

    /// <summary>One step across the road, to the line on which the shooter meets the target.</summary>
    /// <param name="coIfNotMoved">what to do if there is no step to make; without it the shooter stands</param>
    protected float BeginMoveToTargetVertically(ICommonBehaviour target, Func<ICommonBehaviour, float>? coIfNotMoved = null)
    {
        if (Mover.MoveByZ(target) != UnitMover.MoveResult.Moved)
            return coIfNotMoved?.Invoke(target) ?? BeginIdleForOneFixedStep();
        BattleUnit.PlayClipIfNotPlaying(ClipMove);
        return Timing.WaitForFrame;
    }

    /// <summary>From here the shooter has everybody in range who comes out of the base.</summary>
    void StopAtEnemyBase()
    {
        var battle = GameController.Instance;
        if (battle.BattleMode.IsWaveByWaveGameplay || Team == UnitTeam.Neutral)
            return;
        var spawner = battle.GetOtherTeam(Team).Spawner;
        float front = spawner.XPosUnderShooterFire;
        ValidateEnemyBaseReached(front);
        // Once the enemy's waves have ended the shooter helps to bring it down, or a team of shooters would stand there for ever.
        isEnemyBaseReached &= !spawner.HaveWavesEnded;
        if (isEnemyBaseReached || spawner.HaveWavesEnded || battle.IsTeamWon(Team))
            return;
        if (!ShootingUtils.IsPositionInShootRangeRadius(front + (ExtraMoveX + 1) * MoveDirectionX))
            return;
        isEnemyBaseReached = true;
        enemyBaseCheckedSpawnerX = front;
        enemyBaseReachedPositionX = XZ.X;
        BattleUnit.PlayClip(ClipIdle);
    }

    /// <summary>A shooter that was thrown back, or whose goal has moved on, walks on too.</summary>
    void ValidateEnemyBaseReached(float checkSpawnerX)
    {
        bool isBehind = (XZ.X - enemyBaseReachedPositionX) * MoveDirectionX < 0;
        bool hasBaseMovedOn = (checkSpawnerX - enemyBaseCheckedSpawnerX) * MoveDirectionX > 0;
        if (isBehind || hasBaseMovedOn)
            isEnemyBaseReached = false;
    }
}
