/*
 * Shows one page at a time and lets the user move between pages by name. Start creates the
 * gallery, whose OnCreate makes the camera, the input and the button bar, and then opens a page.
 * Open makes the new page through Make, destroys the old one's objects, resets the clock and
 * camera, and has the page build itself. LayOut follows each opening and each change of the
 * window: it places the page, refreshes the bar and fits the page's subject into the room left
 * over. GalleryBar calls back into Open and OpenNextFigure.
 */
namespace Skelmoor.Debugging;

/// <summary>
/// Where the founders look at what the game is made of: every figure in all its states, the pictures of the kit, and a
/// whole fight on the road. Pages have names, by which the workbench takes pictures of them.
/// </summary>
sealed class Gallery : Component
{
    public const string FirstPage = "fight";

    static readonly Color backdrop = Color.FromHex("4b484b");

    /// <summary>
    /// Make accepts "kit:" only with a folder from this list, and GalleryBar makes a button for
    /// each.
    /// </summary>
    public static readonly string[] KitFolders =
        ["ui", "icons", "abilities", "items", "portraits", "bus", "stage", "map", "rewards", "lights", "paints"];

    /// <summary>What screens are made of, family by family.</summary>
    public static readonly IReadOnlyDictionary<string, Func<GalleryPage>> WidgetPages = new Dictionary<string, Func<GalleryPage>>
    {
        ["windows"] = () => new WindowsPage(),
        ["buttons"] = () => new ButtonsPage(),
        ["bars"] = () => new BarsPage(),
        ["things"] = () => new ThingsPage(),
        ["rewards"] = () => new RewardsPage(),
    };

    GalleryBar bar = null!;
    /// <summary>
    /// Null until the first Open; LayOut checks for that, while Page takes it for granted that one
    /// is open.
    /// </summary>
    GalleryPage? page;

    public Camera Camera { get; private set; } = null!;

    /// <summary>
    /// The bar compares this with each button's page to mark the open one.
    /// </summary>
    public string PageName { get; private set; } = "";
    public GalleryPage Page => page!;

    /// <summary>What "figure:" and "sheet:" show when the bar asks for them.</summary>
    public string FigureName { get; private set; } = "h_naked";

    /// <summary>
    /// This list is kept apart from Make: a page added only there can be opened but is not listed
    /// here.
    /// </summary>
    public static IEnumerable<string> PageNames =>
    [
        FirstPage, "hud", "wave", "victory", "defeat", "pause", "screens", "dead", "hits", "lineup", "things",
        "canvas", "touch", "text", "motion", "start", "advert", "defeat:dry", "pause:dry",
        "cards", "temper",
        .. AreasPage.Shows.Select(show => "areas:" + show),
        .. QuestionsPage.Shows.Select(show => "questions:" + show),
        "purses", "pump", "pump:full",
        "victory:bonus", "victory:dented",
        .. GiftsPage.Shows.Select(stars => "gifts:" + stars),
        .. RoofPage.Shows.Select(show => "roof:" + show),
        "buses", "bases:bus", "bases:barricade", "bases:tollgate",
        .. WidgetPages.Keys.Select(family => "widgets:" + family),
        .. KitFolders.Select(folder => "kit:" + folder),
        "items",
        .. FigureNames.SelectMany(name => new[] { "figure:" + name, "sheet:" + name }),
    ];

    /// <summary>All that have been drawn.</summary>
    public static string[] FigureNames =>
        [.. Figures.All.Where(figure => !figure.IsBorrowed).Select(figure => figure.Name).Order(StringComparer.Ordinal)];

    /// <summary>The gallery with its buttons, at the first page.</summary>
    public static Gallery Start(string page = FirstPage, bool isBare = false)
    {
        // IsBare is given in the initializer because OnCreate already reads it. Open comes after
        // Add because it uses the camera that OnCreate makes.
        var gallery = new SceneObject("gallery").Add(new Gallery { IsBare = isBare });
        gallery.Open(page);
        return gallery;
    }

    /// <summary>Without buttons: for pictures, and for players, who have nothing else to see yet.</summary>
    public bool IsBare { get; private init; }

    protected override void OnCreate()
    {
        // Sees only the world layer. The bar draws on the interface layer through its own camera,
        // so zooming to a subject does not scale the buttons.
        Camera = new SceneObject("gallery camera", Object).Add(new Camera { Background = backdrop, Layers = 1 << SceneLayers.World });
        new SceneObject("events", Object).Add<TwoFingerInputModule>();
        bar = new SceneObject("bar", Object, active: !IsBare).Add(new GalleryBar { Gallery = this });
        Screen.Resized += LayOut;
    }

    /// <summary>
    /// Without this the event would hold on to the destroyed gallery and go on calling its LayOut.
    /// </summary>
    protected override void OnDestroy() => Screen.Resized -= LayOut;

    /// <summary>
    /// Opening the page that is already open builds it afresh.
    /// </summary>
    public void Open(string name)
    {
        // Comes before anything is torn down: an unknown name throws here and leaves the present
        // page as it was.
        var next = Make(name);
        page?.Root.Destroy();
        page = next;
        page.Enter(this, new SceneObject(name, Object));
        PageName = name;
        // Other pages leave FigureName alone, so the bar's figure buttons lead back to the figure
        // seen last.
        if (name.Split(':') is ["figure" or "sheet", var figure])
            FigureName = figure;
        // Pages change the clock's scale and may turn this camera off, so both are reset for the
        // next one. This has to come before Build, where a battle page turns the camera off again.
        Clock.Scale = 1;
        Camera.Enabled = true;
        page.Build();
        LayOut();
    }

