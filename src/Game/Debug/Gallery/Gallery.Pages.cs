/*
 * Maps the names of pages to the functions that make them. Shows is the table, put together on
 * first use from single entries (Named) and from groups that share a prefix (Family). Make turns a
 * name into a page: names of figures and sheets are checked against Figures, all others are looked
 * up in Shows. PageNames joins the same two sources into one list. Since the table holds
 * functions, building it creates no page.
 */
namespace Skelmoor.Debugging;

/// <summary>Every page by its name. A new page is a class and one line here.</summary>
sealed partial class Gallery
{
    /// <summary>
    /// Each folder gives a page named "kit:" and the folder, and GalleryBar makes a button for
    /// each, so an entry added here turns up in both places.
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

    /// <summary>All that have been drawn.</summary>
    public static string[] FigureNames =>
        [.. Figures.All.Where(figure => !figure.IsBorrowed).Select(figure => figure.Name).Order(StringComparer.Ordinal)];

    /// <summary>
    /// The table comes first in its own order, then two names for each figure in ordinal order:
    /// "h_cop" gives "figure:h_cop" and "sheet:h_cop". Borrowed figures are not listed, though Make
    /// opens any figure that Figures knows.
    /// </summary>
    public static IEnumerable<string> PageNames =>
        Shows.Keys.Concat(FigureNames.SelectMany(static name => new[] { "figure:" + name, "sheet:" + name }));

    /// <summary>In the order in which they are leafed through.</summary>
    static OrderedDictionary<string, Func<GalleryPage>> Shows => field ??= new(
    [
        Named(FirstPage, () => new FightPage()),
        Named("hits", () => new HitsPage()),
        Named("dead", () => new DeadPage()),
        Named("items", () => new ItemsPage()),
        .. Family("areas", AreasPage.Shows, show => new AreasPage(show)),
        Named("bases:bus", () => new BasesPage(loser: UnitTeam.Left, missionId: 106)),
        Named("bases:barricade", () => new BasesPage(loser: UnitTeam.Right, missionId: 106)),
        Named("bases:tollgate", () => new BasesPage(loser: UnitTeam.Right, missionId: 501)),
        .. Family("roof", RoofPage.Shows, show => new RoofPage(show)),
        Named("hud", () => new HudPage()),
        Named("wave", () => new HudPage(isLate: true)),
        Named("finale", () => new HudPage(missionId: 110, isLate: true)),
        Named("cards", () => new CardsPage()),
        Named("temper", () => new CardsPage(offersTemper: true)),

        Named("pause", () => new BattleScreensPage(loser: UnitTeam.None)),
        Named("pause:dry", () => new BattleScreensPage(loser: UnitTeam.None, isTankDry: true)),
        Named("victory", () => new BattleScreensPage(loser: UnitTeam.Right)),
        Named("victory:bonus", () => new VictoryPage(busShare: 1)),
        Named("victory:dented", () => new VictoryPage(busShare: 0.6f)),
        Named("defeat", () => new BattleScreensPage(loser: UnitTeam.Left)),
        Named("defeat:dry", () => new BattleScreensPage(loser: UnitTeam.Left, isTankDry: true)),
        Named("advert", () => new AdvertPage()),
        Named("start", () => new StartPage()),
        Named("purses", () => new PumpPage(spent: 46, isOpen: false)),
        Named("pump", () => new PumpPage(spent: 114, isOpen: true)),
        Named("pump:full", () => new PumpPage(spent: 0, isOpen: true)),
        .. Family("gifts", GiftsPage.Shows, stars => new GiftsPage(stars)),
        .. Family("questions", QuestionsPage.Shows, show => new QuestionsPage(show)),
        Named("screens", () => new ScreensPage()),

        .. Family("widgets", WidgetPages.Keys, family => WidgetPages[family]()),
        Named("canvas", () => new CanvasPage()),
        Named("touch", () => new TouchPage()),
        Named("text", () => new TextPage()),
        Named("motion", () => new MotionPage()),

        Named("lineup", () => new LineupPage(figure => figure.HasShadow)),
        Named("things", () => new LineupPage(figure => !figure.HasShadow)),
        Named("buses", () => new BusesPage()),
        .. Family("kit", KitFolders, folder => new KitPage(folder)),
    ]);

    /// <summary>
    /// The function is kept and not called, so each opening gets a new page with no state left from
    /// the last one.
    /// </summary>
    static KeyValuePair<string, Func<GalleryPage>> Named(string name, Func<GalleryPage> make) => new(name, make);

    /// <summary>
    /// Gives one entry for each member, named by prefix and member: "kit" with "ui" becomes
    /// "kit:ui". Each function holds on to its own member. Names must differ across the whole
    /// table, because the dictionary throws on a repeated key while it is being built.
    /// </summary>
    static IEnumerable<KeyValuePair<string, Func<GalleryPage>>> Family<T>(string name, IEnumerable<T> members, Func<T, GalleryPage> make) =>
        members.Select(member => Named($"{name}:{member}", () => make(member)));

    /// <summary>
    /// Only "figure" and "sheet" are taken apart; any other name is looked up whole, so "pump:full"
    /// is a key of its own and not a variant of "pump". A figure that Figures does not know fails
    /// its guard, is then sought in the table, and ends in the exception if it is not there either.
    /// </summary>
    static GalleryPage Make(string name) => name.Split(':') switch
    {
        ["figure", var figure] when Figures.TryGet(figure, out _) => new FigurePage(figure),
        ["sheet", var figure] when Figures.TryGet(figure, out _) => new SheetPage(figure),
        _ when Shows.TryGetValue(name, out var make) => make(),
        _ => throw new ArgumentException($"The gallery has no page \"{name}\"."),
    };
}
