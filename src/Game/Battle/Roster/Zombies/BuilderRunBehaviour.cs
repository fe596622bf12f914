using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Runs in and crashes into the first enemy, which hurts them both. A melee hit stops him before that. Afterwards he fights like any other
/// zombie.
/// </summary>
[HasPeril(Peril.Quick)]
[BehaviourOf(CreatureType.z_builderRun)]
public sealed class BuilderRunBehaviour : ZombieBehaviour
{
    const int RunDamageFactor = 2;
    const float RunReach = 1;

    const float BloodOffsetX = 30, WarningDistance = 160;

    readonly UnitState defaultState = new();
    bool stopRunningByDamage;
    bool hasWarned;

    bool IsRunning => !IsDead && !stopRunningByDamage;

    protected override void CustomZombieInit()
    {
        ClipMove = ClipData.HashMove2;
        defaultState.Save(this);

        var creature = Creature;
        // He neither pauses nor hesitates.
        creature.Aggression = 100;
        creature.Agility = 100;
        creature.Speed.SetCustomSpeed(CreatureSpeed.MoveSpeedVisualToBattle(BattleParams.Instance.BuilderRunSpecialSpeed));
        creature.MeleeDamage.Value *= RunDamageFactor;
        creature.MeleeDamage.CritChance = 1;
        Targeter.MeleeZoneX = RunReach;
        HaveResistForPushFreezeDebuff = true;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (damage > 0 && dmgType == DamageType.Melee)
            stopRunningByDamage = true;

        return base.Attacked(dealer, damage, dmgType, dmgDirX, options);
    }

    protected override IEnumerator<float> CoBeforeMainLoop()
    {
        yield return Timing.WaitFor(base.CoBeforeMainLoop());

        // Hits before he started to run don't count.
        stopRunningByDamage = false;
        yield return Timing.WaitFor(CoRun());

        if (IsRunning)
            Crash();

        if (IsDead)
            yield break;

        // This clip ends the run, with or without a crash.
        yield return Timing.WaitFor(CoPlayClipOnce(ClipData.HashMeleeSpecial));
        if (!IsDead)
            RestoreAfterSpecial();
    }

    /// <summary>Runs until the zombie has a target or is stopped. Beyond the end of the road it is removed.</summary>
    IEnumerator<float> CoRun()
    {
        while (IsRunning)
        {
            SetTarget(Targeter.GetMeleeTarget(Target, ExtraMoveX));
            if (Target != null)
                yield break;

            Warn();

            // Step by step, so that a blow stops him before the end of the clip.
            var walk = CoWalk();
            while (IsRunning && walk.MoveNext())
                yield return walk.Current;

            if (!IsDead && IsAwayFromBattlefield())
                Destroy();
        }
    }

    void Warn()
    {
        if (hasWarned || Targeter.FindChargerTarget(WarningDistance, ignoreBase: false) is not { } victim)
            return;

        hasWarned = true;
        GameController.Instance.BattleEffects.ShowHitWarning(victim);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBarrowCharge(BattleUnit.AudioSource));
    }

    void Crash()
    {
        GameController.Instance.BattleEffects.SpawnSmallDeathExploson(XYZ + new Vector3(BloodOffsetX * MoveDirectionX, 0, 0));
        Attack(isCritical: true);
        AttackManager.DoAttack(this, this, BattleParams.Instance.BuilderRunSelfDamage, DamageType.Melee, -MoveDirectionX);
    }

    void RestoreAfterSpecial()
    {
        ClipMove = ClipData.HashMove;
        defaultState.Restore(this);
    }
}
