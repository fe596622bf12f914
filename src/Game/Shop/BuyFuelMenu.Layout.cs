namespace Skelmoor;

/// <summary>The driver beside the pump on the left, and the offers on the right.</summary>
public sealed partial class BuyFuelMenu
{
    const float Width = 392, Height = 226, Border = 14, Top = 22;
    const float SceneWidth = 186, OfferWidth = 170;

    /// <summary>The indices of the sections, in the order in which they are added.</summary>
    const int FullTankSection = 0, OffersSection = 1;

    /// <summary>Degrees from upright to either end of the pump's dial.</summary>
    const float MaxNeedleAngle = 112;

    TextV2 balloonText = null!;
    RewardPanel rewardPanel = null!;
    SectionSelector sectionSelector = null!;
    GreenButton buttonOk = null!;
    GreenButton buttonBuy = null!;
    GreenButton buttonVideo = null!;
    SceneObject needle = null!;
    Tweener? needleTween;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -12, Width, Height);
        AddPumpScene(window.AddRaisedPanel(TextAnchor.UpperLeft, Border, -Top, SceneWidth, Height - Top - Border - 3));

        var sections = window.AddRect("sections", TextAnchor.UpperRight, -Border, -Top, OfferWidth, Height - Top - Border - 3).Object;
        AddFullTank(sections.AddStretched("full").Object);
        AddOffers(sections.AddStretched("offers").Object);
        sectionSelector = sections.Add<SectionSelector>();

        window.AddTitle(Texts.GetUpper("gui.menu.buyFuel.title"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    void AddPumpScene(SceneObject panel)
    {
        const float groundY = 14, pumpScale = 1.14f;
        var light = panel.AddStretched("light", new Padding(3, 3, 3, 5)).Object;
        light.Add<ClipRect>();
        light.AddLight(Color.FromHex("ffe0a0"), TextAnchor.LowerLeft, 46, 98, scale: 2.2f);

        var pump = new SceneObject("pump", AddGround(panel, 49, groundY, pumpScale));
        pump.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/pump") });
        needle = new SceneObject("needle", pump) { Position = new Vector3(0, 53, 0), Angle = MaxNeedleAngle };
        needle.Add(new SpriteRenderer { Sprite = Assets.GetSprite("stage/pump-needle") });

        var driver = new SceneObject("driver", AddGround(panel, 134, groundY, scale: 1.9f)) { Scale = new Vector2(-1, 1) };
        driver.Add(new Animator { Figure = Figures.Get("driver") });
        driver.Add<FigureRenderer>();

        var speech = panel.AddRect("speech", TextAnchor.LowerLeft, 126, 116, 0, 0).Object;
        balloonText = speech.AddBalloon("", Corners.CornerType.Bottom, width: 112);
    }

    static SceneObject AddGround(SceneObject panel, float x, float y, float scale)
    {
        var container = panel.AddRect("ground", TextAnchor.LowerLeft, x, y, 0, 0).Object;
        container.Scale = new Vector2(scale);
        return container;
    }

    void AddFullTank(SceneObject section)
    {
        var tray = section.AddSunkenPanel(TextAnchor.UpperCenter, 0, 0, OfferWidth, 131);
        tray.AddLight(Color.FromHex("ffe0a0"), TextAnchor.UpperCenter, 0, -46, scale: 0.9f);
        tray.AddIcon("icons/award_fuel", TextAnchor.UpperCenter, 0, -46, scale: 3);
        tray.AddIcon("ui/glyph-check", TextAnchor.UpperCenter, 18, -62, scale: 1.4f);

        string refillTime = TimeUtils.GetShortDurationText(TimeSpan.FromMinutes(WebConfigParams.Instance.StaminaMinutesToGain));
        tray.AddSentence(
            Texts.Format("gui.menu.buyFuel.pace", refillTime), TextAnchor.LowerCenter, 0, 14, width: 146, TextColorPalette.Note);
        buttonOk = section.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerCenter, 0, 0, OfferWidth, 50);
        buttonOk.Clicked = RaiseMenuClosed;
    }

    void AddOffers(SceneObject section)
    {
        string videoText = Texts.Format("gui.menu.buyFuel.video", FuelForVideo).ToLocalUpper();
        buttonVideo = section.AddAdvertButton(videoText, TextAnchor.LowerCenter, 0, 0, OfferWidth, 46);
        buttonVideo.Object.Require<AdvertCountdown>().GetTimeLeft = () => Fuel.AdvertPauseLeft;
        buttonVideo.Clicked = WatchVideo;

        var tray = section.AddSunkenPanel(TextAnchor.UpperCenter, 0, 0, OfferWidth, 79);
        tray.AddCaption(Texts.GetUpper("contains"), TextAnchor.UpperLeft, 12, -20, maxWidth: 80, size: 12, TextColorPalette.Title);
        tray.AddSentence(Texts.Get("gui.menu.buyFuel.brim"), TextAnchor.UpperLeft, 12, -30, width: 80, TextColorPalette.Note);

        var goods = tray.AddRect("goods", TextAnchor.MiddleRight, -40, 2, 0, 0);
        goods.Pivot = new Vector2(0.5f);
        rewardPanel = goods.Object.Add<RewardPanel>();

        buttonBuy = section.AddPriceButton(InGameCurrencies.Coins, 0, TextAnchor.LowerCenter, 0, 52, OfferWidth, 50);
        buttonBuy.RequireGlow = true;
        buttonBuy.Clicked = Buy;
    }

    /// <summary>Turns the needle of the pump's dial.</summary>
    /// <param name="level">0 for an empty tank, 1 for a full one</param>
    void ShowFuelLevel(float level)
    {
        TweenUtils.KillAndNull(ref needleTween);
        float angle = MaxNeedleAngle * (1 - 2 * Math.Min(level, 1));
        needleTween = needle.TweenAngle(angle, 0.6f).WithEase(Ease.OutBack).On(TweenClock.Unscaled);
    }
}
