namespace Skelmoor;

/// <summary>The level reset mode: the page moves aside for the list of a person's levels, and its rows preview an edit.</summary>
public sealed partial class UnitUpgradeContent280
{
    const float SlideSeconds = 0.2f;

    Tweener? slideTween;
    UnitUpgradePanel? resetProgressCurrentPanel;

    public bool ResetProgressModeEnabled { get; private set; }

    public void OnChangeUnitStatsButtonClicked()
    {
        if (ResetProgressModeEnabled)
        {
            SwitchToNormalMode(immediate: false);
            return;
        }

        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialChangeUnitStats, 0);
        SwitchToResetLevelMode();
    }

    void SwitchToResetLevelMode()
    {
        SwitchMenuMode(toResetLevelMode: true, SlideSeconds);

        foreach (var panel in UnitMenu.LevelReset.Show(Creature, ItemsTarget, SlideSeconds))
        {
            panel.EditButtonClicked += OnUpgradePanelEditButtonClicked;
            panel.ItemInSlotChanged += UpdateParamsPanels;
            panel.ItemHasReachedPosition += RequireBlink;
            panel.SetUpgradeButtonClicked += OnUpgradePanelSetUpgradeButtonClicked;
        }
    }

    public void SwitchToNormalMode(bool immediate)
    {
        if (!ResetProgressModeEnabled)
            return;

        float seconds = immediate ? 0 : SlideSeconds;
        UnitMenu.LevelReset.Hide(seconds);
        SwitchMenuMode(toResetLevelMode: false, seconds);
    }

    void SwitchMenuMode(bool toResetLevelMode, float seconds)
    {
        ResetProgressModeEnabled = toResetLevelMode;
        resetProgressCurrentPanel = null;
        CloseEveryInfoBalloons();
        Refresh();
        TweenUtils.KillAndNull(ref slideTween);

        // The page and the list are centred together.
        float x = toResetLevelMode ? -(LevelResetList.Width + LevelResetList.Gap) / 2 : 0;
        var target = Object.Rect.AnchoredPosition with { X = x };
        SwipeHandler.IsEnabled = !toResetLevelMode;

        if (seconds == 0)
        {
            Object.Rect.AnchoredPosition = target;
            return;
        }

        Menu.Lock();
        slideTween = Object.Rect.TweenAnchoredPosition(target, seconds).OnComplete(Menu.Unlock);
    }

    void OnUpgradePanelEditButtonClicked(UnitUpgradePanel panel)
    {
        resetProgressCurrentPanel?.CancelEditMode();
        resetProgressCurrentPanel = panel;
        Refresh();
    }

    void OnUpgradePanelSetUpgradeButtonClicked(UnitUpgradePanel panel)
    {
        resetProgressCurrentPanel = null;

        // The level is changed already, but the rows still show the old values.
        foreach (var row in ParamPanels.Take(UnitUpgradeManager.UpgradeSlotCount))
            row.AnimateUpgrade(onComplete: null, onCompleteIfNextValueNotEmpty: Refresh);
    }

    void UpdateParamsPanelsResetProgressMode()
    {
        if (resetProgressCurrentPanel is not { } editedPanel)
            return;

        var record = Levels.GetRecord(UnitId)!;
        foreach (var (slot, stat) in SlotStats.Index())
        {
            int newPoints = editedPanel.GetItem(slot)?.GetValue(stat) ?? 0;
            int change = newPoints - record.GetUpgrade(stat, editedPanel.Level);
            ParamPanels[slot].SetNextValueText(UnitUpgradeManager.GetStatBonus(stat, change));
        }
    }
}
