/*
 * Builds the final wave's display and animates it, while the coroutines in the rest of the class
 * decide when. Build runs first and creates the vignette, countdown and approach bar hidden, so
 * later calls only need to fade or activate them. ShowTime then runs for each counted second, and
 * ShowBanner creates a temporary banner that destroys itself once its animation completes.
 */
namespace Skelmoor;

public sealed partial class FinalWaveUI
{
    const float ApproachWidth = 74;
    const float VignetteWidth = 150, BannerY = -78, BannerLandingSeconds = 0.3f, BannerSeconds = 1.9f;
    const string BannerRemarkKey = "gui.battle.finalWave.comes";

    static readonly Color blood = Color.FromHex("b3160c");

    /// <summary>
    /// Covers 0.3 + 1.9 = 2.2 seconds, the time the banner stands between its drop and its
    /// fade-out, so it must follow the sequence in ShowBanner.
    /// </summary>
    public static IEnumerable<TimedText> TimedTexts => [new(BannerRemarkKey, BannerLandingSeconds + BannerSeconds)];

    Graphic vignette = null!;

    /// <summary>X of the countdown: at the right edge, or beside the buffs once the player has them.</summary>
    public static float CountdownX => BuffManager.Instance.IsFeatureAvailable ? -114 : -8;

    public CountdownBanner Countdown { get; private set; } = null!;

    /// <summary>The bar that fills up from the start of the battle, until the countdown replaces it.</summary>
    public FillBar ApproachBar { get; private set; } = null!;
    public CanvasGroup ApproachGroup { get; private set; } = null!;

    public static FinalWaveUI Add(SceneObject parent, Camera battleCamera) =>
        parent.AddStretched("final wave").Object.Add(new FinalWaveUI { BattleCamera = battleCamera });

    void Build()
    {
        const float maxHeight = 1000;
        // This object is stretched over its parent, so it must let clicks through to what lies
        // beneath.
        Object.Add(new CanvasGroup { BlocksRaycasts = false });

        // on the side that the enemies will come from
        var edge = Object.AddRect("dread", TextAnchor.MiddleRight, 0, 0, VignetteWidth, maxHeight).Object;
        vignette = edge.Add(new ImageGradient { Color = Color.Clear, Part = ImageGradient.LeftHalf });
        edge.Active = false;

        // CountdownX is read only while building, so buffs that become available later don't move
        // the countdown or the bar.
        Countdown = CountdownBanner.Add(Object, "gui.battle.finalWave", TextAnchor.UpperRight, CountdownX);
        Countdown.Group.Opacity = 0;

        ApproachBar = Object.AddHealthBar("zombie", TextAnchor.UpperRight, CountdownX - 8, -18, ApproachWidth, height: 8);
        // CoFillApproachBar loops until this value reaches 0.8, so it has to start below that.
        ApproachBar.Value = 0;
        ApproachBar.Object.AddIcon("icons/menu_skull", TextAnchor.MiddleRight, 4, 0.5f, scale: 0.62f);
        ApproachBar.Object.AddCaption(Texts.GetUpper("gui.battle.finalWave"), TextAnchor.MiddleCenter, 0, -9, ApproachWidth, size: 8);
        ApproachGroup = ApproachBar.Object.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false });
    }

    void ShowTime(int seconds)
    {
        Countdown.Show(TimeUtils.GetFormatTimerTextMS(TimeSpan.FromSeconds(seconds)), seconds);
        if (seconds > CountdownBanner.LastSeconds)
            return;

        // The glow strengthens as time runs out: 0.2 at LastSeconds, 0.4 halfway and 0.6 at zero.
        // Without the cast, integer division would give 0.6 for every second below LastSeconds.
        float maxOpacity = float.Lerp(0.6f, 0.2f, (float)seconds / CountdownBanner.LastSeconds);
        vignette.Object.Active = true;
        CountdownBanner.AnimateHeartbeat(strength => vignette.Color = blood.WithAlpha(maxOpacity * strength)).LinkedTo(Object)
            .OnComplete(() => vignette.Object.Active = false);
    }

    /// <summary>Shows the words "final wave" on the sky for two seconds.</summary>
    void ShowBanner()
    {
        var rect = Object.AddRect("banner", TextAnchor.UpperCenter, 0, BannerY, 0, 0);
        var banner = rect.Object;
        var group = banner.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false });
        banner.AddImage("ui/glow", TextAnchor.MiddleCenter, 0, 0, 420, 150).Color = blood.WithAlpha(0.75f);

        string title = Texts.GetUpper("gui.battle.finalWave");
        var label = banner.AddBanner(title, TextAnchor.MiddleCenter, 0, 0, size: 30, height: 46);
        label.Alignment = TextAnchor.MiddleCenter;

        // over the ends of the title's blind, which is as long as the title needs
        float skullX = label.Object.Parent.Rect.SizeDelta.X / 2 - 15;
        // The sides mirror each other: the left skull is turned by 12 degrees, the right one by
        // -12.
        foreach (int side in (int[])[-1, 1])
            banner.AddIcon("icons/menu_skull", TextAnchor.MiddleCenter, side * skullX, 4, scale: 1.7f).Object.Angle = side * -12;

        var remark = banner.AddBold(Texts.Get(BannerRemarkKey), TextAnchor.MiddleCenter, 0, -33, size: 12);
        remark.Alignment = TextAnchor.MiddleCenter;

        // The banner starts oversized, tilted and transparent, so that the sequence can slam it
        // down.
        banner.Scale = new Vector2(2.4f);
        banner.Angle = 9;

        // Each Append waits for the previous step and each Join runs beside it: 0.16 + 0.3 + 1.9 +
        // 0.3 = 2.66 seconds until the banner is destroyed.
        new Sequence()
            .Append(banner.TweenScale(0.92f, 0.16f).WithEase(Ease.InQuad)).Join(group.TweenOpacity(1, 0.12f))
            .Append(banner.TweenScale(1, BannerLandingSeconds).WithEase(Ease.OutBack))
            .Join(banner.TweenAngle(2, BannerLandingSeconds).WithEase(Ease.OutBack))
            .Append(banner.TweenScale(1.06f, BannerSeconds).WithEase(Ease.Linear))
            .Append(group.TweenOpacity(0, FadeSeconds)).Join(rect.TweenAnchoredY(BannerY + 24, FadeSeconds).WithEase(Ease.InQuad))
            .LinkedTo(banner).OnComplete(banner.Destroy);
    }
}
