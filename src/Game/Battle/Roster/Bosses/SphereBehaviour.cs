using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Picks a victim ahead and flies there, accelerating as it gets closer. A unit that it touches becomes a zombie, and a base takes one
/// hit; either way the sphere is used up.
/// </summary>
[HasPeril(Peril.Quick)]
[BehaviourOf(CreatureType.z_sphere)]
public sealed class SphereBehaviour : ZombieBehaviour
{
    public const CreatureType ConvertingPreyTo = CreatureType.z_offal;

    const float TouchDistance = 10, RushDistance = 100, MaxSpeed = 500;

    static readonly Vector3 lightOffset = new(2, 15, 0.01f);

    FxRotatingLight? rotatingLight;

    /// <summary>Whether the sphere is used up and kills itself, silently.</summary>
    bool suicideTrigger;

    protected override void CustomZombieInit()
    {
        if (!BattleEffects.IsShown)
            return;

        rotatingLight =
            Game.LightsStorage.SpawnLight(LightsStorage.Color.LightBlue, BattleUnit.SpriteContainer, Color.White.WithAlpha(0.6f));
        rotatingLight.Object.Position = lightOffset;
    }

    protected override IEnumerator<float> CoMain()
    {
        yield return Timing.WaitFor(CoBeforeMainLoop());

        while (!IsDead)
        {
            // Throws if this loop never waits.
            CheckTimelessWhileInMainRoutine();

            // A sphere that turns to an attacker behind it has to choose a new target.
            if (Mover.ApplyChangeMoveDirByForcedTarget() || Target is { IsDead: true })
                ClearTarget();
            if (Target == null)
                ChooseTarget();

            if (Target is { } target)
            {
                Hunt(target);
                yield return Timing.WaitForFrame;
                continue;
            }

            Creature.Speed.SetCustomSpeed(null);
            yield return Timing.WaitFor(CanRest && !NeedWalk() ? CoRest() : CoWalkOnOrLeaveBattle());
        }
    }

    protected override IEnumerator<float> CoWalk() => CoWalkPastTargets();

    void ChooseTarget()
    {
        var victim = Targeter.FindBestDistTargetForHumanAttacker(it => it.Type != UnitType.Support);
        if (SetTarget(victim))
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PlaySphereAgression(BattleUnit.AudioSource));
    }

    void Hunt(ICommonBehaviour target)
    {
        var aim = target.XZ;
        if (target.Type == UnitType.Base)
            aim.X = MoveDirectionX < 0 ? target.Right : target.Left;

        float distanceSquared = Vector2.DistanceSquared(XZ, aim);
        bool hasReached = target is CommonUnitBehaviour
            ? distanceSquared <= TouchDistance * TouchDistance
            : Targeter.IsTargetInMeleeZone(target);
        if (hasReached)
        {
            AttackAndDie(target);
            return;
        }

        // Negative if the target is farther away than RushDistance. Then the default speed counts.
        float rushSpeed = MaxSpeed * (1 - distanceSquared / (RushDistance * RushDistance));
        Creature.Speed.SetCustomSpeed(Math.Max(Creature.Speed.DefaultSpeed, rushSpeed));
        MoveTo(target);
    }

    void MoveTo(ICommonBehaviour target)
    {
        if (IsFrozen)
            return;

        BattleUnit.PlayClipIfNotPlaying(ClipMove);

        if (target.Type == UnitType.Base)
            Mover.MoveForward();
        else
            Mover.MoveToXZ(target.XZ.X, target.XZ.Y);
    }

    void AttackAndDie(ICommonBehaviour target)
    {
        if (target is CommonUnitBehaviour prey)
        {
            GameController.Instance.BattleEffects.SpawnSmallDeathExploson(prey.XYZ);
            prey.ConvertTo(ConvertingPreyTo, offsetZ: 0);
        }
        else
        {
            IsNextMeleeAttackCritical = UseMeleeCriticalAttack();
            Attack(IsNextMeleeAttackCritical);
        }

        suicideTrigger = true;
        MakeFatalDamage(this);
    }

    protected override void Die()
    {
        MarkDisintegrated();
        rotatingLight?.Hide();
        base.Die();
    }

    protected override void PlayDeathSound()
    {
        if (!suicideTrigger)
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.PlaySphereDeath());
    }
}
