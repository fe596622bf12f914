/*
 * Builds the arena's room screen and slides it in and out. Add creates the container, its columns
 * through AddLeague, AddTable and AddDefence, and the buttons; PVPMenu subscribes to the events
 * afterwards. UpdateFakeCells redraws the defence from the deck that PVPMenu passes. Show and Hide
 * both end in Slide, which moves and fades the whole container through the shared group and
 * sequence. Slide leaves a hidden room active and only transparent, so it can be updated while it
 * is out of sight.
 */
namespace Skelmoor;

/// <summary>Three columns: the league, the whole table, the player's defence.</summary>
public sealed partial class RoomView
{
    /// <summary>
    /// The widths nest: the window's 332 leave 310 for the tray and 290 for a row.
    /// </summary>
    const float Top = -40, SideWidth = 146, TableWidth = 332, TrayWidth = TableWidth - 22, TrayHeight = 292;
    const float RowWidth = TrayWidth - 20, Spacing = 20.5f;
    const float CellWidth = 29, CellHeight = 31, SlideSeconds = 0.25f, SlideDistance = 40;

    CanvasGroup group = null!;
    Sequence? sequence;
    ScrollRect list = null!;
    LeagueBadge badge = null!;
    JumpingAnimation jumpingAnimation = null!;
    Caption timerText = null!;
    SceneObject cells = null!, failure = null!;
    GreenButton editDeckButton = null!, leaguesButton = null!;

    /// <summary>Raised when the player retries after the arena didn't answer.</summary>
    public event Action RetryClicked = delegate { };

    public GreenButton RetryButton { get; private set; } = null!;
    public GreenButton FightAllButton { get; private set; } = null!;
    public BackButton BackButton { get; private set; } = null!;
    /// <summary>
    /// True from the start, because the container is created visible and needs no Slide to appear.
    /// </summary>
    public bool IsShown { get; private set; } = true;

    public static RoomView Add(SceneObject content)
    {
        var container = content.AddStretched("room").Object;
        var view = new RoomView { group = container.Add<CanvasGroup>() };
        var sheet = container.AddSheet();
        view.AddLeague(sheet);
        view.AddTable(sheet.AddWindow(TextAnchor.UpperCenter, 0, Top, TableWidth, 316));
        view.AddDefence(sheet.AddWindow(TextAnchor.UpperRight, -5, Top, SideWidth, 208));

        view.FightAllButton =
            sheet.AddGreenButton(Texts.GetUpper(KeyPrefix + "fightAll"), TextAnchor.LowerRight, -7, 8, SideWidth - 4, 48, size: 17);
        view.FightAllButton.Clicked = view.OnFightAllClicked;
        view.BackButton = container.AddBackButton(TextAnchor.LowerLeft, 8, 8);
        container.AddScreenTitle(Texts.GetUpper(PVPManager.FeatureKey), width: 170);

        return container.Add(view);
    }

    void AddLeague(SceneObject sheet)
    {
        var window = sheet.AddWindow(TextAnchor.UpperLeft, 5, Top, SideWidth, 184);
        badge = LeagueBadge.Add(window, TextAnchor.UpperCenter, 0, -50, scale: 0.94f);
        badge.Object.Active = false;
        jumpingAnimation = badge.Icon.Object.Add<JumpingAnimation>();
        timerText = window.AddCaption("", TextAnchor.LowerCenter, 0, 56, SideWidth - 26, size: 10);
        leaguesButton =
            window.AddBlueButton(Texts.GetUpper("gui.menu.pvp.leagues.title"), TextAnchor.LowerCenter, 0, 14, SideWidth - 28, 30);
        leaguesButton.Clicked = OnLeaguesClicked;

        notice = sheet.AddPaper(TextAnchor.LowerLeft, 9, 50, SideWidth - 8, 80);
        notice.Angle = 1.5f;
        noticeText = notice.AddSentence("", TextAnchor.MiddleLeft, 9, 1, SideWidth - 26, TextColorPalette.OnPaper);
    }

    void AddTable(SceneObject window)
    {
        var tray = window.AddSunkenPanel(TextAnchor.MiddleCenter, 0, 1, TrayWidth, TrayHeight);
        list = tray.AddVerticalList(new Padding(2, 2, 2, 2));
        list.AddScrollbar();
        failure = tray.AddStretched("failure").Object;
        AddFailure(failure);
        // While this is inactive, PVPMenu.MainButton picks the fight button. Once it shows, the
        // retry button takes that place.
        failure.Active = false;
    }

