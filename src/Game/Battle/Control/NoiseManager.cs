namespace Skelmoor;

/// <summary>
/// Adds up the noise of the player's side, which fades over time. Too much of it wakes the zombies under the road, and then noise doesn't
/// count for a while. Only the campaign uses this.
/// </summary>
public sealed class NoiseManager : IDisposable
{
    /// <summary>A unit or item that can make noise. Without an emitter it is silent.</summary>
    public interface INoiseEntity
    {
        NoiseEmitter? NoiseEmitter { get; set; }
    }

    public sealed class NoiseEmitter(NoiseManager listener)
    {
        public void EmitNoise(int noiseAmount) => listener.OnNoise(noiseAmount);
    }

    readonly UnitRegister unitRegister;
    readonly NoiseEmitter emitter;
    readonly List<DeckItem> noiseDeck = [];

    /// <summary>When noise counts again, in fixed time.</summary>
    double cooldownEnd = double.MinValue;

    /// <summary>The current amount of noise, which fades with time.</summary>
    public float Noise { get; private set; }

    /// <summary>Amount of noise that wakes the zombies of this mission.</summary>
    public float MaxNoise { get; }

    public NoiseManager(UnitRegister unitRegister)
    {
        this.unitRegister = unitRegister;
        emitter = new NoiseEmitter(this);

        if (GameController.Instance.BattleMode.Mission is not { } mission)
            return;

        MaxNoise = mission.NoiseLevel;
        noiseDeck = Spawner.ParseDeckFromString(mission.NoiseDeck).FindAll(it => it.Type == DeckItem.ItemType.Creature);
        unitRegister.LeftUnitAdded += AddNoiseEmitter;
        GameController.Instance.FixedStepEvent += FadeNoise;
    }

    public void Dispose()
    {
        unitRegister.LeftUnitAdded -= AddNoiseEmitter;
        GameController.Instance.FixedStepEvent -= FadeNoise;
    }

    void AddNoiseEmitter(ICommonBehaviour unit)
    {
        if (unit is INoiseEntity noisy)
            noisy.NoiseEmitter = emitter;
    }

    bool IsOnCooldown => !Clock.HasReached(cooldownEnd);

    void OnNoise(int amount)
    {
        if (IsOnCooldown)
            return;

        Noise += amount;
        Events.Instance.RaiseBattleNoise(amount);

        if (Noise < MaxNoise)
            return;

        Noise = 0;
        cooldownEnd = Clock.Fixed + BattleParams.Instance.NoiseCooldownSeconds;

        var spawner = GameController.Instance.RightTeam.Spawner as ZombieSpawner;
        foreach (var zombie in noiseDeck)
            spawner?.SpawnFromRoad(zombie);
    }

    void FadeNoise()
    {
        if (!IsOnCooldown)
            Noise = Math.Max(0, Noise - BattleParams.Instance.NoiseReduceSpeed * Clock.Step);
    }
}
