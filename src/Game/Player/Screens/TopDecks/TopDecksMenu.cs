using Skelmoor.Services.KORVDex;

namespace Skelmoor;

/// <summary>Lists decks with which others won a mission. The ones that the player can match most closely come first.</summary>
public sealed class TopDecksMenu : WindowMenu
{
    const float Width = 548, MaxHeight = 300, Margin = 12, BottomMargin = Margin + 3, ListTop = 42, ListPadding = 2, Gap = 4;

    /// <summary>Enough to fill the window.</summary>
    const int PlaceholderRowCount = 4;

    readonly List<TopDeckPanel> panels = [];
    SceneObject window = null!, tray = null!;
    ScrollRect list = null!;
    Caption title = null!;
    int shownMissionId;

    /// <summary>The visible rows.</summary>
    public IEnumerable<TopDeckPanel> Rows => panels.Where(it => it.Object.Active);

    protected override void Build(SceneObject content)
    {
        window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -12, Width, MaxHeight);
        window.AddCaption(Texts.Get("menu.TopDecksMenu.Subtitle"), TextAnchor.UpperCenter,
            0, -31, Width - 4 * Margin, size: 12, TextColorPalette.Title);

        tray = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -ListTop, Width - 2 * Margin, 0);
        list = tray.AddVerticalList(new Padding(ListPadding));
        list.AddScrollbar();
        title = window.AddTitle("", width: 280);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    public override void Focus() => EventSystem.Select(ButtonClose!.Object);

    public void Init(int missionId)
    {
        shownMissionId = missionId;
        title.Text = Texts.GetUpper($"mission.id{missionId}");

        bool isAnswered = false;
        TopDecksManager.Instance.GetDecks(missionId, result =>
        {
            isAnswered = true;
            // The player may have opened another mission in the meantime.
            if (this.Exists() && shownMissionId == missionId)
                ShowDecks(result);
        });

        if (!isAnswered)
            ShowSearching(PlaceholderRowCount);
    }

    void ShowDecks(TopDecksManager.GetDecksResult result)
    {
        var decks = result.TopDecks?.Decks;
        if (decks == null || decks.Count == 0)
        {
            // Without any decks, the search seems to continue. After an error the list is empty.
            ShowSearching(result.Error == null ? 1 : 0);
            return;
        }

        ShowRows(decks.Count);
        foreach (var (index, deck) in decks.OrderBy(CountMissingLevels).Index())
            panels[index].Init(deck, index + 1);
    }

    /// <summary>Counts the levels that the player's units are below this deck. A missing person counts as a hundred levels.</summary>
    static int CountMissingLevels(TopDecks.Deck deck)
    {
        const int missingPersonPenalty = 100;
        return deck.Units.Sum(it =>
        {
            var type = (CreatureType)it.Type;
            return UnitsManager.Instance.IsUnitOwned(type)
                ? Math.Max(0, it.Level - UnitsManager.GetPersonOrItemLevel(type))
                : missingPersonPenalty;
        });
    }

    void ShowSearching(int rowCount)
    {
        ShowRows(rowCount);
        foreach (var row in Rows)
            row.InitSearching();
    }

    void ShowRows(int count)
    {
        const float step = TopDeckPanel.Height + Gap;
        while (panels.Count < count)
            panels.Add(TopDeckPanel.Add(list.Content.Object, Gap, -Gap - step * panels.Count));

        foreach (var (index, panel) in panels.Index())
            panel.Object.Active = index < count;

        list.Content.SizeDelta = new Vector2(0, Gap + step * count);
        list.Content.AnchoredPosition = default;
        FitHeight(Gap + step * Math.Max(1, count));
    }

    /// <summary>Makes the window just high enough for its rows. The first missions can only be won with a few decks.</summary>
    void FitHeight(float rowsHeight)
    {
        float height = Math.Min(MaxHeight, ListTop + rowsHeight + 2 * ListPadding + BottomMargin);
        window.Rect.SizeDelta = new Vector2(Width, height);
        tray.Rect.SizeDelta = new Vector2(Width - 2 * Margin, height - ListTop - BottomMargin);
    }
}
