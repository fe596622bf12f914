using ParamType = Skelmoor.UnitParamPanel.ParamType;
using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>Fills the rows with the unit's stats.</summary>
public sealed partial class UnitUpgradeContent280
{
    IEnumerable<Stat> SlotStats => ItemSlots.Slots.Select(slot => UnitUpgradeManager.GetUpgradeTypeForSlot(slot.SlotIndex, Creature));

    void UpdateParamsPanels()
    {
        ShowBenefit("");

        // Each row is a stat that levels raise, or a fixed parameter.
        Enum[] rows = IsPerson
            ? [.. SlotStats.Cast<Enum>(), Stat.Speed, ParamType.PrepareTime]
            : Creature.Traits.Card.Stats;
        HideExcessParamPanels(rows.Length);

        foreach (var (row, panel) in rows.Zip(ParamPanels))
            Fill(panel, row);

        if (ResetProgressModeEnabled)
            UpdateParamsPanelsResetProgressMode();

        textNextLevel.Text = Texts.GetUpper(IsPerson && !IsGolden ? "gui.menu.upgrade.changeStats" : "gui.menu.upgrade.nextLevel");
        textNextLevel.Object.Active = ParamPanels.Take(rows.Length).Any(panel => panel.HaveNextLevelText);
    }

    /// <summary>Shows what a new level is worth in place of the heading. An empty text restores the heading.</summary>
    void ShowBenefit(string text)
    {
        textBenefit.Text = text;
        textStats.Object.Active = text == "";
    }

    void Fill(UnitParamPanel panel, Enum row)
    {
        if (row is Stat stat)
            panel.Init(Creature, stat, ResetProgressModeEnabled ? null : ItemStorage.Instance.UnitReservedItems);
        else if (row is BattleItemUpgradeManager.UpgradeType itemStat)
            panel.InitHumanItem(Creature, itemStat, showNextValue: IsNextItemLevelInReach);
        else
            panel.Init(Creature, (ParamType)row);
    }

    bool IsNextItemLevelInReach => Units.IsHumanUnitAvailable(Creature) && !IsMaxLevel && !NeedsBusLevel
        && MoneyManager.Instance.CanPayCost(UpgradeCost);
}
