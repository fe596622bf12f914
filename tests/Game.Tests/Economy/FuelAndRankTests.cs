using System.Text;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Fuel, which refills over time, and ranks, which are earned with XP.</summary>
public sealed class FuelAndRankTests : EngineTest
{
    static readonly DateTime noon = new(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    static ConfigValues Table(string json) => ConfigValues.Read(Encoding.UTF8.GetBytes(json), new ConfigReport());

    public FuelAndRankTests() =>
        WebConfigParams.Reader.LoadItems(Table("""{ "param_MaxStamina": 20, "param_MaxPlayerRank": 3 }"""));

    /// <summary>The saved fuel, and the fuel after this many minutes in a tank for 20. A unit of fuel takes an hour.</summary>
    [Theory]
    [InlineData(19, 150, 20)]
    [InlineData(10, 330, 15)]
    [InlineData(10, 59, 10)]
    [InlineData(25, 600, 25)]
    [InlineData(0, 6_000_000, 20)]
    [InlineData(10, -60, 10)]
    public void Fuel_refills_over_time(int savedFuel, int minutes, int expected)
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("StaminaManager.stamina", savedFuel);
        saver.SaveItem("StaminaManager.lastGainTime", noon);

        var tank = new StaminaManager { Now = () => noon.AddMinutes(minutes) };
        tank.OnLoad(SaveGameLoaders.Default, SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
        Assert.Equal(expected, tank.Stamina);
    }

    [Fact]
    public void The_wait_for_fuel_begins_when_the_tank_is_no_longer_full()
    {
        var now = noon;
        var tank = new StaminaManager { Now = () => now };
        tank.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        Assert.Equal((20, true), (tank.Stamina, tank.IsFull));

        Pass(minutes: 45);
        tank.Remove(3);
        Pass(minutes: 90);
        Assert.Equal((18, TimeSpan.FromMinutes(30)), (tank.Stamina, tank.RemainingTime));
        Assert.Equal(TimeSpan.FromMinutes(90), tank.GetTimeUntilStaminaFill());
        tank.Remove(1);
        Assert.Equal((TimeSpan.FromMinutes(30), TimeSpan.FromMinutes(150)), (tank.RemainingTime, tank.GetTimeUntilStaminaFill()));

        // two units at once, as after a break, but only once
        tank.Remove(10);
        Pass(minutes: 120);
        Pass(minutes: 0);
        Assert.Equal((9, TimeSpan.FromMinutes(30)), (tank.Stamina, tank.RemainingTime));

        void Pass(int minutes)
        {
            now = now.AddMinutes(minutes);
            tank.OnNTPBasedDateChanged(now);
        }
    }

    [Fact]
    public void XP_raise_the_rank_and_each_rank_has_a_reward()
    {
        var ranks = new RankStorage();
        ranks.LoadItems(Table("""
            { "rank_1": { "XP": 0 }, "rank_2": { "XP": 100, "reward": "Coins 40" }, "rank_3": { "XP": 250, "reward": "Coins 60" },
              "rank_4": { "XP": 900, "reward": "Coins 80" } }
            """));

        var events = new List<string>();
        ranks.ExpGained += (current, delta) => events.Add($"{current} {delta}");
        ranks.LevelGained += () => events.Add("rank " + ranks.PlayerLevel);

        // 150 XP are owned at once, but count only when they have flown to the bar
        ranks.AddXPToStash(150);
        Assert.Equal((1, 0.0f), (ranks.PlayerLevel, ranks.PlayerExpPercentToNextRank));
        ranks.AddXPFromStash(50);
        Assert.Equal(0.5f, ranks.PlayerExpPercentToNextRank);
        ranks.AddXPFromStash(100);
        Assert.Equal(50 / 150f, ranks.PlayerExpPercentToNextRank);

        // the third rank is the highest, although the table has a fourth
        ranks.AddXP(500);
        ranks.AddXP(500);
        Assert.Equal(["50 50", "150 100", "rank 2", "250 100", "rank 3"], events);
        Assert.Equal(1, ranks.PlayerExpPercentToNextRank);

        Assert.Equal("Coins 40", ranks.Reward.ToString());
        ranks.TakeReward();
        Assert.Equal((true, false), (ranks.IsLevelReachedAndRewardTaken(2), ranks.IsLevelReachedAndRewardTaken(3)));
        ranks.TakeReward();
        Assert.Throws<InvalidOperationException>(ranks.TakeReward);
    }

    [Theory]
    [InlineData(0, null)]
    [InlineData(1, "Prem 1")]
    [InlineData(60, "Prem 5")]
    [InlineData(1830, "Prem 28")]
    [InlineData(3599, "Prem 50")]
    [InlineData(9999, "Prem 50")]
    public void Skipping_a_shorter_wait_costs_less(int seconds, string? price)
    {
        var skip = new SkipForCurrencyCalc("skip_");
        skip.LoadItems(Table("""{ "skip_0": { "Counter": 3600, "Cost": "Prem 50" }, "skip_1": { "Counter": 60, "Cost": "Prem 5" } }"""));
        Assert.Equal(price, skip.Calculate(seconds)?.ToString());
    }
}
