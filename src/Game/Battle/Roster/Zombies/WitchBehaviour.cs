using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Never rests. Once in her life, when an enemy is in her way, she cries out and rushes at it; after a blow she slows down.
/// </summary>
[HasPeril(Peril.Quick)]
[BehaviourOf(CreatureType.z_witch)]
public class WitchBehaviour : ZombieBehaviour
{
    const float SpottingDistance = 300;

    public bool DidCry { get; private set; }
    public bool IsRunningFast { get; private set; }

    // In units per second.
    public float SpeedSlowPPS { get; private set; }
    public float SpeedFastPPS { get; private set; }

    /// <summary>Whether the zombie doesn't rush at a base.</summary>
    protected virtual bool IgnoreRunToBase => true;

    /// <summary>Whether the zombie walks and rests like others before its rush.</summary>
    protected virtual bool CanWalk => false;

    /// <summary>Speed of the rush in units per second, before random variation.</summary>
    protected virtual float RushSpeed => 200;

    protected override void CustomZombieInit()
    {
        SpeedSlowPPS = UnitRandomizer.GetRandomizedMoveSpeed(Creature.Speed.DefaultSpeed, isElite: false);
        SpeedFastPPS = UnitRandomizer.GetRandomizedMoveSpeed(RushSpeed, isElite: false);
        FaceMoveDirection();
        Slow();
        BattleUnit.PlayClip(ClipMove);
    }

    protected override IEnumerator<float> CoMain()
    {
        yield return Timing.WaitFor(CoBeforeMainLoop());

        while (!IsDead)
        {
            // Throws if this loop never waits.
            CheckTimelessWhileInMainRoutine();
            if (Target is { IsDead: true })
                ClearTarget();

            bool isFighting = IsAttackingMeleeTarget && Targeter.IsTargetInMeleeZone(Target, ExtraMoveX);
            if (!isFighting)
                SetTarget(Targeter.GetMeleeTarget(Target, ExtraMoveX));

            yield return Timing.WaitFor(Target != null ? CoFight() : CoSearchTarget());
        }
    }

    IEnumerator<float> CoFight()
    {
        if (!DidCry)
            yield return Timing.WaitFor(CoTargetFound());

        if (IsDead)
            yield break;

        yield return Timing.WaitFor(CoAttack());
        Slow();
    }

    IEnumerator<float> CoSearchTarget()
    {
        if (!DidCry && Targeter.FindChargerTarget(SpottingDistance, IgnoreRunToBase) is { } victim)
        {
            GameController.Instance.BattleEffects.ShowHitWarning(victim);
            yield return Timing.WaitFor(CoTargetFound());

            if (IsDead)
                yield break;

            DidCry = true;
            IsRunningFast = true;
            Creature.Speed.SetCustomSpeed(SpeedFastPPS);
            Cry();
        }

        yield return Timing.WaitFor(CoRun(IsRunningFast ? ClipData.HashMove2 : ClipMove));
        if (!IsDead && IsAwayFromBattlefield())
            Destroy();
    }

    /// <summary>Lets derived classes act between seeing an enemy and the rush or blow.</summary>
    protected virtual IEnumerator<float> CoTargetFound()
    {
        yield break;
    }

    /// <summary>Shows and plays the cry at the start of the rush.</summary>
    protected virtual void Cry()
    {
        GameController.Instance.BattleEffects.ShowWitchCry(this);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.WitchCry(BattleUnit.AudioSource));
    }

    void Slow()
    {
        IsRunningFast = false;
        Creature.Speed.SetCustomSpeed(SpeedSlowPPS);
    }

    IEnumerator<float> CoRun(int clip)
    {
        if (CanWalk && !IsRunningFast)
        {
            yield return Timing.WaitFor(NeedWalk() ? CoWalk() : CoPlayClipOnce(ClipIdle));
            yield break;
        }

        BattleUnit.PlayClipIfNotPlaying(clip);
        Mover.MoveForward();
        yield return Timing.WaitForFrame;
    }
}
