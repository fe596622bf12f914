/*
 * Opens the screens of a weekly event against a server state made up on the spot. UnlockEvent
 * builds that state, the player's score and a top list of 60 rivals from the page's event type,
 * and Open runs the page's action. The actions present a menu and, for the battle results, raise
 * the events that a server's answer would cause. Most data goes through the shared
 * WeeklyEventManager, so an action can still replace what UnlockEvent has set, as ShowClosed does.
 */
using static Skelmoor.WeeklyEvent;

namespace Skelmoor.Debugging;

/// <summary>The screens of this week's event, with an invented top list.</summary>
sealed class WeekPage(EventTypes type, Action open, double seconds = 1.5) : MapPage
{
    /// <summary>
    /// The first entry makes a page for every event type, including None, which shows the time
    /// between events. On the prize page the neighbours' scores are 111 - 5 * place, so places 1,
    /// 2, 4 and 5 get 106, 101, 91 and 86, and the player's 96 fits place 3.
    /// </summary>
    public static new IEnumerable<NamedPage> Pages =>
    [
        .. CreatePages("week", Enum.GetValues<EventTypes>(), type => new WeekPage(type, OpenEventMenu)),
        new("week:map", () => new WeekPage(EventTypes.CornFarm, () => { })),
        new("week:closed", () => new WeekPage(EventTypes.CornFarm, ShowClosed)),
        new("week:deck", () => new WeekPage(EventTypes.CornFarm, () => Present<BattleDeckMenu>(it => it.Init(CreateRival(0))))),
        new("week:tickets", () => new WeekPage(EventTypes.CornFarm, () => Present<WeeklyEventMenu>(it =>
        {
            it.RefreshMenu();
            it.OfferTickets();
        }))),
        new("week:shop", () => new WeekPage(EventTypes.Xmas, () => ShopMenu.Open(ShopMenu.OpenState.Seller))),
        new("week:season", () => new WeekPage(EventTypes.Halloween, () => Present<SeasonalEventPresentationMenu>(init: null))),
        new("week:result", () => new WeekPage(EventTypes.CornFarm, () => Present<WeeklyBattleMenu>(it =>
        {
            ShowScore(it, scoreBefore: 96, score: 83, bestBefore: 60);
            it.ShowLostParts([CarPartId.Window1, CarPartId.Window2, CarPartId.Window2]);
            Events.CommunicationEvents.RaiseRequestStateSucess();
        }), 5)),
        new("week:result-below", () => new WeekPage(EventTypes.Rage, () => Present<WeeklyBattleMenu>(it =>
        {
            ShowScore(it, scoreBefore: 0, score: 7, bestBefore: 0);
            // Set before the success event is raised, so that its listeners find the new position.
            // It relies on UnlockEvent having stored a server state.
            Events.ServerState!.UserPositionInTop = 0;
            Events.CommunicationEvents.RaiseSendResultsSuccess();
        }), 5)),
        new("week:result-refused", () => new WeekPage(EventTypes.WallMart, () => Present<WeeklyBattleMenu>(it =>
        {
            ShowScore(it, scoreBefore: 96, score: 483, bestBefore: 60);
            // Reports a refusal by the server rather than a lost connection.
            Events.CommunicationEvents.RaiseSendResultsFail(isNetworkError: false);
        }), 5)),
        new("week:prize", () => new WeekPage(EventTypes.Xmas, () => Present<WeeklyEventRewardMenu>(it =>
            it.Init(position: 3, serverScore: 96, playersCount: 301,
                [.. new[] { 1, 2, 4, 5 }.Select(place => new Neighbour(place, 111 - 5 * place, CreateRival(place).Nick))])))),
    ];

    /// <summary>The looks of the invented players: the top list shows the most expensive unit of each deck.</summary>
    static readonly CreatureType[] mostExpensiveUnits = [CreatureType.h_jailerrifle, CreatureType.h_cop, CreatureType.h_judi];

