namespace Skelmoor;

/// <summary>One time box: its contents, and either the time left or the button that opens it.</summary>
public sealed class TimeBoxesMenuPanel : Component
{
    public const float Width = 168, Height = 190;

    const int PictureCount = 3;

    Image image = null!, rays = null!;
    RewardPanel rewardPanel = null!;
    ProgressBar bar = null!;
    GreenButton claim = null!;
    Sequence? rattle;

    /// <summary>Whether the box was ready at the last refresh; null before the first.</summary>
    bool? wasReady;

    /// <summary>Whether the box can be collected.</summary>
    public bool IsReady => claim.IsActiveInScene;

    public SceneObject ButtonClaim => claim.Object;

    public required TimeBoxInfo BoxInfo { get; init; }
    public required int Index { get; init; }

    /// <summary>Where the box's spins fly to.</summary>
    public required Image SpinsFlyDestination { get; init; }

    /// <summary>Adds a dark shelf with the outline of a box that isn't available yet.</summary>
    public static void AddDarkShelf(SceneObject shelves, float x, int index)
    {
        var panel = shelves.AddRaisedPanel(TextAnchor.UpperCenter, x, 0, Width, Height);
        panel.Add(new CanvasGroup { Opacity = 0.45f });
        AddBoxImage(AddNiche(panel), index).Color = Color.FromHex("1d1720");
    }

    static SceneObject AddNiche(SceneObject panel) => panel.AddIcon("luggage/niche", TextAnchor.UpperCenter, 0, -62, scale: 1.16f).Object;

    static Image AddBoxImage(SceneObject niche, int index)
    {
        var picture = niche.AddIcon($"luggage/box_{index}", TextAnchor.MiddleCenter, 0, 0, scale: 1.15f);
        picture.Rect.AnchorTo(TextAnchor.LowerCenter, 0, 11);
        return picture;
    }

    protected override void OnCreate()
    {
        var niche = AddNiche(Object);
        var light = niche.AddStretched("light", new Padding(3, 3, 3, 24)).Object;
        light.Add<ClipRect>();
        rays = light.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Yellow), TextAnchor.MiddleCenter, 0, -8, size: 190);
        image = AddBoxImage(niche, index: 0);
        image.Object.Add<Blinker>();
        rewardPanel = Object.AddRect("rewards", TextAnchor.LowerCenter, 0, 49, 0, 0).Object.Add<RewardPanel>();
        rewardPanel.Object.Scale = new Vector2(0.66f);

        int spins = BoxInfo.Reward.Currencies[TimeBoxes.BoxCompleteCurrency];
        if (spins > 0)
        {
            niche.AddFittedImage(SpinsFlyDestination.Sprite, TextAnchor.UpperLeft, 14, -14, size: 16);
            niche.AddBold($"+{spins}", TextAnchor.UpperLeft, 24, -14, size: 10);
        }

        bar = ProgressBar.Add(Object, TextAnchor.LowerCenter, 5, 15, Width - 40);
        bar.Color = Colors.CommonEnum.Green;
        bar.CheatButtonClicked += BoxInfo.ForceEnd;
        claim = Object.AddYellowButton(Texts.GetUpper("quest.claim"), TextAnchor.LowerCenter, 0, 6, Width - 18, 34);
        claim.Clicked = OnButtonClaimClicked;
        claim.RequireGlow = true;
        Refresh();
    }

    public void Refresh()
    {
        var remaining = BoxInfo.TimeRemaining;
        bar.Progress = 1 - (float)(remaining / BoxInfo.Duration);
        bar.Text = TimeUtils.GetDurationText(remaining);

        bool isReady = remaining == TimeSpan.Zero;
        if (isReady == wasReady)
            return;

        wasReady = isReady;
        claim.Object.Active = isReady;
        rays.Object.Active = isReady;
        bar.Object.Active = !isReady;

        string picture = isReady ? "boxopen" : "box";
        image.Sprite = Assets.GetSprite($"luggage/{picture}_{Index % PictureCount}");
        rewardPanel.Set(BoxInfo.Reward);
        TweenUtils.KillAndNull(ref rattle);
        image.Object.Angle = 0;

        if (!isReady)
        {
            rattle = new Sequence().AppendInterval(1.6f + 0.7f * Index).Append(image.Object.TweenAngle(5, 0.08f))
                .Append(image.Object.TweenAngle(0, 0.7f).WithEase(Ease.OutElastic)).LinkedTo(Object).WithLoops();
        }
    }

    void OnButtonClaimClicked()
    {
        if (TimeBoxes.Instance.Claim(BoxInfo, animate: true) is not { } reward)
            return;

        image.Object.Require<Blinker>().Blink();

        // The spins fly to their own bar on this screen, not with the rest.
        int spins = reward.Currencies.GetValueOrDefault(TimeBoxes.BoxCompleteCurrency);
        reward.Currencies[TimeBoxes.BoxCompleteCurrency] = 0;
        MenuManager.Instance.FlyingMoney.AnimateCurrency(new(image), new(SpinsFlyDestination), spins, TimeBoxes.BoxCompleteCurrency);
        rewardPanel.AnimateFlyingReward(reward);
        Refresh();
    }
}
