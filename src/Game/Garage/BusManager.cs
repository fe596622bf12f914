using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The level of the player's bus, and what the bus gains by it. No unit's level goes beyond that of the bus, and the bus's never beyond the
/// player's rank.
/// </summary>
public sealed partial class BusManager : IHoldings
{
    public const int StartLevel = 1;
    public const CarId StartBus = CarId.Bus1;
    public const string BusSaveablePrefix = "BusManager.";

    const string LevelItem = BusSaveablePrefix + "Level", CurrentBusItem = BusSaveablePrefix + "CurrentBus";

    /// <summary>Games up to this one had more levels, and the player gets back what those had cost.</summary>
    const int LastVersionWithMoreLevels = 29199, MaxLevelAfterIt = 13;

    public static BusManager Instance { get; } = new();

    public event Action BusUpgraded = delegate { };

    /// <summary>Raised when the player has fitted or seen parts, so that fewer are new to him.</summary>
    public event Action RequireRedMarkRefresh = delegate { };

    public int Level { get; set; } = StartLevel;
    public CarId CurrentBus { get; set; } = StartBus;
    public static int MaxLevel => WebConfigParams.Instance.MaxBusLevel;
    public bool MaxLevelReached => Level == MaxLevel;

    public bool UpgradeAvailable => !MaxLevelReached && UpgradeAvailableByRank && UpgradeAvailableByCurrency;
    public bool UpgradeAvailableByRank => Level < RankStorage.Instance.PlayerLevel;
    public bool UpgradeAvailableByCurrency => MoneyManager.Instance.CanPayCost(UpgradeCost);

    /// <summary>The price of the next level. Fails at the last one.</summary>
    public QuestReward UpgradeCost => BusCharacteristicsStorage.Instance.GetCharacteristics(Level + 1).UpgradeCost.Clone();

    /// <summary>Buys the next level, which golden people reach, too. Throws if it can't be bought.</summary>
    public void Upgrade()
    {
        if (!UpgradeAvailable)
        {
            bool canPay = !MaxLevelReached && UpgradeAvailableByCurrency;
            throw new InvalidOperationException(
                $"Can't upgrade. MaxLevelReached {MaxLevelReached}, UpgradeAvailableByRank {UpgradeAvailableByRank}, UpgradeAvailableByCoins {canPay}");
        }
        MoneyManager.Instance.RemoveCurrency(UpgradeCost, "BusUpgradeLvl" + (Level + 1));
        Level++;
        Log.Guard(BusUpgraded);
        UnitUpgradeManager.Instance.UpgradeSpecialUpgradableUnit();
    }

    public void RaiseRequireRedMarkRefresh() => Log.Guard(RequireRedMarkRefresh);

    /// <summary>
    /// Returns the bus for those who fight against it: its paint, then each part and its place. Wheels that nobody has placed yet stay out,
    /// as every bus gets some.
    /// </summary>
    public static JsonArray GetBusInfoForPVPServer()
    {
        JsonArray info = [(int)PaintManager.Instance.Current];
        foreach (var part in CarPartsManager.Instance.GetEquippedParts(CarId.Bus1))
        {
            if (part.PositionID is not { } position)
                continue;
            info.Add((int)CarPartsPacker.PackCarPartIdToByte(part.Id));
            info.Add(position.Id);
        }
        return info;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(LevelItem, Level);

    public void CleanupBeforeOnLoad()
    {
        Level = StartLevel;
        CurrentBus = StartBus;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        Level = Math.Max(StartLevel, loaderServer.LoadItem(LevelItem, StartLevel));
        string car = loaderServer.LoadItem(CurrentBusItem, "") ?? "";
        CurrentBus = car == "" ? CarId.None : CarUtils.GetCarIdFromString(car);
        if (CurrentBus == CarId.None)
            CurrentBus = StartBus;
        if (loaderServer.LoadedVersion <= LastVersionWithMoreLevels && Level > MaxLevelAfterIt)
        {
            CompensationManager.Instance.CompensateMaxBusLevelDecrease(Level);
            Level = MaxLevelAfterIt;
        }
        Level = Math.Min(Level, MaxLevel);
    }
}
