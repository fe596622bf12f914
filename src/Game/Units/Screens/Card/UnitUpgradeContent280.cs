/*
 * Keeps a unit's page in step with the player's progress: its skin, level, price and the ways to
 * get or improve it. Init binds the page to a unit and writes what is fixed for it, while Refresh
 * redraws what progress can change. Refresh fills the stats and abilities, settles the middle
 * button, then picks one bottom section, and checks the tutorial balloons last because they depend
 * on which buttons are visible. Persons and battle items share the page, and IsPerson decides
 * which manager supplies level limits and costs.
 */
using static Skelmoor.CreatureTemplate;

namespace Skelmoor;

/// <summary>One page of the unit card, for a person or a battle item. This part shows its state.</summary>
public sealed partial class UnitUpgradeContent280 : UpgradeableContent<CreatureType>
{
    /// <summary>
    /// An owned unit gets Use, or None if it is already selected for battle or its progress is
    /// being reset. For a unit not yet owned, a star price leads to Get or Stars; without one, the
    /// choice is Hire or None.
    /// </summary>
    public enum MiddleButtonType { None, Use, Hire, Stars, Get }

    /// <summary>What the bottom of the page shows.</summary>
    public enum SectionType { EmptySpace, Exclusive, NeedBusLevel, Upgradable, AutomaticUpgrade, MaxLevelNoSpecialPower, LevelReset }

    /// <summary>
    /// The right edge of a sentence at the bottom: beside a way to get the unit, beside the upgrade button's arrow, or alone.
    /// </summary>
    const float TextEndAtButton = 196, TextEndAtArrow = 164, TextEndAlone = Width - 3 * Border;

    /// <summary>
    /// Null until the first Init. The event handlers test it because a page can be enabled, and so
    /// subscribed, before it has a unit.
    /// </summary>
    CreatureTemplate? creature;
    /// <summary>
    /// Check receives these by reference, so that a later check can find the balloon that an
    /// earlier one opened.
    /// </summary>
    BalloonMessage? tutorialBuyUnitMessage, tutorialChangeUnitStatsMessage, tutorialGetUnitForStarsMessage;

    public CreatureType UnitId => EssenceId;
    public SectionType Section { get; private set; }

    /// <summary>
    /// The button that takes the unit along, gets it, or buys its next level; null if there is none. Special powers, which the last one
    /// sells too, are only bought by a click.
    /// </summary>
    public SceneObject? MainButton => IsAnimating
        ? null
        : mainButtons.Find(it => it.IsActiveInScene && !(it == ButtonUpgrade && IsMaxLevel))?.Object;

    /// <summary>
    /// RefreshMiddleButton writes it, and RefreshBottomEmpty reads it to see how much width the
    /// description has, so the button must be settled before the section.
    /// </summary>
    public MiddleButtonType MiddleButton { get; private set; }

    /// <summary>
    /// Valid only after Init has set the template; using it earlier fails with a null reference.
    /// </summary>
    CreatureTemplate Creature => creature!;
    bool IsPerson => UnitsManager.IsCollectableHumanPerson(UnitId);
    bool IsGolden => Creature.UpgradeCategory == CreatureUpgradeCategory.Golden;
    int Level => UnitsManager.GetPersonOrItemLevel(UnitId);
    bool IsMaxLevel => IsPerson ? Levels.IsMaxLevelReached(UnitId) : ItemLevels.IsMaxLevelReached(UnitId);
    /// <summary>
    /// The bus must be above the unit's level, not just equal to it. With unit and bus both at
    /// level 5 this is true, and the page asks for bus level 6; once the bus reaches 6, level 6 can
    /// be bought.
    /// </summary>
    bool NeedsBusLevel => BusManager.Instance.Level <= Level;
    QuestReward UpgradeCost => IsPerson ? Levels.GetUpgradeCost(UnitId) : ItemLevels.GetUpgradeCost(UnitId);
    string Description => UnitTexts.Describe(UnitId);

    static UnitsManager Units => UnitsManager.Instance;
    static UnitUpgradeManager Levels => UnitUpgradeManager.Instance;
    static BattleItemUpgradeManager ItemLevels => BattleItemUpgradeManager.Instance;
    static SpecialPowerManager Powers => SpecialPowerManager.Instance;

