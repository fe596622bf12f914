using Bar = Skelmoor.MenuManager.Bar;

namespace Skelmoor;

/// <summary>The window of an entry in the quest column: a character with the task, the reward, and the available action.</summary>
public sealed class QuestUnitMenu : QuestGiverMenu, IFrameHandler
{
    // In the order in which Build adds the rows, because they are selected by index.
    enum Row { Ok, WatchVideo, Progress, Claim }

    const double SecondsBetweenChecks = 0.1;

    SectionSelector rows = null!;
    GreenButton buttonOk = null!, buttonClaim = null!;
    WatchVideoButton buttonWatchVideo = null!;
    ProgressBar progressBar = null!;
    Caption textTimeLeft = null!;
    RewardPanel rewardPanel = null!;
    SceneObject rewardPlace = null!;
    string message = "";
    double nextCheck;

    /// <summary>Whether the offer of fuel has its second text, because fuel isn't low any more or the player has just got some.</summary>
    bool isAlternativeStaminaOffer;

    /// <summary>Whether the player has watched an advert in this window. Closing it is then no refusal.</summary>
    bool didPlayVideo;

    /// <summary>Whether the player has accepted the help after a crash, so that the button thanks him.</summary>
    bool wasCrashAnswered;

    public QuestType MenuType { get; private set; }

    public override Bar RequiredFrontBars => Bar.CoinsBar | Bar.PremBar | Bar.FuelBar;

    public override SceneObject? MainButton => (Row)rows.ActiveSectionIndex switch
    {
        Row.Claim => buttonClaim.Object,
        Row.Ok => buttonOk.Object,
        Row.WatchVideo => buttonWatchVideo.Object,
        _ => null,
    };

    static SpecialQuestManager Quests => SpecialQuestManager.Instance;
    static DailyQuestManager Daily => DailyQuestManager.Instance;

    VideoQuest? Video => MenuType is QuestType.CoinsVideo or QuestType.StaminaVideo ? Quests.GetVideoQuest(MenuType) : null;

    /// <param name="message">the text for <see cref="QuestType.GenericMessage"/></param>
    public static void Open(QuestType type, string message = "") =>
        MenuManager.Instance.Present<QuestUnitMenu>(menu => menu.Init(type, message));

    protected override void Build(SceneObject content)
    {
        base.Build(content);

        SceneObject AddRow(Row row) => ButtonsArea.AddStretched(row.ToString()).Object;

        buttonOk = AddRow(Row.Ok).AddGreenButton("", TextAnchor.MiddleCenter, 0, 0, ColumnWidth, ButtonHeight, size: 20);
        buttonOk.Clicked = OnButtonOkClicked;
        buttonWatchVideo = WatchVideoButton.Add(
            AddRow(Row.WatchVideo), WatchVideoButton.TextType.Watch, TextAnchor.MiddleCenter, 0, 0, ColumnWidth, ButtonHeight);
        buttonWatchVideo.Clicked += OnWatchVideoButtonClicked;

        var progress = AddRow(Row.Progress);
        progressBar = ProgressBar.Add(progress, TextAnchor.UpperCenter, 0, -2, ColumnWidth, 24);
        progressBar.Color = Colors.CommonEnum.Yellow;
        progressBar.ImageClock.Enabled = false;
        textTimeLeft = progress.AddCaption("", TextAnchor.LowerCenter, 0, 9, ColumnWidth, size: 11);

        buttonClaim = AddRow(Row.Claim).AddYellowButton(
            Texts.GetUpper("quest.claim"), TextAnchor.MiddleCenter, 0, 0, ColumnWidth, ButtonHeight, size: 20);
        buttonClaim.RequireGlow = true;
        buttonClaim.Clicked = Claim;
        rows = ButtonsArea.Add<SectionSelector>();

        rewardPlace = Paper.AddSunkenPanel(TextAnchor.LowerCenter, 0, 10, ColumnWidth - 20, 34);
        rewardPlace.AddCaption(
            Texts.GetUpper("quest.reward"), TextAnchor.MiddleLeft, 12, 0, maxWidth: 90, size: 12, TextColorPalette.Title);
        var rewardIcons = rewardPlace.AddRect("goods", TextAnchor.MiddleRight, -52, 0, 0, 0).Object;
        rewardIcons.Scale = new Vector2(1.3f);
        rewardPanel = RewardPanel.Template.Create(rewardIcons).Require<RewardPanel>();

        ButtonClose!.Clicked = () => Leave(isRefusal: true);
        FullscreenCloseButtonClicked = OnFullscreenCloseButtonClicked;
    }

    public void Init(QuestType type, string text = "")
    {
        MenuType = type;
        message = text;
        didPlayVideo = false;
        wasCrashAnswered = false;

        if (type == QuestType.DailyQuest)
            Daily.SetViewed();
        if (type == QuestType.CrashSupport)
            Quests.CrashQuest.Disable();

        // A watched advert has made the offer new again, but the player is looking at the next one now.
        Video?.RemoveNewState();
        if (Video is StaminaVideoQuest fuel)
        {
            isAlternativeStaminaOffer = fuel.IsAboveLowStamina;
            fuel.IsAvailableAboveLowStamina = true;
        }

        TessikAnalyticsManager.Instance.AppFunShow(AnalyticsName + "Button", extras: "");
        Refresh();
    }

