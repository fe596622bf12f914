namespace Skelmoor;

/// <summary>His blows, and the clips that the branches build their decisions from.</summary>
public abstract partial class CommonUnitBehaviour
{
    public List<int> MeleeAttackClips { get; } = [];

    /// <summary>0 if his figure has none.</summary>
    public int ClipMeleeCritical { get; private set; }
    public bool IsNextMeleeAttackCritical { get; set; }

    /// <summary>Somebody gave him a critical blow, which waits for his next one.</summary>
    public bool HasPendingCriticalAttack { get; set; }

    protected virtual void InitAnimationClips() { }

    /// <summary>Strikes now.</summary>
    /// <returns>true if it killed</returns>
    public virtual bool Attack(bool isCritical) => false;

    protected virtual void SetConfuse(bool isConfuse) { }

    protected virtual void ModifyAttackOptions(AttackOptions o) { }
}