    /// <summary>Adds the message for when the arena doesn't answer, with a retry button.</summary>
    void AddFailure(SceneObject container)
    {
        container.AddLight(Color.FromHex("ffd98a"), TextAnchor.MiddleCenter, -50, -16, scale: 1.7f);

        var driver = container.AddRect("driver", TextAnchor.LowerCenter, -62, 78, 0, 0).Object;
        driver.Scale = new Vector2(2.6f);
        driver.Add(new Animator { Figure = Figures.Get("driver") });
        driver.Add<FigureRenderer>();
        container.AddIcon("league/telephone", TextAnchor.LowerCenter, 66, 124);

        var balloon = container.AddImage("ui/balloon", TextAnchor.UpperCenter, 0, -12, TrayWidth - 54, 46).Object;
        balloon.AddIcon("ui/balloon-arrow-down", TextAnchor.LowerCenter, -50, -2.5f);
        balloon.AddSentence(Texts.Get(KeyPrefix + "closed"), TextAnchor.MiddleCenter, 0, 1, TrayWidth - 70, TextColorPalette.OnPaper);
        RetryButton = container.AddGreenButton(Texts.GetUpper("network.retry"), TextAnchor.LowerCenter, 0, 14, 170, 44, size: 18);
        // The lambda reads the event on each click. Assigning RetryClicked itself would keep the
        // delegate as it is now, without the handler that PVPMenu adds after Add has returned.
        RetryButton.Clicked = () => RetryClicked();
    }

    void AddDefence(SceneObject window)
    {
        window.AddCaption(
            Texts.GetUpper(KeyPrefix + "defence"), TextAnchor.UpperCenter, 0, -21, SideWidth - 28, size: 15, TextColorPalette.Title);
        cells = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -32,
            PVPManager.Columns * CellWidth + 4, PVPManager.Rows * CellHeight + 4);
        // The button is a component of the panel and not a child, so it outlives the
        // DestroyChildren in UpdateFakeCells.
        cells.Add(new Button { Clicked = OnEditDeckClicked });
        editDeckButton = window.AddYellowButton(Texts.GetUpper(KeyPrefix + "edit"), TextAnchor.LowerCenter, 0, 14, SideWidth - 28, 30);
        editDeckButton.Clicked = OnEditDeckClicked;
    }

    /// <summary>Shows the units of the player's defence on small cells, where they can't be edited.</summary>
    public void UpdateFakeCells(IReadOnlyList<ServerUnit> deck)
    {
        const float scale = 0.54f, middleColumn = (PVPManager.Columns - 1) / 2f, middleRow = (PVPManager.Rows - 1) / 2f;
        cells.DestroyChildren();

        // A unit's Position is row * Columns + column, counted from the top left. Offsets start at
        // the grid's middle: with three columns, for example, middleColumn would be 1 and x would
        // be -29, 0 and 29. The row is subtracted from the middle instead, since y grows upwards.
        for (int cell = 0; cell < PVPManager.Rows * PVPManager.Columns; cell++)
        {
            var (row, column) = Math.DivRem(cell, PVPManager.Columns);
            float x = (column - middleColumn) * CellWidth, y = (middleRow - row) * CellHeight;
            // A cell without a unit gets an empty tile, so an empty deck still draws the full
            // grid. Of two units with the same position the first is shown, and a position outside
            // the grid is left out.
            if (deck.FirstOrDefault(unit => unit.Position == cell) is { } placedUnit)
                Portrait.AddTile(
                    cells, new SkinnedCreature(placedUnit.CreatureType, placedUnit.SkinId), TextAnchor.MiddleCenter, x, y, scale);
            else
                cells.AddIcon("ui/unit-tile-empty", TextAnchor.MiddleCenter, x, y, scale);
        }
    }

    public void Show()
    {
        // Enter now begins a fight, which the second press of a double click wasn't meant for.
        DoubleClickGuard.IgnoreSecondPress();
        Slide(isShown: true);
    }

    public void Hide() => Slide(isShown: false);

    /// <summary>
    /// Replaces a slide that is still running, so that two animations don't pull the room in
    /// opposite directions. This happens even within one call: PVPMenu.ApplyStatus shows the room
    /// through CloseEditDeckView, and may hide it again at once for the editor or a prize.
    /// </summary>
    void Slide(bool isShown)
    {
        CloseHint();
        TweenUtils.KillAndNull(ref sequence);
        // State and input switch at once, not after the 0.25 seconds of the animation. A room that
        // is sliding out, or is merely transparent, must not catch clicks meant for the view that
        // replaces it.
        IsShown = isShown;
        group.Interactable = isShown;
        group.BlocksRaycasts = isShown;

        float y = isShown ? 0 : -SlideDistance;
        var ease = isShown ? Ease.OutBack : Ease.InQuad;
        sequence = new Sequence().LinkedTo(Object)
            .Append(group.TweenOpacity(isShown ? 1 : 0, SlideSeconds))
            .Join(Object.Rect.TweenAnchoredY(y, SlideSeconds).WithEase(ease));
    }
}
