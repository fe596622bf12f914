using static Skelmoor.UnitButton;

namespace Skelmoor;

/// <summary>All units outside the deck: the player's own, then those that can be obtained now, then the others by rank.</summary>
public sealed class TeamMenuPanelCollection : Component
{
    const int Columns = 9;
    const float FirstX = 35, Pitch = 57.5f, RowHeight = 68, CaptionHeight = 22, BalloonHeight = 20;

    /// <summary>The tiles that don't exist yet. Each is created when it first comes into view.</summary>
    readonly List<(float Y, Func<UnitButton> Make)> waiting = [];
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

    public static string NameRank(int rank) => Texts.Fill("gui.menu.team.notfound.needRank", rank);

    protected override void OnCreate()
    {
        scroll = Object.AddColumnView(new Padding(1));
        scroll.AddScrollbar();
        scroll.ValueChanged = _ => CreateVisibleButtons();
        scroll.Object.Add<DragEvents>().EndDrag += OnEndDrag;
    }

    void OnEndDrag(PointerData pointer)
    {
        if (pointer.PressHit.Object is not { } pressed)
            return;
        var dragged = buttons.Find(tile => tile.Object.IsAbove(pressed));
        if (dragged != null)
            TileDragged(dragged, pointer.Hit.Object);
    }

    public void ScrollToTop() => scroll.Content.AnchoredPosition = default;

    public void RecreateButtons()
    {
        Content.DestroyChildren();
        waiting.Clear();
        buttons.Clear();
        height = 0;
        string found = Texts.Fill("gui.menu.team.collection.found", Units.AvailableUnits.Count(), Units.HumanUnits.Count());
        Content.AddSentence(found, TextAnchor.UpperCenter, 0, -10, TextColorPalette.Note);
        // A balloon on the first tile would hide the caption.
        float room = UnitUpgradeBalloonController.TeachesHiring ? BalloonHeight : 0;
        AddSection(Texts.Get("gui.menu.team.collection.caption"), TextColorPalette.Title, room,
        [
            .. Units.GetAvailableUnselectedUnits().Select(static unit => (unit, ButtonType.Cost, BackgroundType.Light)),
            .. Units.GetLockedUnitsAvailableToHire().Select(static unit => (unit, ButtonType.AvailableToHire, BackgroundType.Medium)),
        ]);
        var byRank = new SortedList<int, List<CreatureType>>();
        Units.GetUnavailableUnits_NeedPlayerRank(byRank);
        foreach (var (rank, units) in byRank)
            AddSection(NameRank(rank), TextColorPalette.Heading, 0,
                [.. units.Select(static unit => (unit, ButtonType.LockedByRank, BackgroundType.Dark))]);
        scroll.Content.SizeDelta = new Vector2(0, height + 4);
        CreateVisibleButtons();
    }

    /// <param name="room">extra space between the caption and the tiles</param>
    void AddSection(string caption, int palette, float room, (CreatureType Unit, ButtonType Type, BackgroundType Background)[] tiles)
    {
        if (tiles.Length == 0)
            return;
        Content.AddCaption(caption.ToCapitals(), 12, 300, TextAnchor.UpperLeft, 11, -height - 12, palette);
        height += CaptionHeight + room;
        foreach (var (i, tile) in tiles.Index())
        {
            float y = height + (i / Columns + 0.5f) * RowHeight;
            waiting.Add((y, () => Make(tile.Unit, tile.Type, tile.Background, FirstX + i % Columns * Pitch, y)));
        }
        height += (tiles.Length + Columns - 1) / Columns * RowHeight;
    }

    UnitButton Make(CreatureType unit, ButtonType type, BackgroundType background, float x, float y)
    {
        var button = UnitButton.Add(Content, TextAnchor.UpperLeft, x, -y);
        button.InitLocalPlayer(unit, type, background, balloonParent: Content);
        button.Clicked += UnitButtonClicked;
        return button;
    }

    void CreateVisibleButtons()
    {
        float top = scroll.Content.AnchoredPosition.Y - RowHeight / 2, bottom = top + scroll.Viewport.Size.Y + RowHeight;
        while (waiting.Count > 0 && waiting[0].Y < bottom)
        {
            var make = waiting[0].Make;
            waiting.RemoveAt(0);
            buttons.Add(make());
        }
        foreach (var button in buttons)
        {
            float y = -button.Object.Rect.AnchoredPosition.Y;
            button.Object.Active = y > top && y < bottom;
        }
    }
}
