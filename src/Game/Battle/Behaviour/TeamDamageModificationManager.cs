namespace Skelmoor;

/// <summary>Multipliers on the damage that one side takes, for each type of damage and each source.</summary>
public sealed class TeamDamageModificationManager
{
    readonly Dictionary<DamageType, Dictionary<object, float>> receiveDmgMultipliers = [];

    /// <summary>Raised when at least one multiplier applied to a hit.</summary>
    public event Action<ICommonBehaviour, DamageType> DamageModified = delegate { };

    public int ModifyReceivedDamage(DamageType damageType, int damage, ICommonBehaviour target)
    {
        if (!receiveDmgMultipliers.TryGetValue(damageType, out var multipliers) || multipliers.Count == 0)
            return damage;

        float modifiedDamage = damage;
        foreach (float multiplier in multipliers.Values)
            modifiedDamage *= multiplier;

        DamageModified(target, damageType);
        return (int)modifiedDamage;
    }

    public void SetReceivedDamageMultiplier(object sender, DamageType damageType, float multiplier)
    {
        if (!receiveDmgMultipliers.TryGetValue(damageType, out var multipliers))
        {
            multipliers = [];
            receiveDmgMultipliers[damageType] = multipliers;
        }

        multipliers[sender] = multiplier;
    }

    public void ClearReceivedDamageMultiplier(object sender, DamageType damageType) =>
        receiveDmgMultipliers.GetValueOrDefault(damageType)?.Remove(sender);
}
