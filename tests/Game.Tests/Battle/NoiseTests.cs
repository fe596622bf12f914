namespace Skelmoor.Tests;

public sealed class NoiseTests : BattleTest
{
    [Fact]
    public void Noise_fades_and_after_too_much_of_it_none_counts_for_a_while()
    {
        Begin();
        // The test's own mission bears none.
        GameController.Settings.Mission = MissionsStorage.Instance.FirstMission;
        using var noise = new NoiseManager(Battle.UnitRegister);
        var heard = new List<int>();
        Events.Instance.BattleNoise += heard.Add;
        var swimmer = (CommonHumanBehaviour)Put(CreatureType.h_naked, 0);
        int enough = (int)noise.MaxNoise;
        var ear = swimmer.NoiseEmitter!;

        ear.EmitNoise(enough / 2);
        Seconds(1);
        Assert.Equal(enough / 2 - BattleParams.Instance.NoiseReduceSpeed, noise.Noise, 0.1f);
        ear.EmitNoise(enough);
        Assert.Equal(0, noise.Noise);
        ear.EmitNoise(1);
        Seconds(BattleParams.Instance.NoiseCooldownSec);
        ear.EmitNoise(2);
        Events.Instance.BattleNoise -= heard.Add;
        Assert.Equal([enough / 2, enough, 2], heard);
    }
}
