namespace Skelmoor;

/// <summary>
/// A hint on a battle's result screen that suggests a next step. A tap leaves the battle and opens the screen for it on the map.
/// </summary>
public sealed class LinkHint : Component
{
    public enum HintType
    {
        none = -1, upgradeUnits, buffs, disscuss, shareTips, upgradeBus, recruit, learnPower, fitParts, openFlask, changeDeck, buyItem,
    }

    public enum HintCategory { none, victory, defeat }

    public sealed record HintTypeData(HintType HintDataType, HintCategory HintDataCategory)
    {
        /// <summary>
        /// Whether the player needs this hint and can follow it now. Hints about chat and sharing never apply, because there are no other
        /// players.
        /// </summary>
        public bool IsAvailableToShow() => !HasHiredNobody && IsNeeded();

        /// <summary>Whether the player lost without hiring anyone. Then only that would have helped.</summary>
        static bool HasHiredNobody => GameController.Instance is { HireDesk.HasHired: false };

        bool IsNeeded() => HintDataType switch
        {
            HintType.upgradeBus => BusManager.Instance.UpgradeAvailable
                && UnitsManager.Instance.UnitsSelectedForBattle.Any(HasReachedBusLevel),
            // Upgrading a unit outside the deck wouldn't have helped.
            HintType.upgradeUnits => UnitsManager.Instance.UnitsSelectedForBattle.Any(CanUpgradePerson),
            HintType.recruit => HasTooFewPeople && UnitsManager.Instance.CollectableHumanPeople.Any(CanBuy),
            HintType.buyItem => HasFreeSlot && UnitsManager.Instance.HumanItems.Any(CanBuy),
            HintType.learnPower => UnitsManager.Instance.UnitsSelectedForBattle.Any(CanLearnPower),
            HintType.fitParts => CarPartsManager.Instance.HasPartToFit && !HadFittedAllParts,
            HintType.openFlask => BuffManager.Instance is { IsFeatureAvailable: true, TotalBuffCount: > 0 } && !HasUsedBuff,
            // Only one of the boxes contains a buff.
            HintType.buffs => BuffManager.Instance is { IsFeatureAvailable: true, TotalBuffCount: 0 }
                && TimeBoxes.Instance is { IsFeatureAvailable: true, BuffsBoxInfo.IsReady: true },
            _ => false,
        };

        /// <summary>
        /// Whether no part was left to fit before the battle. Places that are free now have lost their parts in it, so the hint wouldn't
        /// have helped.
        /// </summary>
        static bool HadFittedAllParts => GameController.Instance is { LeftTeam.Base: BusBehaviour { HadPartToFit: false } };

        static bool HasUsedBuff => GameController.Instance is { BuffActionsManager: var buffs } && buffs.UsedBattleBuffs.Any();

        static bool HasFreeSlot => UnitsManager.Instance.UnitsSelectedForBattle.Count < UnitsManager.MaxUnitsForBattle;

        /// <summary>
        /// Whether a newcomer would help although he is untrained. With two people already, the player wins no more often than before.
        /// </summary>
        static bool HasTooFewPeople => UnitsManager.Instance.UnitsSelectedForBattle.Count(UnitsManager.IsCollectableHumanPerson) < 2;

        static bool CanBuy(CreatureTemplate unit) => UnitsManager.Instance.CanBuyOrUnlockUnitNow(unit.UnitId);

        static bool HasReachedBusLevel(CreatureType unit) =>
            UnitsManager.IsCollectableHumanPerson(unit) && UnitsManager.GetPersonOrItemLevel(unit) >= BusManager.Instance.Level;

        static bool CanUpgradePerson(CreatureType unit) =>
            UnitsManager.IsCollectableHumanPerson(unit) && UnitsManager.Instance.CanUpgradeHumanUnit(unit);

