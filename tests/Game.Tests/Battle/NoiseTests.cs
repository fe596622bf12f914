namespace Skelmoor.Tests;

public sealed class NoiseTests : BattleTest
{
    [Fact]
    public void Noise_fades_and_after_too_much_of_it_none_counts_for_a_while()
    {
        Begin();

        // the mission that Begin makes has no noise limit
        GameController.Settings.Mission = MissionsStorage.Instance.FirstMission;
        using var noiseManager = new NoiseManager(Battle.UnitRegister);

        var heardNoises = new List<int>();
        Events.Instance.BattleNoise += heardNoises.Add;

        var person = (CommonHumanBehaviour)Put(CreatureType.h_naked, 0);
        int max = (int)noiseManager.MaxNoise;
        var emitter = person.NoiseEmitter!;

        emitter.EmitNoise(max / 2);
        Seconds(1);
        Assert.Equal(max / 2 - BattleParams.Instance.NoiseReduceSpeed, noiseManager.Noise, 0.1f);
        emitter.EmitNoise(max);
        Assert.Equal(0, noiseManager.Noise);

        // noise doesn't count during the cooldown
        emitter.EmitNoise(1);
        Seconds(BattleParams.Instance.NoiseCooldownSeconds);
        emitter.EmitNoise(2);
        Events.Instance.BattleNoise -= heardNoises.Add;
        Assert.Equal([max / 2, max, 2], heardNoises);
    }
}
