namespace Skelmoor.Tests;

public sealed class HealthPointsTests
{
    /// <summary>The health before the hit is 10.</summary>
    [Theory]
    [InlineData(5, 8, false, 10, 0)]
    [InlineData(5, 8, true, 7, 0)]
    [InlineData(0, 15, false, 0, 0)]
    [InlineData(5, 3, true, 10, 2)]
    [InlineData(1, 999, false, 10, 0)]
    [InlineData(5, 5, true, 10, 0)]
    [InlineData(5, int.MaxValue, true, 0, 0)]
    public void A_shield_absorbs_the_whole_hit_that_breaks_it_unless_damage_may_pass_it(
        int shield, int hit, bool pastShield, int health, int shieldLeft)
    {
        var points = new HealthPoints(10, shield);
        points.RestoreFullShield();

        int changes = 0;
        points.Changed += () => changes++;

        points.Subtract(hit, pastShield);
        Assert.Equal((health, shieldLeft, 1), (points.Current, points.ShieldCurrent, changes));
    }

    [Fact]
    public void A_hit_without_damage_raises_no_event_and_healing_stops_at_the_maximum()
    {
        var points = new HealthPoints(10, shieldMax: 0);
        int hits = 0;
        points.Subtracted += () => hits++;

        points.Subtract(0);
        points.Subtract(4);
        points.Restore(100);
        Assert.Equal(1, hits);
        Assert.Equal(10, points.Current);
        Assert.True(points.IsMax);
        Assert.Throws<ArgumentOutOfRangeException>(() => points.Subtract(-1));
    }
}
