using Skelmoor.Services;

namespace Skelmoor;

/// <summary>The button in the map's lower left corner. Shows the active set's name, and opens the list of sets.</summary>
public sealed class SetChangeButton : Component
{
    /// <summary>The preference that notes that a new player's first view of the map has been reported.</summary>
    const string FirstViewPreference = "ADJUST_FIRSTMAINPAGE";

    /// <summary>The HUD width below which the set's name is hidden to make room for the star bar.</summary>
    const float MinWidthForName = 600;

    readonly MenuManager menus = MenuManager.Instance;
    GreenButton smallButton = null!;
    TextV2 name = null!, progress = null!;
    BalloonMessage? newSetBalloon;

    /// <summary>The set's picture, to which a new set flies.</summary>
    public Image StageIcon { get; private set; } = null!;

    static SetManager Sets => SetManager.Instance;

    public static SetChangeButton Add(SceneObject hud, UpgradeNotification marks)
    {
        var button = hud.AddSquareButton("", "map/tile4", TextAnchor.LowerLeft, 10, 10, iconScale: 0.3f);
        button.Clicked = () => MenuManager.Instance.Present<SetSelectMenu_v2>(menu => menu.Init());
        // the list of sets also leads to the arena
        marks.AddNewMark(button,
            () => Sets.IsRequireNotification || Sets.IsLaterSetWaiting() || PVPManager.Instance.IsRequireNotification);

        var texts = button.Object.AddStretched("words").Object;
        texts.Active = hud.Rect.Size.X >= MinWidthForName;

        // ends at the star bar, which is always centred
        float textWidth = Math.Min(130, hud.Rect.Size.X / 2 - 186);
        return button.Object.Add(new SetChangeButton
        {
            smallButton = button,
            StageIcon = button.Icon,
            name = texts.AddCaption("", TextAnchor.MiddleLeft, 56, 3, textWidth, size: 12, TextColorPalette.Title),
            progress = texts.AddPlainCaption("", TextAnchor.MiddleLeft, 56, -10, textWidth),
        });
    }

    protected override void OnEnable()
    {
        Sets.SetChanged += UpdateButton;
        // a window may have unlocked a set, or given its reward
        menus.OpenMenusChanged += UpdateButton;
        UpdateButton();
        ReportView();
    }

    protected override void OnDisable()
    {
        Sets.SetChanged -= UpdateButton;
        menus.OpenMenusChanged -= UpdateButton;
    }

    /// <summary>Shows the active set and its progress, and a hint when the first new set opens.</summary>
    public void UpdateButton()
    {
        int set = Sets.ActiveSet;
        int[] missions = [.. TilesStorage.Instance.GetMissions(set)];
        int wonCount = missions.Count(MissionsStorage.Instance.IsMissionCompleted);

        smallButton.Text.Text = Texts.Format("menu.StageSelect.Title", set).ToLocalUpper();
        StageIcon.Sprite = RewardResources.GetSetBackground(set);
        // the id of a set's feature is also the key of its name
        name.Text = Texts.GetUpper(SetManager.GetFeatureIDbySetID(set));
        progress.Text = Texts.Format("menu.StageSelect.Progress", wonCount, missions.Length);
        BalloonMessageManager.CheckBalloon(Sets.IsTutorialActive(), ref newSetBalloon, SpawnNewSetBalloon);
    }

    BalloonMessage SpawnNewSetBalloon() => BalloonMessageManager.SpawnBalloon(
        Texts.Get("gui.balloon.upgradetutorial.btn.newSet"), Object, Corners.CornerType.Bottom,
        closeOnClick: false, overlap: -2, closeOnScroll: false);

    static void ReportView()
    {
        int highestMissionId = TilesStorage.Instance.FindClickableMissionIds().DefaultIfEmpty().Max();
        TessikAnalyticsManager.Instance.AppFunShow("MainPage", $"{highestMissionId}");

        if (Preferences.GetInt(FirstViewPreference) != 0)
            return;

        TessikAnalyticsManager.Instance.LogEventToken(EventTokens.FirstMapView);
        Preferences.Set(FirstViewPreference, 1);
    }
}
