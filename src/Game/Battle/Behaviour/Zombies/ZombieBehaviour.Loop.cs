using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>What a zombie does while it lives, in fixed steps.</summary>
public partial class ZombieBehaviour
{
    protected virtual IEnumerator<float> CoMain()
    {
        yield return Timing.WaitFor(CoBeforeMainLoop());

        while (!IsDead)
        {
            // Throws if this loop never waits.
            CheckTimelessWhileInMainRoutine();

            // A zombie that turns to an attacker behind it has to choose a new target.
            if (Mover.ApplyChangeMoveDirByForcedTarget() || Target is { IsDead: true })
                ClearTarget();

            bool isFighting = IsAttackingMeleeTarget && Targeter.IsTargetInMeleeZone(Target, ExtraMoveX);
            if (!isFighting)
                SetTarget(Targeter.GetMeleeTarget(Target, ExtraMoveX));

            if (Target != null)
            {
                yield return Timing.WaitFor(CoBeforeMeleeAttack(ClipIdle));
                // Without ExtraMoveX, which only decides how close the zombie gets before its first blow.
                if (!IsDead && Target is { IsDead: false } && Targeter.IsTargetInMeleeZone(Target))
                    yield return Timing.WaitFor(CoAttack());
            }
            else if (CanRest && !NeedWalk())
                yield return Timing.WaitFor(CoRest());
            else
                yield return Timing.WaitFor(CoWalkOnOrLeaveBattle());
        }
    }

    /// <summary>Walks on, and removes the zombie once it has walked off the road.</summary>
    protected IEnumerator<float> CoWalkOnOrLeaveBattle()
    {
        yield return Timing.WaitFor(CoWalk());
        if (!IsDead && IsAwayFromBattlefield())
            Destroy();
    }

    /// <summary>Makes the zombie rise from a corpse, or wait until the fight begins.</summary>
    protected virtual IEnumerator<float> CoBeforeMainLoop()
    {
        if (SpawnInfo.Options.ResurrectFrom is { } body)
        {
            HealthBar?.HiddenByPreparing = true;
            ResurrectActions();
            yield return Timing.WaitFor(ProcessResurrect(ChooseRisingClip(body)));
            HealthBar?.HiddenByPreparing = false;
        }

        if (IsDead)
            yield break;

        Randomizer.UpdateVisualBonusEffect();
        FaceMoveDirection();

        if (!WaitingBeforeMoving)
            yield break;

        // Only the picture turns, so this doesn't use the battle's dice.
        int direction = GameRandom.Shared.Next(2) == 0 ? -1 : 1;
        Scale = new Vector2(direction, 1);
        yield return Timing.WaitFor(CoWaitBeforeMoving());
    }

    /// <summary>Returns the clip for rising from this corpse. Some skins and kinds have their own.</summary>
    int ChooseRisingClip(CorpseManager.ResurrectFromInfo body)
    {
        string[] keys = [body.UnitKey, body.BaseUnitKey];
        foreach (string key in keys)
        {
            int clip = BattleUnit.GetClip(ClipData.Hash("SpawnFrom_" + key));
            if (clip != 0)
                return clip;
        }

        return ClipResurrect;
    }

    IEnumerator<float> CoWaitBeforeMoving()
    {
        while (WaitingBeforeMoving && CanRest)
        {
            yield return Timing.WaitFor(CoRest());
            if (IsDead)
                yield break;

            WaitingBeforeMoving = !GameController.Instance.UnitRegister.HumanUnitHired && !BillBehaviour.DidFire;
        }

        FaceMoveDirection();
    }

    /// <summary>Idles for a while. Some kinds use their special action here.</summary>
    protected virtual IEnumerator<float> CoRest() => CoIdle(ClipIdle);

    protected bool RollSpecial() => GameController.Instance.Dice.Percent() < SpecialActionProbability;

    /// <summary>Decides, mostly by chance, whether the zombie walks now or rests.</summary>
    protected virtual bool NeedWalk() =>
        GameController.Instance.BattleMode.MustWalk(this) || GameController.Instance.Dice.Percent() < Agility;

    /// <summary>Walks until the clip has been played once, or a target is within reach.</summary>
    protected virtual IEnumerator<float> CoWalk()
    {
        BattleUnit.PlayClip(ClipMove, OnWalkTriggered);

        while (!IsDead && !BattleUnit.IsClipEnded && Targeter.GetMeleeTarget(Target, ExtraMoveX) == null)
        {
            WalkStep();
            yield return Timing.WaitForFrame;
        }
    }

    /// <summary>Walks past all targets until the clip has been played once.</summary>
    protected IEnumerator<float> CoWalkPastTargets()
    {
        BattleUnit.PlayClip(ClipMove);

        while (!IsDead && !BattleUnit.IsClipEnded)
        {
            Mover.MoveForward();
            yield return Timing.WaitForFrame;
        }
    }

    protected virtual void WalkStep() => Mover.MoveForward();

    protected virtual void OnWalkTriggered() { }

    protected virtual IEnumerator<float> CoAttack()
    {
        IsAttackingMeleeTarget = true;
        IsNextMeleeAttackCritical = UseMeleeCriticalAttack();
        return CoPlayClipOnce(GetMeleeClip(), OnAttackTriggered);
    }

    /// <summary>Called at the event of the attack clip.</summary>
    protected virtual void OnAttackTriggered() => Attack(IsNextMeleeAttackCritical);
}
