using static Skelmoor.UnitButton;

namespace Skelmoor;

/// <summary>All units outside the deck: the player's own, then those that can be obtained now, then the others by rank.</summary>
public sealed class TeamMenuPanelCollection : Component
{
    const int Columns = 9;
    const float FirstX = 35, Spacing = 57.5f, RowHeight = 68, CaptionHeight = 22, BalloonHeight = 20;

    /// <summary>The tiles that don't exist yet. Each is created when it first comes into view.</summary>
    readonly List<(float Y, Func<UnitButton> Make)> pendingTiles = [];
    readonly List<UnitButton> buttons = [];
    ScrollRect scroll = null!;
    float height;

    public required Action<UnitButton> UnitButtonClicked { private get; init; }

    /// <summary>Called after a tile was dragged, with the object under the pointer. The tile stays.</summary>
    public required Action<UnitButton, SceneObject?> TileDragged { private get; init; }

    /// <summary>The tiles that have been in view.</summary>
    public IReadOnlyList<UnitButton> Buttons => buttons;

    SceneObject Content => scroll.Content.Object;

    static UnitsManager Units => UnitsManager.Instance;

    public static string GetRankText(int rank) => Texts.Format("gui.menu.team.notfound.needRank", rank);

    protected override void OnCreate()
    {
        scroll = Object.AddVerticalList(new Padding(1));
        scroll.AddScrollbar();
        scroll.ValueChanged = _ => UpdateVisibleButtons();
        scroll.Object.Add<DragEvents>().EndDrag += OnEndDrag;
    }

    void OnEndDrag(PointerData pointer)
    {
        if (pointer.PressHit.Object is not { } pressed)
            return;

        var draggedButton = buttons.Find(tile => tile.Object.Contains(pressed));
        if (draggedButton != null)
            TileDragged(draggedButton, pointer.Hit.Object);
    }

    public void ScrollToTop() => scroll.Content.AnchoredPosition = default;

    public void RecreateButtons()
    {
        Content.DestroyChildren();
        pendingTiles.Clear();
        buttons.Clear();
        height = 0;

        string foundText = Texts.Format("gui.menu.team.collection.found", Units.AvailableUnits.Count(), Units.HumanUnits.Count());
        Content.AddSentence(foundText, TextAnchor.UpperCenter, 0, -10, paletteIndex: TextColorPalette.Note);

        // A balloon on the first tile would hide the caption.
        float extraSpace = UnitUpgradeBalloonController.TeachesHiring ? BalloonHeight : 0;
        AddSection(Texts.Get("gui.menu.team.collection.caption"), TextColorPalette.Title, extraSpace,
        [
            .. Units.GetAvailableUnselectedUnits().Select(unit => (unit, ButtonType.Cost, BackgroundType.Light)),
            .. Units.GetLockedUnitsAvailableToHire().Select(unit => (unit, ButtonType.AvailableToHire, BackgroundType.Medium)),
        ]);

        var lockedUnitsByRank = new SortedList<int, List<CreatureType>>();
        Units.GetUnavailableUnits_NeedPlayerRank(lockedUnitsByRank);
        foreach (var (rank, units) in lockedUnitsByRank)
            AddSection(GetRankText(rank), TextColorPalette.Heading, extraSpace: 0,
                [.. units.Select(unit => (unit, ButtonType.LockedByRank, BackgroundType.Dark))]);

        scroll.Content.SizeDelta = new Vector2(0, height + 4);
        UpdateVisibleButtons();
    }

    /// <param name="extraSpace">extra space between the caption and the tiles</param>
    void AddSection(
        string caption, int paletteIndex, float extraSpace, (CreatureType Unit, ButtonType Type, BackgroundType Background)[] tiles)
    {
        if (tiles.Length == 0)
            return;

        Content.AddCaption(caption.ToLocalUpper(), TextAnchor.UpperLeft, 11, -height - 12, maxWidth: 300, size: 12, paletteIndex);
        height += CaptionHeight + extraSpace;
        foreach (var (i, tile) in tiles.Index())
        {
            float x = FirstX + i % Columns * Spacing;
            float y = height + (i / Columns + 0.5f) * RowHeight;
            pendingTiles.Add((y, () => AddTile(tile.Unit, tile.Type, tile.Background, x, y)));
        }

        height += (tiles.Length + Columns - 1) / Columns * RowHeight;
    }

    UnitButton AddTile(CreatureType unit, ButtonType type, BackgroundType background, float x, float y)
    {
        var button = UnitButton.Add(Content, TextAnchor.UpperLeft, x, -y);
        button.InitLocalPlayer(unit, type, background, balloonParent: Content);
        button.Clicked += UnitButtonClicked;
        return button;
    }

    void UpdateVisibleButtons()
    {
        // The arrow keys only find tiles that exist, also in the next section.
        const float margin = RowHeight + CaptionHeight;
        float top = scroll.Content.AnchoredPosition.Y - margin;
        float bottom = top + scroll.Viewport.Size.Y + 2 * margin;
        while (pendingTiles.Count > 0 && pendingTiles[0].Y < bottom)
        {
            var make = pendingTiles[0].Make;
            pendingTiles.RemoveAt(0);
            buttons.Add(make());
        }

        foreach (var button in buttons)
        {
            float y = -button.Object.Rect.AnchoredPosition.Y;
            button.Object.Active = y > top && y < bottom;
        }
    }
}
