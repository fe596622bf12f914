using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Charges in with a spare wheel: fast, through fire, and with a first blow that counts six times. With his special power the charge
/// continues as long as every blow kills.
/// </summary>
[BehaviourOf(CreatureType.h_mechanic)]
public sealed class MechanicBehaviour : HumanBehaviour
{
    const float ChargeSpeedFactor = 1.2f;
    const int ChargeDamageFactor = 3;
    const float ChargeReachX = 30, ChargeReachZ = 20;

    /// <summary>How many ordinary blows the first one is worth. It is also critical, which doubles it.</summary>
    public const int FirstHitMultiplier = 2 * ChargeDamageFactor;

    readonly UnitState defaultState = new();

    /// <summary>Whether his last blow killed.</summary>
    bool isLastSpecialAttackKill;

    public bool IsCharging { get; private set; } = true;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        // The main routine starts below, after the charge has been set up.
        DenyStartMainRoutineOnInit = true;
        base.InitHuman(info);
        WasAttacking += (_, _, _, _, _, isKill) => isLastSpecialAttackKill = isKill;
        defaultState.Save(this);
        BeginCharge(Creature);
        this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    void BeginCharge(CreatureInstance creature)
    {
        ClipMove = ClipData.HashMove2;
        // He neither pauses nor hesitates.
        creature.Aggression = 100;
        creature.Agility = 100;
        creature.Speed.SetCustomSpeed(ChargeSpeedFactor * creature.Speed.DefaultSpeed);
        BaseMeleeDamage *= ChargeDamageFactor;
        creature.MeleeDamage.CritChance = 1;
        Targeter.MeleeZoneX = ChargeReachX;
        Targeter.MeleeZoneZ = ChargeReachZ;
        HaveResistForPushFreezeDebuff = true;
        Mover.EnableFireZoneTracker = false;
    }

    void EndCharge()
    {
        if (BattleEffects.IsShown && Assets.GetSprite("stage/spare-wheel") is { } wheel)
            CorpseManager.SpawnStandingDecal(wheel, XYZ, MoveDirectionX);

        IsCharging = false;
        ClipMove = ClipData.HashMove;
        defaultState.Restore(this);
        Mover.EnableFireZoneTracker = true;
    }

    protected override int GetMeleeClip() => IsCharging ? ClipData.HashMeleeSpecial : base.GetMeleeClip();

    protected override IEnumerator<float> CoPerformNonLoopMeleeAttack()
    {
        yield return Timing.WaitFor(base.CoPerformNonLoopMeleeAttack());
        bool continuesCharge = isLastSpecialAttackKill && IsSpecialBought;
        if (!IsDead && IsCharging && !continuesCharge)
            EndCharge();
    }

    protected override void OnMeleeAttackTriggered()
    {
        base.OnMeleeAttackTriggered();
        if (!IsCharging)
            return;

        var effects = GameController.Instance.BattleEffects;
        var position = XYZ + new Vector3(ChargeReachX * MoveDirectionX, 0, 0);
        effects.SpawnDust(position);

        // A splash of blood at every blow, deadly or not.
        if (Target is { Type: not UnitType.Base })
            effects.SpawnSmallDeathExploson(position);
    }
}
