using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A shooter who leaps out of reach instead of about every other blow. He can't be hurt in mid-air.</summary>
[BehaviourOf(CreatureType.h_judi)]
public class DodgeableBehaviour : HumanRangeBehaviour
{
    const float LeapSeconds = 0.7f;

    /// <summary>Moves the health bar with the leap, which is only in the clip until the landing.</summary>
    Tween? dodgeTween;

    /// <summary>For developers: makes the shooter leap once, as soon as no enemy is within reach.</summary>
    public bool MustDodge { get; set; }

    public bool IsDodging => dodgeTween is { Alive: true };

    /// <summary>How far back the clip moves the shooter.</summary>
    protected virtual float LeapDistance => 73;

    public float GetDodgeOffsetX() => -MoveDirectionX * LeapDistance;

    Vector2 GetPositionAfterDodge() => XZ + new Vector2(GetDodgeOffsetX(), 0);

    public bool CanMakeDodge() => GameController.Instance.BattleMode.HasRoomToDodge(this, GetPositionAfterDodge());

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options) =>
        !IsDodging && base.Attacked(dealer, damage, dmgType, dmgDirX, options);

    protected override IEnumerator<float> CoPerformNonLoopMeleeAttack()
    {
        // A base doesn't hit back, and a shooter that leapt away from it would never destroy it.
        bool leaps = Target?.Type != UnitType.Base && CanMakeDodge() && GameController.Instance.Dice.Next(0, 2) == 0;
        return leaps ? MakeDodge() : base.CoPerformNonLoopMeleeAttack();
    }

    protected override float CoHasNoMeleeTarget()
    {
        if (!MustDodge)
            return base.CoHasNoMeleeTarget();

        MustDodge = false;
        return Timing.WaitFor(MakeDodge());
    }

    IEnumerator<float> MakeDodge()
    {
        dodgeTween = Tweener.FromTo(0, GetDodgeOffsetX(), SetDodgePositionsX, LeapSeconds)
            .WithEase(Ease.InOutQuad).On(TweenClock.Fixed).LinkedTo(Object);

        // A slowed unit leaps more slowly, so the tween follows the speed of the clip.
        DodgeListenFreeze(this);
        FreezeEffectChanged += DodgeListenFreeze;

        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayLeap(BattleUnit.AudioSource));
        yield return Timing.WaitFor(CoPlayClipOnce(ClipSpecial));
        FreezeEffectChanged -= DodgeListenFreeze;
        dodgeTween.Kill();

        // A shooter that died in mid-air is already falling.
        if (!IsDead)
            BattleUnit.PlayClip(ClipIdle);

        // The clip has carried the picture there already.
        XZ = GetPositionAfterDodge();
        BattleUnit.Animator.SkipBlending();
        SetDodgePositionsX(0);
    }

    /// <summary>Slows the dodge down when frost slows the unit's clips.</summary>
    void DodgeListenFreeze(ICommonBehaviour unit) => dodgeTween!.TimeScale = Creature.Speed.AnimatorSpeed;

    void SetDodgePositionsX(float x)
    {
        ReadOnlySpan<SceneObject?> signs = [HealthBar?.Object, Balloon?.Object, BattleUnit.FearAnimationPlace];
        foreach (var sign in signs)
            sign?.Position = sign.Position with { X = x };
    }
}
