using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>
/// The screen of this week's event. Requests the top list, gives the welcome gift and any prize that is due, and starts attempts.
/// </summary>
[BundleMenu]
public sealed partial class WeeklyEventMenu : WindowMenu
{
    const string KeyPrefix = "gui.menu.weeklyEvent.main.";

    bool isOnTop, areBellsRinging;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.RankBar | MenuManager.Bar.PremBar
        | MenuManager.Bar.TicketBar | MenuManager.Bar.SeasonalCurrencyBar;

    public override bool RequireSeasonalEventBar => Events.ActiveOrNextType == EventTypes.Halloween;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;
    static WECommunicationEvents Responses => Events.CommunicationEvents;
    static LeaderboardService Leaderboard => LeaderboardService.Instance;

    /// <summary>Whether the event is closed for play, or will close too soon for another attempt.</summary>
    static bool IsTooLate
    {
        get
        {
            if (Events.ActiveEvent == null)
                return true;

            var timeLeft = TimeUtils.ConvertToDateTime(Events.ActiveEvent.Inactive) - ConfigAndDateLoader.BestKnownDate;
            return timeLeft < Events.Config.DenyStartByMenu;
        }
    }

    public static void Open() => MenuManager.Instance.Present<WeeklyEventMenu>(menu => menu.Init());

    public void Init()
    {
        RefreshMenu();
        Events.Communication.RequestState(isLightRequest: false, isUserActionRequest: true);
        Events.Communication.RequestRewardByTop();
    }

    protected override void OnEnable()
    {
        Leaderboard.AuthenticationChanged += Init;
        Events.EventApplied += OnStateRequestComplete;
        Events.CurrentEventIdChanged += OnCurrentEventChanged;
        Events.Timer.TimerChanged += UpdateStartButton;
        Responses.RequestStateFail += OnStateRequestComplete;
        Responses.StartSuccess += OnStartSuccess;
        Responses.RewardByTopSuccess += OnRewardByTopSuccess;
        Responses.RewardByTopFail += OnRewardByTopFail;
        Responses.StartWaitingIndicator += waitingIndicator.Show;
        Responses.StopWaitingIndicator += waitingIndicator.Hide;
    }

    protected override void OnDisable()
    {
        Leaderboard.AuthenticationChanged -= Init;
        Events.EventApplied -= OnStateRequestComplete;
        Events.CurrentEventIdChanged -= OnCurrentEventChanged;
        Events.Timer.TimerChanged -= UpdateStartButton;
        Responses.RequestStateFail -= OnStateRequestComplete;
        Responses.StartSuccess -= OnStartSuccess;
        Responses.RewardByTopSuccess -= OnRewardByTopSuccess;
        Responses.RewardByTopFail -= OnRewardByTopFail;
        Responses.StartWaitingIndicator -= waitingIndicator.Show;
        Responses.StopWaitingIndicator -= waitingIndicator.Hide;
        waitingIndicator.Hide();
        FocusLost();
    }

    void OnCurrentEventChanged(int oldId, int newId)
    {
        // The next event, or its next day, has begun while this screen is open.
        if (!Events.IsServerStateFresh)
            Events.Communication.RequestState(isLightRequest: false, isUserActionRequest: false);
    }

    public override void Focus()
    {
        EventSystem.Select(StartButton.Object);
        isOnTop = true;
        UpdateBells();

        // The event may have closed while the player was in the shop.
        if (Events.CanClaimRewardByTop)
            Events.Communication.RequestRewardByTop();
    }

    public override void FocusLost()
    {
        isOnTop = false;
        UpdateBells();
    }

    /// <summary>Starts or stops the bells, which ring while it snows and no other screen covers this one.</summary>
    void UpdateBells()
    {
        bool shouldRing = isOnTop && snow.Active;
        if (shouldRing != areBellsRinging)
            SoundManager.TryPlayOn<SoundsMap>(shouldRing ? it => it.XmasBells() : it => it.StopXmasBells());

        areBellsRinging = shouldRing;
    }

    public void RefreshMenu()
    {
        var type = Events.ActiveOrNextType;
        bool isActive = Events.ActiveEvent != null && type != EventTypes.None;
        var state = isActive && Events.IsServerStateFresh ? Events.ServerState : null;
        head.SetupActiveOrNextEvent();

        infoText.Text = Texts.Get($"weeklyevent.menu.{type}Info");
        if (type != EventTypes.None)
            infoText.Text += "\n" + GetRules(type);

        playersText.Text = state?.UsersCount is { } count ? Texts.Format(KeyPrefix + "bottomPanel.totalSurvivors", count) : "";

        bool hasPumpkins = isActive && type == EventTypes.Halloween;
        pumpkinsLeftText.Text = hasPumpkins ? Texts.Format(KeyPrefix + "pumpkinsLeft", Events.PumpkinsLeft) : "";

        StartButton.Object.Active = isActive && Leaderboard.IsAuthenticated;
        signInButton.Active = isActive && !Leaderboard.IsAuthenticated;
        UpdateStartButton();
        price.Require<RewardPanel>().Set(Events.Config.StartCost);

        snow.Active = isActive && type == EventTypes.Xmas;
        UpdateBells();
        RefreshTopList(state, type);

        // A player who has seen this screen doesn't need the announcement any more.
        Events.SeasonalEventPresentationShowed |= isActive && type == EventTypes.Halloween;
        MenuManager.Instance.CheckSeasonalEventMenuActions();
    }

