using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The screen of a paused battle. Shows its state, and lets the player resume, restart or leave.</summary>
public sealed partial class PauseMenu : CommonMenu
{
    /// <summary>Frames per second, which can be low because nothing moves behind the menu.</summary>
    const int Fps = 30;

    readonly GameController battle = GameController.Instance;
    RetryButtonsController retryButtonsController = null!;

    public override SceneObject MainButton => buttonResume.Object;

    public override MenuManager.Bar RequiredFrontBars => IsCampaign ? MenuManager.Bar.FuelBar : MenuManager.Bar.None;

    /// <summary>Whether a retry is offered, which costs the mission's fuel.</summary>
    bool IsCampaign => battle.BattleMode.Mission != null;

    /// <summary>The position of the fuel bar, beside the countdown to the last wave.</summary>
    static Vector2 FuelBarPosition => new(FinalWaveUI.CountdownX - CountdownBanner.Width - 8, -12);

    protected override void OnCreate()
    {
        base.OnCreate();
        Build();
        retryButtonsController.Init(Retry.Price, IsCampaign, defeat: false);
    }

    protected override void OnEnable() => retryButtonsController.Subscribe();

    protected override void OnDisable() => retryButtonsController.Unsubscribe();

    protected override void OnDestroy() => FpsManager.Instance.PopFps(nameof(PauseMenu));

    public override void Show()
    {
        base.Show();
        FpsManager.Instance.PushFps(nameof(PauseMenu), Fps);
        SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());
        battle.PauseBattle(nameof(PauseMenu));
        retryButtonsController.UpdateButtons();
        PopUp();

        // If the window has lost the focus, the player may still be clicking on the road, and must not lose the fight.
        if (!PresentOptions.HasFlag(MenuManager.PresentMenuOptions.RequestedByPlayer))
            PressSeries.RequirePauseOn(this);

        if (!IsCampaign)
            return;

        ShowStars();
        MenuManager.Instance.ShowBar(MenuManager.Bar.FuelBar, FuelBarPosition);
    }

    public override void Hide()
    {
        base.Hide();
        FpsManager.Instance.PopFps(nameof(PauseMenu));
        SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());
        battle.ResumeBattle(nameof(PauseMenu));
        Object.Active = false;

        // if the player leaves the battle, the bar stays until the screen is black
        if (IsCampaign && !battle.ExitProcessStarted)
            MenuManager.Instance.DisableBar(MenuManager.Bar.FuelBar);

        RaiseHideFinished();
    }

    void OnButtonResumeClicked()
    {
        if (!Locked)
            RaiseMenuClosed();
    }

    void OnButtonMenuClicked()
    {
        Lock();
        this.RunRoutineOnSceneObject(CoExit(), Segment.Realtime);
    }

    IEnumerator<float> CoExit()
    {
        // paid first, because recording the loss saves the game
        battle.GrantLoot();
        if (!GameController.Settings.IsTestBattle)
            battle.BattleMode.Abandon();

        yield return Timing.WaitForFrame;

        // an abandoned event ends the battle itself, and then shows its result
        if (battle.IsInProgress)
            battle.ExitFromBattle();
        else
            RaiseMenuClosed();
    }

    static void SwitchMusic(bool isOn) => DeviceSettings.SetMusicOn(isOn, AudioPlayer.Instance.Track);
}
