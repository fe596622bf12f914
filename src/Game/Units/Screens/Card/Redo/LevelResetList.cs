namespace Skelmoor;

/// <summary>The list beside the unit card, with a panel for each of a person's levels, the highest on top.</summary>
public sealed class LevelResetList : Component
{
    public const float Width = 216, Gap = 12;

    const float Border = 9, RowGap = 3, OffscreenOffset = 260;

    ScrollRect scroll = null!;
    Tweener? slideTween;

    static float ShownX => (UnitUpgradeContent280.Width + Gap) / 2;

    /// <summary>Adds the list, hidden at first.</summary>
    public static LevelResetList Add(SceneObject sheet)
    {
        var window = sheet.AddWindow(TextAnchor.MiddleCenter, ShownX, -13, Width, UnitUpgradeContent280.Height);
        var view = window.AddStretched("view", new Padding(Border, Border, Border, Border + 3)).Object;
        view.Add<ClipRect>();
        view.Add<RaycastableGraphic>();

        var levels = view.AddRect("levels", TextAnchor.UpperCenter, 0, 0, Width - 2 * Border, 0);
        var list = window.Add(new LevelResetList { scroll = view.Add(new ScrollRect { Content = levels, Horizontal = false }) });
        window.Active = false;

        return list;
    }

    /// <param name="itemsTarget">where used items fly to</param>
    public IReadOnlyList<UnitUpgradePanel> Show(CreatureTemplate creature, SceneObject itemsTarget, float seconds)
    {
        Object.Active = true;

        var levels = scroll.Content;
        int count = UnitsManager.GetPersonOrItemLevel(creature.UnitId);
        levels.Object.DestroyChildren();
        levels.SizeDelta = levels.SizeDelta with { Y = count * (UnitUpgradePanel.Height + RowGap) - RowGap };
        levels.AnchoredPosition = Vector2.Zero;
        scroll.Vertical = levels.SizeDelta.Y > scroll.Viewport.Size.Y;
        Object.Rect.AnchoredPosition = Object.Rect.AnchoredPosition with { X = ShownX + OffscreenOffset };
        SlideTo(ShownX, seconds);

        return [.. Enumerable.Range(0, count).Select(AddPanel)];

        UnitUpgradePanel AddPanel(int row)
        {
            float y = -row * (UnitUpgradePanel.Height + RowGap);
            var root = levels.Object.AddRaisedPanel(TextAnchor.UpperCenter, 0, y, levels.Size.X, UnitUpgradePanel.Height);
            return root.Add(new UnitUpgradePanel { Creature = creature, Level = count - row, ItemsTarget = itemsTarget });
        }
    }

    /// <summary>Slides the list out. Unconfirmed edits are dropped.</summary>
    public void Hide(float seconds)
    {
        if (seconds > 0)
            SlideTo(ShownX + OffscreenOffset, seconds).OnComplete(() => Object.Active = false);
        else
            Object.Active = false;
    }

    Tweener SlideTo(float x, float seconds)
    {
        TweenUtils.KillAndNull(ref slideTween);
        slideTween = Object.Rect.TweenAnchoredPosition(Object.Rect.AnchoredPosition with { X = x }, seconds);
        return slideTween;
    }
}
