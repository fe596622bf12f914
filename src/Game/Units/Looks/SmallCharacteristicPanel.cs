using System.Globalization;
using UpgradeType = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>The icon of a stat with the signed bonus of an item or car part.</summary>
public sealed class SmallCharacteristicPanel : Component
{
    public const float Width = 34;

    static readonly UpgradeType[] stats =
        [UpgradeType.Health, UpgradeType.Melee, UpgradeType.Ranged, UpgradeType.Speed, UpgradeType.Fortune];

    public required Image Icon { get; init; }
    public required TextV2 Text { get; init; }

    public static SmallCharacteristicPanel Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var root = parent.AddRect("stat", anchor, x, y, Width, 12).Object;
        return root.Add(new SmallCharacteristicPanel
        {
            Icon = root.AddIcon("icons/icon_health", TextAnchor.MiddleLeft, 6, 0, scale: 0.66f),
            Text = root.AddBold("", TextAnchor.MiddleLeft, 14, 0, size: 10),
        });
    }

    /// <summary>Shows one panel for each stat that the item raises, and hides the others.</summary>
    public static void InitUnitParamPanels(CollectableItem item, IReadOnlyList<SmallCharacteristicPanel> panels)
    {
        var bonuses = stats.Select(stat => (stat, UnitUpgradeManager.GetStatBonus(stat, item.GetValue(stat))));
        Fill(panels, bonuses);
    }

    /// <summary>Shows the part's bonus for the bus's health, and for its shield if any.</summary>
    public static void InitUnitParamPanels(CarPartId carPart, IReadOnlyList<SmallCharacteristicPanel> panels)
    {
        var part = CarPartsManager.Instance.GetCarPartInfo(carPart, error: true)!;
        Fill(panels, [(UpgradeType.Health, part.Durability)]);

        var freePanel = panels.FirstOrDefault(it => !it.Object.Active);
        if (part.Shield == 0 || freePanel == null)
            return;

        freePanel.Text.Object.Active = true;
        freePanel.Object.Active = true;
        freePanel.Icon.Sprite = Assets.GetSprite("icons/icon_shield");
        freePanel.SetValue(part.Shield, revertBonusColor: false);
    }

    static void Fill(IReadOnlyList<SmallCharacteristicPanel> panels, IEnumerable<(UpgradeType Stat, int Value)> values)
    {
        var usedPanels = panels.Zip(values.Where(it => it.Value != 0)).ToList();
        foreach (var (panel, (stat, value)) in usedPanels)
            panel.Init(value, stat, revertBonusColor: false);

        ToggleObjectsByUsed(panels, usedPanels.Count);
    }

    /// <summary>Shows the used panels, and hides the others.</summary>
    public static void ToggleObjectsByUsed(IReadOnlyList<SmallCharacteristicPanel> panels, int used)
    {
        foreach (var (index, panel) in panels.Index())
            panel.Object.Active = index < used;
    }

    /// <param name="revertBonusColor">whether less is better</param>
    public void Init(int value, UpgradeType upgradeType, bool revertBonusColor)
    {
        Icon.Sprite = Assets.GetSprite("icons/" + UnitUpgradeManager.GetUpgradeIconSpriteName(upgradeType));
        Text.Object.Active = true;
        SetValue(value, revertBonusColor);
    }

    /// <summary>Shows the item's bonus for the stat; without an item, only the icon.</summary>
    public void Init(UpgradeType upgradeType, CollectableItem? item)
    {
        Init(UnitUpgradeManager.GetStatBonus(upgradeType, item?.GetValue(upgradeType) ?? 0), upgradeType, revertBonusColor: false);
        Text.Object.Active = item != null;
    }

    public void SetValue(int value, bool revertBonusColor)
    {
        bool isGood = revertBonusColor ? value < 0 : value >= 0;
        Text.Text = value.ToString("+0;-0", CultureInfo.InvariantCulture);
        Text.PaletteIndex = isGood ? Colors.TransparentGreenPaletteIndex : Colors.WarningRedPaletteIndex;
    }

    public void AnimateAppearance(float duration)
    {
        var group = Object.GetOrAdd<CanvasGroup>();
        group.Opacity = 0;
        group.TweenOpacity(1, duration);
    }
}
