using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The loop in which people decide. Actions set from outside come first, then the decision of the unit's kind. What a Begin…
/// method returns is yielded as it stands: it has made one step, or waits for a routine that takes longer.
/// </summary>
public abstract partial class CommonHumanBehaviour
{
    /// <summary>Raised when <see cref="CustomMainLoopAction"/> is finished.</summary>
    public event Action CustomMainLoopActionComplete = delegate { };

    /// <summary>An action from outside that takes the place of the unit's next decision.</summary>
    public IEnumerator<float>? CustomMainLoopAction { get; private set; }

    /// <summary>An action that comes before all others, unless a push has dazed the unit. Set to null, it ends at its next step.</summary>
    public IEnumerator<float>? HighPriorityCustomMainLoopAction { get; set; }

    bool IsDazed => PushFreezeDebuffActive && HaveIdle;

    /// <summary>The unit's whole life, in fixed steps.</summary>
    protected IEnumerator<float> CoMain()
    {
        yield return Timing.WaitFor(CoResurrect());
        yield return Timing.WaitFor(CoBeforeMain());
        if (!IsDead)
        {
            LookAhead();
            Randomizer.UpdateVisualBonusEffect();
        }
        while (!IsDead)
        {
            CheckTimelessWhileInMainRoutine();
            if (Target is { IsDead: true })
                ClearTarget();
            if (IsDazed || HighPriorityCustomMainLoopAction == null)
            {
                yield return BeginAct();
                continue;
            }
            while (!IsDead && HighPriorityCustomMainLoopAction?.MoveNext() == true)
                yield return HighPriorityCustomMainLoopAction?.Current ?? Timing.WaitForFrame;
            HighPriorityCustomMainLoopAction = null;
        }
    }

    float BeginAct()
    {
        if (IsDazed)
            return Timing.WaitFor(CoIdle(ClipIdle));
        if (IsMovingAwayFromBusWay)
            return BeginMoveAwayFromBusWay();
        if (DidMoveAwayFromBusWay && GameController.Instance.IsTeamWon(Team))
            return Timing.WaitFor(CoCheer());
        if (OnlyWalks)
            return BeginLeaveBase();
        if (IgnoresOrders)
            return BeginNextAction();
        if (CustomMainLoopAction != null)
            return Timing.WaitFor(CoCustomMainLoopAction());
        if (Mover.ApplyChangeMoveDirByForcedTarget())
            ClearTarget();
        return BeginNextAction();
    }

    /// <summary>Whether the unit ignores all enemies for now.</summary>
    protected virtual bool OnlyWalks => false;

    /// <summary>Whether the unit takes no ordinary orders, and doesn't turn on those who hit it from behind.</summary>
    protected virtual bool IgnoresOrders => false;

    /// <summary>Makes one decision: which target to fight, and how, or where to go.</summary>
    protected abstract float BeginNextAction();

    /// <summary>Walks on, in the end out of the battle. Idles in modes where nobody walks without a target.</summary>
    protected float BeginGoOn()
    {
        if (IsAwayFromBattlefield())
        {
            RaiseRunAwayEvent();
            Destroy();
            return Timing.WaitForFrame;
        }
        return GameController.Instance.BattleMode.WalksWithoutTarget ? BeginMoveWithoutTarget() : Timing.WaitFor(CoIdle(ClipIdle));
    }

    /// <summary>Waits for the fight, comes out of a door, takes a first step: all that the unit does before it decides.</summary>
    protected IEnumerator<float> CoBeforeMain()
    {
        while (GameController.Instance.Blocked && !IsDead)
        {
            yield return Timing.WaitFor(CoIdle(ClipIdle, static () => !GameController.Instance.Blocked));
            SpawnBalloon(UnitReplics.ReplicType.HumanStartPVP);
        }
        if (SpawnInfo.Options.FromDoor && ClipResurrect != 0)
            yield return Timing.WaitFor(CoPlayClipOnce(ClipResurrect));
        if (!IsDead && GameController.Instance.BattleMode.BeginsWithStep(Team))
            yield return BeginMoveWithoutTarget();
    }

    /// <summary>Lets the unit rise, if there is a corpse to rise from.</summary>
    protected IEnumerator<float> CoResurrect()
    {
        if (SpawnInfo.Options.ResurrectFrom == null)
            yield break;
        HealthBar?.HiddenByPreparing = true;
        ResurrectActions();
        yield return Timing.WaitFor(ProcessResurrect(ClipResurrect));
        HealthBar?.HiddenByPreparing = false;
    }

    /// <summary>Replaces the unit's next decision. No other action may be waiting.</summary>
    public void SetCustomMainLoopAction(IEnumerator<float> action)
    {
        if (CustomMainLoopAction != null)
            throw new InvalidOperationException("SetCustomMainLoopAction, action != null, " + CreatureType);
        CustomMainLoopAction = action;
    }

    /// <summary>Replaces the unit's next decision: it plays the clip once.</summary>
    public void SetCustomMainLoopAction(int clipHash, Action? onEvent)
    {
        if (CustomMainLoopAction != null)
            throw new InvalidOperationException($"SetCustomMainLoopAction, clipHash {clipHash}, action != null, {CreatureType}");
        CustomMainLoopAction = CoPlayClipOnce(clipHash, onEvent);
    }

    IEnumerator<float> CoCustomMainLoopAction()
    {
        yield return Timing.WaitFor(CustomMainLoopAction!);
        CustomMainLoopAction = null;
        CustomMainLoopActionComplete();
    }

    /// <summary>Walks out to the front, even if a hit from behind inside the base has turned the unit round.</summary>
    protected float BeginLeaveBase()
    {
        Mover.LookAtDir(Targeter.FreeMoveDirectionX);
        return BeginMoveWithoutTarget();
    }

    /// <summary>Whether this is a bandit that still stands behind the edge of its own base.</summary>
    public bool IsBanditLeavingBase()
    {
        if (!IsBandit)
            return false;
        float front = GameController.Instance.GetTeam(Team).Spawner.XPosUnderShooterFire;
        return Team == UnitTeam.Right ? XZ.X >= front : XZ.X <= front;
    }
}
