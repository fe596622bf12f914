namespace Skelmoor.Tests;

/// <summary>What a hire waits for: water, and the cooldown of the card.</summary>
public sealed class HiringTests : BattleTest
{
    const CreatureType Person = CreatureType.h_naked;

    static CooldownManager Cooldowns => Battle.CooldownManager;
    static double CooldownSeconds => UnitsManager.GetTemplate(Person).Cooldown.TotalSeconds;

    /// <summary>
    /// After 40 % of a cooldown: the multiplier is that of the cooldown, the ratio its progress, and water grows this many times as fast.
    /// </summary>
    [Theory]
    [InlineData(1, false, 1, 0.4, 1)]
    [InlineData(2, false, 1, 0.8, 2)]
    [InlineData(1, true, 1, 0, 0)]
    [InlineData(1, false, 0.5, 0.8, 1)]
    [InlineData(2, false, 4, 0.2, 2)]
    public void Cooldowns_and_water_follow_the_speed_of_the_battle(float speed, bool isPaused, float multiplier, float ratio, int waterRate)
    {
        Begin();

        var water = Battle.LeftTeam.WaterManager.Water;
        Cooldowns.ApplyCooldownMult(this, multiplier);
        Cooldowns.UpdateLastCallTime(Person);

        int before = water.Resource;
        Battle.BattleSpeed = speed;
        Battle.IsBattlePaused = isPaused;

        double seconds = CooldownSeconds * 0.4;
        Frames((int)Math.Round(seconds / Clock.StepLength));

        Assert.Equal(ratio, Cooldowns.GetCooldownRatio(Person), 0.02f);

        int gain = (int)(seconds * waterRate * BattleParams.Instance.WaterGainSpeedPer10Seconds / 10);
        Assert.InRange(water.Resource - before, gain - 1, gain + 1);
    }

    [Fact]
    public void A_cooldown_that_began_under_the_energy_drink_keeps_its_pace_and_the_next_one_is_normal()
    {
        Begin();

        float changePercent = BuffManager.Instance.GetOptionValue(BuffManager.Type.EnergyDrink, BuffManager.OptionType.Value);
        float cooldownMultiplier = 1 + changePercent / 100;
        Cooldowns.SetBuffActive(true);
        Cooldowns.UpdateLastCallTime(Person);
        Cooldowns.SetBuffActive(false);
        Seconds((float)CooldownSeconds * cooldownMultiplier);
        Assert.Equal(1, Cooldowns.GetCooldownRatio(Person), 0.02f);

        Cooldowns.UpdateLastCallTime(Person);
        Seconds((float)CooldownSeconds * cooldownMultiplier);
        Assert.Equal(cooldownMultiplier, Cooldowns.GetCooldownRatio(Person), 0.02f);
    }

    [Fact]
    public void A_new_price_applies_to_one_side_only_and_not_to_units_already_on_the_road()
    {
        Begin();

        var price = Battle.LeftTeam.CostManager.GetCost(Person);
        int defaultPrice = price.Amount;
        var unitHiredBefore = Put(Person, 0);
        (object? Sender, int Difference) lastChange = default;
        price.Changed += (cost, sender, oldAmount) => lastChange = (sender, cost.Amount - oldAmount);

        price.ChangeCost(newValue: 0, this);

        Assert.Equal((this, -defaultPrice), lastChange);
        Assert.Equal(defaultPrice, unitHiredBefore.SpawnInfo.OnSpawnCost!.Amount);
        Assert.Equal(defaultPrice, Battle.RightTeam.CostManager.GetCost(Person).Amount);
        Battle.LeftTeam.WaterManager.Water.Resource = 0;
        Cooldowns.ForceCooldownEnd(Person);
        Assert.True(Battle.HireDesk.Hire(Person));
    }
}