    protected override void OnCreate()
    {
        // The base method runs Build, which lays out the page, so handlers are attached only
        // afterwards.
        base.OnCreate();
        buttonUse.Clicked = OnButtonUseClicked;
        buttonHire.Clicked = OnButtonHireClicked;
        buttonGet.Clicked = OnGetUnitForStarsClick;
        buttonReset.Clicked = OnChangeUnitStatsButtonClicked;
        exclusiveSection.ButtonClicked += OnExclusiveSectionButtonClicked;
        skins.SkinChosen += OnSkinChosen;
        unitAbilitiesPanel.RequestCloseBalloons += CloseEveryInfoBalloons;

        foreach (var toggle in InfoToggles)
            toggle.RequestCloseBalloons += CloseEveryInfoBalloons;
    }

    /// <summary>
    /// Holds only the toggles that last as long as the page. The one on the set icon is created
    /// anew with each caption update and subscribes itself there.
    /// </summary>
    InfoToggle[] InfoToggles => [buttonInfo, characteristicSpecialPowerButton, upgradeSpecialPowerButton];

    /// <summary>
    /// The managers are shared and outlive the page's visibility, so each subscription here needs
    /// its counterpart in OnDisable; otherwise the handlers would run twice after the page is
    /// enabled again.
    /// </summary>
    protected override void OnEnable()
    {
        Units.UnitLockingChanged += OnUnitLockingChanged;
        UnitSkinsManager.Instance.CurrentSkinChanged += OnCurrentSkinChanged;
    }

    protected override void OnDisable()
    {
        Units.UnitLockingChanged -= OnUnitLockingChanged;
        UnitSkinsManager.Instance.CurrentSkinChanged -= OnCurrentSkinChanged;
    }

    void OnUnitLockingChanged(CreatureType unit)
    {
        if (creature != null && unit == UnitId)
            Refresh();
    }

    /// <summary>
    /// Handles skins changed elsewhere. A choice made on this page goes through OnSkinChosen, which
    /// updates the caption itself.
    /// </summary>
    void OnCurrentSkinChanged(CreatureType unit)
    {
        if (creature == null || unit != UnitId)
            return;

        // A skin chosen on this page is already visible.
        if (skins.Skin == UnitSkinsManager.Instance.GetCurrentSkin(unit))
            return;

        skins.Show(unit);
        SetupCaptionAndUnitSetIcon();
    }

    public override void Init(UpgradeableMenu<CreatureType> menu, CreatureType essenceId)
    {
        if (!UnitsManager.IsHumanPersonOrItem(essenceId))
            throw new InvalidOperationException("Invalid UnitId: " + essenceId);

        // Must come before the base call, which ends in Refresh, and Refresh already reads the
        // template. The lines after the base call may rely on UnitId, which it sets.
        creature = UnitsManager.GetTemplate(essenceId);
        base.Init(menu, essenceId);
        skins.Show(essenceId);
        gilding.Enabled = IsGolden;
        unitTypeImage.SetUnit(creature);
        costMana.Init(creature.Cost);

        textRarity.Text = Texts.GetUpper("gui.menu.upgrade.Rarity." + creature.Rarity);
        textRarity.Color = Colors.IsRareOrHigher(creature.Rarity) ? rareTextColor : commonTextColor;
        textRarity.OutlineColor = shadeColor;

        characterFightCategory.Text = Texts.Get("gui.menu.upgrade.FightCategory." + creature.FightCategory);
        textHire.Text = Texts.GetUpper(IsPerson ? "gui.menu.upgrade.hire" : "gui.menu.upgrade.buy");
        buttonInfo.SetupRoundButton(Description, Object);

        moraleIcon.Object.Active = IsPerson;
        // The morale that the person gives to others nearby.
        moraleText.Text = $"{creature.MoraleV2.BDMoral}";
        SetupCaptionAndUnitSetIcon();
    }

    /// <summary>
    /// The skin is stored before the caption is set up, because the caption and set icon are read
    /// back from the skin manager.
    /// </summary>
    void OnSkinChosen(SkinnedCreature unit)
    {
        CloseEveryInfoBalloons();
        UnitSkinsManager.Instance.SetCurrentSkin(unit);
        SetupCaptionAndUnitSetIcon();
    }

