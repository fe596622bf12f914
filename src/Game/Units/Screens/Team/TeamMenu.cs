using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The battle deck over all other units. A tap opens a unit's card; from there one comes back to wait for a place in the deck, and takes
/// that of whomever it is dragged onto or the player taps.
/// </summary>
public sealed partial class TeamMenu : WindowMenu
{
    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar;

    static UnitsManager Units => UnitsManager.Instance;

    static IEnumerable<SkinnedCreature> Deck => Units.SkinnedUnitsSelectedForBattle;

    bool IsUsing => unitToUse.Object.Active;

    /// <summary>It opens at the top of the collection.</summary>
    public void Init() => collection.ScrollToTop();

    public override void Show()
    {
        base.Show();
        RecreateButtons();
    }

    /// <summary>Whatever opened over it may have changed units, items and coins.</summary>
    public override void Focus() => RefreshButtons();

    protected override void OnEnable() => Units.UnitLockingChanged += OnUnitLockingChanged;

    protected override void OnDisable() => Units.UnitLockingChanged -= OnUnitLockingChanged;

    void OnUnitLockingChanged(CreatureType unit) => RecreateButtons();

    public override void OnBackKeyPressed()
    {
        if (IsUsing && !Locked)
            LeaveUseMode();
        else
            base.OnBackKeyPressed();
    }

    public void RecreateButtons()
    {
        // Tiles can only be made in a collection that shows.
        SetUseMode(false);
        defenders.RecreateButtons();
        collection.RecreateButtons();
        RefreshButtons();
    }

    public void RefreshButtons()
    {
        foreach (var button in defenders.Buttons.Concat(collection.Buttons))
            button.Refresh();
        CheckUnitBalloons();
        int items = ItemStorage.Instance.AvailableItemsCount;
        (itemsCount.Text, itemsCount.Object.Active) = ($"{items}", items > 0);
        synergies.Refresh(Deck, Corners.CornerType.Top);
        noSynergies.Object.Active = !synergies.Object.Active;
    }

    /// <param name="unitId">owned, and not in the deck</param>
    public void ShowUnitToUsePanel(CreatureType unitId)
    {
        SetUseMode(true);
        unitToUse.Init(unitId);
        CheckUnitBalloons();
    }

    void LeaveUseMode()
    {
        SetUseMode(false);
        CheckUnitBalloons();
    }

    void SetUseMode(bool isUsing)
    {
        defenders.SetUnitButtonsGlowEnabled(isUsing);
        (collection.Object.Active, unitToUse.Object.Active) = (!isUsing, isUsing);
    }

    void OnDeckClicked(UnitButton button)
    {
        if (!IsUsing)
        {
            OpenCard(button.UnitId);
        }
        else if (Units.WouldLeaveNobodyForWater(unitToUse.UnitId, button.UnitId))
        {
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.team.needPerson"), showTime: 1.2f);
            unitToUse.FlyBack();
        }
        else
        {
            this.RunRoutineOnSceneObject(CoSwap(button));
        }
    }

    void OnUnitIconDropped(SceneObject? under)
    {
        if (defenders.Buttons.FirstOrDefault(button => under != null && button.Object.IsAbove(under)) is { } target)
            OnDeckClicked(target);
        else
            unitToUse.FlyBack();
    }

    IEnumerator<float> CoSwap(UnitButton button)
    {
        Lock();
        NeedSyncOnHide = true;
        EventSystem.Select(null);
        // The panel may show another one by then.
        var newcomer = unitToUse.UnitId;
        unitToUse.FlyTo(button.Object.WorldPosition);
        yield return Timing.WaitForSeconds(TeamMenuPanelUnitToUse.IconMoveTweenDuration);
        Units.ReplaceUnitSelectedForBattle(newcomer, button.UnitId);
        RecreateButtons();
        defenders.Greet(newcomer);
        Unlock();
    }

    void OnCollectionClicked(UnitButton button)
    {
        if (NameMissingRank(button) is { } words)
            WarningMessageManager.ShowMessage(words);
        else if (Units.GetTeamMenuCollectionPanelUnits.Contains(button.UnitId))
            OpenCard(button.UnitId);
        else
            RecreateButtons();
    }

    /// <summary>Whoever is pulled to the bus doesn't get on that way.</summary>
    void OnCollectionDragged(UnitButton button, SceneObject? under)
    {
        if (under != null && defenders.Object.IsAbove(under))
            WarningMessageManager.ShowMessage(NameMissingRank(button) ?? Texts.Get("gui.menu.team.howToBoard"), showTime: 2);
    }

    /// <returns>none if a click opens the card</returns>
    static string? NameMissingRank(UnitButton button) =>
        button.CurrentButtonType == UnitButton.ButtonType.LockedByRank && !Units.CanGetLockedUnit(button.UnitId)
            ? TeamMenuPanelCollection.NameRank(UnitsManager.TemplateOf(button.UnitId).PlayerRank) : null;

    static void OpenCard(CreatureType unit) => MenuManager.Instance.Present<UnitMenu280>(card => card.InitUnit(unit, denySwipe: false));

    static void ListItems(SceneObject button) => MenuManager.Instance.Present<PutItemMenu>(menu =>
    {
        var options = new PutItemMenuOptions
        {
            ArrowPosition = menu.ToLocal(button.Rect.ToWorld(new Vector2(0.5f, 0))) + new Vector2(0, 3),
            Corner = Corners.CornerType.Top,
        };
        options.SetItems(ItemStorage.Instance.AvailableInventory);
        menu.Init(options);
    });
}
