namespace Skelmoor;

/// <summary>
/// Offers the bonuses of the <see cref="VictoryVideoQuest"/> for an advert, in a corner of the victory screen. They fly to the displayed
/// reward, but the map gives them.
/// </summary>
public sealed class VictoryVideoRewardPanel : Component
{
    const string Placement = "CoinMore";
    const float Width = 126, ButtonHeight = 46, RowHeight = 30, FadeSeconds = 0.1f;

    readonly List<(RewardPanel Panel, QuestReward Reward)> bonuses = [];
    CanvasGroup content = null!;
    GreenButton buttonWatchVideo = null!;
    RewardPanel missionRewardPanel = null!;
    SceneObject note = null!;
    bool gotReward;

    static VictoryVideoQuest VideoQuest => SpecialQuestManager.Instance.VictoryVideo;

    public bool CanShow => RewardsNumber > 0 && VideoQuest.IsVideoAvailable;

    /// <summary>How many bonuses are offered.</summary>
    public int RewardsNumber => bonuses.Count;

    /// <summary>Adds the panel, hidden until <see cref="Show"/>.</summary>
    public static VictoryVideoRewardPanel Add(SceneObject sheet)
    {
        var container = sheet.AddRect("bonus", TextAnchor.LowerRight, -6, 7, Width, ButtonHeight).Object;
        container.Active = false;

        var panel = container.Add<VictoryVideoRewardPanel>();
        panel.content = container.Add<CanvasGroup>();
        panel.note = container.AddPaper(TextAnchor.LowerCenter, 0, ButtonHeight - 10, Width - 10, 0);
        panel.buttonWatchVideo = container.AddAdvertButton(
            GetText("bonus").ToLocalUpper(), TextAnchor.LowerCenter, 0, 0, Width, ButtonHeight);
        panel.buttonWatchVideo.Clicked = panel.OnButtonVideoClicked;

        return panel;
    }

    static string GetText(string key) => Texts.Get("menu.victory." + key);

    /// <param name="missionRewardPanel">the panel to which the bonuses fly</param>
    public void Init(RewardPanel missionRewardPanel)
    {
        this.missionRewardPanel = missionRewardPanel;
        Offer("firstVictory", VideoQuest.FirstVictoryRewardIfCanWatch);
        Offer("firstThreeStars", VideoQuest.FirstThreeStarsRewardIfCanWatch);
        note.Rect.SizeDelta = note.Rect.SizeDelta with { Y = RewardsNumber * RowHeight + 20 };

        if (RewardsNumber == 2)
            note.AddBold(GetText("both").ToLocalUpper(), TextAnchor.UpperRight, 6, 0, size: 12, TextColorPalette.Title).Object.Angle = -10;
    }

    void Offer(string reason, QuestReward? reward)
    {
        if (reward == null)
            return;

        float top = -7 - RewardsNumber * RowHeight;
        note.AddSentence(GetText(reason), TextAnchor.UpperCenter, 0, top - 6, paletteIndex: TextColorPalette.OnPaper);

        var panel = note.AddRect(reason, TextAnchor.UpperCenter, 0, top - 11, 0, 0).Object
            .Add(new RewardPanel { Style = RewardPanel.PanelStyle.Line });
        panel.Set(reward, showPlusSign: true);
        bonuses.Add((panel, reward));
    }

    protected override void OnEnable()
    {
        VideoQuest.VideoAvailabilityChanged += RefreshContent;
        VideoQuest.RewardEarned += OnRewardEarned;
        RefreshContent(isVideoAvailable: true);
    }

    protected override void OnDisable()
    {
        VideoQuest.VideoAvailabilityChanged -= RefreshContent;
        VideoQuest.RewardEarned -= OnRewardEarned;
    }

    void RefreshContent(bool isVideoAvailable)
    {
        Disabler.SetUIElementInteractableOrGrayscale(buttonWatchVideo, isVideoAvailable && !gotReward);
        if (!gotReward)
            TessikAnalyticsManager.DesignEvent("Ad", "impression", Placement);
    }

    public void Show()
    {
        Object.Active = true;
        content.Opacity = 0;
        content.TweenOpacity(1, FadeSeconds);
        Object.Scale = new Vector2(0.8f);
        Object.TweenScale(1, 0.3f).WithEase(Ease.OutBack);
    }

    public void Hide() => content.TweenOpacity(0, FadeSeconds).OnComplete(() => Object.Active = false);

    void OnButtonVideoClicked()
    {
        TKRewardAd.Instance.ShowRV(Placement, OnVideoWatched);
        TessikAnalyticsManager.Instance.AdEvent("DoubleRewardButton", "", "", "DoubleReward", "Reward");
    }

    void OnVideoWatched()
    {
        // records that a video was watched, which raises RewardEarned
        if (!gotReward)
            VideoQuest.PlayVideo();
    }

    void OnRewardEarned()
    {
        if (gotReward)
            return;

        gotReward = true;
        RefreshContent(isVideoAvailable: false);
        FlyRewards();
    }

    void FlyRewards()
    {
        // one more than the flights, so that the panel isn't hidden before all of them have begun
        int remaining = RewardsNumber + 1;
        foreach (var (panel, reward) in bonuses)
            panel.AnimateFlyingRewardToRewardPanel(reward, missionRewardPanel, CountDown);

        CountDown();

        void CountDown()
        {
            if (--remaining == 0)
                Hide();
        }
    }
}
