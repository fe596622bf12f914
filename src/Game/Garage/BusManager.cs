using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The level of the player's bus. It limits the levels of all units, and is limited by the player's rank.</summary>
public sealed partial class BusManager : IPlayerProgress
{
    public const int StartLevel = 1;
    public const CarId StartBus = CarId.Bus1;
    public const string BusSaveablePrefix = "BusManager.";

    const string LevelKey = BusSaveablePrefix + "Level", CurrentBusKey = BusSaveablePrefix + "CurrentBus";

    public static BusManager Instance { get; } = new();

    public event Action BusUpgraded = delegate { };

    /// <summary>Raised when the player has fitted or seen new parts.</summary>
    public event Action RequireRedMarkRefresh = delegate { };

    public int Level { get; set; } = StartLevel;
    public CarId CurrentBus { get; set; } = StartBus;
    public static int MaxLevel => WebConfigParams.Instance.MaxBusLevel;
    public bool MaxLevelReached => Level == MaxLevel;

    public bool UpgradeAvailable => !MaxLevelReached && UpgradeAvailableByRank && UpgradeAvailableByCurrency;
    public bool UpgradeAvailableByRank => Level < RankStorage.Instance.PlayerLevel;
    public bool UpgradeAvailableByCurrency => MoneyManager.Instance.CanPayCost(UpgradeCost);

    /// <summary>The price of the next level. Throws at the last one.</summary>
    public QuestReward UpgradeCost => BusCharacteristicsStorage.Instance.GetCharacteristics(Level + 1).UpgradeCost.Clone();

    /// <summary>Buys the next level, and raises golden people to it. Throws if it can't be bought.</summary>
    public void Upgrade()
    {
        if (!UpgradeAvailable)
        {
            // The last level has no next price.
            bool canPay = !MaxLevelReached && UpgradeAvailableByCurrency;
            throw new InvalidOperationException(
                $"Can't upgrade. MaxLevelReached {MaxLevelReached}, UpgradeAvailableByRank {UpgradeAvailableByRank}, "
                + $"UpgradeAvailableByCoins {canPay}");
        }

        MoneyManager.Instance.RemoveCurrency(UpgradeCost, "BusUpgradeLvl" + (Level + 1));
        Level++;
        Log.SafeInvoke(BusUpgraded);
        UnitUpgradeManager.Instance.UpgradeSpecialUpgradableUnit();
    }

    public void RaiseRequireRedMarkRefresh() => Log.SafeInvoke(RequireRedMarkRefresh);

    /// <summary>
    /// Returns the bus's data for its opponents: the paint, then each part and its position. Wheels without a position are left out,
    /// because every bus gets some.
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

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(LevelKey, Level);

    public void CleanupBeforeOnLoad()
    {
        Level = StartLevel;
        CurrentBus = StartBus;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        Level = Math.Max(StartLevel, loaderServer.LoadItem(LevelKey, StartLevel));

        // only older versions saved this, when there were several vehicles
        string car = loaderServer.LoadItem(CurrentBusKey, "") ?? "";
        CurrentBus = car == "" ? CarId.None : CarUtils.GetCarIdFromString(car);
        if (CurrentBus == CarId.None)
            CurrentBus = StartBus;

        if (loaderServer.LoadedVersion < CompensationManager.BusRankCapVersion && Level > CompensationManager.BusRankCap)
        {
            CompensationManager.Instance.CompensateMaxBusLevelDecrease(Level);
            Level = CompensationManager.BusRankCap;
        }

        Level = Math.Min(Level, MaxLevel);
    }
}
