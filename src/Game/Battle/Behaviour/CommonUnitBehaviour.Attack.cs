using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>His blow, and the moment in which he hesitates before it.</summary>
public abstract partial class CommonUnitBehaviour
{
    readonly List<ICommonBehaviour> aoeTargets = [];

    public bool IsNextMeleeAttackCritical { get; set; }

    /// <summary>Somebody granted him a critical hit, and he hasn't used it yet.</summary>
    public bool HasPendingCriticalAttack { get; set; }

    /// <summary>0 if his figure has none of its own.</summary>
    public int ClipMeleeCritical { get; set; }
    public List<int> MeleeAttackClips { get; } = [];

    /// <summary>Every state of a figure that is a blow: "Melee", "Melee2" and on.</summary>
    public static void FindMeleeAttackClips(Animator animator, List<int> destList)
    {
        destList.Clear();
        if (animator.HasState(ClipData.HashMelee))
            destList.Add(ClipData.HashMelee);
        for (int number = 1; ; number++)
        {
            int clip = ClipData.Hash(ClipData.StringMelee + number);
            if (animator.HasState(clip))
                destList.Add(clip);
            // The plain one usually stands for the first.
            else if (number > 1)
                return;
        }
    }

    public int GetRandomMeleeAttackClip() => GameController.Instance.Dice.Any(MeleeAttackClips);

    /// <summary>Of the next blow.</summary>
    protected virtual int GetMeleeClip() => ClipMeleeCritical != 0 && IsNextMeleeAttackCritical ? ClipMeleeCritical : GetRandomMeleeAttackClip();

    /// <summary>Decides it for one blow, and uses up what he was granted.</summary>
    public bool UseMeleeCriticalAttack() => UsePendingCriticalAttack() || creature.MeleeDamage.CheckIfCritical(GameController.Instance.Dice);

    public bool UsePendingCriticalAttack()
    {
        bool had = HasPendingCriticalAttack;
        HasPendingCriticalAttack = false;
        return had;
    }

    /// <summary>Strikes now: his target, or everybody near if his blows are wide.</summary>
    /// <returns>true if he killed</returns>
    public virtual bool Attack(bool isCritical)
    {
        var target = Target;
        if (target is { IsDead: true })
            return false;
        if (creature.Template.AoeRadius > 0 && UnitTargeter.CanMeleeAoeAttackTarget(target))
            return AttackEverybodyNear(isCritical);
        return Targeter.IsTargetInMeleeZone(target, 0) && Strike(target!, isCritical);
    }

    bool AttackEverybodyNear(bool isCritical)
    {
        Targeter.GetMeleeAoeTargets(aoeTargets);
        bool killed = false;
        foreach (var target in aoeTargets)
            killed |= Strike(target, isCritical);
        aoeTargets.Clear();
        return killed;
    }

    /// <summary>Of one blow, before anybody resists it. He strikes all alike.</summary>
    public int GetDamageForTarget(ICommonBehaviour target) => creature.MeleeDamage.Value;

    bool Strike(ICommonBehaviour target, bool isCritical) =>
        AttackManager.DoAttack(this, target, GetDamageForTarget(target), creature.MeleeDamage.Type, MoveDirectionX, options =>
        {
            options.Critical = isCritical;
            options.CritMultiplier = creature.CritMultiplier;
            ModifyAttackOptions(options);
        });

    /// <summary>What is special about his blows besides.</summary>
    protected virtual void ModifyAttackOptions(AttackOptions o) { }

    /// <summary>Others may see that he hesitates.</summary>
    protected virtual void SetConfuse(bool isConfuse) { }

    /// <summary>The less aggressive somebody is, the more often he thinks twice.</summary>
    protected virtual IEnumerator<float> CoBeforeMeleeAttack(int clipWait)
    {
        if (!HaveIdle)
            yield break;
        bool hesitates = Aggression <= GameController.Instance.Dice.Percent();
        SetConfuse(hesitates);
        if (hesitates)
            yield return Timing.WaitFor(CoDoActionBeforeAttack(clipWait));
    }

    /// <summary>Without any aggression he doesn't strike at all.</summary>
    protected virtual IEnumerator<float> CoDoActionBeforeAttack(int clipWait)
    {
        yield return Timing.WaitFor(CoIdle(clipWait));
        while (!IsDead && Aggression == 0)
            yield return Timing.WaitFor(CoPlayClipOnce(clipWait));
    }
}
