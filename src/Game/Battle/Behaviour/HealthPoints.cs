using System.Runtime.CompilerServices;

namespace Skelmoor;

/// <summary>Health, and a shield that takes hits first.</summary>
public sealed class HealthPoints(int max, int shieldMax)
{
    /// <summary>Chooses what a bar shows.</summary>
    public enum ValueType { None, HP, Shield }

    /// <summary>Raised when a method here changes health or shield, but not when a property is set.</summary>
    public event Action Changed = delegate { };

    /// <summary>Raised when a hit reduces health or shield, before <see cref="Changed"/>.</summary>
    public event Action Subtracted = delegate { };

    public int Max { get; set; } = max;
    public int Current { get; set; } = max;

    /// <summary>The shield's remaining points; 0 until it is restored.</summary>
    public int ShieldCurrent { get; set; }
    public int ShieldMax { get; set; } = shieldMax;

    /// <summary>Remaining health and shield together.</summary>
    public int Total => Current + ShieldCurrent;
    public bool IsEmpty => Current == 0;
    public bool IsMax => Current >= Max;
    public float CurrentInFraction => Max == 0 ? 0 : (float)Current / Max;
    public float CurrentInPercent => CurrentInFraction * 100;
    public float ShieldCurrentInFraction => ShieldMax == 0 ? 0 : (float)ShieldCurrent / ShieldMax;

    /// <summary>Subtracts a hit from the shield, or from the health if the shield is gone.</summary>
    /// <param name="pastShield">whether damage that exceeds the shield also reduces health</param>
    public void Subtract(int val, bool pastShield = false)
    {
        if (val < 0)
            throw new ArgumentOutOfRangeException(nameof(val), "Subtract " + val);

        int fromShield = Math.Min(val, ShieldCurrent);
        bool reachesHealth = fromShield == 0 || pastShield;
        int fromHealth = reachesHealth ? Math.Min(val - fromShield, Current) : 0;
        ShieldCurrent -= fromShield;
        Current -= fromHealth;

        if (fromShield + fromHealth == 0)
            return;

        Subtracted();
        Changed();
    }

    public void Restore(int val)
    {
        if (val < 0)
            throw new ArgumentOutOfRangeException(nameof(val), val, "Restore val");

        Current += Math.Min(val, Max - Current);
        Changed();
    }

    public void SetShield(int value)
    {
        ShieldMax = value;
        RestoreFullShield();
    }

    public void RestoreFullShield()
    {
        ShieldCurrent = ShieldMax;
        Changed();
    }

    public int GetMaxValue(ValueType valueType) => Choose(valueType, Max, ShieldMax);

    public int GetCurrentValue(ValueType valueType) => Choose(valueType, Current, ShieldCurrent);

    public float GetCurrentInFraction(ValueType valueType) => Choose(valueType, CurrentInFraction, ShieldCurrentInFraction);

    static T Choose<T>(ValueType valueType, T health, T shield, [CallerMemberName] string caller = "") => valueType switch
    {
        ValueType.HP => health,
        ValueType.Shield => shield,
        _ => throw new ArgumentOutOfRangeException(nameof(valueType), $"{caller}(): Unexpected value type in health points: {valueType}"),
    };
}
