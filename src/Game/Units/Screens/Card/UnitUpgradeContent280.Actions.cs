namespace Skelmoor;

/// <summary>
/// The actions of a page's buttons. Levels and powers are paid for and granted together when the animation ends, so quitting the game
/// earlier costs nothing.
/// </summary>
public sealed partial class UnitUpgradeContent280
{
    static MenuManager Menus => MenuManager.Instance;

    UnitMenu280 UnitMenu => (UnitMenu280)Menu;

    void OnButtonHireClicked()
    {
        var unit = UnitId;
        var cost = Units.GetCost(unit);

        // Only a check. The unit is paid for below, at the moment when the player gets it.
        if (!ShopUtils.CheckCanPay(cost))
            return;
        if (!Units.SetUnitOwned(unit, spendAction: () => ShopUtils.TrySpendCurrency(cost, $"HireUnit_{unit}", allowSpend: true)))
            throw new InvalidOperationException("Failed to buy unit for coins, unit: " + unit);

        Levels.Upgrade(unit, Creature.UpgradeCategory, BusManager.Instance.Level);
        Refresh();
        Menu.Lock();
        UnitGreetingMenu.Greet([new SkinnedCreature(unit, Skin: 0)], Menu.Unlock);
    }

    void OnButtonUseClicked()
    {
        Menu.RaiseMenuClosedWithOptions(CommonMenu.CloseOptions.BlockRestoringMenus);
        if (Menus.CurrentMenu is not TeamMenu)
            Menus.Present<TeamMenu>(menu => menu.Init());

        Menus.GetMenu<TeamMenu>().ShowUnitToUsePanel(UnitId);
    }

    protected override void OnUpgradeButtonClicked()
    {
        if (!Units.IsHumanUnitAvailable(Creature))
            throw new InvalidOperationException("Trying to upgrade locked unit: " + UnitId);

        CloseEveryInfoBalloons();

        if (IsMaxLevel)
            OnUpgradeUnitSpecialPower();
        else if (NeedsBusLevel)
            WarningMessageManager.ShowMessage(Texts.Format("gui.menu.upgrade.needBusLevel", Level + 1));
        else if (CheckItemsAndMoney())
            AnimateUpgrade(animateNextItemSlots: IsPerson && IsLevelAfterNextUnlocked);
    }

    /// <summary>Whether the player has the coins, and a person has its items. If not, shows what is missing.</summary>
    bool CheckItemsAndMoney()
    {
        bool hasItems = !IsPerson || AreItemsInserted();
        return hasItems && IsEnoughMoney(UpgradeCost);
    }

    bool IsLevelAfterNextUnlocked =>
        Levels.GetNextRequirement(UnitId) is { } requirement && requirement.UpgradeLevel <= BusManager.Instance.Level;

    void OnUpgradeUnitSpecialPower()
    {
        var cost = SpecialPowerManager.SpecialPowerCost;
        if (!IsEnoughMoney(cost))
            return;

        Menu.Lock();
        ButtonUpgrade.Object.Active = false;

        upgradeSpecialPowerButton.AnimateItem(characteristicSpecialPowerButton.Middle, () =>
        {
            // The currency bars stay usable, so the player may have spent the money there.
            if (ShopUtils.TrySpendCurrency(cost, $"SpecialPowerBought.{UnitId}", allowSpend: true))
                Powers.SetSpecialPowerOpen(UnitId, isOpened: true);

            Refresh();
            Menu.Unlock();
        });
    }

    protected override void OnUpgradeAnimationCompleted()
    {
        base.OnUpgradeAnimationCompleted();

        // Created before the level is granted, because it compares the stats.
        var benefit = IsPerson ? new LevelBenefit(Creature) : null;
        if (IsPerson && Levels.Upgrade(UnitId, ItemStorage.Instance.UnitReservedItems))
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialUnitsUpgrade, 0);
        else if (!IsPerson && ItemLevels.HasResourcesForBattleItemUpgrade(UnitId))
            ItemLevels.Upgrade(UnitId);

        Menu.NeedSyncOnHide = true;
        Refresh();

        if (!IsActiveInScene)
            return;

        ShowBenefit(benefit?.Describe() ?? "");
        lvlIcon.Object.Scale = new Vector2(1.8f);
        lvlIcon.Object.TweenScale(1, 0.5f).WithEase(Ease.OutBack);
        skins.PlayGreeting();
    }

    static void OnGetUnitForStarsClick() => Menus.Present<StarsRewardMenu>(road => road.Init(starsRoadConfigForScroll: null));

    void OnButtonOpenBusMenuClicked() => MenuManager.Instance.Present<BusUpgradeMenu>(garage => garage.Init(Menu));

    void OnExclusiveSectionButtonClicked(ExclusiveUnitSection section)
    {
        var type = section.CurrentSectionType;
        if (type == ExclusiveUnitSection.SectionType.ShopBundle && UnitMenu.LeadsBackToOffer)
        {
            Menu.RaiseMenuClosed();
            return;
        }

        bool hasEnded = type != FindExclusiveSection();
        if (hasEnded)
        {
            Refresh();
            return;
        }

        switch (type)
        {
            case ExclusiveUnitSection.SectionType.ShopBundle:
                Menus.Present<OfferMenu>(offer => offer.InitActiveShopBundle(), MenuManager.PresentMenuOptions.HideTopMenu);
                break;
            case ExclusiveUnitSection.SectionType.Event:
                WeeklyEventMenu.Open();
                break;
            default:
                ShopMenu.Open(ShopMenu.OpenState.SeasonalEvent);
                break;
        }
    }

    protected override bool CanInsertItemInSlot(int slotIndex, CollectableItem item) =>
        item.GetValue(UnitUpgradeManager.GetUpgradeTypeForSlot(slotIndex, Creature)) != 0;
}