    void SetupCaptionAndUnitSetIcon()
    {
        var unit = new SkinnedCreature(UnitId, UnitSkinsManager.Instance.GetCurrentSkin(UnitId));
        caption.Text = UnitsManager.GetLocalizedName(unit).ToLocalUpper();
        // Runs on each Init and skin change, so old icons must go first or they would pile up.
        setIcons.DestroyChildren();

        var set = UnitSetManager.Instance.GetUnitSet(unit);
        if (set != UnitSet.None)
        {
            var icon = setIcons.AddIcon("icons/set_" + set, TextAnchor.MiddleCenter, 0, 0, scale: 1.5f);
            icon.IsRaycastTarget = true;
            var toggle = icon.Object.Add<InfoToggle>();
            toggle.Setup("icons/set_" + set, "icons/set_" + set, Texts.Get("unitset." + set), Object);
            toggle.RequestCloseBalloons += CloseEveryInfoBalloons;
        }

        // Sets the unit could join are listed below the main icon, smaller and paler, and without
        // a toggle. They are 16 apart: offsets -22, -38, -54 and so on, the same whether or not
        // there is a main icon.
        foreach (var (index, other) in UnitSkinsManager.Instance.GetJoinableUnitSets(UnitId).Index())
        {
            var icon = setIcons.AddIcon("icons/set_" + other, TextAnchor.MiddleCenter, 0, -22 - 16 * index, scale: 0.85f);
            icon.Color = Color.White.WithAlpha(0.7f);
        }
    }

    public override void Refresh()
    {
        // The animation of a new level ends with a refresh.
        if (IsAnimating)
            return;

        resetProgressCurrentPanel?.RemoveMissingItems();
        UpdateParamsPanels();
        RefreshAbilities();

        bool isOwned = Units.IsHumanUnitAvailable(Creature);
        // A unit at level 0 shows no badge, even when owned.
        lvlIcon.Object.Active = isOwned && Level > 0;
        lvlIcon.Level = Level;
        lvlIcon.Kind = UnitBadge.GetKind(UnitId);
        buttonReset.Object.Active = isOwned && Units.CanChangeUnitStats(UnitId);

        if (isOwned)
            RefreshAsHired();
        else
            RefreshAsAvailableToHire();

        CheckTutorialBalloons();
    }

    void RefreshAbilities()
    {
        unitAbilitiesPanel.Refresh(UnitId, Object);
        characteristicSpecialPowerButton.Object.Active = IsPerson;

        if (IsPerson)
            characteristicSpecialPowerButton.Refresh(UnitId, Object, Powers.IsSpecialPowerAvailableAndBought(UnitId));

        var icons = unitAbilitiesPanel.Buttons.ToList();
        // The text starts after the icons: at 9 with none, and one Spacing further right for each
        // icon.
        float left = 9 + icons.Count * UnitAbilitiesPanel.Spacing;
        // A person's special power is on the right.
        float right = IsPerson ? ColumnWidth - 39 : ColumnWidth - 6;
        Write(textAbility, GetAbilityText(icons), left, right);
    }

    /// <summary>Returns the text beside the icons. Two icons leave no room for one.</summary>
    string GetAbilityText(List<UnitAbilityButton> icons)
    {
        if (icons.Count > 0)
            return icons.Count == 1 ? icons[0].Description : "";

        // Reached only without icons: a special power already bought is described here, and
        // otherwise the text says that there are no abilities.
        return Powers.IsSpecialPowerAvailableAndBought(UnitId)
            ? Powers.GetSpecialPowerDescription(UnitId)
            : Texts.Get("gui.menu.upgrade.noAbilities");
    }

    void RefreshAsHired()
    {
        bool canBeAddedToDeck = !ResetProgressModeEnabled && !Units.UnitsSelectedForBattle.Contains(UnitId);
        RefreshMiddleButton(canBeAddedToDeck ? MiddleButtonType.Use : MiddleButtonType.None);

        // The order matters, as several conditions can hold at once. A person at the top level 10
        // with the bus at 10 also satisfies NeedsBusLevel, but must not be told to raise the bus
        // for a level 11 that doesn't exist. Likewise, a golden unit at its top level no longer
        // promises an automatic upgrade.
        if (ResetProgressModeEnabled)
            ShowSection(SectionType.LevelReset);
        else if (IsMaxLevel)
            RefreshBottomMaxLevel();
        else if (IsGolden)
            ShowSection(SectionType.AutomaticUpgrade);
        else if (NeedsBusLevel)
            RefreshBottomNeedBusLevel();
        else
            RefreshBottomUpgradable();
    }

