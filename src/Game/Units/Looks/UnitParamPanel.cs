using static Skelmoor.BusManager;
using ItemStat = Skelmoor.BattleItemUpgradeManager.UpgradeType;
using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>A row with one stat of a person, a battle item or the bus, and what the next level would change.</summary>
public sealed partial class UnitParamPanel : Component
{
    /// <summary>Parameters that no level changes.</summary>
    public enum ParamType { PrepareTime, Damage, Radius, Duration }

    public enum TextColor { White, Green, Red }

    const string KeyPrefix = "gui.menu.upgrade.";

    /// <summary>Whether a higher value is an improvement.</summary>
    bool isBiggerBetter = true;

    /// <summary>The person's stat in this row; null if it shows something else.</summary>
    public Stat? UnitUpgradeType { get; private set; }

    public bool HaveNextLevelText => nextValue.Text != "";
    public TextColor NextValueColor { get; private set; }

    /// <param name="reservedItems">the items in the unit's slots; null shows no change</param>
    public void Init(CreatureTemplate creature, Stat upgradeType, UnitReservedItems? reservedItems)
    {
        var unit = creature.UnitId;
        if (!UnitsManager.IsAnyHumanPerson(unit))
            throw new ArgumentException("must be human: " + unit);

        var levels = UnitUpgradeManager.Instance;
        // A shot may be several bullets.
        bool isVolley = upgradeType == Stat.Ranged && creature.Weapon is { Charges: > 1 };
        string bulletsPrefix = isVolley ? $"{creature.Weapon?.Charges} x " : "";
        Show(KeyPrefix + upgradeType, UnitUpgradeManager.GetUpgradeIconSpriteName(upgradeType),
            bulletsPrefix + FormatNumber(levels.GetRankValue(creature, upgradeType)));
        UnitUpgradeType = upgradeType;

        if (upgradeType == Stat.Fortune)
            ExplainFortune();

        if (creature.UpgradeCategory != CreatureTemplate.CreatureUpgradeCategory.Golden)
        {
            int points = reservedItems?.GetReservedItemsBonusTotal(unit).GetValue(upgradeType) ?? 0;
            SetNextValueText(UnitUpgradeManager.GetStatBonus(upgradeType, points));
            return;
        }

        // Nobody gains levels before he is hired.
        bool canGainLevel = UnitsManager.Instance.IsHumanUnitAvailable(creature) && !levels.IsMaxLevelReached(unit);
        if (canGainLevel && UnitUpgradeManager.IsUpgradeTypeUpgradeable(upgradeType, creature))
            SetNextValueText(UnitUpgradeManager.GetStatBonus(upgradeType, UnitUpgradeManager.GoldenUpgradeBonus));
    }

    public void InitHumanItem(CreatureTemplate creature, ItemStat upgradeType, bool showNextValue)
    {
        var levels = BattleItemUpgradeManager.Instance;
        float current = levels.GetParameterValue(creature.UnitId, upgradeType);
        float change = showNextValue ? levels.GetNextParameterValue(creature.UnitId, upgradeType) - current : 0;
        float clipSeconds = Figures.Get(creature.UnitId.ToString()).GetSeconds(ClipData.HashAction);

        if (upgradeType == ItemStat.FireDuration)
        {
            // The parameter is a number of shots, and each takes as long as its clip.
            current *= clipSeconds;
            change *= clipSeconds;
        }
        else if (upgradeType == ItemStat.SpawnSpeed)
        {
            // The parameter is the wait before each drop of water, and the clip follows.
            current += clipSeconds;
        }

        Show(KeyPrefix + upgradeType, BattleItemUpgradeManager.GetUpgradeIconSpriteName(upgradeType),
            BattleItemUpgradeManager.IsInSeconds(upgradeType) ? FormatSeconds(current) : FormatNumber(current));
        isBiggerBetter = BattleItemUpgradeManager.UpgradeTypeBiggerIsBetter(upgradeType);
        SetNextValueText(change);
    }

