using System.Globalization;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The screen after a victory: the stars land one by one, the reward counts up, and one button returns to the map. The win has already
/// been saved, and the map gives the reward.
/// </summary>
public sealed partial class VictoryMenu : CommonMenu, IRevealingScreen
{
    /// <summary>Seconds until the road is dark.</summary>
    const float FadeSeconds = 0.6f;

    /// <summary>The preference that notes that the first win on this machine has been reported.</summary>
    const string FirstWinPreference = "ADJUST_FIRSTLEVEL";

    readonly GameController battle = GameController.Instance;
    readonly ShakeAnimation shakeAnimation = new();
    int starCount;
    QuestReward? currentReward;

    static MissionInfo Mission => GameController.Settings.Mission;
    static TessikAnalyticsManager Analytics => TessikAnalyticsManager.Instance;

    public bool CanContinue => buttonOk.Object.Active;

    public override SceneObject? MainButton => CanContinue ? buttonOk.Object : null;
    public override bool IgnoresSpace => true;

    /// <summary>How many stars have started to fall.</summary>
    internal int ShownStarCount => stars.Count(star => star.IsShown);

    protected override void OnCreate()
    {
        base.OnCreate();
        Build(Mission);
        buttonOk.Clicked = OnButtonOkClicked;
        rewardPanel.ToggleInfoClicked += OnToggleBoxesInfoClicked;
    }

    public void Init() => starCount = battle.Stars;

    public override void Show()
    {
        if (currentReward != null)
            throw new InvalidOperationException("The victory has already been shown.");

        ShowTime = FadeSeconds;
        base.Show();
        ReportWin();

        textSafe.Text = Mission.IsMissionWithGuaranteedBusDamage ? Texts.Get("gui.menu.victory.boss") : DescribeBus();
        currentReward = MissionsStorage.Instance.GetPendingReward(Mission);
        rewardPanel.Set(currentReward, showInfoButton: true);
        FitWindow();
        victoryVideoRewardPanel.Init(rewardPanel);
        HideElements();

        // so that stars and coins are heard above the music
        AudioPlayer.Instance.BeginDucking(this);
        this.RunRoutineOnSceneObject(CoAnimations());
    }

    protected override void OnDestroy()
    {
        AudioPlayer.Instance.EndDucking(this);
        base.OnDestroy();
    }

    public override void Hide()
    {
        base.Hide();
        Object.Active = false;
        RaiseHideFinished();
    }

    public override void OnBackKeyPressed() => CloseByPressing(buttonOk);

    static void ReportWin()
    {
        string id = Mission.Id.ToString(CultureInfo.InvariantCulture);
        TessikAnalyticsManager.DesignEvent("Stage", "success", id);

        if (!GameController.Settings.IsTestBattle && Preferences.GetInt(FirstWinPreference) == 0)
        {
            Analytics.LogEventToken(EventTokens.FirstWin);
            Preferences.Set(FirstWinPreference, 1);
        }

        Analytics.AppOperation("PlayGame", "LevelSuccess", "End", "Success", id);

        // Push1 says that the player came through the push message with the gift, which the map gives him after a win
        TessikAnalyticsManager.PushReward |= TessikAnalyticsManager.Push1;
        TessikAnalyticsManager.DesignEvent("Stage", "finish", "all");
    }

    string DescribeBus()
    {
        int percent = (int)battle.HumanBase.HealthPoints.CurrentInPercent;
        // Parts absorb damage first, so a bus with full health may have lost some.
        bool hasLostParts = battle.HumanBase is BusBehaviour { LostParts.Count: > 0 };
        bool isWhole = percent == 100 && !hasLostParts;
        return isWhole ? Texts.Get("gui.menu.victory.whole") : Texts.Format("gui.menu.victory.save", percent);
    }

    IEnumerator<float> CoAnimations()
    {
        FadeIn();
        yield return Timing.WaitForSeconds(0.8f);

        foreach (var star in stars.Take(starCount))
        {
            star.Fall();
            yield return Timing.WaitForSeconds(VictoryStar.FallSeconds / 2);
            SoundManager.TryPlayOn<SoundsBattle>(it => it.Star());
            yield return Timing.WaitForSeconds(VictoryStar.FallSeconds / 2);
            star.Land();
            OnStarLanded();
            yield return Timing.WaitForSeconds(0.2f);
        }

        yield return Timing.WaitForSeconds(0.4f);
        panelReward.TweenOpacity(1, 0.2f);
        rewardPanel.AnimateNumbers(() => this.RunRoutineOnSceneObject(CoOnRewardPanelAnimationCompleted()));
    }

    void OnStarLanded()
    {
        shakeAnimation.Shake(content, initialPosition: default, loops: 1);
        battle.BattleEffects.Shaker?.ShakeOnBulletShot();
    }

    IEnumerator<float> CoOnRewardPanelAnimationCompleted()
    {
        yield return Timing.WaitForSeconds(0.5f);
        AudioPlayer.Instance.EndDucking(this);

        if (victoryVideoRewardPanel.CanShow)
        {
            victoryVideoRewardPanel.Show();
            // The player may still be clicking cards or loot, and must not start the advert.
            PressSeries.RequirePauseOn(this);
            Analytics.AppFunShow("DoubleRewardButton", "");
            yield return Timing.WaitForSeconds(0.5f);
        }

        ShowButton();
        Analytics.AppFunShow("LevelSuccessNextButton", "");
    }

    void OnToggleBoxesInfoClicked(Toggle toggle)
    {
        if (!toggle.IsOn)
            return;

        var options = new PutItemMenuOptions();
        options.SetItems(currentReward!.Items);
        PutItemMenu.PresentAbove(toggle, options);
    }

    void OnButtonOkClicked()
    {
        TessikAdManager.Instance.ShowInterstitial(OnInterstitialStatus, ConstStringKey.InterstitialId, position: "test1");
        TessikAnalyticsManager.DesignEvent("Ad", "click", "Next");
        Analytics.AdEvent("LevelSuccessNextButton", "", "", "LevelSuccessNextInterstitial", "Interstitial");
    }

    void OnInterstitialStatus(TessikIntersitialStatus status)
    {
        // the advert has only begun; another status follows at its end
        if (status == TessikIntersitialStatus.SHOW)
            return;

        Lock();
        battle.ExitFromBattle();
    }
}
