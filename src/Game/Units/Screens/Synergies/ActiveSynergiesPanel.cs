namespace Skelmoor;

/// <summary>The badge of a set, with the number of its members in a deck and the number needed.</summary>
public sealed class ActiveSynergyItem : Component
{
    public const float Size = 34;

    SynergyIcon icon = null!;
    TextV2 text = null!;

    public static ActiveSynergyItem Add(SceneObject parent, TextAnchor anchor, float x, float y) =>
        parent.AddRect("synergy", anchor, x, y, Size, Size).Object.Add<ActiveSynergyItem>();

    protected override void OnCreate()
    {
        icon = SynergyIcon.Add(Object, TextAnchor.MiddleCenter, -1, 2, size: 28);
        text = Object.AddBold("", TextAnchor.LowerRight, -1, 6, size: 9);
    }

    public void Init(SynergyManager.CurrentSynergyInfoItem info, bool needWhiteGlow, bool isNeedBalloon, Corners.CornerType cornerType)
    {
        string? message = isNeedBalloon ? Texts.Get($"synergy.{info.ID}.short") : null;
        bool hasBadge = icon.TryToSetup(
            info.UnitSet, info.IsActive, message, cornerType, useRotatingLight: needWhiteGlow && info.IsActive);
        Object.Active = hasBadge;

        text.PaletteIndex = info.IsActive ? Colors.SolidGreenPaletteIndex : Colors.SolidWhitePaletteIndex;
        text.Text = $"{info.CurrentUnitCount}/{info.NeedUnitCount}";
    }
}

/// <summary>A row of the deck's active synergies, the newest first.</summary>
public sealed class ActiveSynergiesPanel : Component
{
    /// <summary>Each synergy needs at least two people.</summary>
    const int MaxSynergies = UnitsManager.MaxUnitsForBattle / 2;

    readonly Dictionary<int, ActiveSynergyItem> synergyItems = [];

    public static ActiveSynergiesPanel Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var row = parent.AddRect("synergies", anchor, x, y, MaxSynergies * ActiveSynergyItem.Size, ActiveSynergyItem.Size).Object;
        row.Add(new HorizontalLayout
        {
            ChildAlignment = TextAnchor.MiddleLeft,
            ControlsWidth = false,
            ControlsHeight = false,
            ExpandsWidth = false
        });
        return row.Add<ActiveSynergiesPanel>();
    }

    /// <param name="ineffectiveSets">sets without effect where the deck will fight</param>
    public void Refresh(IEnumerable<SkinnedCreature> deck, Corners.CornerType cornerType, IReadOnlyList<UnitSet>? ineffectiveSets = null)
    {
        var infos = SynergyManager.Instance.GetSynergiesInfo(deck, ineffectiveSets);
        Object.Active = infos.Any(info => info.IsActive);

        foreach (var info in infos)
        {
            if (info.IsActive)
                GetOrAddItem(info.ID).Init(info, needWhiteGlow: true, isNeedBalloon: true, cornerType);
            else if (synergyItems.Remove(info.ID, out var inactiveItem))
                inactiveItem.Object.Destroy();
        }
    }

    ActiveSynergyItem GetOrAddItem(int id)
    {
        if (synergyItems.TryGetValue(id, out var item))
            return item;

        item = ActiveSynergyItem.Add(Object, TextAnchor.MiddleLeft, 0, 0);
        item.Object.SiblingIndex = 0;
        synergyItems.Add(id, item);
        return item;
    }
}
