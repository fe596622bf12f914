/*
 * Shows the arena's menu and its related windows over the map, filled with invented rooms. Each
 * page supplies a delegate, and Open presents PVPMenu and passes it on. Except for the promotion,
 * these delegates go through ShowRoom, which applies a room without a reward. CreatePageWithWindow
 * and OpenLeaguesDuringReward then put a second window on top after a short wait.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The screens of the arena's league, with an invented table.</summary>
sealed class LeaguePage(Action<PVPMenu> open, double screenshotDelaySeconds = 1.5) : MapPage
{
    /// <summary>
    /// Rooms, prizes and timestamps are created inside the delegates, when a page opens. Listing
    /// the pages therefore touches no manager, and the end times count from the moment of opening.
    /// </summary>
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("league", () => new LeaguePage(menu => ShowRoom(menu, CreateRoom()), 1)),
        new("league:noCrew", () => new LeaguePage(menu => ShowRoom(menu, CreateRoom(hasSentDefence: false)))),
        new("league:few", () => new LeaguePage(menu => ShowRoom(menu, CreateSmallRoom()))),
        new("league:hint", () => new LeaguePage(menu =>
        {
            // Set before the room is applied, so the balloon's state is already in place when the
            // menu handles the response.
            PVPManager.Instance.LeaguesMenuBalloonState.TrySetState(PVPManager.BalloonState.State.Show);
            ShowRoom(menu, CreateRoom());
        })),
        new("league:silent", () => new LeaguePage(menu => ShowRoom(menu, room: null))),
        new("league:promoted", () => new LeaguePage(ShowPromotion, 3.5)),
        new("league:ended", () => CreatePageWithWindow<PVPLeagueEndedMenu>(it =>
            it.Init(Prize, new StatusData { TopPlace = 4, PlayerIndex = 1, Nicks = [.. Nicks[3..6]], Medals = [7, 6, 4] }, league: 4))),
        new("league:season", () => CreatePageWithWindow<PVPSeasonEndedMenu>(it =>
            it.Init(Prize, currentLeague: 6, currentRank: 3, rankIncremented: true))),
        new("league:ahead", () => CreatePageWithWindow<PVPInstaPromotedPlayers>(it => it.Init([new(Nicks[0], 4), new(Nicks[1], 0)]))),
        new("league:all", () => CreatePageWithWindow<PVPLeaguesMenu>(it =>
            it.Init(currentLeague: 9, currentRank: 2, seasonEnds: GetTimestampAfterDays(9.3), roomEnds: GetTimestampAfterDays(1)))),
        new("league:flights", () => new LeaguePage(OpenLeaguesDuringReward, 2)),
        new("league:about", () => CreatePageWithWindow<PVPAvailableMenu>(it => it.Init())),
    ];

    /// <summary>
    /// CreateRoom uses all twelve names, so their number must match its Size and the length of
    /// Ranks, Medals and Chances. The player is "Driver" at index 4. "league:ended" takes the range
    /// 3..6, which is "Clutch", "Driver" and "Two Sugars", so its PlayerIndex of 1 is "Driver"
    /// again.
    /// </summary>
    public static readonly string[] Nicks =
    [
        "Big Maureen", "Night Owl 44", "The Late Running Mr Postlethwaite",
        "Clutch", "Driver", "Two Sugars", "Dot", "Last Orders", "Gaffer",
        "Wet Wednesday", "Norris", "Mind The Step",
    ];

    public override double ScreenshotDelaySeconds => screenshotDelaySeconds;

    static QuestReward Prize => PVPRewards.Instance.GetReward(PVPRewards.RewardType.CoolReward, 4);

    static List<ServerUnit> Deck => [new(CreatureType.h_naked, 3, 0), new(CreatureType.h_farmer, 5, 0), new(CreatureType.h_carol, 8, 0)];

    /// <summary>Returns the time after this many days, in Unix seconds.</summary>
    public static int GetTimestampAfterDays(double days) =>
        (int)(ConfigAndDateLoader.BestKnownDate.AddDays(days) - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>Shows a response of the arena without a reward. A null room is one that didn't arrive.</summary>
    static void ShowRoom(PVPMenu menu, Room? room) => menu.ApplyStatus(room, Deck, statusCode: StatusData.None, statusData: null);

    /// <summary>
    /// Applies no room at all: the table is hidden first, and the reward takes its place.
    /// </summary>
    static void ShowPromotion(PVPMenu menu)
    {
        menu.RoomView.Hide();
        menu.RewardView.Show(Prize, league: 5);
    }

    /// <summary>Opens the list of leagues while the player's reward is still flying.</summary>
    static void OpenLeaguesDuringReward(PVPMenu menu)
    {
        ShowRoom(menu, CreateRoom());

        var middle = new FlyingMoney.AnimPosition(menu.Object.WorldPosition);
        // The 400 appears in both stashes and in both flights below. Change them together, or the
        // amounts that fly no longer match what was stashed.
        MoneyManager.Instance.AddCurrencyToStash(InGameCurrencies.Coins, 400);
        SafeManager.Instance.AddToStash(400);
        MenuManager.Instance.FlyingMoney.AnimateCurrency(middle, destPos: null, 400, InGameCurrencies.Coins);
        MenuManager.Instance.FlyingMoney.AnimateSafeCoins(middle, 400);
        // The wait lets the flights begin before the list of leagues covers them. It has to stay
        // well below this page's screenshot delay of 2 seconds.
        Timing.CallDelayed(0.4f, OpenLeagues, menu.Object);

        static void OpenLeagues() => MenuManager.Instance.Present<PVPLeaguesMenu>(it =>
            it.Init(currentLeague: 4, currentRank: 2, seasonEnds: GetTimestampAfterDays(9.3), roomEnds: GetTimestampAfterDays(1)));
    }

    /// <summary>
    /// Shows the usual room first and the window half a second later, so the window appears over a
    /// filled table. These pages keep the default screenshot delay of 1.5 seconds, so a longer wait
    /// here needs a longer delay as well.
    /// </summary>
    static LeaguePage CreatePageWithWindow<T>(Action<T> init) where T : CommonMenu => new(menu =>
    {
        ShowRoom(menu, CreateRoom());
        Timing.CallDelayed(0.5f, () => MenuManager.Instance.Present(init), menu.Object);
    });

    /// <summary>
    /// Each call builds a new room with its own copies of the names, so changing one doesn't affect
    /// Nicks. Without a defence, Chances is empty instead of holding twelve zeros, and the rest
    /// stays the same. With one, the entry at the player's own index, 4, is 0.
    /// </summary>
    public static Room CreateRoom(bool hasSentDefence = true) => new()
    {
        League = 4,
        MaxLeague = 10,
        Size = 12,
        MinPromotePlace = 3,
        CurUserIdx = 4,
        Ends = GetTimestampAfterDays(1.3),
        SeasonEnds = GetTimestampAfterDays(9),
        UserIds = [.. Nicks],
        Nicks = [.. Nicks],
        // one entry per player, in the order of the table
        Ranks = [3, 0, 12, 0, 1, 0, 0, 2, 0, 0, 0, 0],
        Medals = [10, 9, 7, 7, 4, 4, 3, 2, 2, 1, 0, 0],
        Champions = [(int)CreatureType.h_carol, (int)CreatureType.h_cop, (int)CreatureType.h_farmer],
        Chances = hasSentDefence ? [9, 22, 44, 60, 0, 55, 64, 81, 76, 90, 95, 93] : [],
        CurUserMedals = [3, 6, 9, 10],
        DogTagsToMe = [6],
        DogTagsFromMe = [3],
        NewUsers = [11],
    };

    /// <summary>Creates a table that is still filling up, with the player in the lead.</summary>
    static Room CreateSmallRoom() => new()
    {
        League = 10,
        MaxLeague = 10,
        Size = 12,
        MinPromotePlace = 3,
        Ends = GetTimestampAfterDays(1.3),
        SeasonEnds = GetTimestampAfterDays(9),
        UserIds = ["Driver", "Dot"],
        Nicks = ["Driver", "Dot"],
        Ranks = [3, 0],
        Medals = [1, 0],
        Chances = [0, 81],
        CurUserMedals = [1],
    };

    protected override void Open() => open(Menus.Present<PVPMenu>()!);
}
