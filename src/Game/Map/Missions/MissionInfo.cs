namespace Skelmoor;

/// <summary>A mission of the campaign, as configured in its row. The player's progress is in <see cref="MissionsStorage"/>.</summary>
public sealed partial record MissionInfo
{
    /// <summary>The campaign's last mission, which has a boss instead of a barricade.</summary>
    const int CephalopodaMissionId = 808;

    public enum WeatherTypes { None, Sandstorm, Rain }

    public int Id { get; private init; }

    /// <summary>Whether this is an optional side mission.</summary>
    public bool IsAdditional { get; private init; }
    public int SetId { get; private init; }

    /// <summary>The health of the enemies' base, or of the boss in its place.</summary>
    public uint HP { get; internal init; }

    // Waves, in the format of Spawner. Tools replace them to test others.
    public string ZombieStartWave { get; internal init; } = "";
    public string ZombieMainWave { get; internal init; } = "";
    public string ZombieFinalWave { get; internal init; } = "";

    /// <summary>The zombies that climb out of the road, and how often.</summary>
    public string SpawnUnderTheRoad { get; private init; } = "";

    /// <summary>Seconds until the final wave.</summary>
    public int MissionTimeSeconds => TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.LevelTime);
    public bool MainWaveHasBandits { get; private init; }

    /// <summary>Whether the bus always takes damage here. Any win that it survives then earns all stars.</summary>
    public bool IsMissionWithGuaranteedBusDamage { get; private init; }

    /// <summary>How much noise wakes the zombies of <see cref="NoiseDeck"/>.</summary>
    public int NoiseLevel { get; private init; }

    /// <summary>The wave that spawns when the fight gets too loud. Its pauses are ignored.</summary>
    public string NoiseDeck { get; private init; } = "";

    /// <summary>What the driver gets off to say at the start; null if she stays on the bus.</summary>
    public DriverMoveFromBus.DriverState? Driver { get; private init; }

    /// <summary>Multiplier for the cooldown of people's cards, lower while the player has only two or three.</summary>
    public float CooldownMultiplier { get; private init; } = 1;

    /// <summary>Seconds between two drops of water on the road.</summary>
    public int WaterDropInterval { get; private init; } = int.MaxValue;
    public int WaterPerDrop { get; private init; } = 1;

    /// <summary>Enemy drops: entries of kind, frequency, amount and weight.</summary>
    public string InBattleReward { get; private init; } = "";

    /// <summary>Coins for the first win. Each later one gives <see cref="NextCoins"/>.</summary>
    public int FirstCoins { get; private init; }
    public int NextCoins { get; private init; }
    public int FirstXP { get; private init; }
    public int NextXP { get; private init; }

    /// <summary>Items that a win may give, with their chances.</summary>
    public string RewardItems { get; private init; } = "";

    public string BackgroundName { get; private init; } = "";
    public string ForegroundName { get; private init; } = "";
    public Color? CameraOverlayColor { get; private init; }

    /// <summary>The name of the weather, followed by its effect's settings.</summary>
    public string Weather { get; private init; } = "";
    public WeatherTypes WeatherType { get; private init; }

    /// <summary>The difficulty shown to the player, from 0 to 3.</summary>
    public int MissionComplexity { get; private init; }
    public bool HasBoss { get; private init; }
    public CutsceneManager.CutsceneId Cutscene { get; private init; }
    public IReadOnlyList<MissionObject> MissionObjects { get; private init; } = [];
    public ExtraCar ExtraCarInfo { get; private init; } = new();

    /// <summary>Whether this is the last mission, with the last boss.</summary>
    public bool IsCephalopodaMission => Id == CephalopodaMissionId;

    /// <summary>Whether the bandits have their own bus there.</summary>
    public bool HasBanditTruck => Id == BattleParams.Instance.BanditTruckMissionId;

    /// <summary>The feature that unlocks the mission. It has a row only if the mission needs stars.</summary>
    public string FeatureID => $"Feature.Mission_{Id}";

    public int FuelPrice => IsAdditional ? WebConfigParams.Instance.StaminaSpendSideBattle : WebConfigParams.Instance.StaminaSpendBattle;

    /// <summary>Returns the coins and XP for a win. Items are chosen separately.</summary>
    public QuestReward GetReward(bool isFirstWin)
    {
        int coins = isFirstWin ? FirstCoins : NextCoins;
        // earned coins also fill the safe
        var reward = SafeManager.CalculateSafeCoinsReward(coins);
        reward.Currencies[InGameCurrencies.Coins] = coins;
        if (!RankStorage.Instance.IsFull)
            reward.XP = isFirstWin ? FirstXP : NextXP;

        return reward;
    }

    public static bool IsHaveBanditsInDeck(IEnumerable<DeckItem> deck) =>
        deck.Any(card => card.Type == DeckItem.ItemType.Creature && UnitsManager.IsBandit(card.CreatureType));

    /// <summary>A vehicle on the road with units inside, and loot in its boot.</summary>
    /// <param name="Name">null if there is no vehicle</param>
    /// <param name="ExtraWave">the units in it, as a wave</param>
    /// <param name="ExtraReward">what the player finds in the boot</param>
    public sealed record ExtraCar(string? Name = null, Vector3 Position = default, string ExtraWave = "", string ExtraReward = "");

    /// <summary>An object that is on the road from the start.</summary>
    public sealed record MissionObject(string Name, int X, int Z);
}
