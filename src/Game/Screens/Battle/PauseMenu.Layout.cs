namespace Skelmoor;

/// <summary>The mission and its three stars on the left, the buttons on the right.</summary>
public sealed partial class PauseMenu
{
    const float Width = 408, Height = 236;
    const float PopSeconds = 0.3f;

    readonly (Image Star, TextV2 Goal, TextV2 State)[] stars = new (Image, TextV2, TextV2)[MissionsStorage.MaxStars];
    SceneObject window = null!;
    GreenButton buttonResume = null!;

    void Build()
    {
        Object.AddFade();

        window = Object.AddSheet().AddWindow(TextAnchor.UpperCenter, 0, -58, Width, Height);
        // the window pops up from its middle, without moving
        window.Rect.Pivot = new Vector2(0.5f);
        window.Rect.AnchoredPosition -= new Vector2(0, Height / 2);
        window.AddTitle(Texts.GetUpper("gui.menu.pause.title"), width: 190);

        var panel = window.AddRaisedPanel(TextAnchor.UpperLeft, 14, -22, 230, 152);
        if (battle.BattleMode.Mission is { } mission)
            AddMission(panel, mission);
        else
            battle.BattleMode.BuildPausePanel(panel);

        AddSwitches();
        AddButtons();
    }

    /// <summary>Adds the buttons. If there is no retry button, the resume button also takes its space.</summary>
    void AddButtons()
    {
        const float x = -14, width = 140, height = 52, resumeHeight = 64, gap = 9;
        const TextAnchor anchor = TextAnchor.UpperRight;
        buttonResume = window.AddGreenButton(Texts.GetUpper("gui.btn.resume"), anchor, x, -22, width, resumeHeight);
        buttonResume.Clicked = OnButtonResumeClicked;

        var fuelRetryButton = window.AddBlueButton(Retry.FuelCaption, anchor, x, -95, width, height);
        var advertRetryButton = window.AddAdvertButton(Retry.AdvertCaption, anchor, x, -95, width, height, size: 14);

        var leaveButton = window.AddBlueButton(Texts.GetUpper("gui.btn.menu"), anchor, x, -156, width, 62);
        leaveButton.Clicked = OnButtonMenuClicked;
        // The player pays with the fight.
        leaveButton.IsPriced = true;
        leaveButton.Text.Rect.AnchoredPosition = new Vector2(0, 14);
        leaveButton.Face.AddSentence(battle.BattleMode.LeaveWarning, TextAnchor.UpperCenter,
            0, -24, width: width - 14, TextColorPalette.OnBlue).Alignment = TextAnchor.UpperCenter;

        retryButtonsController = new(
            fuelRetryButton.Object.Add<RetryStaminaButton>(), advertRetryButton.Object.Add<RetryVideoButton>(), this);
        retryButtonsController.ButtonsUpdated += retryButton =>
            buttonResume.Object.Rect.SizeDelta = new Vector2(width, retryButton == null ? resumeHeight + gap + height : resumeHeight);
    }

    void AddMission(SceneObject panel, MissionInfo mission)
    {
        panel.AddMissionName(mission, TextAnchor.UpperLeft, 12, -16, maxWidth: 206, size: 15);
        panel.AddComplexity(mission, TextAnchor.UpperLeft, 12, -31.5f);

        string goalKeyPrefix = mission.IsMissionWithGuaranteedBusDamage ? "gui.menu.pause.bossStar" : "gui.menu.pause.star";
        // Without a barricade, as against the truck, the first star is for clearing the road.
        string firstGoalKey = battle.RightTeam.Base is BarricadeBehaviour ? "gui.menu.pause.star1" : "gui.menu.pause.bossStar1";
        for (int i = 0; i < stars.Length; i++)
        {
            string goalKey = i == 0 ? firstGoalKey : $"{goalKeyPrefix}{i + 1}";
            var row = panel.AddRowStripe(TextAnchor.UpperLeft, 6, -42 - i * 35, 218, 32);
            stars[i] = (
                row.AddStar(isWon: true, TextAnchor.MiddleLeft, 17, 0.5f, scale: 0.74f),
                row.AddSentence(Texts.Get(goalKey), TextAnchor.MiddleLeft, 35, 0),
                row.AddSentence("", TextAnchor.MiddleRight, -6, 0));
        }
    }

    void AddSwitches()
    {
        var sound = window.AddSwitch(Texts.GetUpper("gui.menu.pause.sound"), "icons/menu_sound", TextAnchor.UpperLeft, 44, -200);
        sound.IsOn = Settings.Instance.LocalSave.IsSoundOn;
        sound.Switched += DeviceSettings.SetSoundOn;

        var music = window.AddSwitch(Texts.GetUpper("gui.menu.pause.music"), "icons/menu_music", TextAnchor.UpperLeft, 162, -200);
        music.IsOn = Settings.Instance.LocalSave.IsMusicOn;
        music.Switched += SwitchMusic;
    }

    /// <summary>Shows which stars a win would earn now. Lost stars can be regained, because some units repair the bus.</summary>
    void ShowStars()
    {
        int percent = (int)battle.HumanBase.HealthPoints.CurrentInPercent;
        for (int i = 0; i < stars.Length; i++)
        {
            var (star, goal, state) = stars[i];
            bool isLost = i >= battle.Stars;
            star.Sprite = Assets.GetSprite(isLost ? "ui/star-empty" : "ui/star-full");
            goal.PaletteIndex = isLost ? TextColorPalette.FaintNote : TextColorPalette.Sentence;
            state.PaletteIndex = isLost ? TextColorPalette.BadNote : TextColorPalette.GoodNote;

            // The second star always shows the bus's health, because the bus may take some damage before this star is lost.
            bool showsHealth = isLost || i == 1;
            state.Text = showsHealth ? Texts.Format("gui.menu.pause.now", percent) : "";
        }
    }

    /// <summary>Makes the window pop up, in unscaled time, because no other runs during a pause.</summary>
    void PopUp()
    {
        window.Scale = new Vector2(0.8f);
        window.TweenScale(1, PopSeconds).WithEase(Ease.OutBack).On(TweenClock.Unscaled);
    }
}
