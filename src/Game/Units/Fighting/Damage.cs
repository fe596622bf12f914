namespace Skelmoor;

/// <summary>The damage of one hit before resistances. Each unit on the road has its own copy.</summary>
/// <param name="critChance">from 0 to 1</param>
public sealed class Damage(DamageType type, int value = 0, float critChance = 0)
{
    public DamageType Type { get; set; } = type;
    public int Value { get; set; } = value;
    public float CritChance { get; set; } = critChance;

    public bool CheckIfCritical(Dice dice) => dice.Chance(CritChance);

    public Damage Clone() => new(Type, Value, CritChance);
}