    /// <summary>
    /// The result pages ask for 5 seconds instead of the default 1.5, because their scores are
    /// presented over time.
    /// </summary>
    public override double ScreenshotDelaySeconds => seconds;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    /// <summary>
    /// The actions are created in the static Pages, where no page's Menus can be reached, so they
    /// use the shared manager. A null init presents the menu without further setup.
    /// </summary>
    static void Present<T>(Action<T>? init) where T : CommonMenu => MenuManager.Instance.Present(init);

    static void OpenEventMenu() => Present<WeeklyEventMenu>(it => it.RefreshMenu());

    /// <summary>Shows the screen between two events.</summary>
    static void ShowClosed()
    {
        int end = LeaguePage.GetTimestampAfterDays(1);
        // Starts in a tenth of a day, or 2.4 hours, so the countdown to the next event is still
        // running.
        var next = new EventInfo(ID: 2, Start: LeaguePage.GetTimestampAfterDays(0.1), Inactive: end, End: end);
        // Without a Current event, the state counts as a pause between events.
        Events.SetServerState(new() { Next = next }, isLightRequest: false);
    }

    static void ShowScore(WeeklyBattleMenu menu, int scoreBefore, int score, int bestBefore) =>
        menu.Init(scoreBefore, score, bestBefore, endReason: null, counterIcon: null, onPointsStarted: null);

    /// <summary>
    /// Derives a rival from the index alone, so the same index gives the same player wherever it is
    /// used. Index 4 gets a score of 724, the unit h_cop (4 % 3 = 1) and a PVP rank of 28 % 5 = 3.
    /// Scores fall by 9 per place, which keeps the list sorted, and the last of the 60 still has
    /// 229.
    /// </summary>
    static TopListPlayer CreateRival(int index)
    {
        const int rank = 12;
        var mostExpensiveUnit = mostExpensiveUnits[index % mostExpensiveUnits.Length];
        // the rank, then the type and level of each unit
        int[] deck = [rank, (int)CreatureType.h_naked, 9, (int)CreatureType.h_farmer, 7, (int)mostExpensiveUnit, 11];
        return new TopListPlayer(760 - 9 * index, LeaguePage.Nicks[index % LeaguePage.Nicks.Length], deck, PVPRank: index * 7 % 5);
    }

    protected override void UnlockEvent()
    {
        int now = LeaguePage.GetTimestampAfterDays(0);
        int end = LeaguePage.GetTimestampAfterDays(2.4);
        // one of the pages also shows the current day, as for all events of several days
        int days = type == EventTypes.Halloween ? 4 : 0;
        // Starts one unit before now, so the event is already running. Halloween gets day 2 of 4;
        // the other types get 0 of 0.
        var current = new EventInfo(ID: 1, now - 1, end, end, Day: days / 2, MaxDay: days, type);
        var score = new ScoreData(eventID: 1, score: 96, bestScore: 96, type);
        // The score before the battle and the current one are the same 96, which is also the
        // scoreBefore of two result pages.
        Events.BeforeBattleScore = score;
        Events.PersonalScore = score;
        Events.EventTypeForGiveRewardByTop = type;

        // Begins exactly when the current event ends, so there is no gap between them.
        var next = new EventInfo(ID: 2, end, end + 1, end + 1, EventType: EventTypes.WallMart);
        var stateBetweenEvents = new EventServerState { Next = next };
        var stateDuringEvent = new EventServerState
        {
            Current = current,
            UsersCount = 301,
            UserPositionInTop = 29,
            Top = [.. Enumerable.Range(0, 60).Select(CreateRival)],
        };
        Events.SetServerState(type == EventTypes.None ? stateBetweenEvents : stateDuringEvent, isLightRequest: false);

        // With None there is no running event, so the feature and the tickets aren't given.
        if (type != EventTypes.None)
            Give("Feature.WeeklyEvent;Tickets 3;Pumpkin 45");
    }

    protected override void Open() => open();
}
