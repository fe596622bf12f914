namespace Skelmoor;

/// <summary>A ring on the road on which one unit can be placed. Its object is at the unit's feet.</summary>
public sealed class BattleUnitCell : Component
{
    /// <summary>
    /// What a cell says about the dragged unit: it could take the unit, takes it when the pointer is released, replaces its own unit then,
    /// or can't take it.
    /// </summary>
    public enum Mark { None, Invites, Takes, Replaces, Refuses }

    static readonly Color takesColor = Color.FromHex("b4e04e"), replacesColor = Color.FromHex("e2503a");
    static readonly Color survivorColor = Color.FromHex("7fd0ff80");

    RaycastableGraphic touchArea = null!;
    Image ring = null!;
    SceneObject swapMark = null!;
    UnitAnimatedImage figure = null!;
    SceneObject body = null!;
    SceneObject? labels;

    public required int Index { get; init; }
    public SkinnedCreature Unit { get; private set; }

    /// <summary>Whether the unit is a survivor of the last wave, which can be moved, but not taken back or replaced.</summary>
    public bool Blocked { get; private set; }

    /// <param name="size">the area that counts as this cell</param>
    public static BattleUnitCell Add(SceneObject parent, int index, Vector2 size)
    {
        var container = parent.AddRect("cell", TextAnchor.MiddleCenter, 0, 0, size.X, size.Y).Object;
        var cell = container.Add(new BattleUnitCell { Index = index });
        cell.touchArea = container.Add<RaycastableGraphic>();
        cell.ring = container.AddIcon("placing/cell-empty", TextAnchor.MiddleCenter, 0, 0);
        cell.body = container.AddRect("body", TextAnchor.MiddleCenter, 0, 20, 24, 44).Object;
        cell.body.Add<RaycastableGraphic>();
        cell.figure = UnitAnimatedImage.Add(container, TextAnchor.MiddleCenter, 0, feetY: 0, scale: 1);
        cell.swapMark = container.AddIcon("ui/glyph-redo", TextAnchor.MiddleCenter, 0, 58, scale: 0.8f).Object;
        cell.SetUnit(SkinnedCreature.None);

        return cell;
    }

    public void SetUnit(SkinnedCreature unit, bool isBlocked = false)
    {
        Unit = unit;
        Blocked = isBlocked;

        if (!unit.IsNone)
            figure.SetUnit(unit);
        if (labels != null)
            WriteLabels(labels);

        UpdateSprites(Mark.None, isLifted: false);
    }

    /// <summary>Makes the cell show its unit's level and set.</summary>
    public void AddLabels() => labels = Object.AddRect("labels", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;

    void WriteLabels(SceneObject labels)
    {
        labels.DestroyChildren();
        if (Unit.IsNone)
            return;

        int level = UnitsManager.GetPersonOrItemLevel(Unit.CreatureType);
        if (level > 0)
            labels.AddLevelBadge(level, TextAnchor.MiddleCenter, -17, 2, UnitBadge.GetKind(Unit.CreatureType));

        var set = UnitSetManager.Instance.GetUnitSet(Unit);
        if (set != UnitSet.None)
            labels.AddIcon("icons/set_" + set, TextAnchor.MiddleCenter, 17, 2, scale: 0.6f);
    }

    /// <param name="isLifted">whether the player is dragging the unit</param>
    public void UpdateSprites(Mark mark, bool isLifted)
    {
        // a drag that begins on an empty cell scrolls the road
        touchArea.IsRaycastTarget = !Unit.IsNone;
        body.Active = !Unit.IsNone;
        // a survivor is on the road itself
        figure.Object.Active = !Unit.IsNone && !Blocked && !isLifted;
        labels?.Active = figure.Object.Active;
        ring.Sprite = Assets.GetSprite(Unit.IsNone || isLifted ? "placing/cell-empty" : "placing/cell");
        ring.Object.Scale = new Vector2(mark is Mark.Takes or Mark.Replaces ? 1.25f : 1);
        swapMark.Active = mark == Mark.Replaces;

        ring.Color = mark switch
        {
            Mark.Takes => takesColor,
            Mark.Replaces => replacesColor,
            _ when Blocked => survivorColor,
            Mark.Refuses => Color.White.WithAlpha(0.25f),
            _ => Color.White.WithAlpha(Unit.IsNone && mark == Mark.None ? 0.6f : 1),
        };
    }

    public void Bounce()
    {
        figure.Object.Scale = new Vector2(1.25f, 0.75f);
        figure.Object.TweenScale(1, 0.4f).WithEase(Ease.OutElastic).On(TweenClock.Unscaled);
    }
}
