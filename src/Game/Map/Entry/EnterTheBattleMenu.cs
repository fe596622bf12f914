namespace Skelmoor;

/// <summary>A mission's window: its enemies, and the reward for winning. The button takes the fuel and starts the battle.</summary>
public sealed partial class EnterTheBattleMenu : EnterTheTileMenu
{
    readonly List<MissionFeatureToggle> activeFeatureToggles = [];
    MissionInfo mission = null!;
    bool openInfoOnShowComplete;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.FuelBar;

    protected override (int Set, Cell Cell) Tile =>
        (mission.SetId, TilesStorage.Instance[mission.SetId].RequireMissionCell(mission.Id));

    protected override MissionInfo Mission => mission;

    static MissionsStorage Missions => MissionsStorage.Instance;

    /// <summary>
    /// Shows the mission's set on the map, and replaces the top screen with this window. A set that is new to the player is introduced
    /// first, because it isn't new afterwards.
    /// </summary>
    public static void NavigateTo(MissionInfo mission, bool openInfo)
    {
        if (!CutsceneMenu.TryPlayIntro(mission.SetId, ShowMission))
            ShowMission();

        void ShowMission() => MapController.Instance.ChangeSet(
            mission.SetId, () => MenuManager.Instance.Present<EnterTheBattleMenu>(
                menu => menu.Init(mission, openInfo), MenuManager.PresentMenuOptions.HideTopMenu));
    }

    /// <param name="openInfo">opens the list of possible items at once, for a player who is searching for one</param>
    public void Init(MissionInfo missionInfo, bool openInfo)
    {
        mission = missionInfo;
        openInfoOnShowComplete = openInfo;

        image.SetSprite(Assets.GetSprite(MissionMapObject.GetSignName(mission)));
        missionComplexityText.InitForMission(mission);
        enemyPreview.Show(mission);
        int? minStars = FeaturesLocker.Instance.MinStarsForAutoUnlock(mission.FeatureID);
        ActivateLockedByStarsPanel(MissionsStorage.IsMissionLocked(mission), minStars);
        debugMissionID.Text = Settings.Instance.LocalSave.DebugSimulation ? $"ID: {mission.Id}" : "";
        topDecksGroup.Active = Missions[mission.Id].Attempts > 0;
        AddFeatureToggles();
    }

    void OnBtnTopDecksClicked() => MenuManager.Instance.Present<TopDecksMenu>(menu => menu.Init(mission.Id));

    void AddFeatureToggles()
    {
        foreach (var toggle in activeFeatureToggles)
            toggle.Object.Destroy();

        activeFeatureToggles.Clear();

        if (mission.WeatherType != MissionInfo.WeatherTypes.None)
            AddFeatureToggle().SetupAsWeather(mission.WeatherType);
        if (!mission.Cutscene.Empty)
            AddFeatureToggle().SetupAsCutscene();
    }

    public override void Show()
    {
        base.Show();
        TextName.Text = Texts.GetUpper("mission.id" + mission.Id);
        ButtonOK.AmountText!.Text = $"{mission.FuelPrice}";
        ShowBuffs();
        BuffManager.Instance.BuffStorageChanged += ShowBuffs;
    }

    void ShowBuffs()
    {
        if (BuffManager.Instance.IsFeatureAvailable)
            buffsViewer.CheckBuffButtons(allowRemoveButtons: true);
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();
        if (!openInfoOnShowComplete)
            return;

        openInfoOnShowComplete = false;
        RewardPanel.ToggleInfo.IsOn = true;
    }

    public override void Hide()
    {
        base.Hide();
        CloseAllBalloons();
        BuffManager.Instance.BuffStorageChanged -= ShowBuffs;
    }

    // the scene may end without hiding its screens
    protected override void OnDestroy()
    {
        base.OnDestroy();
        BuffManager.Instance.BuffStorageChanged -= ShowBuffs;
    }

    protected override void SetStars()
    {
        bool isWon = Missions.IsMissionCompleted(mission.Id);
        skull.Active = !isWon;

        foreach (var (index, star) in stars.Index())
        {
            star.Object.Active = isWon;
            star.Sprite = Assets.GetSprite(index < Missions.GetStarCount(mission.Id) ? "ui/star-full" : "ui/star-empty");
        }
    }

    protected override void SetReward()
    {
        RewardPanel.Set(mission.GetReward(isFirstWin: !Missions.IsMissionCompleted(mission.Id)));
        if (Missions.CalcPossibleMissionReward(mission.Id).Items.Any(item => item != null))
            RewardPanel.SetPossibleItems();
    }

    protected override void OnToggleInfoClicked(Toggle toggle)
    {
        if (!toggle.IsOn)
            return;

        var options = new PutItemMenuOptions { HeaderText = Texts.Get("gui.menu.putitem.caption.possibleRewards") };
        options.SetPossibleMissionRewards(Missions.CalcPossibleMissionReward(mission.Id));
        PutItemMenu.PresentAbove(toggle, options);
    }

    void OnMissionFeatureToggleValueChanged(MissionFeatureToggle sender, bool isOn)
    {
        if (!isOn)
            return;

        // only one balloon at a time
        buffsViewer.BalloonClose();
        foreach (var other in activeFeatureToggles.Where(it => it != sender))
            other.Toggle.IsOn = false;
    }

    void CloseFeatureBalloons() => activeFeatureToggles.ForEach(it => it.CloseBalloonMessage());

    void CloseAllBalloons()
    {
        CloseFeatureBalloons();
        buffsViewer.BalloonClose();
    }

    protected override void OnButtonOKClicked()
    {
        // The first click locks the window, so that fuel is paid only once. A pending rank reward may refill the tank, so it comes first.
        if (Locked || RankStorage.Instance.NeedTakeReward)
            return;

        if (!MissionsStorage.TryPayFuel(mission))
        {
            SoundManager.TryPlayOn<SoundsMap>(it => it.StartMissionWithoutFuel());
            MenuManager.Instance.Present<BuyFuelMenu>();
            return;
        }

        SoundManager.TryPlayOn<SoundsMap>(it => it.StartMission());
        CloseAllBalloons();
        buffsViewer.Fade(isShown: false);
        Lock();
        MapController.Instance.FadeOutAndLoadBattle(mission);
        TessikAnalyticsManager.DesignEvent("Basic", "click", "start");
    }
}
