using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Somebody living who shoots. Here he decides; the other part of this class aims, fires and reloads. He stops where the enemy base comes
/// into his range, and strikes only whom he can't shoot.
/// </summary>
public partial class HumanRangeBehaviour : CommonHumanBehaviour
{
    readonly Func<ICommonBehaviour, bool> isDistantTarget;
    readonly Func<ICommonBehaviour, float> coStrikeInstead;
    bool isEnemyBaseReached;

    // Where he stopped, and where the edge of the enemy base was then.
    float enemyBaseReachedPositionX;
    float enemyBaseCheckedSpawnerX;

    // Made once, for they are handed on at every step.
    public HumanRangeBehaviour()
    {
        isDistantTarget = IsDistantTarget;
        coStrikeInstead = target => CoAttackMelee(target, ClipIdle);
    }

    protected UnitShootingUtils ShootingUtils { get; } = new();
    protected Weapon Weapon => Creature!.Weapon!;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        ShootingUtils.Init(Targeter, () => BulletSpawnPos, Weapon.RangeRadius, Weapon.ShootAngle);
        IsFireBullet |= Creature!.Template.Nature.HasFireBullets;
        this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);
    }

    /// <summary>For a mounted gunner: he is out of sight, no bullet finds him, and nobody on the road knows of him.</summary>
    protected void TakeCover()
    {
        BattleUnit.Sprite.Visible = false;
        BattleUnit.DestroyCollider();
        GameController.Instance.UnitRegister.UnregisterUnit(this);
    }

    /// <summary>All that he does in his life.</summary>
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

    /// <summary>He uses every quiet moment to reload.</summary>
    protected override float CoIdleForOneFixedStep() => Weapon.Cage.IsReloaded() ? base.CoIdleForOneFixedStep() : Timing.WaitFor(CoReload());

    protected override float CoMoveWithoutTarget() => Weapon.Cage.IsReloaded() ? base.CoMoveWithoutTarget() : Timing.WaitFor(CoReload());

    protected override float CoDecide() =>
        Targeter.GetMeleeTarget(Target, 0) is { } near ? CoMeleeAttackTarget(near) : CoHasNoMeleeTarget();

    /// <summary>Somebody on whom he spends no bullets. They pass through a base.</summary>
    protected virtual bool WillOnlyMeleeAttackTarget(ICommonBehaviour target) => target.Type == UnitType.Base;

    /// <summary>Somebody is within reach of his arms.</summary>
    protected virtual float CoMeleeAttackTarget(ICommonBehaviour target)
    {
        if (IsNewTarget(target, ClipIdle, out float wait))
            return wait;
        if (Creature!.PushInfo.HavePush || WillOnlyMeleeAttackTarget(target) || !CanShootWithoutReload())
            return CoAttackMelee(target, ClipIdle);
        if (ShootingUtils.IsGoodShootAngle(target))
            return CoAimAndShoot();
        return CoMoveToTargetVertically(target, coStrikeInstead);
    }

    protected virtual float CoHasNoMeleeTarget()
    {
        if (!CanShootWithoutReload())
            return Timing.WaitFor(CoReload());
        if (IsBanditLeavingBase())
            return CoLeaveBase();
        StopAtEnemyBase();
        if (Targeter.FindBestDistTargetForRangedHumanAttacker(Target, isDistantTarget) is { } target)
            return CoFightDistantTarget(target);
        if (isEnemyBaseReached)
            return CoIdleForOneFixedStep();
        return FindBaseToBringDown() is { } enemyBase ? CoMoveTo(enemyBase) : CoGoOn();
    }

    /// <summary>No bullet harms a base. But when nobody comes any more he walks up to it, for a bus doesn't bar the whole road.</summary>
    CommonBaseBehaviour? FindBaseToBringDown()
    {
        if (Team == UnitTeam.Neutral || GameController.Instance.GetOtherTeam(Team) is not { Spawner.HaveWavesEnded: true } enemies)
            return null;
        return enemies.Base is { IsDead: false } standing && Targeter.IsTargetInFront(standing) ? standing : null;
    }

    bool IsDistantTarget(ICommonBehaviour target) =>
        target.Type != UnitType.Base && (!DidMoveAwayFromBusWay || target.XZ.Y < UnitMover.BusCornerZ);

    float CoFightDistantTarget(ICommonBehaviour target)
    {
        if (IsNewTarget(target, ClipIdle, out float wait))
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

    /// <summary>One step across the road, to the line on which he would meet somebody.</summary>
    /// <param name="coIfNotMoved">what he does to him if there is none to make; without it he stands</param>
    protected float CoMoveToTargetVertically(ICommonBehaviour target, Func<ICommonBehaviour, float>? coIfNotMoved = null)
    {
        if (Mover.MoveByZ(target) != UnitMover.MoveResult.Moved)
            return coIfNotMoved?.Invoke(target) ?? CoIdleForOneFixedStep();
        BattleUnit.PlayClipIfNotPlaying(ClipMove);
        return Timing.WaitForFrame;
    }

    /// <summary>From here he has everybody in range who comes out of it.</summary>
    void StopAtEnemyBase()
    {
        var battle = GameController.Instance;
        if (GameController.Settings.IsWaveByWaveGameplay || Team == UnitTeam.Neutral)
            return;
        var spawner = battle.GetOtherTeam(Team).Spawner;
        float front = spawner.XPosUnderShooterFire;
        ValidateEnemyBaseReached(front);
        // When nobody comes any more he helps to bring it down, or a team of shooters would stand there for ever.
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

    /// <summary>Whoever was thrown back, or whose goal has moved on, goes on too.</summary>
    void ValidateEnemyBaseReached(float checkSpawnerX)
    {
        bool isBehind = (XZ.X - enemyBaseReachedPositionX) * MoveDirectionX < 0;
        bool hasBaseMovedOn = (checkSpawnerX - enemyBaseCheckedSpawnerX) * MoveDirectionX > 0;
        if (isBehind || hasBaseMovedOn)
            isEnemyBaseReached = false;
    }
}
