using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Vaults onto a distant enemy and lands with a critical blow. Until then only her picture moves.</summary>
[BehaviourOf(CreatureType.h_carol)]
public sealed class CarolBehaviour : HumanBehaviour
{
    /// <summary>The points in her clip at which she takes off and lands, from 0 to 1.</summary>
    const float TakeOffNormalizedTime = 0.18f, LandingNormalizedTime = 0.7f;

    readonly BoundsDummy landingArea = new();

    /// <summary>Moves her picture while her real position stays the same.</summary>
    SceneObject flight = null!;

    /// <summary>Where she will land; null while she is on the ground.</summary>
    Vector2? targetPosition;

    /// <summary>How far her picture has flown from her real position, along the road and across it.</summary>
    Vector2 FlightOffset
    {
        get;
        set
        {
            field = value;
            flight.Position = new Vector3(value.X, ApplySpriteOffsetY.Get(value.Y), 0);
        }
    }

    /// <summary>Offset from her target to her landing place: just within reach, and slightly nearer to the viewer.</summary>
    Vector2 JumpPositionShift => new(-Targeter.MeleeZoneX * MoveDirectionX, -1);

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        flight = new SceneObject("flight", Object) { Layer = Object.Layer };
        info.BattleUnit!.SpriteContainer.SetParent(flight);
        base.InitHuman(info);
    }

    protected override float CoMoveTo(ICommonBehaviour target)
    {
        // first, because she lands on the side of the target that she comes from
        Mover.LookAt(target);

        bool isNear = Vector2.DistanceSquared(XZ, target.XZ) <= BattleParams.Instance.CarolJumpRangeSqrMagnitude;
        if (isNear || !CheckTarget(target))
            return base.CoMoveTo(target);

        SetTarget(target);
        targetPosition = target.XZ + JumpPositionShift;
        return Timing.WaitFor(CoJump());
    }

    /// <summary>Whether she can land at this target: neither inside its base nor in a fire.</summary>
    bool CheckTarget(ICommonBehaviour target)
    {
        if (target is CommonBaseBehaviour || !CheckIfUnitPassedEnemyBase(target))
            return false;

        // Shifted only half as far across the road as she lands. The half unit that is missing makes no real difference.
        landingArea.Set(target, JumpPositionShift with { Y = ApplySpriteOffsetY.Get(JumpPositionShift.Y) });
        return !GameController.Instance.FireZonesTracker.IsInAnyFireZone(landingArea, out _);
    }

    /// <summary>Whether the enemy has come out of its base.</summary>
    bool CheckIfUnitPassedEnemyBase(ICommonBehaviour unit) => Team switch
    {
        UnitTeam.Left => GameController.Instance.RightTeam.Base is not { } right || unit.XZ.X < right.Left,
        UnitTeam.Right => GameController.Instance.LeftTeam.Base is not { } left || unit.XZ.X > left.Right,
        _ => true,
    };

    IEnumerator<float> CoJump()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayLeap(BattleUnit.AudioSource));

        var jump = CoPlayClipOnce(ClipMeleeCritical, JumpAndAttack);
        while (jump.MoveNext())
        {
            UpdateFlight();
            yield return jump.Current;
        }
    }

    /// <summary>Where she would land now: at her target, which may have moved meanwhile.</summary>
    Vector2 LandingPosition => Target is { IsDead: false } target ? target.XZ + JumpPositionShift : targetPosition!.Value;

    void UpdateFlight()
    {
        if (targetPosition == null)
            return;

        const float flightTime = LandingNormalizedTime - TakeOffNormalizedTime;
        float progress = Math.Clamp((BattleUnit.Animator.NormalizedTime - TakeOffNormalizedTime) / flightTime, 0, 1);
        FlightOffset = (LandingPosition - XZ) * progress;
    }

    /// <summary>Lands next to the target and strikes, at the end of the jump.</summary>
    void JumpAndAttack()
    {
        XZ = LandingPosition;
        targetPosition = null;
        FlightOffset = Vector2.Zero;
        GameController.Instance.BattleEffects.SpawnDust(XYZ, small: true);

        if (Target is { IsDead: false })
            Attack(isCritical: true);
    }

    /// <summary>Lets her fall where she is seen, even in mid-air.</summary>
    protected override void Die()
    {
        XZ += FlightOffset;
        FlightOffset = Vector2.Zero;
        base.Die();
    }
}