        static bool CanLearnPower(CreatureType unit) =>
            SpecialPowerManager.Instance.IsSpecialPowerAvailable(unit) && !SpecialPowerManager.Instance.IsSpecialPowerBought(unit)
            && UnitUpgradeManager.Instance.IsMaxLevelReached(unit)
            && MoneyManager.Instance.CanPayCost(SpecialPowerManager.SpecialPowerCost);
    }

    const float Width = 132, Height = 62;

    /// <summary>
    /// Hints that precede those that take turns, most urgent first: one person alone hardly ever wins, and people can't exceed the level of
    /// the bus.
    /// </summary>
    public static readonly HintTypeData[] UrgentHints =
    [
        new(HintType.recruit, HintCategory.defeat),
        new(HintType.upgradeBus, HintCategory.defeat),
    ];

    /// <summary>The hints that take turns, in this order.</summary>
    public static readonly HintTypeData[] HintTypesData =
    [
        new(HintType.none, HintCategory.none),
        new(HintType.upgradeUnits, HintCategory.defeat),
        new(HintType.buffs, HintCategory.defeat),
        new(HintType.disscuss, HintCategory.defeat),
        new(HintType.shareTips, HintCategory.victory),
        new(HintType.learnPower, HintCategory.defeat),
        new(HintType.fitParts, HintCategory.defeat),
        new(HintType.openFlask, HintCategory.defeat),
        new(HintType.buyItem, HintCategory.defeat),
    ];

    static readonly Dictionary<HintType, (string Icon, MapLoader.RequestedMenu Screen)> links = new()
    {
        [HintType.upgradeUnits] = ("icons/menu_team", MapLoader.RequestedMenu.TeamMenu),
        [HintType.buffs] = ("icons/menu_buff", MapLoader.RequestedMenu.TimeBoxes),
        [HintType.upgradeBus] = ("icons/menu_garage", MapLoader.RequestedMenu.Garage),
        [HintType.recruit] = ("icons/menu_team", MapLoader.RequestedMenu.TeamMenu),
        [HintType.learnPower] = ("icons/menu_team", MapLoader.RequestedMenu.TeamMenu),
        [HintType.fitParts] = ("icons/menu_garage", MapLoader.RequestedMenu.Garage),
        [HintType.openFlask] = ("icons/menu_buff", MapLoader.RequestedMenu.LastMission),
        [HintType.changeDeck] = ("icons/menu_team", MapLoader.RequestedMenu.TeamForLastMission),
        [HintType.buyItem] = ("icons/menu_team", MapLoader.RequestedMenu.TeamMenu),
    };

    /// <summary>The hints that open a screen.</summary>
    public static IEnumerable<HintType> LinkedTypes => links.Keys;

    public HintType Type { get; private init; }

    /// <summary>Adds the most urgent hint, or else the next one in turn, if there is one.</summary>
    public static void AddNext(SceneObject parent, HintCategory category, TextAnchor anchor, float x, float y)
    {
        if (TipsManager.Instance.GetNextLinkHint(category) is { HintDataType: var type })
            Add(parent, type, anchor, x, y);
    }

    /// <summary>Adds this hint, regardless of which is next.</summary>
    public static void Add(SceneObject parent, HintType type, TextAnchor anchor, float x, float y)
    {
        var paper = parent.AddPaper(anchor, x, y, Width, Height);
        var hint = paper.Add(new LinkHint { Type = type });
        paper.Add(new Button { Clicked = hint.OnHintClicked });
        paper.AddPaperHeading(Texts.Get("gui.btn.linkHint.hint"), TextAnchor.UpperLeft, 42, -13, maxWidth: 80);
        paper.AddSentence(Texts.Get("gui.btn.linkHint.description." + type),
            TextAnchor.UpperLeft, 42, -19, Width - 47, TextColorPalette.OnPaper);
        paper.AddRoundButton(links[type].Icon, TextAnchor.MiddleLeft, 21, 0, scale: 1, iconScale: 0.82f).Clicked = hint.OnHintClicked;
    }

    void OnHintClicked()
    {
        MapLoader.RequestMenu(links[Type].Screen);
        GameController.Instance.ExitFromBattle();
    }
}
