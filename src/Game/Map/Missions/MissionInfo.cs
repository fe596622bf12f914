using System.Numerics;

namespace Skelmoor;

/// <summary>A mission of the campaign, as its row describes it. What the player has achieved is in <see cref="MissionsStorage"/>.</summary>
public sealed partial record MissionInfo
{
    /// <summary>The mission where a boss takes the barricade's place.</summary>
    const int CephalopodaMissionId = 808;

    public enum WeatherTypes { None, Sandstorm, Rain }

    public int Id { get; private init; }

    /// <summary>A side mission: the player can go on without it.</summary>
    public bool IsAdditional { get; private init; }
    public int SetId { get; private init; }

    /// <summary>The health of the enemies' base, or of the boss in its place.</summary>
    public uint HP { get; internal init; }

    // Waves, as Spawner reads them. Tools replace them to try others.
    public string ZombieStartWave { get; internal init; } = "";
    public string ZombieMainWave { get; internal init; } = "";
    public string ZombieFinalWave { get; internal init; } = "";

    /// <summary>The zombies that climb out of the road, and how often.</summary>
    public string SpawnUnderTheRoad { get; private init; } = "";
    public int MissionTimeSeconds => TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.LevelTime);
    public bool MainWaveHasBandits { get; private init; }

    /// <summary>Whether the bus always takes damage here. Any win that it survives then earns all stars.</summary>
    public bool IsBusDamageGuaranteed { get; private init; }
    public int NoiseLevel { get; private init; }

    /// <summary>The wave that comes when the fight has become too loud. Its pauses don't count.</summary>
    public string NoiseDeck { get; private init; } = "";

    /// <summary>What the driver steps out to say at the beginning; null if she stays on board.</summary>
    public DriverMoveFromBus.DriverState? Driver { get; private init; }

    /// <summary>How long people's cards rest, as a share of the usual time: less where the player has only two or three.</summary>
    public float RestShare { get; private init; } = 1;

    /// <summary>Seconds between two drops of water on the road.</summary>
    public int WaterDropInterval { get; private init; } = int.MaxValue;
    public int WaterPerDrop { get; private init; } = 1;

    /// <summary>What enemies drop: entries of kind, how often, how much, weight.</summary>
    public string InBattleReward { get; private init; } = "";
    public int FirstCoins { get; private init; }
    public int NextCoins { get; private init; }
    public int FirstXP { get; private init; }
    public int NextXP { get; private init; }

    /// <summary>Items that a win may bring, each with its chance.</summary>
    public string RewardItems { get; private init; } = "";

    public string BackgroundName { get; private init; } = "";
    public string ForegroundName { get; private init; } = "";
    public Color? CameraOverlayColor { get; private init; }

    /// <summary>The name of the weather, then the settings of its effect.</summary>
    public string Weather { get; private init; } = "";
    public WeatherTypes WeatherType { get; private init; }

    /// <summary>How hard the player is told that the mission is, from 0 to 3.</summary>
    public int MissionComplexity { get; private init; }
    public bool HasBoss { get; private init; }
    public CutsceneManager.CutsceneId Cutscene { get; private init; }
    public IReadOnlyList<MissionObject> MissionObjects { get; private init; } = [];
    public ExtraCar ExtraCarInfo { get; private init; } = new();

    public bool IsCephalopodaMission => Id == CephalopodaMissionId;

    /// <summary>Whether the bandits wait there with a bus of their own.</summary>
    public bool HasBanditTruck => Id == BattleParams.Instance.BanditTruckMissionId;

    /// <summary>The feature that opens the mission. It has a row only if the mission needs stars.</summary>
    public string FeatureID => $"Feature.Mission_{Id}";

    public int FuelPrice => IsAdditional ? WebConfigParams.Instance.StaminaSpendSideBattle : WebConfigParams.Instance.StaminaSpendBattle;

    /// <summary>Returns the coins and XP that a win pays. Items are drawn apart from them.</summary>
    public QuestReward GetReward(bool isFirstWin)
    {
        int coins = isFirstWin ? FirstCoins : NextCoins;
        var reward = SafeManager.CalculateSafeCoinsReward(coins);
        reward.Currencies[InGameCurrencies.Coins] = coins;
        reward.XP = isFirstWin ? FirstXP : NextXP;
        return reward;
    }

    public static bool IsHaveBanditsInDeck(IEnumerable<DeckItem> deck) =>
        deck.Any(static card => card.Type == DeckItem.ItemType.Creature && UnitsManager.IsBandit(card.CreatureType));

    /// <summary>A vehicle in the road with units in it, and something in its boot.</summary>
    /// <param name="Name">null if there is no vehicle</param>
    /// <param name="ExtraWave">the units in it, as a wave</param>
    /// <param name="ExtraReward">what the player finds in the boot</param>
    public sealed record ExtraCar(string? Name = null, Vector3 Position = default, string ExtraWave = "", string ExtraReward = "");

    /// <summary>Something that stands in the road from the start.</summary>
    public sealed record MissionObject(string Name, int X, int Z);
}
