namespace Skelmoor;

/// <summary>Shows the next gift for playing time at the map's right edge, with the time left.</summary>
public sealed class OnLineRewardButton : Component, IFrameHandler
{
    GreenButton button = null!;
    Image rays = null!;
    SceneObject picture = null!;
    JumpingAnimation jumpingAnimation = null!;
    Caption countdown = null!, number = null!;
    QuestReward? shownGift;

    /// <summary>The displayed time left; -1 before the first frame.</summary>
    int shownSeconds = -1;

    static OnLineRewardManager Gifts => OnLineRewardManager.Instance;

    public static OnLineRewardButton Add(SceneObject hud) => hud.AddStretched("online reward").Object.Add<OnLineRewardButton>();

    protected override void OnCreate()
    {
        var container = Object.AddRect("gift", TextAnchor.UpperRight, -8, -106, 46, 54).Object;
        container.Add<RaycastableGraphic>();

        var face = container.AddStretched("face");
        button = container.Add(new GreenButton { TransformToMove = face, Clicked = PerformClaim });

        face.Object.AddWindow(TextAnchor.MiddleCenter, 0, 6, 92, 92).Scale = new Vector2(0.5f);
        rays = face.Object.AddRays(light: null, TextAnchor.MiddleCenter, 0, 6, size: 46);
        picture = face.Object.AddRect("picture", TextAnchor.MiddleCenter, 0, 6, 0, 0).Object;
        jumpingAnimation = picture.Add(new JumpingAnimation { Enabled = false });
        number = face.Object.AddCaption("", TextAnchor.UpperLeft, 8, -9, maxWidth: 30, size: 9, TextColorPalette.Title);
        countdown = face.Object.AddCaption("", TextAnchor.LowerCenter, 0, 5, maxWidth: 56, size: 10);
        OnFrame();
    }

    public void OnFrame()
    {
        var gift = Gifts.NextGift;
        button.Object.Active = gift != null;
        if (gift == null)
            return;

        if (!ReferenceEquals(gift, shownGift))
        {
            picture.DestroyChildren();
            number.Text = $"{Gifts.Step.Number}/{Gifts.Step.Total}";
            QRVisualizatorStars.Describe(gift).AddPicture(picture, TextAnchor.MiddleCenter, 0, 0, 30);
            shownGift = gift;
        }

        int seconds = Math.Max(0, (int)TessikAdManager.Instance.TimeToOnlineReward.TotalSeconds);
        if (seconds == shownSeconds)
            return;

        shownSeconds = seconds;

        bool isDue = seconds == 0;
        jumpingAnimation.Enabled = isDue;
        rays.Sprite = Game.LightsStorage.Get(isDue ? LightsStorage.Color.Yellow : LightsStorage.Color.Blue);
        countdown.Text = isDue
            ? Texts.GetUpper("gui.balloon.upgradetutorial.collect")
            : TimeUtils.GetDurationText(TimeSpan.FromSeconds(seconds));
    }

    void PerformClaim()
    {
        if (!Gifts.IsRewardToClaim)
        {
            WarningMessageManager.ShowMessage(Texts.Get("quest.OnLineReward.Progress"), showTime: 0.5f);
        }
        else if (Gifts.AlternativeReward is { } alternative)
        {
            MenuManager.Instance.Present<CompensationMenu>(menu => menu.Init(
                alternative, "menu.CompensationMenu.StarsRewardAlternativeTitle", "menu.CompensationMenu.StarsRewardAlternativeDescription",
                OnLineRewardManager.DirectClaimProgress));
        }
        else
        {
            var start = new FlyingMoney.AnimPosition(picture.WorldPosition);
            FlyingMoneyExplosion.Show(button.Object, picture.WorldPosition);
            Game.FlyingRewardAnimator.AnimateReward(Gifts.ClaimProgress(animate: true)!, (_, positions) => positions.StartPosition = start);
        }
    }
}
