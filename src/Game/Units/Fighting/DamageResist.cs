namespace Skelmoor;

/// <summary>
/// The share of each kind of damage that a unit resists, and the share of others' resistance that its own hits ignore. All are from 0
/// to 1.
/// </summary>
public sealed class DamageResist
{
    /// <summary>Smaller resistances are rounding errors, and have no effect.</summary>
    const float MinResist = 0.0001f;

    readonly float[] resists;
    readonly float[] antiResists;

    public DamageResist()
    {
        int typeCount = Enum.GetValues<DamageType>().Length;
        resists = new float[typeCount];
        antiResists = new float[typeCount];
    }

    DamageResist(DamageResist other)
    {
        resists = [.. other.resists];
        antiResists = [.. other.antiResists];
    }

    public float GetResist(DamageType type) => resists[(int)type];

    /// <summary>Returns the share of a victim's resistance that this unit's hits ignore.</summary>
    public float GetAntiResist(DamageType type) => antiResists[(int)type];

    public void SetResist(DamageType type, float amount) => resists[(int)type] = amount;

    /// <summary>Sets the share of a victim's resistance that this unit's hits ignore.</summary>
    public void SetAntiResist(DamageType type, float amount) => antiResists[(int)type] = amount;

    public DamageResist Clone() => new(this);

    /// <summary>Returns the damage after resistance. Even a small resistance removes a point.</summary>
    /// <param name="type">makes no difference here: the caller has looked up the resistance to it</param>
    /// <param name="antiResist">the share of the resistance that the hit ignores</param>
    public static int ApplyResistToDamage(DamageType type, int damage, float resist, float antiResist)
    {
        Check(resist, "invalid resist value");
        Check(antiResist, "invalid antiResist value");

        float share = resist - resist * antiResist;
        if (share < MinResist)
            return damage;

        int reduction = (int)MathF.Round(share * damage, MidpointRounding.ToEven);
        return Math.Max(0, damage - Math.Max(1, reduction));
    }

    static void Check(float share, string message)
    {
        bool isValid = share >= 0 && share <= 1;
        if (!isValid)
            throw new InvalidOperationException($"{message}: {share}");
    }
}
