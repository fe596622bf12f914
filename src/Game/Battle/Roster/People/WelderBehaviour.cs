using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Repairs the base and machines of his side, each once and only if it is ahead of him. Then he walks round all enemies to their base, and
/// cuts it up.
/// </summary>
[BehaviourOf(CreatureType.h_welder)]
public sealed class WelderBehaviour : CommonHumanBehaviour
{
    /// <summary>Distance from the front of the welder's own base to where he kneels, along the road and across it.</summary>
    const float BaseDistance = 10;

    /// <summary>How close the welder has to be to that spot, and to a machine.</summary>
    const float MaxBaseRepairDistance = 2, MaxMachineRepairDistance = 30;

    readonly List<ICommonBehaviour> meleeTargets = [];
    readonly HashSet<ICommonBehaviour> repairedUnits = [];
    readonly Func<ICommonBehaviour, bool> repairBaseFilter, repairMachineFilter;

    Vector2 baseRepairPosition = new(0, GameController.RoadMiddleZ);

    // Cached, because these delegates are passed at every step.
    public WelderBehaviour()
    {
        repairBaseFilter = it => it.Type == UnitType.Base && NeedsRepair(it) && !IsPointBehind(baseRepairPosition);
        repairMachineFilter = it => it is MachineBehaviour && NeedsRepair(it) && !IsPointBehind(it.XZ);
    }

    protected override bool IgnoresOrders => true;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);

        if (GameController.Instance.GetTeam(Team).Base is { } ownBase)
        {
            float frontX = Team == UnitTeam.Left ? ownBase.Right + BaseDistance : ownBase.Left - BaseDistance;
            baseRepairPosition = new Vector2(frontX, ownBase.XZ.Y + BaseDistance);
        }

        if (!DenyStartMainRoutineOnInit)
            this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    bool NeedsRepair(ICommonBehaviour unit) => unit is CommonBaseBehaviour { CanHeal: true } && !repairedUnits.Contains(unit);

    /// <summary>
    /// Whether the welder has passed this point. Always true where people find targets everywhere, so that he repairs nothing.
    /// </summary>
    bool IsPointBehind(Vector2 point)
    {
        if (Targeter.FindsTargetsEverywhere)
            return true;

        return Team == UnitTeam.Left ? point.X < XZ.X : point.X > XZ.X;
    }

    protected override float CoNextAction()
    {
        if (Targeter.FindNearestUnitFromTeam(Team, repairBaseFilter, UnitTargeter.NearerByXStrategy) is CommonBaseBehaviour ownBase)
            return CoSpecial(ownBase, baseRepairPosition, MaxBaseRepairDistance);
        if (Targeter.FindNearestUnitFromTeam(Team, repairMachineFilter, UnitTargeter.NearerByXStrategy) is CommonBaseBehaviour machine)
            return CoSpecial(machine, machine.XZ, MaxMachineRepairDistance);
        if (FindEnemyBase() is { IsDead: false } enemyBase && !Targeter.IsTargetInVerticalMeleeZone(enemyBase))
            return CoMoveTo(enemyBase);
        if (IsAwayFromBattlefield())
            return CoWalkOnOrLeaveBattle();
        if (FindEnemyBaseInReach() is { } reachedBase)
            return Timing.WaitFor(CoAttack(reachedBase));

        return Targeter.FindDistantTargetExceptEnemyBase(DidMoveAwayFromBusWay) is { } obstacle
            ? HandleUnitMoverResult(Mover.MoveOutflankStep(obstacle))
            : CoMoveWithoutTarget();
    }

    ICommonBehaviour? FindEnemyBaseInReach()
    {
        Targeter.FindMeleeTargets(meleeTargets);

        foreach (var target in meleeTargets)
        {
            bool isBase = target.Type == UnitType.Base || ReplacesBase(target);
            if (isBase && Targeter.IsTargetInMeleeZone(target, ExtraMoveX))
                return target;
        }

        return null;
    }

    static bool ReplacesBase(ICommonBehaviour unit) => unit.Creature?.Template.Traits.ReplacesBase == true;

    ICommonBehaviour? FindEnemyBase()
    {
        foreach (var enemy in GameController.Instance.UnitRegister.GetUnitsForOtherTeam(Team))
        {
            if (ReplacesBase(enemy))
                return enemy;
        }

        return GameController.Instance.GetOtherTeam(Team).Base;
    }

    /// <summary>Repairs a base or machine if the welder is close enough to this position; otherwise takes a step towards it.</summary>
    float CoSpecial(CommonBaseBehaviour damagedObject, Vector2 position, float maxDistance) =>
        Vector2.Distance(XZ, position) <= maxDistance ? Timing.WaitFor(CoRepair(damagedObject)) : CoMoveToXZ(position);

    IEnumerator<float> CoRepair(CommonBaseBehaviour damagedObject)
    {
        int direction = MoveDirectionX;
        yield return Timing.WaitFor(CoSetTarget(damagedObject, ClipIdle));

        if (IsDead || damagedObject.IsDead)
            yield break;

        SpawnBalloon(UnitReplics.ReplicType.Repair);

        var battleParams = BattleParams.Instance;
        float share = damagedObject.Type == UnitType.Base ? battleParams.WelderRepairForBase : battleParams.WelderRepairForSupportUnit;
        int remainingRepair = (int)MathF.Round(damagedObject.HealthPoints.Max * share, MidpointRounding.AwayFromZero);
        yield return Timing.WaitFor(CoLoopAction(ClipData.HashMeleeSpecial, () => damagedObject.CanHeal && remainingRepair > 0, Weld));

        // The damaged object may have made him turn round.
        if (MoveDirectionX != direction)
            Targeter.MoveDirectionX = direction;

        repairedUnits.Add(damagedObject);

        void Weld()
        {
            int heal = Math.Min(remainingRepair, battleParams.WelderRepairPerTick);
            remainingRepair -= heal;
            if (heal > 0)
                damagedObject.Heal(heal);
        }
    }

    IEnumerator<float> CoAttack(ICommonBehaviour target)
    {
        yield return Timing.WaitFor(CoSetTarget(target, ClipIdle));
        IsAttackingMeleeTarget = true;

        if (!CanWork)
            yield break;

        SpawnBalloon(IsBandit ? UnitReplics.ReplicType.BanditMelee : UnitReplics.ReplicType.HumanMelee);
        BattleUnit.PlayClip(ClipData.HashMeleeLoopStart);

        while (CanWork && !BattleUnit.IsClipEnded)
            yield return Timing.WaitForFrame;

        if (CanWork)
            yield return Timing.WaitFor(CoLoopAction(ClipData.HashMeleeLoop, IsInReach, OnMeleeAttackTriggered));

        bool IsInReach() => Targeter.IsTargetInMeleeZone(target, ExtraMoveX);
    }

    bool CanWork => !IsDead && Target is { IsDead: false };

    /// <summary>Repeats the clip as long as there is work, but at least once.</summary>
    IEnumerator<float> CoLoopAction(int clip, Func<bool> shouldContinue, Action onEvent)
    {
        BattleUnit.PlayClip(clip, () =>
        {
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayWelding(BattleUnit.AudioSource));
            onEvent();
        });

        while (CanWork && shouldContinue())
            yield return Timing.WaitForFrame;

        while (!IsDead && !BattleUnit.IsClipEnded)
            yield return Timing.WaitForFrame;

        BattleUnit.ClearEventDelegate(clip);
    }
}
