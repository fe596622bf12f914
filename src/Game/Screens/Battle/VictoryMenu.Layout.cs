namespace Skelmoor;

/// <summary>Stars over a warm light, what the mission was, what it brings, and the way on.</summary>
public sealed partial class VictoryMenu
{
    const float StarSeconds = 0.2f;

    /// <summary>From the first to the third: place of the middle, size, and how they lean.</summary>
    static readonly (float X, float Y, float Scale, float Angle)[] starPlaces =
        [(222, -122, 1.75f, 12), (320, -102, 2.35f, 0), (418, -122, 1.95f, -12)];

    /// <summary>Sparks that a landed star throws, in units from its middle.</summary>
    static readonly (float X, float Y, float Scale)[] sparks = [(50, 30, 1.3f), (56, -22, 0.9f), (34, -46, 1), (-52, 18, 1.1f), (-40, -38, 0.8f), (-24, 50, 0.7f)];

    static readonly Color warm = Color.FromHex("ffd98f");

    readonly Image[] stars = new Image[MissionsStorage.MaxStars];
    Graphic fade = null!;
    SceneObject content = null!;
    CanvasGroup light = null!;
    CanvasGroup panelReward = null!;
    RewardPanel rewardPanel = null!;
    TextV2 textSafe = null!;
    GreenButton buttonOk = null!;

    void Build()
    {
        fade = Object.AddStretched("fade").Object.Add(new ImageWithoutTexture { Color = Color.Clear });
        var sheet = Object.AddSheet();
        light = sheet.AddStretched("light").Object.Add(new CanvasGroup { Opacity = 0 });
        AddLight(light.Object);
        content = sheet.AddStretched("content").Object;
        content.AddBlind(Localize("gui.menu.victory").ToUpperInvariant(), 30, TextAnchor.UpperCenter, 0, -8, 212, 42);
        for (int i = 0; i < stars.Length; i++)
        {
            var (x, y, scale, angle) = starPlaces[i];
            stars[i] = content.AddStar(isWon: true, TextAnchor.UpperLeft, x, y, scale);
            stars[i].Object.Angle = angle;
        }
        content.AddMissionName(GameController.Settings.Mission!, 15, 360, TextAnchor.UpperCenter, 0, -173);
        textSafe = content.AddSentence("", TextAnchor.UpperCenter, 0, -188.5f, TextColorPalette.GoodNote);
        var window = content.AddWindow(TextAnchor.UpperCenter, 0, -206, 368, 92);
        panelReward = window.Add<CanvasGroup>();
        rewardPanel = window.AddRect("reward", TextAnchor.MiddleCenter, 0, 4, 0, 0).Object.Add<RewardPanel>();
        buttonOk = content.AddGreenButton(Localize("gui.btn.ok"), TextAnchor.UpperCenter, 0, -305, 164, 50);
    }

    static void AddLight(SceneObject behind)
    {
        var glow = behind.AddIcon("ui/glow", TextAnchor.UpperLeft, 320, -112, 9);
        var rays = behind.AddIcon("ui/light-rays", TextAnchor.UpperLeft, 320, -112, 4.4f);
        (glow.Color, rays.Color) = (warm.WithAlpha(0.5f), warm.WithAlpha(0.4f));
        rays.Object.TweenAngle(-360, 36).Eased(Ease.Linear).Repeat().On(TweenClock.Unscaled);
    }

    void HideElements()
    {
        foreach (var star in stars)
            star.Object.Active = false;
        panelReward.Opacity = 0;
        buttonOk.Object.Active = false;
    }

    /// <summary>Out of the dark above, large at first.</summary>
    static Sequence LetStarFall(Image star)
    {
        var it = star.Object;
        it.Active = true;
        var place = star.Rect.AnchoredPosition;
        star.Rect.AnchoredPosition = place + new Vector2(70, 90);
        it.Scale = new Vector2(2.2f);
        return new Sequence().TiedTo(it)
            .Append(star.Rect.TweenAnchored(place, StarSeconds).Eased(Ease.InQuad))
            .Join(it.TweenScale(1, StarSeconds).Eased(Ease.InQuad));
    }

    void Sparkle(Image star)
    {
        var place = star.Rect.AnchoredPosition;
        var flash = content.AddIcon("ui/glow", TextAnchor.UpperLeft, place.X, place.Y, 2);
        flash.Object.Sibling = star.Object.Sibling;
        flash.TweenAlpha(0, 0.5f).OnComplete(flash.Object.Destroy);
        foreach (var (x, y, scale) in sparks)
        {
            var spark = content.AddIcon("ui/star-full", TextAnchor.UpperLeft, place.X, place.Y, 0.25f * scale);
            spark.Rect.TweenAnchored(place + new Vector2(x, y), 0.35f).Eased(Ease.OutCubic);
            spark.TweenAlpha(0, 0.5f).After(0.3f).OnComplete(spark.Object.Destroy);
        }
    }

    /// <summary>The one thing that is left to do.</summary>
    void ShowButton()
    {
        buttonOk.Object.Active = true;
        buttonOk.RequireGlow = true;
        buttonOk.Object.GetOrAdd<CanvasGroup>().Opacity = 0;
        buttonOk.Object.Get<CanvasGroup>()!.TweenOpacity(1, 0.2f);
        buttonOk.Object.Scale = new Vector2(0.8f);
        buttonOk.Object.TweenScale(1, 0.3f).Eased(Ease.OutBack);
    }
}