    void RefreshBottomMaxLevel()
    {
        // Battle items stop here, so the special power offer below concerns persons only.
        if (!IsPerson || Powers.IsSpecialPowerAvailableAndBought(UnitId))
            RefreshBottomEmpty();
        else if (Powers.IsSpecialPowerAvailable(UnitId))
            RefreshBottomMaxLevelSpecialPower();
        else
            ShowSection(SectionType.MaxLevelNoSpecialPower);
    }

    /// <summary>Offers the special power in place of another level.</summary>
    void RefreshBottomMaxLevelSpecialPower()
    {
        ShowSection(SectionType.Upgradable);
        textUpgradeToLevel.Text = Texts.GetUpper("gui.menu.upgrade.upgradeSpecial");
        // This section is shared with ordinary upgrades, so each of the two methods hides what the
        // other shows: the slots here, the special power button there.
        ItemSlots.Object.Active = false;
        upgradeSpecialPowerButton.Refresh(UnitId, Object, isUnlocked: true);
        Write(textItemDescription, upgradeSpecialPowerButton.Description, left: 56, TextEndAtArrow);
        // Never grey, since the power needs no items in slots, only its price.
        SetCostForButtonWithGlow(ButtonUpgrade, SpecialPowerManager.SpecialPowerCost, isGrayscaleActive: false);
    }

    void RefreshBottomNeedBusLevel()
    {
        ShowSection(SectionType.NeedBusLevel);
        textNeedBusLevel.Text = Texts.Format("gui.menu.upgrade.needBusLevel", Level + 1).ToLocalUpper();
    }

    void RefreshBottomUpgradable()
    {
        ShowSection(SectionType.Upgradable);
        textUpgradeToLevel.Text = Texts.Format("gui.menu.upgrade.upgradeToLvl", Level + 1).ToLocalUpper();
        upgradeSpecialPowerButton.Object.Active = false;
        ItemSlots.Object.Active = IsPerson;
        Write(textItemDescription, IsPerson ? "" : Description, left: 10, TextEndAtArrow);

        if (IsPerson)
        {
            InitSlots();
            foreach (var slot in ItemSlots.Slots)
                slot.SetCreatureCharacteristicIcon(slot.SlotIndex, Creature);
        }

        // Grey means that a person's slots aren't all filled; lack of money doesn't grey the
        // button. Items have no slots, so theirs stays coloured. The call also makes the button
        // active again after an upgrade animation has hidden it.
        SetCostForButtonWithGlow(ButtonUpgrade, UpgradeCost, isGrayscaleActive: IsPerson && !Menu.ReservedItems.CanLevelUp(UnitId));
    }

    void RefreshBottomEmpty()
    {
        ShowSection(SectionType.EmptySpace);
        // Hire, Stars and Get take up room beside the text, so it ends at 196 for them. An owned
        // unit has only Use or None and gets the full width.
        float end = MiddleButton is MiddleButtonType.None or MiddleButtonType.Use ? TextEndAlone : TextEndAtButton;
        Write(textDescription, Description, left: 12, end);
    }

    void RefreshAsAvailableToHire()
    {
        bool availableByCoins = Units.CanGetLockedUnitByInGameCurrency(Creature);
        // Null means that stars don't unlock this unit, and the cost text is then empty. Otherwise
        // stars take precedence over coins: with 50 needed, 49 stars show Stars and 50 show Get.
        int? starsNeeded = StarsManager.Instance.StarsToUnlockUnit(UnitId);
        starCost.Text = $"{starsNeeded}";

        if (starsNeeded != null)
            RefreshMiddleButton(StarsManager.Instance.Stars >= starsNeeded ? MiddleButtonType.Get : MiddleButtonType.Stars);
        else
            RefreshMiddleButton(availableByCoins ? MiddleButtonType.Hire : MiddleButtonType.None);

        var section = FindExclusiveSection();
        if (section == ExclusiveUnitSection.SectionType.None)
        {
            RefreshBottomEmpty();
            return;
        }

        ShowSection(SectionType.Exclusive);
        exclusiveSection.Refresh(section, availableByCoins);
    }

