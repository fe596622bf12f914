using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The unit's readiness to act, and what weakens it: broken morale, the daze after a push, the storm. Agility is the chance in percent
/// that the unit acts again without a pause, aggression the chance that it strikes without hesitation.
/// </summary>
public abstract partial class CommonUnitBehaviour
{
    const float StormPullDistance = 8;
    const float StormPullSeconds = 0.2f;

    readonly HashSet<Func<int>> agilityModifiers = [];
    readonly HashSet<Func<int>> aggressionModifiers = [];
    bool isMoraleBroken;
    RoutineHandle coApplyPushFreezeDebuff;
    Tween? pullByStormTween;

    /// <summary>
    /// The bonus of <see cref="ApplyEnhancedTeam"/>, and the points that it added to blows and to shots; null without one.
    /// </summary>
    (float Share, int Melee, int Weapon)? enhancedTeamBonus;

    /// <summary>How far the current gust has pulled the unit.</summary>
    float pullByStormDelta;

    /// <summary>Raised when a push has dazed the unit, and when the unit recovers.</summary>
    public event Action PushFreezeDebuffActiveChanged = delegate { };

    /// <summary>
    /// Whether the unit is dazed and can't act. That happens after a push, which counts as a kind of freeze while it moves the unit.
    /// </summary>
    public bool PushFreezeDebuffActive { get; private set; }

    /// <summary>Whether pushes don't daze the unit, though they still move it.</summary>
    public bool HaveResistForPushFreezeDebuff { get; set; }

    /// <summary>Whether the bonus of <see cref="ApplyEnhancedTeam"/> is active.</summary>
    public bool IsUnitBuffedWithEnhancedTeam => enhancedTeamBonus != null;

    /// <summary>Damage of the unit's blows without the bonus of <see cref="ApplyEnhancedTeam"/>. Setting it updates the bonus.</summary>
    public int BaseMeleeDamage
    {
        get => creature.MeleeDamage.Value - (enhancedTeamBonus?.Melee ?? 0);
        set
        {
            int bonus = GetBonusDamage(value, enhancedTeamBonus?.Share ?? 0);
            creature.MeleeDamage.Value = value + bonus;
            if (enhancedTeamBonus is { } oldBonus)
                enhancedTeamBonus = oldBonus with { Melee = bonus };
        }
    }

    public int Agility => ApplyModifiers(creature.Agility, agilityModifiers);
    public int Aggression => ApplyModifiers(creature.Aggression, aggressionModifiers);

    /// <summary>Modifiers of the unit's aggression. They are called whenever <see cref="Aggression"/> is read.</summary>
    public ISet<Func<int>> AggressionModifiers => aggressionModifiers;

    int ApplyModifiers(int value, HashSet<Func<int>> modifiers)
    {
        if (PushFreezeDebuffActive)
            return 0;

        foreach (var modifier in modifiers)
            value += modifier();

        return Math.Clamp(value, 0, 100);
    }

    /// <summary>Whether the unit's morale can break.</summary>
    public virtual bool Debuffable => true;
    public int MoralePosition => (int)XZ.X;

    /// <summary>The unit's own morale, before others nearby raise or lower it.</summary>
    public int MoraleInitial => creature.Template.MoraleV2.InitialMoral;

    /// <summary>The morale that the unit gives to others nearby; negative if it frightens them.</summary>
    public int MoraleAura => creature.Template.MoraleV2.BDMoral;

    // A unit's morale aura reaches further ahead of it than behind it.
    public int MoraleAuraLeft => GetMoraleDistance(isAhead: MoveDirectionX < 0);
    public int MoraleAuraRight => GetMoraleDistance(isAhead: MoveDirectionX > 0);

    int GetMoraleDistance(bool isAhead) =>
        isAhead ? creature.Template.MoraleV2.MoralDistanceForward : creature.Template.MoraleV2.MoralDistanceBack;

    /// <summary>Breaks or restores the unit's morale.</summary>
    public void ApplyMoraleDebuff(bool applyDebuff)
    {
        if (isMoraleBroken != applyDebuff)
        {
            isMoraleBroken = applyDebuff;
            UpdateMoraleModifiers();
        }

        OnMoralDebuffApplied(applyDebuff);
    }

    void UpdateMoraleModifiers()
    {
        if (isMoraleBroken)
        {
            agilityModifiers.Add(MoralDebuffAgilityModifier);
            aggressionModifiers.Add(MoralDebuffAggressionModifier);
        }
        else
        {
            agilityModifiers.Remove(MoralDebuffAgilityModifier);
            aggressionModifiers.Remove(MoralDebuffAggressionModifier);
        }
    }

