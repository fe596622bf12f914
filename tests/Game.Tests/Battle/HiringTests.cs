namespace Skelmoor.Tests;

/// <summary>What a hire waits for: water, and the rest of the card.</summary>
public sealed class HiringTests : BattleTest
{
    const CreatureType Swimmer = CreatureType.h_naked;

    static CooldownManager Cooldowns => Battle.CooldownManager!;
    static double Rest => UnitsManager.Instance.GetCreature(Swimmer)!.Cooldown.TotalSeconds;

    [Theory]
    [InlineData(1, false, 1, 0.4, 1)]
    [InlineData(2, false, 1, 0.8, 2)]
    [InlineData(1, true, 1, 0, 0)]
    [InlineData(1, false, 0.5, 0.8, 1)]
    [InlineData(2, false, 4, 0.2, 2)]
    public void Rest_and_water_keep_the_battles_time(float speed, bool isPaused, float multiplier, float ratio, int times)
    {
        Begin();
        var water = Battle.LeftTeam.WaterManager!.Water;
        Cooldowns.ApplyCooldownMult(this, multiplier);
        Cooldowns.UpdateLastCallTime(Swimmer);
        int before = water.Resource;
        Battle.BattleSpeed = speed;
        Battle.IsBattlePaused = isPaused;

        double seconds = Rest * 0.4;
        Frames((int)Math.Round(seconds / Clock.StepLength));

        Assert.Equal(ratio, Cooldowns.GetCooldownRatio(Swimmer), 0.02f);
        Assert.InRange(water.Resource - before, (int)(seconds * times) - 1, (int)(seconds * times) + 1);
    }
}