    ExclusiveUnitSection.SectionType FindExclusiveSection()
    {
        // A unit offered both by a product and by the weekly event is shown as a shop bundle.
        if (Units.CanGetLockedUnitByProduct(Creature))
            return ExclusiveUnitSection.SectionType.ShopBundle;

        return Units.CanGetLockedUnitByWeeklyEvent(Creature)
            ? ExclusiveUnitSection.SectionType.SeasonalEvent
            : ExclusiveUnitSection.SectionType.None;
    }

    void RefreshMiddleButton(MiddleButtonType state)
    {
        MiddleButton = state;
        buttonUse.Object.Active = state == MiddleButtonType.Use;
        hireUnit.Active = state == MiddleButtonType.Hire;
        starUnit.Active = state == MiddleButtonType.Stars;
        getUnit.Active = state == MiddleButtonType.Get;

        // Only the hire button has its price set here; the star cost is written by
        // RefreshAsAvailableToHire.
        if (state == MiddleButtonType.Hire)
            SetCostForButtonWithGlow(buttonHire, Units.GetCost(UnitId), isGrayscaleActive: false);
    }

    /// <summary>
    /// Activates the matching section and hides the others, so callers fill in the contents without
    /// clearing the previous section.
    /// </summary>
    void ShowSection(SectionType newSection)
    {
        Section = newSection;
        foreach (var (type, section) in sections)
            section.Active = type == newSection;
    }

    protected override void OnActivated()
    {
        CheckTutorialBalloons();

        // A unit for stars stays new until the player has enough of them.
        if (!Units.NeedStarForUnit(UnitId))
            Units.SetUnitShowed(UnitId);

        skins.PlayGreeting();
    }

    protected override void OnDeactivated()
    {
        SwitchToNormalMode(immediate: true);
        base.OnDeactivated();
        // Balloons are due only on the active page, so they are checked again when that changes.
        CheckTutorialBalloons();
    }

    protected override void RequireBlink() => skins.Blink();

    protected override void CloseEveryInfoBalloons()
    {
        // Searches the object tree rather than InfoToggles, to reach the set icon's toggle too,
        // and includes inactive objects so that a balloon whose toggle has since been hidden is
        // closed as well.
        foreach (var toggle in Object.GetInChildren<InfoToggle>(includeInactive: true))
            toggle.CloseBalloonInfoMessage();
    }

    /// <summary>
    /// The menu also initialises the pages to the left and right, and IsContentActive keeps the
    /// hint off those.
    /// </summary>
    protected override bool CanShowUpgradeTutorialBalloon() => IsContentActive && IsPerson && Units.CanUpgradeHumanUnit(UnitId)
        && !TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.TutorialUnitsUpgrade);

    void CheckTutorialBalloons()
    {
        Check(ref tutorialBuyUnitMessage, buttonHire, "gui.balloon.buyUnitTutorial.unitCard",
            UnitUpgradeBalloonController.NeedBuyBalloonForHumanPerson(UnitId));
        CheckUpgradeTutorialBalloon();
        Check(ref tutorialChangeUnitStatsMessage, buttonReset, "gui.balloon.changeUnitTutorial.btn.change",
            UnitUpgradeBalloonController.NeedUnitChangeStatBalloonForHumanPerson(UnitId));
        Check(ref tutorialGetUnitForStarsMessage, buttonGet, "gui.balloon.upgradetutorial.collect",
            UnitUpgradeBalloonController.NeedGetForStarsUnitBalloon(UnitId));

        // Passing false for a hidden button or an inactive page matters as much as passing true,
        // so each balloon is checked on every call and not only when it is due.
        void Check(ref BalloonMessage? balloon, Button button, string key, bool isDue)
        {
            // The balloon is beside the button under the face, and below the others, which have a heading.
            var corner = button == buttonReset ? Corners.CornerType.Right : Corners.CornerType.Top;
            bool isVisible = IsContentActive && button.IsActiveInScene;
            BalloonMessageManager.CheckBalloon(isVisible && isDue, ref balloon, () => BalloonMessageManager.SpawnBalloon(
                Texts.Get(key), button.Object, Object, corner, closeOnClick: true, BalloonMessage.DefaultOverlap, closeOnScroll: false));
        }
    }
}