    int MoralDebuffAgilityModifier() => (int)(creature.Template.MoraleV2.AgilityPenalty * -creature.Agility);

    int MoralDebuffAggressionModifier() => (int)(creature.Template.MoraleV2.AggressionPenalty * -creature.Aggression);

    /// <summary>Lets derived classes show broken morale. Called at every morale update, even if nothing changes.</summary>
    protected virtual void OnMoralDebuffApplied(bool debuffApplied) { }

    /// <summary>Applies the frost, and dazes the unit for a while when a push has ended.</summary>
    public override void SetFreezeEffect(FreezeManager.FreezeType oldFreezeTypes, FreezeInfo.State state)
    {
        base.SetFreezeEffect(oldFreezeTypes, state);

        bool wasPushed = oldFreezeTypes.HasFlag(FreezeManager.FreezeType.Push);
        if (state.IsPush == wasPushed)
            return;

        if (state.IsPush)
            EndDaze();
        else if (!IsDead && !PushFreezeDebuffActive && !HaveResistForPushFreezeDebuff)
            coApplyPushFreezeDebuff = this.RunRoutineOnSceneObject(CoApplyPushFreezeDebuff(), Segment.FixedStep);
    }

    IEnumerator<float> CoApplyPushFreezeDebuff()
    {
        SetDazed(true);
        float seconds = BattleParams.Instance.UnitFreezeDebuffTime;
        if (seconds > 0)
            yield return Timing.WaitForSeconds(seconds);

        SetDazed(false);
    }

    void EndDaze()
    {
        Timing.KillRoutines(coApplyPushFreezeDebuff);
        if (PushFreezeDebuffActive)
            SetDazed(false);
    }

    void SetDazed(bool isDazed)
    {
        PushFreezeDebuffActive = isDazed;
        PushFreezeDebuffActiveChanged();
    }

    /// <summary>Slows the unit down if it walks against the storm.</summary>
    public void CheckSlowdownBySandstorm() => creature.Speed.TrySlowdownByStorm(MoveDirectionX, creature.PushInfo);

    /// <summary>Lets a gust drag the unit to the left.</summary>
    public void PullByStorm()
    {
        KillStormPull();

        var dice = GameController.Instance.Dice;
        float distance = creature.PushInfo.ApplyResistTo(StormPullDistance, dice);
        if (IsFrozen || distance <= 0)
            return;

        // resistance also shortens the time, so that the unit isn't dragged more slowly
        float seconds = creature.PushInfo.ApplyResistTo(StormPullSeconds, dice);
        pullByStormDelta = 0;
        pullByStormTween = Tweener.FromTo(0, distance, PullTo, seconds).On(TweenClock.Fixed);
    }

    void PullTo(float distance)
    {
        XZ -= new Vector2(distance - pullByStormDelta, 0);
        pullByStormDelta = distance;
    }

    void KillStormPull() => pullByStormTween?.Kill();

    /// <summary>Raises the unit's damage by a share until <see cref="RemoveEnhancedTeam"/>. A second call has no effect.</summary>
    public void ApplyEnhancedTeam(float share)
    {
        if (IsUnitBuffedWithEnhancedTeam)
            return;

        int meleeBonus = GetBonusDamage(creature.MeleeDamage.Value, share);
        int weaponBonus = GetBonusDamage(creature.Weapon?.Damage.Value ?? 0, share);
        enhancedTeamBonus = (share, meleeBonus, weaponBonus);
        creature.MeleeDamage.Value += meleeBonus;
        creature.Weapon?.Damage.Value += weaponBonus;
        BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.Rage);
        Effects.ShowBuff(BattleUnit, BuffManager.Type.EnhancedTeam, autoDestroy: true, fadeGlow: 1);
    }

    static int GetBonusDamage(int damage, float share) => (int)MathF.Ceiling(damage * share);

    public void RemoveEnhancedTeam()
    {
        if (enhancedTeamBonus is not { } bonus)
            return;

        enhancedTeamBonus = null;
        creature.MeleeDamage.Value -= bonus.Melee;
        creature.Weapon?.Damage.Value -= bonus.Weapon;
        BattleUnit.StopMoraleIndication(FearAndRageAnimation.AnimationType.Rage);
    }

    /// <summary>Shows that the unit is poisoned.</summary>
    public void ApplyPoisonEffect()
    {
        // People have no shields. For them, this call shows the effect of poison.
        BattleUnit.SetShieldEffects(true);
        HealthBar?.ChangeDefaultColor(Colors.PoisonColor);
    }
}
