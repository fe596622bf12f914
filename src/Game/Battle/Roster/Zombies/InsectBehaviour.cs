using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Jumps over the front line at a shooter, and hurts everybody where he lands. He can't be hurt in mid-air.</summary>
[HasPeril(Peril.Quick)]
[BehaviourOf(CreatureType.z_insect)]
public sealed class InsectBehaviour : ZombieBehaviour
{
    /// <summary>The events of the jumping clip, in order.</summary>
    enum InsectEvents { None, TrackEnemy, Teleport, Explosion }

    const float MinRadiusJump = 100, MaxRadiusJump = 300;

    /// <summary>How far ahead of its victim the insect aims, as a multiple of the victim's movement since the last update.</summary>
    const float LandingDurationScale = 2;
    const float LandingFrontOffset = 20, LandingOffsetZ = -5, MaxLandingDX = 30;

    /// <summary>The victim of the jump; null while the insect is on the ground.</summary>
    CommonUnitBehaviour? targetUnit;

    /// <summary>The victim's position at the start of the jump, and at the last update.</summary>
    Vector2 victimStartXZ, lastVictimXZ;
    int eventsCounter;

    public bool IsJumping => targetUnit != null;

    public override bool Unbreakable => IsJumping;

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options) =>
        !IsJumping && base.Attacked(dealer, damage, dmgType, dmgDirX, options);

    protected override IEnumerator<float> CoRest()
    {
        if (!RollSpecial())
            return base.CoRest();

        var victims = GetTargets().OfType<HumanRangeBehaviour>().Where(IsTargetToJump).ToList();
        return victims.Count > 0 ? JumpToRangeEnemy(GameController.Instance.Dice.Pick(victims)) : base.CoRest();
    }

    bool IsTargetToJump(HumanRangeBehaviour unit) =>
        !PositionChecker.IsPointInsideBase(unit.Team, unit.XZ) && Vector2.Distance(XZ, unit.XZ) is > MinRadiusJump and < MaxRadiusJump;

    IEnumerator<float> JumpToRangeEnemy(CommonUnitBehaviour victim)
    {
        var bonus = Randomizer.CurrentBonus;
        var state = new UnitState();
        state.Save(this);

        // Its side isn't beaten while the insect is in mid-air.
        GameController.Instance.UnitRegister.RegisterUnitWithDelayedSpawn(Team);
        SetOnRoad(false, UnitRandomizer.Bonus.None);

        targetUnit = victim;
        victimStartXZ = victim.XZ;
        lastVictimXZ = victim.XZ;
        eventsCounter = 0;

        GameController.Instance.BattleEffects.ShowHitWarning(victim);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayInsectJump(BattleUnit.AudioSource));
        yield return Timing.WaitFor(CoPlayClipOnce(ClipSpecial, OnAnimationEvent));
        EndJump();

        if (IsDead)
            yield break;

        Mover.SetAndLookAtForcedTarget(victim);
        SetOnRoad(true, bonus);

        // Bonuses accumulate, so an enraged insect would get stronger with every jump.
        state.Restore(this);
    }

    void EndJump()
    {
        if (IsJumping && GameController.Instance.Exists())
            GameController.Instance.UnitRegister.UnregisterUnitWithDelayedSpawn(Team);

        targetUnit = null;
    }

    protected override void OnDisable()
    {
        // It may be removed in mid-air.
        EndJump();
        base.OnDisable();
    }

    /// <summary>Removes the insect from the fight for a jump, or returns it.</summary>
    /// <param name="bonus">the insect's new bonus</param>
    void SetOnRoad(bool isOnRoad, UnitRandomizer.Bonus bonus)
    {
        var register = GameController.Instance.UnitRegister;
        if (isOnRoad)
            register.RegisterUnit(this);
        else
            register.UnregisterUnit(this);

        BattleUnit.Footprint?.Enabled = isOnRoad;
        HealthBar?.HiddenBySpecial = !isOnRoad;
        Randomizer.ChangeCurrentBonus(bonus);
    }

    void OnAnimationEvent()
    {
        // Null if the victim has died meanwhile.
        var victim = targetUnit is { IsDead: false } ? targetUnit : null;
        eventsCounter++;
        switch ((InsectEvents)eventsCounter)
        {
            case InsectEvents.TrackEnemy:
                lastVictimXZ = victim?.XZ ?? lastVictimXZ;
                break;
            case InsectEvents.Teleport:
                XZ = victim != null ? FindLandingPosition(victim) : victimStartXZ;
                break;
            case InsectEvents.Explosion:
                EventExplosion();
                break;
            default:
                Log.Warning("Enum value is not defined: " + eventsCounter);
                break;
        }
    }

    Vector2 FindLandingPosition(CommonUnitBehaviour victim)
    {
        float distanceAhead = (victim.XZ.X - lastVictimXZ.X) * LandingDurationScale + victim.MoveDirectionX * LandingFrontOffset;
        return new Vector2(victim.XZ.X + Math.Clamp(distanceAhead, -MaxLandingDX, MaxLandingDX),
            ZombieSpawner.ClampRoadZ(victim.XZ.Y + LandingOffsetZ));
    }

    /// <summary>Damages everything around the place where the insect lands.</summary>
    void EventExplosion()
    {
        var battleParams = BattleParams.Instance;
        var size = new Vector2(battleParams.InsectJumpColliderSize.X, battleParams.InsectJumpColliderSize.Z);
        GameController.Instance.BattleEffects.SpawnDust(XYZ);
        BoxColliderExplosion.Create(XYZ, BattleLayers.AllAttacker)
            .Init(CreatureType, battleParams.InsectJumpDamage, size, raiseZombieKilledByBarrel: false);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayInsectFall(BattleUnit.AudioSource));
    }

    protected override void PlayDeathSound() => SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.PlayInsectDeath());
}
