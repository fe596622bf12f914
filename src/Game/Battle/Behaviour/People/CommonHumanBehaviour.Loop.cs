using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The decision loop of people. Actions set from outside come first, then the unit's own decision. A Co… method that returns a single
/// number has either made one step, or started a longer routine; the loop yields that number, and so waits until either is over.
/// </summary>
public abstract partial class CommonHumanBehaviour
{
    /// <summary>Raised when <see cref="CustomMainLoopAction"/> is finished.</summary>
    public event Action CustomMainLoopActionComplete = delegate { };

    /// <summary>An action from outside that replaces the unit's next decision.</summary>
    public IEnumerator<float>? CustomMainLoopAction { get; private set; }

    /// <summary>An action that comes before all others, unless a push has dazed the unit. Setting null ends it at its next step.</summary>
    public IEnumerator<float>? HighPriorityCustomMainLoopAction { get; set; }

    /// <summary>Whether a push keeps the unit from acting. Units that never idle aren't held up.</summary>
    bool IsDazed => PushFreezeDebuffActive && HaveIdle;

    /// <summary>The unit's main routine, in fixed steps.</summary>
    protected IEnumerator<float> CoMain()
    {
        yield return Timing.WaitFor(CoResurrect());
        yield return Timing.WaitFor(CoBeforeMain());

        if (!IsDead)
        {
            FaceMoveDirection();
            Randomizer.UpdateVisualBonusEffect();
        }

        while (!IsDead)
        {
            // Throws if this loop never waits.
            CheckTimelessWhileInMainRoutine();
            if (Target is { IsDead: true })
                ClearTarget();

            if (IsDazed || HighPriorityCustomMainLoopAction == null)
            {
                yield return CoMostUrgentAction();
                continue;
            }

            // Each step of the action may set the property to null.
            while (!IsDead && HighPriorityCustomMainLoopAction?.MoveNext() == true)
                yield return HighPriorityCustomMainLoopAction?.Current ?? Timing.WaitForFrame;

            HighPriorityCustomMainLoopAction = null;
        }
    }

    float CoMostUrgentAction()
    {
        if (IsDazed)
            return Timing.WaitFor(CoIdle(ClipIdle));
        if (IsMovingAwayFromBusWay)
            return CoMoveAwayFromBusWay();
        if (DidMoveAwayFromBusWay && GameController.Instance.IsTeamWon(Team))
            return Timing.WaitFor(CoCheer());
        if (IsLeavingBase)
            return CoLeaveBase();
        if (IgnoresOrders)
            return CoNextAction();
        if (CustomMainLoopAction != null)
            return Timing.WaitFor(CoCustomMainLoopAction());

        // A unit that turns to an attacker behind it has to choose a new target.
        if (Mover.ApplyChangeMoveDirByForcedTarget())
            ClearTarget();

        return CoNextAction();
    }

    /// <summary>Whether the unit ignores all enemies for now.</summary>
    protected virtual bool IsLeavingBase => false;

    /// <summary>Whether the unit ignores ordinary orders and hits from behind.</summary>
    protected virtual bool IgnoresOrders => false;

    /// <summary>Makes one decision: which target to fight, and how, or where to go.</summary>
    /// <returns>what the main loop yields</returns>
    protected abstract float CoNextAction();

    /// <summary>Walks on, and finally out of the battle. Idles in modes where units only walk to a target.</summary>
    protected float CoWalkOnOrLeaveBattle()
    {
        if (WalksAwayFromEnemyBase())
        {
            Targeter.FreeMoveDirectionX = -Targeter.FreeMoveDirectionX;
            return Timing.WaitForFrame;
        }

        if (IsAwayFromBattlefield())
        {
            RaiseRunAwayEvent();
            Destroy();
            return Timing.WaitForFrame;
        }

        return GameController.Instance.BattleMode.WalksWithoutTarget ? CoMoveWithoutTarget() : Timing.WaitFor(CoIdle(ClipIdle));
    }

    /// <summary>
    /// Whether the player's unit walks away from the enemy base. The bandits' truck can drive past people, and they follow enemies past it.
    /// </summary>
    bool WalksAwayFromEnemyBase() => Team == UnitTeam.Left
        && GameController.Instance.RightTeam.Base is BanditTruckBehaviour { IsDead: false } truck
        && (truck.XZ.X - XZ.X) * Targeter.FreeMoveDirectionX < 0;

    /// <summary>Everything before the first decision: waits for the fight, comes out of a door, takes a first step.</summary>
    protected IEnumerator<float> CoBeforeMain()
    {
        while (GameController.Instance.Blocked && !IsDead)
        {
            yield return Timing.WaitFor(CoIdle(ClipIdle, () => !GameController.Instance.Blocked));
            SpawnBalloon(UnitReplics.ReplicType.HumanStartPVP);
        }

        if (SpawnInfo.Options.FromDoor && ClipResurrect != 0)
            yield return Timing.WaitFor(CoPlayClipOnce(ClipResurrect));
        if (!IsDead && GameController.Instance.BattleMode.StepsOntoRoadFirst(Team))
            yield return CoMoveWithoutTarget();
    }

    /// <summary>Makes the unit rise, if it comes from a corpse.</summary>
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

    /// <summary>
    /// Walks out to the front. If a hit from behind has turned the unit round, it forgets the attacker. Otherwise it would turn to him
    /// again just outside, step back in, and so on at every step.
    /// </summary>
    protected float CoLeaveBase()
    {
        if (Mover.LookAtDir(Targeter.FreeMoveDirectionX))
            Mover.ForgetForcedTarget();

        return CoMoveWithoutTarget();
    }

    /// <summary>Whether this is a bandit that is still behind the line in front of its own base, where it can't be shot.</summary>
    public bool IsBanditLeavingBase()
    {
        if (!IsBandit)
            return false;

        float front = GameController.Instance.GetTeam(Team).Spawner.XPosUnderShooterFire;
        return Team == UnitTeam.Right ? XZ.X >= front : XZ.X <= front;
    }
}
