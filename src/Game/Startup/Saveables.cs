/*
 * Hands the managers to SaveGameService, one RegisterSaveable call each. Register walks InOrder
 * from top to bottom, so a manager's place in the list decides when it is registered.
 */
namespace Skelmoor.SaveGame;

/// <summary>
/// All managers that are saved, in the order in which they save and load. Some need data that an earlier one has loaded.
/// </summary>
public static class Saveables
{
    /// <summary>
    /// Each access builds a new list and reads the managers' static properties again. Put a new
    /// manager below those whose loaded data it needs, and check both neighbours before moving one.
    /// A manager that isn't listed here is not registered by Register.
    /// </summary>
    public static IReadOnlyList<ISaveable> InOrder =>
    [
        SyncManager.Instance,
        NewIndicatorsManager.Instance,
        NewsManager.Instance,
        LocalizationManager.Instance,
        TimeManager.Default,
        MissionsStorage.Instance,
        StarsManager.Instance,
        FeaturesLocker.Instance,
        MoneyManager.Instance,
        Settings.Instance,
        CarPartsManager.Instance,
        TilesStorage.Instance,
        ItemStorage.Instance,
        Shop.Instance,
        StaminaManager.Instance,
        RankStorage.Instance,
        UnitsManager.Instance,
        UnitUpgradeManager.Instance,
        BattleItemUpgradeManager.Instance,
        TutorialStorage.Instance,
        SellerManager.Instance,
        SpecialQuestManager.Instance,
        SetManager.Instance,
        RateGame.Instance,
        Migration.Instance,
        BusManager.Instance,
        PaintManager.Instance,
        BuffManager.Instance,
        ZombiepediaManager.Instance,
        TimeBoxes.Instance,
        DailyQuestManager.Instance,
        WebConfigABTest.Instance,
        StoreService.Instance,
        WeeklyEventManager.Instance,
        DiscountsManager.Instance,
        DropManager.Instance,
        PVPScheduler.Instance,
        PVPManager.Instance,
        PVPServerPasswordHandler.Instance,
        AchievementService.Instance,
        PrivacyManager.Instance,
        ProductsManager.Instance,
        UnitSkinsManager.Instance,
        UserDataServerManager.Instance,
        SafeManager.Instance,
        SpecialPowerManager.Instance,
        CompensationManager.Instance,
        DPSManager.Instance,
        RouletteManager.Instance,
        OnLineRewardManager.Instance,
    ];

    /// <summary>
    /// Each call passes the whole list to the service again, so a second call repeats the
    /// registrations.
    /// </summary>
    public static void Register()
    {
        foreach (var saveable in InOrder)
            SaveGameService.Instance.RegisterSaveable(saveable);
    }
}
