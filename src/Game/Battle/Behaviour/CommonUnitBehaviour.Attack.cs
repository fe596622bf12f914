using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The unit's melee attack, and its hesitation before it.</summary>
public abstract partial class CommonUnitBehaviour
{
    readonly List<ICommonBehaviour> aoeTargets = [];

    /// <summary>Whether the current blow is critical. Decided before its clip begins.</summary>
    public bool IsNextMeleeAttackCritical { get; set; }

    /// <summary>Whether another unit has granted this one a critical hit that it hasn't used yet.</summary>
    public bool HasPendingCriticalAttack { get; set; }

    /// <summary>The clip of a critical blow; 0 if the figure has none.</summary>
    public int ClipMeleeCritical { get; set; }
    public List<int> MeleeAttackClips { get; } = [];

    /// <summary>Fills the list with all melee states of a figure: "Melee", "Melee2" and so on.</summary>
    public static void FindMeleeAttackClips(Animator animator, List<int> destList)
    {
        destList.Clear();
        if (animator.HasState(ClipData.HashMelee))
            destList.Add(ClipData.HashMelee);

        // The numbers start at 1 or 2, because the first state is usually just called "Melee".
        for (int number = 1; ; number++)
        {
            int clip = ClipData.Hash(ClipData.StringMelee + number);
            if (animator.HasState(clip))
                destList.Add(clip);
            else if (number > 1)
                return;
        }
    }

    public int GetRandomMeleeAttackClip() => GameController.Instance.Dice.Pick(MeleeAttackClips);

    /// <summary>Chooses the clip of the next blow.</summary>
    protected virtual int GetMeleeClip() =>
        ClipMeleeCritical != 0 && IsNextMeleeAttackCritical ? ClipMeleeCritical : GetRandomMeleeAttackClip();

    /// <summary>Decides whether a blow is critical, and uses up a granted critical hit.</summary>
    public bool UseMeleeCriticalAttack() =>
        UsePendingCriticalAttack() || creature.MeleeDamage.CheckIfCritical(GameController.Instance.Dice);

    /// <summary>Uses up the critical hit that another unit has granted.</summary>
    /// <returns>false if no critical hit was granted</returns>
    public bool UsePendingCriticalAttack()
    {
        bool wasPending = HasPendingCriticalAttack;
        HasPendingCriticalAttack = false;
        return wasPending;
    }

    /// <summary>Strikes the target, or all enemies within reach if the unit's attack hits an area.</summary>
    /// <returns>true if the blow killed</returns>
    public virtual bool Attack(bool isCritical)
    {
        var target = Target;
        if (target is { IsDead: true })
            return false;

        // Bases and items get an ordinary blow, because area attacks don't hit them.
        if (creature.Template.AoeRadius > 0 && UnitTargeter.CanMeleeAoeAttackTarget(target))
            return AttackAllInReach(isCritical);

        return Targeter.IsTargetInMeleeZone(target) && Strike(target, isCritical);
    }

    bool AttackAllInReach(bool isCritical)
    {
        Targeter.GetMeleeAoeTargets(aoeTargets);
        bool killed = false;
        foreach (var target in aoeTargets)
            killed |= Strike(target, isCritical);

        aoeTargets.Clear();
        return killed;
    }

    /// <summary>Returns the damage of one blow before the target's resistance. It is the same for every target.</summary>
    public int GetDamageForTarget(ICommonBehaviour target) => creature.MeleeDamage.Value;

    bool Strike(ICommonBehaviour target, bool isCritical) =>
        AttackManager.DoAttack(this, target, GetDamageForTarget(target), creature.MeleeDamage.Type, MoveDirectionX, options =>
        {
            options.Critical = isCritical;
            options.CritMultiplier = creature.CritMultiplier;
            ModifyAttackOptions(options);
        });

    /// <summary>Lets derived classes add options to each blow.</summary>
    protected virtual void ModifyAttackOptions(AttackOptions o) { }

    /// <summary>Lets derived classes show that the unit hesitates.</summary>
    protected virtual void SetConfuse(bool isConfuse) { }

    /// <summary>Sometimes makes the unit hesitate before a blow. Less aggressive units hesitate more often.</summary>
    protected virtual IEnumerator<float> CoBeforeMeleeAttack(int clipWait)
    {
        if (!HaveIdle)
            yield break;

        bool hesitates = Aggression <= GameController.Instance.Dice.Percent();
        SetConfuse(hesitates);

        if (hesitates)
            yield return Timing.WaitFor(CoDoActionBeforeAttack(clipWait));
    }

    /// <summary>Idles before a blow, and as long as the unit's aggression is 0.</summary>
    protected virtual IEnumerator<float> CoDoActionBeforeAttack(int clipWait)
    {
        yield return Timing.WaitFor(CoIdle(clipWait));
        while (!IsDead && Aggression == 0)
            yield return Timing.WaitFor(CoPlayClipOnce(clipWait));
    }
}
