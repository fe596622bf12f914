namespace Skelmoor;

/// <summary>
/// A page of an <see cref="UpgradeableMenu{T}"/>: rows of stats, item slots, a button with the price, and the animation of a new level.
/// Derived classes provide the layout and the effect of a level.
/// </summary>
public abstract class UpgradeableContent<T> : CommonContent where T : notnull
{
    /// <summary>The id of what the page shows and upgrades, such as a unit.</summary>
    public T EssenceId { get; private set; } = default!;

    protected UpgradeableMenu<T> Menu { get; private set; } = null!;
    protected List<UnitParamPanel> ParamPanels { get; } = [];
    protected ItemSlotsRow ItemSlots { get; set; } = null!;
    protected GreenButton ButtonUpgrade { get; set; } = null!;

    /// <summary>Whether a new level is being shown. It isn't paid for yet.</summary>
    protected bool IsAnimating { get; private set; }

    /// <summary>Where used items fly to.</summary>
    protected SceneObject ItemsTarget { get; set; } = null!;

    /// <summary>Shows this unit or item on the page.</summary>
    public virtual void Init(UpgradeableMenu<T> menu, T essenceId)
    {
        Menu = menu;
        EssenceId = essenceId;
        Object.Active = true;
        Refresh();
    }

    public abstract void Refresh();

    /// <summary>Builds the page, and sets the properties of this class.</summary>
    protected abstract void Build();

    protected abstract void OnUpgradeButtonClicked();

    protected abstract bool CanShowUpgradeTutorialBalloon();

    protected abstract bool CanInsertItemInSlot(int slotIndex, CollectableItem item);

    /// <summary>Flashes the picture that an item has flown to.</summary>
    protected abstract void RequireBlink();

    protected abstract void CloseEveryInfoBalloons();

    protected override void OnCreate()
    {
        Build();
        Object.Add(new Button { Clicked = CloseEveryInfoBalloons, IsSkippedByKeys = true });
        ButtonUpgrade.Clicked = OnUpgradeButtonClicked;
        ItemSlots.Fits = CanInsertItemInSlot;
        ItemSlots.ItemChosen += (slot, item) => Menu.ReservedItems.AddItem(EssenceId, item, slot);
        ItemSlots.ChoiceFinished += Refresh;

        ItemSlots.ItemRemoved += slot =>
        {
            Menu.ReservedItems.RemoveItem(EssenceId, slot);
            Refresh();
        };

        foreach (var slot in ItemSlots.Slots)
        {
            slot.ClickedEmpty += _ => CloseEveryInfoBalloons();
            slot.ClickedItem += _ => CloseEveryInfoBalloons();
        }
    }

    protected override void OnDeactivated() => CloseEveryInfoBalloons();

    protected void InitSlots() => ItemSlots.Show(slot => Menu.ReservedItems.GetItem(EssenceId, slot));

    protected void HideExcessParamPanels(int paramPanelCount)
    {
        foreach (var (index, panel) in ParamPanels.Index())
            panel.Object.Active = index < paramPanelCount;
    }

    /// <summary>Plays the upgrade sound if the player can pay; otherwise shows what is missing and returns false.</summary>
    protected static bool IsEnoughMoney(QuestReward cost)
    {
        if (!ShopUtils.CheckCanPay(cost))
            return false;

        SoundManager.TryPlayOn<SoundsMap>(it => it.Upgrade());
        return true;
    }

    /// <summary>Whether all slots are filled. If not, shows a message.</summary>
    protected bool AreItemsInserted()
    {
        bool areInserted = Menu.ReservedItems.CanLevelUp(EssenceId);
        if (!areInserted)
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.upgrade.needItems"));

        return areInserted;
    }

    /// <param name="isGrayscaleActive">whether the button is grey; it still reacts, to say what is missing</param>
    protected static void SetCostForButtonWithGlow(GreenButton button, QuestReward cost, bool isGrayscaleActive)
    {
        button.Object.Active = true;
        button.ShowPrice(cost.CurrencyType, cost.CurrencyAmount);
        button.RequireGlow = true;
        button.IsGray = isGrayscaleActive;
    }

    /// <summary>Shows or hides the hint at the first empty slot.</summary>
    protected void CheckUpgradeTutorialBalloon()
    {
        var hintedSlot = ItemSlots.IsActiveInScene && CanShowUpgradeTutorialBalloon()
            ? ItemSlots.Slots.FirstOrDefault(it => it.Item == null) : null;
        foreach (var slot in ItemSlots.Slots)
        {
            if (slot == hintedSlot)
                slot.ShowUpgradeTutorialBalloon();
            else
                slot.HideUpgradeTutorialBalloon();
        }
    }

    /// <summary>
    /// Shows the new level: items fly in, then the stats rise. <see cref="OnUpgradeAnimationCompleted"/> takes the price.
    /// </summary>
    /// <param name="animateNextItemSlots">whether empty slots for the next level slide in</param>
    protected void AnimateUpgrade(bool animateNextItemSlots)
    {
        if (IsAnimating)
            return;

        IsAnimating = true;
        Menu.Lock();

        if (Menu.HasAnimatedUpgrade)
            MenuManager.Instance.FastForwarder.SpeedUpRepeat();

        Menu.HasAnimatedUpgrade = true;
        ButtonUpgrade.Object.Active = false;

        if (!ItemSlots.IsActiveInScene)
        {
            AnimateRowsAndSlots(animateNextItemSlots);
            return;
        }

        ItemSlots.FlyItems(ItemsTarget, setInvisible: true, onLaunched: null, onArrived: wasLast =>
        {
            RequireBlink();
            if (wasLast)
                AnimateRowsAndSlots(animateNextItemSlots);
        });
    }

    void AnimateRowsAndSlots(bool animateNextItemSlots)
    {
        var rows = ParamPanels.Where(row => row.IsActiveInScene).ToList();
        // The slots count as one more animation.
        int remaining = rows.Count + 1;
        rows.ForEach(row => row.AnimateUpgrade(Finish));

        if (!animateNextItemSlots)
        {
            Finish();
            return;
        }

        ItemSlots.Show(getItem: _ => null);
        ItemSlots.AnimateItemsGroupFromLeft(Finish);

        void Finish()
        {
            if (--remaining == 0)
                OnUpgradeAnimationCompleted();
        }
    }

    /// <summary>Unlocks the screen. Derived classes also take the price and grant the level here.</summary>
    protected virtual void OnUpgradeAnimationCompleted()
    {
        IsAnimating = false;
        Menu.Unlock();
    }
}
