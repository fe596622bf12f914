namespace Skelmoor;

/// <summary>A badge with a unit's level. Its colour marks golden people and special powers. It bobs while a level can be bought.</summary>
public sealed class UnitLevelIcon : Component
{
    LevelBadge badge = null!;
    DOAnchorPos bobAnimation = null!;
    SceneObject arrow = null!;

    /// <summary>Adds a badge centred on (x, y).</summary>
    public static UnitLevelIcon Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var root = parent.AddRect("level", anchor, x, y, 0, 0).Object;
        var shield = root.AddIcon("ui/badge-level-plain", TextAnchor.MiddleCenter, 0, 0, scale: 0.8f);
        var number = shield.Object.AddBold("", TextAnchor.MiddleCenter, 0, 0.8f, size: 10, TextColorPalette.OwnColors);
        return root.Add(new UnitLevelIcon
        {
            badge = shield.Object.Add(new LevelBadge { Shield = shield, Number = number }),
            arrow = shield.Object.AddIcon("ui/glyph-up", TextAnchor.MiddleCenter, 0, 0.8f, scale: 0.62f).Object,
            bobAnimation =
                shield.Object.Add(new DOAnchorPos { StartPos = default, EndPos = new Vector2(0, 3), Duration = 0.4f, Enabled = false }),
        });
    }

    public void InitLocalPlayer(CreatureType unitId)
    {
        bool canUpgrade = UnitsManager.Instance.CanUpgradeHumanUnit(unitId);
        // Golden people gain levels with the bus.
        bool canGainLevel = UnitBadge.IsGolden(unitId) ? BusManager.Instance.UpgradeAvailable : canUpgrade;
        var kind = UnitBadge.GetKind(unitId);
        if (canUpgrade && kind == LevelBadge.BadgeKind.Plain)
            kind = LevelBadge.BadgeKind.Ready;

        Show(UnitsManager.GetPersonOrItemLevel(unitId), kind, canGainLevel);
    }

    public void InitOtherPlayer(CreatureType unitId, int level) =>
        Show(level, UnitBadge.IsGolden(unitId) ? LevelBadge.BadgeKind.Golden : LevelBadge.BadgeKind.Plain, canGainLevel: false);

    void Show(int level, LevelBadge.BadgeKind kind, bool canGainLevel)
    {
        Object.Active = level > 0 || canGainLevel;
        badge.Level = level;
        badge.Kind = kind;
        badge.Number.Object.Active = level > 0;
        arrow.Active = level == 0;
        bobAnimation.Enabled = canGainLevel;
    }
}
