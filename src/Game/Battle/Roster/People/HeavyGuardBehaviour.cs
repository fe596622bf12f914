using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shoots over a shield. When the shield is used up, he drops it, steps back, and continues with clips without it.</summary>
[BehaviourOf(CreatureType.h_heavyGuard)]
public sealed class HeavyGuardBehaviour : HumanRangeBehaviour
{
    /// <summary>How far back the clip moves the guard.</summary>
    const float StepBackDistance = 20;

    static readonly int clipChangeState = ClipData.Hash("ChangeState"), clipFire2 = ClipData.Hash("Fire2");

    bool canUseShield;

    /// <summary>If his row has a "freeze", it applies to all his hits, not only to critical ones.</summary>
    public override bool FreezesWithEveryHit => true;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        canUseShield = Creature.HealthPoints.ShieldMax > 0;
        Creature.HealthPoints.Changed += OnHealthChanged;
    }

    /// <summary>Returns the critical blow or the first one. The second is for the time without the shield.</summary>
    protected override int GetMeleeClip() => ClipMeleeCritical != 0 && IsNextMeleeAttackCritical ? ClipMeleeCritical : MeleeAttackClips[0];

    /// <summary>Whether the guard strikes to save bullets: he does against bases and items.</summary>
    protected override bool WillOnlyMeleeAttackTarget(ICommonBehaviour target) => target is CommonBaseBehaviour;

    void OnHealthChanged()
    {
        if (!canUseShield || Creature.HealthPoints.ShieldCurrent > 0)
            return;

        canUseShield = false;
        SetCustomMainLoopAction(CoChangeState());
    }

    IEnumerator<float> CoChangeState()
    {
        HealthBar?.HiddenBySpecial = true;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayShieldDrop(BattleUnit.AudioSource));
        yield return Timing.WaitFor(CoPlayClipOnce(clipChangeState));
        HealthBar?.HiddenBySpecial = false;

        ClipIdle = ClipData.HashIdle2;
        ClipAim = ClipData.HashIdle2;
        ClipReload = ClipData.HashIdle2;
        ClipMove = ClipData.HashMove2;
        ClipFire = clipFire2;

        // The default critical blow would show the shield again.
        ClipMeleeCritical = ClipData.HashMelee2;
        MeleeAttackClips.Clear();
        MeleeAttackClips.Add(ClipData.HashMelee2);

        // If he was killed meanwhile, he has already stepped back.
        if (IsDead)
            yield break;

        DropShieldAndStepBack();
        BattleUnit.PlayClip(ClipIdle);
    }

    /// <summary>Leaves the shield on the road, and moves the guard to where the clip carries his picture.</summary>
    void DropShieldAndStepBack()
    {
        BattleEffects.ShowDroppedShield(XYZ, MoveDirectionX);
        XZ -= new Vector2(StepBackDistance * MoveDirectionX, 0);
        BattleUnit.Animator.SkipBlending();
    }

    protected override void Die()
    {
        if (BattleUnit.IsPlayingClip(clipChangeState))
        {
            float hipsX = BattleUnit.Animator.FindJointPosition("hips")!.Value.X;
            DropShieldAndStepBack();
            // The clip hasn't carried his picture all the way yet. CrowdSpacing moves it the rest while he falls.
            BattleUnit.VisualOffset = BattleUnit.VisualOffset with { X = hipsX - XZ.X };
        }

        base.Die();
    }
}
