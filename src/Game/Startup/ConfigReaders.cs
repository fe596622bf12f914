namespace Skelmoor;

/// <summary>All readers of the configuration, in loading order. Later ones depend on earlier ones.</summary>
public static class ConfigReaders
{
    public static CommonReader[] InOrder =>
    [
        StarsManager.Instance,
        FeaturesLocker.Instance,
        ProductsManager.Instance,
        StoreService.Instance,
        BattleParams.Reader,
        WebConfigParams.Reader,
        UnitsManager.Instance,
        ItemStorage.Instance,
        UnitUpgradeManager.Instance,
        BattleItemUpgradeManager.Instance,
        XRayManager.Instance,
        Shop.Instance,
        TipsManager.Instance,
        MissionsStorage.Instance,
        CarPartsManager.Instance,
        RankStorage.Instance,
        SetManager.Instance,
        BuffManager.Instance,
        BusCharacteristicsStorage.Instance,
        DailyQuestManager.Instance,
        WeeklyEventManager.Instance.Config,
        WeeklyEventManager.Instance.EventRewardsByTop,
        DiscountsManager.Instance,
        TilesStorage.Instance,
        OnLineRewardManager.Instance,
        TimeBoxes.Instance,
        SkipForCurrencyCalc.TimeBoxes,
        PVPRewards.Instance,
        SpecialPowerManager.Instance,
        UnitSetManager.Instance,
        SynergyManager.Instance,
        SellerManager.Instance,
        SellerLimits.Instance,
        RouletteManager.Instance,
        DriverGifts.Instance,
    ];
}
