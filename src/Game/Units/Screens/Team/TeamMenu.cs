using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The battle deck above all other units. A tap opens a unit's card. The player can return from there with a unit for the deck, which he
/// drags onto the unit to replace, or he taps that unit.
/// </summary>
public sealed partial class TeamMenu : WindowMenu
{
    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar;

    static UnitsManager Units => UnitsManager.Instance;

    static IEnumerable<SkinnedCreature> Deck => Units.SkinnedUnitsSelectedForBattle;

    /// <summary>Whether a unit is waiting for a place in the deck.</summary>
    bool IsInUseMode => unitToUse.Object.Active;

    public void Init() => collection.ScrollToTop();

    public override void Show()
    {
        base.Show();
        RecreateButtons();
    }

    /// <summary>Shows any changes made while another screen was on top.</summary>
    public override void Focus() => RefreshButtons();

    protected override void OnEnable()
    {
        Units.UnitLockingChanged += OnUnitLockingChanged;
        // XP may still be flying when the screen opens, and a new rank unlocks units.
        RankStorage.Instance.LevelGained += RecreateButtons;
    }

    protected override void OnDisable()
    {
        Units.UnitLockingChanged -= OnUnitLockingChanged;
        RankStorage.Instance.LevelGained -= RecreateButtons;
    }

    void OnUnitLockingChanged(CreatureType unit) => RecreateButtons();

    public override void OnBackKeyPressed()
    {
        if (IsInUseMode && !Locked)
            LeaveUseMode();
        else
            base.OnBackKeyPressed();
    }

    public void RecreateButtons()
    {
        // Tiles can only be created while the collection is visible.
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
        itemsCount.Text = $"{items}";
        itemsCount.Object.Active = items > 0;
        synergies.Refresh(Deck, Corners.CornerType.Top);
        noSynergies.Object.Active = !synergies.Object.Active;
    }

    /// <param name="unitId">must belong to the player, and not be in the deck</param>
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
        collection.Object.Active = !isUsing;
        unitToUse.Object.Active = isUsing;
    }

    void OnDeckClicked(UnitButton button)
    {
        if (!IsInUseMode)
        {
            OpenCard(button.UnitId);
        }
        else if (Units.WouldLeaveOnlyRageUnits(unitToUse.UnitId, button.UnitId))
        {
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.team.needPerson"), showTime: 1.2f);
            unitToUse.FlyBack();
        }
        else
        {
            this.RunRoutineOnSceneObject(CoSwap(button));
        }
    }

    void OnUnitIconDropped(SceneObject? dropTarget)
    {
        var target = dropTarget == null ? null : defenders.Buttons.FirstOrDefault(button => button.Object.Contains(dropTarget));
        if (target != null)
            OnDeckClicked(target);
        else
            unitToUse.FlyBack();
    }

    IEnumerator<float> CoSwap(UnitButton button)
    {
        Lock();
        NeedSyncOnHide = true;

        // The tile with the focus is about to be replaced.
        EventSystem.Select(null);

        // The panel may show another unit by the time this one arrives.
        var newcomer = unitToUse.UnitId;
        unitToUse.FlyTo(button.Object.WorldPosition);
        yield return Timing.WaitForSeconds(TeamMenuPanelUnitToUse.IconMoveTweenDuration);
        Units.ReplaceUnitSelectedForBattle(newcomer, button.UnitId);
        RecreateButtons();
        defenders.PulseTile(newcomer);
        Unlock();
    }

    /// <summary>Opens the unit's card, or says which rank it needs. If the list is outdated, only updates the list.</summary>
    void OnCollectionClicked(UnitButton button)
    {
        if (GetMissingRankText(button) is { } text)
            WarningMessageManager.ShowMessage(text);
        else if (Units.GetTeamMenuCollectionPanelUnits.Contains(button.UnitId))
            OpenCard(button.UnitId);
        else
            RecreateButtons();
    }

    /// <summary>Tells a player who drags a tile to the deck how to add a unit.</summary>
    void OnCollectionDragged(UnitButton button, SceneObject? dropTarget)
    {
        if (dropTarget != null && defenders.Object.Contains(dropTarget))
            WarningMessageManager.ShowMessage(GetMissingRankText(button) ?? Texts.Get("gui.menu.team.howToBoard"), showTime: 2);
    }

    /// <returns>null if a click opens the card</returns>
    static string? GetMissingRankText(UnitButton button)
    {
        bool isLocked = button.CurrentButtonType == UnitButton.ButtonType.LockedByRank && !Units.CanGetLockedUnit(button.UnitId);
        return isLocked ? TeamMenuPanelCollection.GetRankText(UnitsManager.GetTemplate(button.UnitId).PlayerRank) : null;
    }

    static void OpenCard(CreatureType unit) => MenuManager.Instance.Present<UnitMenu280>(card => card.InitUnit(unit, denySwipe: false));

    static void ShowItemList(SceneObject button) => MenuManager.Instance.Present<PutItemMenu>(menu =>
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