    // The greyed-out button can still be clicked, and then explains why.
    void UpdateStartButton() => StartButton.IsGray = IsTooLate;

    static string GetRules(EventTypes type)
    {
        bool isDaily = EventKind.Find(type) is { IsDaily: true };
        string scoring = Texts.Get(isDaily ? "weeklyevent.menu.todayAddsUp" : "weeklyevent.menu.runsAddUp");
        var config = Events.Config;
        string? rule = type switch
        {
            EventTypes.CornFarm =>
                Texts.Format("weeklyevent.menu.runLasts", TimeUtils.GetShortDurationText(config.CornFarm.MaxAttemptTime)),
            EventTypes.Xmas => Texts.Format("weeklyEvent.xmas.water", config.Xmas.StartingWater),
            _ => null,
        };
        return rule == null ? scoring : Texts.JoinSentences(rule, scoring);
    }

    void RefreshTopList(EventServerState? state, EventTypes type)
    {
        topList.Object.Active = state?.Top is { Length: > 0 };
        poster.Object.Active = state == null;
        poster.Show(type);

        if (!topList.Object.Active)
            return;

        LeaderboardRow.Entry? ownEntry = null;
        if (Events.IsScoreActual(Events.PersonalScore))
        {
            ownEntry = new(
                Place: -1, Leaderboard.PlayerAlias, Events.PersonalScore.Score, PVPManager.Instance.LastKnownRank, IsMe: true);
        }

        topList.Show(state!.Top!, type, state.UserPositionInTop ?? 0, ownEntry);
    }

    void OnStateRequestComplete()
    {
        RefreshMenu();
        Events.Communication.RequestRewardByTop();

        if (Events.TryClaimWelcomeReward(animate: true) is not { } welcomeReward)
            return;

        NeedSyncOnHide = true;
        Game.FlyingRewardAnimator.AnimateReward(
            welcomeReward, (_, positions) => positions.StartPosition = new(head.Title.Object.WorldPosition));
    }

    void OnStartClicked()
    {
        // The tickets are only taken when the service has accepted the attempt.
        if (CanStart(allowSpend: false))
            Events.Communication.RequestStart();
    }

    void OnStartSuccess()
    {
        if (!IsShowing || Locked || !CanStart(allowSpend: true))
            return;

        Lock();
        Events.LoadGameByEventType(Events.ActiveEvent!.EventType);
        SaveGameService.Instance.SaveUserData("Event attempt paid");
    }

    bool CanStart(bool allowSpend)
    {
        if (!ValidateStartBattle())
            return false;

        var cost = Events.Config.StartCost;
        if (MoneyManager.Instance.CanPayCost(cost))
            return ShopUtils.TrySpendCurrency(cost, "StartWeeklyEvent", allowSpend);

        OfferTickets();
        return false;
    }

    /// <summary>
    /// Returns whether there is enough time left for an attempt, and tells the player if not. Developers can start until the event closes.
    /// </summary>
    static bool ValidateStartBattle()
    {
        if (!IsTooLate)
            return true;

        if (!Game.IsProduction && Events.ActiveEvent != null)
        {
            Log.Warning("Deny battle run on real server, but starting for debug");
            return true;
        }

        WarningMessageManager.ShowMessage(Texts.Get("weeklyevent.menu.denyStartBattle"), showTime: 0.5f);
        return false;
    }

    /// <summary>Shows where to get tickets. Called if the player has too few for an attempt.</summary>
    internal void OfferTickets() => MenuManager.Instance.Present<PutItemMenu>(chooser =>
    {
        // The chooser would cover most of the text.
        infoText.Object.Active = false;
        chooser.WhenHidden(() => infoText.Object.Active = true);

        chooser.Init(new PutItemMenuOptions
        {
            HeaderText = Texts.Get("gui.warning.no.Tickets"),
            ArrowPosition = chooser.ToLocal(StartButton.Object.Rect.ToWorld(new Vector2(0.5f, 0.9f))),
            IsRewardSuitable = reward => reward.Currencies.GetValueOrDefault(InGameCurrencies.Tickets) > 0,
            ShopState = ShopMenu.OpenState.Tickets,
            DenyTimeBoxButton = true,
        });
    });

    void OnRewardByTopSuccess(bool giveReward, int position, int? score, int? playersCount, Neighbour[]? neighbours)
    {
        if (giveReward && MenuManager.Instance.CurrentMenu == this)
            MenuManager.Instance.Present<WeeklyEventRewardMenu>(menu => menu.Init(position, score, playersCount, neighbours));
    }

    void OnRewardByTopFail() => RaiseMenuClosed(warnIfAlreadyClosed: false);
}
