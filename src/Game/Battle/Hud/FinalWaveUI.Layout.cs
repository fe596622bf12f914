namespace Skelmoor;

public sealed partial class FinalWaveUI
{
    const float ApproachWidth = 74;
    const float DreadWidth = 150, BannerY = -78, BannerStays = 1.9f;

    static readonly Color blood = Color.FromHex("b3160c");

    Graphic dread = null!;

    /// <summary>X of the blind: at the right edge, or beside the buffs once the player has them.</summary>
    public static float BlindX => BuffManager.Instance.IsFeatureAvailable ? -114 : -8;

    public CountdownBanner Blind { get; private set; } = null!;

    /// <summary>The bar that fills from the first second on, in the place of the later blind.</summary>
    public FillBar Approach { get; private set; } = null!;
    public CanvasGroup ApproachGroup { get; private set; } = null!;

    /// <summary>Adds the countdown, with its blind at the upper edge on the right.</summary>
    public static FinalWaveUI Add(SceneObject parent, Camera battleCamera) =>
        parent.AddStretched("final wave").Object.Add(new FinalWaveUI { BattleCamera = battleCamera });

    void Build()
    {
        const float tallest = 1000;
        Object.Add(new CanvasGroup { CatchesPointer = false });
        // Half of a gradient, on the side that the enemies will come from.
        var edge = Object.AddRect("dread", TextAnchor.MiddleRight, DreadWidth, 0, 2 * DreadWidth, tallest).Object;
        dread = edge.Add(new ImageGradient { Color = Color.Clear });
        edge.Active = false;
        Blind = CountdownBanner.Add(Object, "gui.battle.finalWave", TextAnchor.UpperRight, BlindX);
        Blind.Group.Opacity = 0;
        Approach = Object.AddHealthBar("zombie", TextAnchor.UpperRight, BlindX - 8, -18, ApproachWidth, 8);
        Approach.Value = 0;
        Approach.Object.AddIcon("icons/menu_skull", TextAnchor.MiddleRight, 4, 0.5f, 0.62f);
        Approach.Object.AddCaption(Texts.Capitals("gui.battle.finalWave"), 8, ApproachWidth, TextAnchor.MiddleCenter, 0, -9);
        ApproachGroup = Approach.Object.Add(new CanvasGroup { Opacity = 0, CatchesPointer = false });
    }

    void ShowTime(int seconds)
    {
        Blind.Show($"{seconds / 60:00}:{seconds % 60:00}", seconds);
        if (seconds > CountdownBanner.LastSeconds)
            return;
        float strength = float.Lerp(0.6f, 0.2f, (float)seconds / CountdownBanner.LastSeconds);
        dread.Object.Active = true;
        CountdownBanner.Heartbeat(beat => dread.Color = blood.WithAlpha(strength * beat)).TiedTo(Object)
            .OnComplete(() => dread.Object.Active = false);
    }

    /// <summary>Shows the words "final wave" on the sky for two seconds.</summary>
    void ShowBanner()
    {
        var place = Object.AddRect("banner", TextAnchor.UpperCenter, 0, BannerY, 0, 0);
        var banner = place.Object;
        var group = banner.Add(new CanvasGroup { Opacity = 0, CatchesPointer = false });
        banner.AddImage("ui/glow", TextAnchor.MiddleCenter, 0, 0, 420, 150).Color = blood.WithAlpha(0.75f);
        var words = banner.AddBlind(Texts.Capitals("gui.battle.finalWave"), 30, TextAnchor.MiddleCenter, 0, 0, 230, 46);
        words.Alignment = TextAnchor.MiddleCenter;
        foreach (int side in (int[])[-1, 1])
            banner.AddIcon("icons/menu_skull", TextAnchor.MiddleCenter, side * 100, 4, 1.7f).Object.Angle = side * -12;
        banner.AddBold(Texts.Get("gui.battle.finalWave.comes"), 12, TextAnchor.MiddleCenter, 0, -33).Alignment = TextAnchor.MiddleCenter;
        banner.Scale = new Vector2(2.4f);
        banner.Angle = 9;
        new Sequence()
            .Append(banner.TweenScale(0.92f, 0.16f).Eased(Ease.InQuad)).Join(group.TweenOpacity(1, 0.12f))
            .Append(banner.TweenScale(1, 0.3f).Eased(Ease.OutBack)).Join(banner.TweenAngle(2, 0.3f).Eased(Ease.OutBack))
            .Append(banner.TweenScale(1.06f, BannerStays).Eased(Ease.Linear))
            .Append(group.TweenOpacity(0, FadeSeconds)).Join(place.TweenAnchoredY(BannerY + 24, FadeSeconds).Eased(Ease.InQuad))
            .TiedTo(banner).OnComplete(banner.Destroy);
    }
}
