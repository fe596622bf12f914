/*
 * Opens windows that the game itself would bring up, by setting the state each one needs and then
 * presenting it over the map. Each page supplies a delegate, which Open calls with the finished
 * map. Longer sequences run as coroutines on the map's scene object.
 */
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>Windows over the map that no button opens.</summary>
sealed class NoticePage(Action<MapController> open, double screenshotDelaySeconds = 1.5) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("news", () => new NoticePage(OpenNews, 1.5)),
        new("notice:parcels", () => new NoticePage(map =>
        {
            MoneyManager.Instance.AddCurrency(InGameCurrencies.XmasGifts, 5);
            map.RunRoutineOnSceneObject(XmasGifts.CoOpen());
        })),
        new("notice:gift", () => new NoticePage(map => map.MenuManager.Present<CompensationMenu>(menu =>
            menu.InitAsDriverMessage(QuestReward.Parse("Coins 100"), Texts.Get("driverGift.3"), onClaimClicked: null)))),
        new("notice:push", () => new NoticePage(OpenPush)),
        new("notice:reminders", () => new NoticePage(map => map.MenuManager.Present<NotificationMenu>())),
        new("notice:follow", () => new NoticePage(map => FollowUsView.Show(map.CanvasHUD))),
        new("notice:safe", () => new NoticePage(FillSafe)),
        new("notice:refused", () => new NoticePage(map => map.RunRoutineOnSceneObject(CoRefuseClicks()))),
        new("privacy", () => new NoticePage(map => map.MenuManager.Present<PrivacyPolicyMenu>())),
        new("privacy:ask", () => new NoticePage(map => OpenPrivacy(map, PrivacyAcceptMenu.Mode.CloseMenuOnAccept))),
        new("privacy:accepted", () => new NoticePage(map => OpenPrivacy(map, PrivacyAcceptMenu.Mode.AlreadyAccepted))),
        new("privacy:withdraw", () => new NoticePage(map => map.MenuManager.Present<PrivacyWithdrawMenu>())),
    ];

    public override double ScreenshotDelaySeconds => screenshotDelaySeconds;

    protected override void Open() => open(Map);

    static void OpenNews(MapController map)
    {
        // The service is started before the menu that shows its news is presented.
        NewsService.Start();
        map.MenuManager.Present<NewsMenu>();
    }

    /// <summary>Makes coins fly into the safe while a hint points at the shop's button.</summary>
    static void FillSafe(MapController map)
    {
        // The reward comes before the check for the balloon, so the check already sees a player
        // who has it. The 400 put into the safe's stash is the same amount that flies.
        Give("shop_box1 1");
        map.Buttons.CheckFirstPackBalloon();
        SafeManager.Instance.AddToStash(400);
        map.MenuManager.FlyingMoney.AnimateSafeCoins(map.ToHud(map.MapScroller.Center), 400);
    }

    /// <summary>Shows the same message again and again, as to a player who keeps clicking.</summary>
    static IEnumerator<float> CoRefuseClicks()
    {
        // Twenty messages, 0.15 seconds apart, take about 3 seconds. Each is shown for 0.5
        // seconds, so a new one arrives while earlier ones are still up, which is the case this
        // page is for.
        const int clicks = 20;
        for (int i = 0; i < clicks; i++)
        {
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.roulette.spent"), showTime: 0.5f);
            yield return Timing.WaitForSeconds(0.15f);
        }
    }

    static void OpenPush(MapController map)
    {
        // as if the player had followed the publisher's message, and hadn't taken its gift yet
        TessikAnalyticsManager.Push2 = true;
        // Both flags are static and must be set before AddIfDue, which is called right after them.
        // Only Push2 is reset afterwards.
        TessikAnalyticsManager.PushRewardEnd = false;
        MapPushNotice.AddIfDue(map.CanvasHUD);
        // otherwise the map would open the notice on other pages, too
        TessikAnalyticsManager.Push2 = false;
    }

    static void OpenPrivacy(MapController map, PrivacyAcceptMenu.Mode mode)
    {
        // The stored state has to agree with the window's mode: AlreadyAccepted goes with
        // AcceptedByUser, and any other mode with NeedAccept. It is set before the window is
        // presented.
        bool isAccepted = mode == PrivacyAcceptMenu.Mode.AlreadyAccepted;
        PrivacyManager.Instance.PrivacyState = isAccepted ? PrivacyManager.State.AcceptedByUser : PrivacyManager.State.NeedAccept;
        map.MenuManager.Present<PrivacyAcceptMenu>(menu => menu.Init(mode));
    }
}