    public void Init(CreatureTemplate creature, ParamType paramType)
    {
        var card = creature.Traits.Card;
        float value = paramType switch
        {
            // The maximum cooldown. Early in the game it is shorter, and a growing number would look like a punishment.
            ParamType.PrepareTime => (float)Math.Round(creature.GetCooldownSeconds(cooldownFactor: 1)),
            ParamType.Radius => card.Radius ?? creature.AoeRadius,
            ParamType.Duration => card.DurationSeconds,
            _ => throw new ArgumentException($"{creature.UnitId} {paramType}"),
        };

        if (paramType == ParamType.Radius)
            Show(KeyPrefix + paramType, "icon_radius", FormatNumber(value));
        else
            Show(KeyPrefix + paramType, "icon_preparetime", FormatSeconds(value));
    }

    public void Init(Feature busUpgrade)
    {
        var bus = BusManager.Instance;
        string iconName = busUpgrade switch
        {
            Feature.Durability => "icon_health",
            Feature.Damage => "icon_ranged",
            Feature.Slots => "icon_slots",
            Feature.Shield => "icon_shield",
            _ => throw new ArgumentException("Unexpected bus upgrade: " + busUpgrade),
        };

        bool isRaisedByParts = busUpgrade is Feature.Durability or Feature.Shield;
        int partsValue = isRaisedByParts ? bus.GetFeatureValue(busUpgrade, FeatureSource.PlacedParts, FeatureLevel.Current) : 0;
        Show($"{KeyPrefix}bus.{busUpgrade}", iconName, FormatNumber(partsValue + GetLevelValue(FeatureLevel.Current)));

        if (!bus.MaxLevelReached)
            SetNextValueText(GetLevelValue(FeatureLevel.Next) - GetLevelValue(FeatureLevel.Current));

        // Only parts give the bus a shield.
        int GetLevelValue(FeatureLevel level) =>
            busUpgrade == Feature.Shield ? 0 : bus.GetFeatureValue(busUpgrade, FeatureSource.BusLevel, level);
    }

    void Show(string captionKey, string iconName, string value)
    {
        caption.Text = Texts.Get(captionKey);
        icon.Sprite = Assets.GetSprite("icons/" + iconName);
        currentValue.Text = value;
        UnitUpgradeType = null;
        fortuneButton?.Enabled = false;
        icon.IsRaycastTarget = false;
        isBiggerBetter = true;
        SetNextValueText(0);
    }

    static string FormatSeconds(float value) => Texts.Format(KeyPrefix + "seconds", FormatNumber(MathF.Round(value, 2)));

    static string FormatNumber(float value) => value == 0 ? "-" : value.ToString(LocalizationManager.Instance.Culture);

    /// <summary>Shows a change beside the value, in green or red; 0 shows none.</summary>
    public void SetNextValueText(float addedValue)
    {
        NextValueColor = GetColor(addedValue);
        nextValue.Text = addedValue == 0 ? "" : addedValue.ToString("+0.##;-0.##", LocalizationManager.Instance.Culture);
        nextValue.PaletteIndex = GetPaletteIndex(NextValueColor);
        bgParam.Object.Active = addedValue != 0;
        bgParam.Mix = NextValueColor == TextColor.Red ? worseColor : Color.Clear;
    }

    TextColor GetColor(float change)
    {
        if (change == 0)
            return TextColor.White;

        bool isBetter = isBiggerBetter ? change > 0 : change < 0;
        return isBetter ? TextColor.Green : TextColor.Red;
    }

    static int GetPaletteIndex(TextColor color) => color switch
    {
        TextColor.Green => Colors.TransparentGreenPaletteIndex,
        TextColor.Red => Colors.WarningRedPaletteIndex,
        _ => Colors.TransparentWhitePaletteIndex,
    };
}
