namespace Skelmoor;

/// <summary>The stars in front of a warm light, the mission, its reward, and the button that returns to the map.</summary>
public sealed partial class VictoryMenu
{
    /// <summary>The width of the reward window; a wider one would overlap the bonus.</summary>
    const float MinWidth = 220, MaxWidth = 368, Margin = 30;

    /// <summary>Position, scale and angle of the three stars.</summary>
    static readonly (float X, float Y, float Scale, float Angle)[] starLayout =
        [(222, -122, 1.75f, 12), (320, -102, 2.35f, 0), (418, -122, 1.95f, -12)];

    static readonly Color lightColor = Color.FromHex("ffd98f");

    VictoryStar[] stars = [];
    Graphic fade = null!;
    SceneObject content = null!;
    SceneObject title = null!;
    CanvasGroup sheet = null!;
    CanvasGroup panelReward = null!;
    RewardPanel rewardPanel = null!;
    TextV2 textSafe = null!;
    GreenButton buttonOk = null!;
    VictoryVideoRewardPanel victoryVideoRewardPanel = null!;

    void Build(MissionInfo mission)
    {
        fade = Object.AddStretched("fade").Object.Add(new ImageWithoutTexture { Color = Color.Clear });
        sheet = Object.AddSheet().Add(new CanvasGroup { Opacity = 0 });
        AddLight(sheet.Object);
        content = sheet.Object.AddStretched("content").Object;

        string titleText = Texts.GetUpper("gui.menu.victory");
        title = content.AddBanner(titleText, TextAnchor.UpperCenter, 0, -7, size: 30, width: 212, height: 44).Object.Parent;
        stars = [.. starLayout.Select(at => new VictoryStar(content, at.X, at.Y, at.Scale, at.Angle))];
        content.AddMissionName(mission, TextAnchor.UpperCenter, 0, -171, maxWidth: 360, size: 15);
        AddRemarks(mission);
        LostPartsPanel.AddIfAny(content);

        var window = content.AddWindow(TextAnchor.UpperCenter, 0, -208, MaxWidth, 92);
        panelReward = window.Add<CanvasGroup>();
        window.AddBold(Texts.GetUpper("quest.reward"), TextAnchor.UpperCenter, 0, -3, size: 12, TextColorPalette.Title);
        rewardPanel = window.AddRect("reward", TextAnchor.MiddleCenter, 0, 3, 0, 0).Object.Add<RewardPanel>();
        buttonOk = content.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.UpperCenter, 0, -305, 164, 50);
        victoryVideoRewardPanel = VictoryVideoRewardPanel.Add(content);

        if (VictoryMenuDebugRewards.IsEnabled)
            content.AddSentence(VictoryMenuDebugRewards.TextToLog, TextAnchor.UpperLeft, 8, -60, width: 170);
    }

    static void AddLight(SceneObject parent)
    {
        var glow = parent.AddIcon("ui/glow", TextAnchor.UpperLeft, 320, -112, scale: 9);
        var rays = parent.AddIcon("ui/light-rays", TextAnchor.UpperLeft, 320, -112, scale: 4.4f);
        glow.Color = lightColor.WithAlpha(0.5f);
        rays.Color = lightColor.WithAlpha(0.4f);
        rays.Object.TweenAngle(-360, 36).WithEase(Ease.Linear).WithLoops().On(TweenClock.Unscaled);
    }

    /// <summary>Adds a line with the mission's difficulty and the state of the bus.</summary>
    void AddRemarks(MissionInfo mission)
    {
        var line = content.AddImage("ui/panel-row", TextAnchor.UpperCenter, 0, -183, MaxWidth, 15).Object;
        line.Require<Image>().Color = Color.Black.WithAlpha(0.5f);
        line.Add(new SizeFitter { Width = SizeFit.Preferred });

        line.Add(new HorizontalLayout
        {
            Spacing = 5,
            Padding = new Padding(8, 0, 8, 0),
            ChildAlignment = TextAnchor.MiddleCenter,
            ControlsWidth = true,
            UsesChildScale = true,
        });

        line.AddComplexity(mission, TextAnchor.MiddleCenter, 0, 0);
        line.AddSentence("-", TextAnchor.MiddleCenter, 0, 0);
        textSafe = line.AddSentence("", TextAnchor.MiddleCenter, 0, 0, paletteIndex: TextColorPalette.GoodNote);
    }

    /// <summary>Makes the window as wide as the rewards, which are scaled down if there are too many.</summary>
    void FitWindow()
    {
        float preferredWidth = rewardPanel.Object.Rect.PreferredWidth;
        var window = panelReward.Object.Rect;
        window.SizeDelta = window.SizeDelta with { X = Math.Clamp(preferredWidth + 2 * Margin, MinWidth, MaxWidth) };

        float fittingScale = (MaxWidth - Margin) / Math.Max(preferredWidth, 1);
        rewardPanel.Object.Scale = new Vector2(Math.Min(1, fittingScale));
    }

    void HideElements()
    {
        panelReward.Opacity = 0;
        victoryVideoRewardPanel.Object.Active = false;
        buttonOk.Object.Active = false;
    }

    /// <summary>Darkens the road, and unrolls the title.</summary>
    void FadeIn()
    {
        fade.TweenAlpha(Colors.FadeBlack.A, ShowTime);
        sheet.TweenOpacity(1, ShowTime);
        title.Scale = new Vector2(1, 0);
        title.TweenScale(1, ShowTime).WithEase(Ease.OutBounce);
    }

    void ShowButton()
    {
        buttonOk.Object.Active = true;
        IgnoreEarlyInput();
        buttonOk.RequireGlow = true;
        buttonOk.Object.Add(new CanvasGroup { Opacity = 0 }).TweenOpacity(1, 0.2f);
        buttonOk.Object.Scale = new Vector2(0.8f);
        buttonOk.Object.TweenScale(1, 0.3f).WithEase(Ease.OutBack);
    }
}
