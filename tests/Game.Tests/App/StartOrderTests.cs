using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>
/// Checks the order in which managers start and save. Some depend on earlier ones when they start, and saves are read in the order in
/// which they were written. So a new manager must be added to these lists, too.
/// </summary>
public sealed class StartOrderTests
{
    static readonly string[] managers =
    [
        "AWSManager", "LocalizationManager", "AdManager", "LeaderboardService", "SyncManager", "StaminaManager", "RankStorage",
        "UnitUpgradeManager", "StoreService", "SellerManager", "RateGame", "BuffManager", "ZombiepediaManager", "ItemStorage",
        "CarPartsManager", "SpecialQuestManager", "RouletteManager", "FpsManager", "PaintManager", "Shop", "MoneyManager", "SetManager",
        "WeeklyEventManager", "DiscountsManager", "PVPScheduler", "PVPServerPasswordHandler", "RivalServices", "AchievementService",
        "BattleAchievements", "ProductsManager", "GestureManager", "StarsManager", "UserDataServerManager", "SafeManager",
        "CompensationManager",
    ];

    static readonly string[] saveables =
    [
        "SyncManager", "NewIndicatorsManager", "NewsManager", "LocalizationManager", "TimeManager", "MissionsStorage", "StarsManager",
        "FeaturesLocker", "MoneyManager", "Settings", "CarPartsManager", "TilesStorage", "ItemStorage", "Shop", "StaminaManager",
        "RankStorage", "UnitsManager", "UnitUpgradeManager", "BattleItemUpgradeManager", "TutorialStorage", "SellerManager",
        "SpecialQuestManager", "SetManager", "RateGame", "Migration", "BusManager", "PaintManager", "BuffManager", "ZombiepediaManager",
        "TimeBoxes", "DailyQuestManager", "WebConfigABTest", "StoreService", "WeeklyEventManager", "DiscountsManager", "DropManager",
        "PVPScheduler", "PVPManager", "PVPServerPasswordHandler", "AchievementService", "PrivacyManager", "ProductsManager",
        "UnitSkinsManager", "UserDataServerManager", "SafeManager", "SpecialPowerManager", "CompensationManager", "DPSManager",
        "RouletteManager", "OnLineRewardManager",
    ];

    [Fact]
    public void Managers_start_in_their_order() => Assert.Equal(managers, Launch.Managers.Select(it => it.Name));

    [Fact]
    public void Managers_save_in_their_order() => Assert.Equal(saveables, Saveables.InOrder.Select(it => it.GetType().Name));
}