    void LayOut()
    {
        // The window may change before the first page is open.
        if (page == null)
            return;
        // The page goes first because it may set its Subject here, as LineupPage does. The bar
        // must be refreshed before its heights are passed to the page and used by Show.
        page.LayOut();
        if (!IsBare)
        {
            bar.Refresh();
            page.MakeRoom(bar.TakenAbove, bar.TakenBelow);
        }
        if (page.Subject is { } subject)
            Show(subject);
    }

    /// <summary>As large as the room between the buttons allows.</summary>
    void Show(Area subject)
    {
        float above = IsBare ? 0 : bar.TakenAbove;
        float below = IsBare ? 0 : bar.TakenBelow;
        // The smaller ratio wins, so the whole subject fits. On a 1000 by 800 screen with 60
        // pixels taken above and 20 below, a subject of 200 by 360 gets min(5, 720 / 360) = 2.
        Camera.Zoom = MathF.Min(Screen.Width / subject.Width, (Screen.Height - above - below) / subject.Height);
        // Moves the camera so that the subject sits in the middle of the free room and not of the
        // screen. With 60 taken above, 20 below and zoom 2, it goes up by 40 / 2 / 2 = 10 units,
        // which puts the subject 20 pixels lower.
        Camera.Object.Position = new Vector3(subject.Middle + new Vector2(0, (above - below) / 2 / Camera.Zoom), 0);
    }

    /// <summary>
    /// Patterns match on the number of parts as well, so "pump" and "pump:full" are separate cases.
    /// Where a guard checks the second part, an unknown one falls through to the exception.
    /// "victory:" takes any second part, and all but "dented" give a full share; "gifts:" takes any
    /// whole number.
    /// </summary>
    GalleryPage Make(string name) => name.Split(':') switch
    {
        ["fight"] => new FightPage(),
        ["hud"] => new HudPage(),
        ["cards"] => new CardsPage(),
        ["temper"] => new CardsPage(offersTemper: true),
        ["wave"] => new HudPage(isLate: true),
        ["victory"] => new BattleScreensPage(loser: UnitTeam.Right),
        ["defeat"] => new BattleScreensPage(loser: UnitTeam.Left),
        ["screens"] => new ScreensPage(),
        ["pause"] => new BattleScreensPage(loser: UnitTeam.None),
        ["defeat" or "pause", "dry"] => new BattleScreensPage(name == "pause:dry" ? UnitTeam.None : UnitTeam.Left, isTankDry: true),
        ["advert"] => new AdvertPage(),
        ["victory", var how] => new VictoryPage(busShare: how == "dented" ? 0.6f : 1),
        ["hits"] => new HitsPage(),
        ["items"] => new ItemsPage(),
        ["dead"] => new DeadPage(),
        ["lineup"] => new LineupPage(figure => figure.HasShadow),
        ["things"] => new LineupPage(figure => !figure.HasShadow),
        ["buses"] => new BusesPage(),
        ["bases", "bus"] => new BasesPage(loser: UnitTeam.Left, missionId: 106),
        ["bases", "barricade"] => new BasesPage(loser: UnitTeam.Right, missionId: 106),
        ["bases", "tollgate"] => new BasesPage(loser: UnitTeam.Right, missionId: 501),
        ["canvas"] => new CanvasPage(),
        ["touch"] => new TouchPage(),
        ["text"] => new TextPage(),
        ["start"] => new StartPage(),
        ["widgets", var family] when WidgetPages.TryGetValue(family, out var make) => make(),
        ["areas", var show] when AreasPage.Shows.Contains(show) => new AreasPage(show),
        ["purses"] => new PumpPage(spent: 46, isOpen: false),
        ["pump"] => new PumpPage(spent: 114, isOpen: true),
        ["pump", "full"] => new PumpPage(spent: 0, isOpen: true),
        ["gifts", var number] when int.TryParse(number, out int stars) => new GiftsPage(stars),
        ["roof", var show] when RoofPage.Shows.Contains(show) => new RoofPage(show),
        ["motion"] => new MotionPage(),
        ["questions", var show] when QuestionsPage.Shows.Contains(show) => new QuestionsPage(show),
        ["kit", var folder] when KitFolders.Contains(folder) => new KitPage(folder),
        ["figure", var figure] when Figures.TryGet(figure, out _) => new FigurePage(figure),
        ["sheet", var figure] when Figures.TryGet(figure, out _) => new SheetPage(figure),
        _ => throw new ArgumentException($"The gallery has no page \"{name}\"."),
    };

    /// <summary>
    /// Keeps to sheets if a sheet is open; from any other page it goes to a figure.
    /// </summary>
    public void OpenNextFigure(int step)
    {
        var names = FigureNames;
        int at = Array.IndexOf(names, FigureName);
        string kind = PageName.StartsWith("sheet:") ? "sheet:" : "figure:";
        // Adding the length keeps the index from going below zero, so the ends meet: with three
        // names, a step of -1 from index 0 gives (0 - 1 + 3) % 3 = 2, the last.
        Open(kind + names[(at + step + names.Length) % names.Length]);
    }
}
