using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The screen after a defeat: the loot, how close the player was, and a retry.</summary>
public sealed partial class DefeatMenu : CommonMenu, IRevealingScreen
{
    const float MusicFadeSeconds = 3;

    readonly GameController battle = GameController.Instance;
    RetryButtonsController retryButtonsController = null!;
    bool isCampaign;

    public override MenuManager.Bar RequiredFrontBars => isCampaign ? MenuManager.Bar.FuelBar : MenuManager.Bar.None;
    public override bool IgnoresSpace => true;

    public bool CanContinue => buttons.Interactable;

    protected override void OnCreate()
    {
        base.OnCreate();
        Build();
    }

    protected override void OnEnable() => retryButtonsController.Subscribe();

    protected override void OnDisable() => retryButtonsController.Unsubscribe();

    /// <summary>Shows the mission's name, if any, and offers a retry. The loss has already been recorded and saved.</summary>
    public void Init(bool isCampaign)
    {
        this.isCampaign = isCampaign;
        if (isCampaign)
            AddMission(GameController.Settings.Mission);

        retryButtonsController.Init(Retry.Price, isCampaign, defeat: true);
    }

    public override void Show()
    {
        base.Show();
        if (isCampaign)
            MenuManager.Instance.ShowBar(MenuManager.Bar.FuelBar, new Vector2(-14, -10));

        Report($"{GameController.Settings.MissionOrNull?.Id}");
        this.RunRoutineOnSceneObject(CoAnimations());
    }

    public override void Hide()
    {
        base.Hide();
        MenuManager.Instance.DisableBar(MenuManager.Bar.FuelBar);
        Object.Active = false;
        RaiseHideFinished();
    }

    public override void OnBackKeyPressed() => CloseByPressing(mapButton);

    IEnumerator<float> CoAnimations()
    {
        const float pause = 0.5f;
        picture.TweenOpacity(1, pause);
        yield return Timing.WaitForSeconds(pause);

        if (isCampaign)
        {
            Reveal(missionText);
            yield return Timing.WaitForSeconds(pause);
        }

        DropTitle();
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBattleLose());
        yield return Timing.WaitForSeconds(pause);

        Reveal(buttons);
        // Nobody should pay for a retry before he has seen the advice.
        IgnoreEarlyInput(secondsToWait: pause);
        // He may still be clicking his cards.
        PressSeries.RequirePauseOn(this);
        retryButtonsController.UpdateButtons();
        // In real time, like the time in which input is ignored: in slow frames, the game's own time would take longer.
        yield return Timing.WaitForSecondsRealtime(pause);

        Reveal(progressPanel);
        // the music waits for the sound of the defeat
        yield return Timing.WaitForSeconds(pause);
        AudioPlayer.Instance.EnsurePlaying(AudioPlayer.MusicTrack.Menu, new(MusicFadeSeconds, VolumeStart: 0, VolumeEnd: 1));
    }

    static void Report(string missionId)
    {
        TessikAnalyticsManager.DesignEvent("Stage", "fail", missionId);
        TessikAnalyticsManager.Instance.AppOperation("PlayGame", "LevelFail", "End", "Fail", missionId);
        TessikAnalyticsManager.DesignEvent("Stage", "finish", "all");
    }

    void OnButtonMapClicked() => battle.ExitFromBattle();
}