    string AnalyticsName => MenuType == QuestType.StaminaVideo ? "Gas" : "Cinema";

    void Refresh()
    {
        var (figureName, text) = MenuType switch
        {
            QuestType.CrashSupport => ("h_mechanic", Texts.Get("quest.description.CrashSupport")),
            QuestType.CoinsVideo when Quests.CoinsVideo.RewardsClaimedInARow > 0 =>
                ("h_queen", Texts.Get("quest.VideoCoins.improvedDescription")),
            QuestType.CoinsVideo => ("h_agent", Texts.Get("quest.description.Video")),
            QuestType.StaminaVideo when isAlternativeStaminaOffer => ("h_mechanic", Texts.Get("quest.VideoStamina.alternativeDescription")),
            QuestType.StaminaVideo => ("driver", Texts.Get("quest.VideoStamina.description")),
            QuestType.Roulette => ("h_gorvash", Texts.Get("quest.Roulette.description")),
            QuestType.DailyQuest => ("h_cop", Daily.Description),
            QuestType.GenericMessage => ("driver", message),
            _ => throw new InvalidOperationException("QuestUnitMenu questType " + MenuType),
        };
        SetContent(figureName, "quest.title." + MenuType, text);

        var reward = MenuType == QuestType.DailyQuest ? Daily.Reward : Video?.Reward;
        rewardPlace.Active = reward != null;
        ReserveSpaceBelowText(reward == null ? 0 : 44);
        rewardPanel.Set(reward ?? new QuestReward());
        progressBar.Progress = Daily.Progress;
        progressBar.Text = Daily.ProgressText;
        ShowTimeLeft();

        buttonOk.Text.Text = Texts.GetUpper(MenuType switch
        {
            QuestType.CrashSupport => wasCrashAnswered ? "gui.menu.thankYou" : "gui.menu.support",
            QuestType.Roulette => "quest.Roulette.go",
            _ => "gui.btn.ok",
        });

        rows.ActiveSectionIndex = (int)ChooseRow();
    }

    Row ChooseRow()
    {
        if (Video is { } video)
            return video.IsWaitingForClaim ? Row.Claim : Row.WatchVideo;
        if (MenuType == QuestType.DailyQuest)
            return Daily.IsComplete ? Row.Claim : Row.Progress;

        return Row.Ok;
    }

    /// <summary>Counts down to the end of the daily quest, and then shows the next one.</summary>
    public void OnFrame()
    {
        if (!IsShowing || MenuType != QuestType.DailyQuest || Clock.Unscaled < nextCheck)
            return;

        nextCheck = Clock.Unscaled + SecondsBetweenChecks;
        ShowTimeLeft();

        if (Daily.IsUpdated)
        {
            Daily.SetViewed();
            Refresh();
        }
    }

    void ShowTimeLeft() => textTimeLeft.Text = Texts.FormatDuration("gui.menu.pvp.main.roomView.endIn", Daily.TimeLeft);

    void OnButtonOkClicked()
    {
        if (MenuType == QuestType.CrashSupport && !wasCrashAnswered)
        {
            wasCrashAnswered = true;
            Refresh();
            // The same button closes the screen now, and the player hasn't read the answer yet.
            DoubleClickGuard.IgnoreSecondPress();
            return;
        }

        RaiseMenuClosed();
        if (MenuType == QuestType.Roulette)
            MenuManager.Instance.Present<RouletteMenu>();
    }

    void OnWatchVideoButtonClicked()
    {
        TessikAnalyticsManager.Instance.AdEvent(
            AnalyticsName + "Button", extras: "", from: "", adsShowCome: AnalyticsName + "Reward", adsShowAdType: "Reward");

        TKRewardAd.Instance.ShowRV(AnalyticsName, () =>
        {
            var quest = Video;
            if (quest == null || quest.IsWaitingForClaim)
                return;

            quest.PlayVideo();
            didPlayVideo = true;
            Refresh();
        });
    }

    /// <summary>Gives the reward. If another advert is available, the window offers it next.</summary>
    void Claim()
    {
        if (Locked)
            return;

        if (Video is not { } quest)
        {
            rewardPanel.AnimateFlyingReward(Daily.ClaimReward()!);
            RaiseMenuClosed();
            return;
        }

        Lock();

        rewardPanel.AnimateFlyingReward(quest.ClaimReward(animate: true), () =>
        {
            if (!IsShowing)
                return;

            Unlock();

            if (quest.IsQuestButtonActive)
                OfferNextVideo();
            else if (MenuManager.Instance.CurrentMenu == this)
                RaiseMenuClosed();
            else
                MenuManager.Instance.HideAllMenus();
        });
    }

    /// <summary>Offers another advert. For fuel always with the second text, because the player has just read the first.</summary>
    void OfferNextVideo()
    {
        Init(MenuType);
        isAlternativeStaminaOffer = true;
        Refresh();
    }

    void OnFullscreenCloseButtonClicked()
    {
        // Before the first advert in a row, a tap outside the window doesn't count as a refusal, which would forfeit the whole row.
        bool isFirstInRow = Video is CoinsVideoQuest { RewardsClaimedInARow: 0 };
        Leave(isRefusal: !isFirstInRow);
    }

    void Leave(bool isRefusal)
    {
        if (isRefusal && !didPlayVideo)
            Video?.Reject();

        RaiseMenuClosed();
    }

    public override void OnBackKeyPressed() => CloseByPressing();
}
