namespace Skelmoor.Tests;

public sealed class DamageResistTests
{
    [Theory]
    [InlineData(10, 0, 0, 10)]
    [InlineData(10, 0.00005f, 0, 10)]
    [InlineData(10, 0.01f, 0, 9)] // any resistance that isn't negligible takes at least one point
    [InlineData(1, 0.3f, 0, 0)]
    [InlineData(0, 0.3f, 0, 0)]
    [InlineData(5, 0.5f, 0, 3)] // halves are rounded to the even number
    [InlineData(3, 0.5f, 0, 1)]
    [InlineData(10, 0.5f, 0.5f, 8)] // half of the resistance is pierced
    [InlineData(10, 1, 0, 0)]
    [InlineData(10, 1, 1, 10)]
    [InlineData(int.MaxValue, 1, 0, 0)]
    public void Resistance_reduces_damage(int damage, float resist, float antiResist, int damageLeft) =>
        Assert.Equal(damageLeft, DamageResist.ApplyResistToDamage(DamageType.Melee, damage, resist, antiResist));

    [Theory]
    [InlineData(1.2f, 0, "invalid resist value")]
    [InlineData(float.NaN, 0, "invalid resist value")]
    [InlineData(0, -0.1f, "invalid antiResist value")]
    public void A_resistance_outside_0_to_1_is_refused(float resist, float antiResist, string complaint) => Assert.StartsWith(complaint,
        Assert.Throws<InvalidOperationException>(() => DamageResist.ApplyResistToDamage(DamageType.Melee, 10, resist, antiResist)).Message);
}
