namespace Skelmoor;

/// <summary>
/// The unit card, with a page for each unit of the deck and the collection. The list of levels to redo opens beside it. The number in the
/// class's name has no meaning.
/// </summary>
public sealed class UnitMenu280 : UpgradeableMenu<CreatureType>
{
    bool openedFromOffer;

    /// <summary>Whether the card was opened from the offer below it, and leads back there.</summary>
    public bool LeadsBackToOffer => openedFromOffer && (MenuManager.Instance.GetMenuBelow(this) is OfferMenu or ShopMenu);

    /// <summary>Levels cost coins, and special powers cost premium currency.</summary>
    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar;

    public CreatureType UnitId => EssenceId;
    public UnitUpgradeContent280 CurrentUnitUpgradeContent => (UnitUpgradeContent280)CurrentContent;
    public LevelResetList LevelReset { get; private set; } = null!;

    public override ReservedItems<CreatureType> ReservedItems => ItemStorage.Instance.UnitReservedItems;

    public override SceneObject? MainButton => CurrentUnitUpgradeContent.MainButton;

    protected override float DistanceBetweenContent => UnitUpgradeContent280.Width + 48;

    protected override CommonContent AddContent(SceneObject parent) => UnitUpgradeContent280.Add(parent);

    protected override void Build(SceneObject content)
    {
        base.Build(content);
        LevelReset = LevelResetList.Add(Sheet);

        FullscreenCloseButtonClicked = () =>
        {
            if (CurrentUnitUpgradeContent.ResetProgressModeEnabled)
                CurrentUnitUpgradeContent.SwitchToNormalMode(immediate: false);
            else
                RaiseMenuClosed();
        };
    }

    public void InitUnit(CreatureType unitId, bool denySwipe)
    {
        openedFromOffer = false;
        SetUnit(unitId, denySwipe);
    }

    public void InitUnitFromOffer(CreatureType unitId)
    {
        openedFromOffer = true;
        SetUnit(unitId, denySwipe: true);
    }

    void SetUnit(CreatureType unitId, bool denySwipe)
    {
        Log.Info($"CardMenu SetUnit: {unitId}");

        var units = UnitsManager.Instance;
        List<CreatureType> listedUnits = [.. units.UnitsSelectedForBattle, .. units.GetTeamMenuCollectionPanelUnits];
        EssenceId = unitId;

        // The player may own a skin before its unit, which isn't listed then.
        SwipeDeny = denySwipe || !listedUnits.Contains(unitId);
        Essences = SwipeDeny ? [unitId] : listedUnits;
        InitContents();
    }

    public override void OnBackKeyPressed() => CloseByPressing();
}
