using StarsRoadConfig = Skelmoor.StarsManager.StarsRoadConfig;

namespace Skelmoor;

/// <summary>A milestone of the stars road. Shows the reward; a tap claims it, or explains why it can't be claimed.</summary>
public sealed class StarsRewardButton : Component
{
    static readonly Vector2 mediumSize = new(96, 124), bigSize = new(136, 144);

    StarsRoadConfig config = null!;
    QRVisualizatorStars.HandleResult look = null!;
    SceneObject sign = null!, picture = null!, claim = null!, checkmark = null!;
    SceneObject? info, newStageText;
    TextV2 nextGoalText = null!;
    Image rewardLight = null!;
    JumpingAnimation jumpAnimation = null!;

    /// <summary>Raised with the reward's description when the player asks for it.</summary>
    public event Action<string, StarsRewardButton> WantToSpawnBalloon = delegate { };
    public event Action Clicked = delegate { };

    static StarsManager Road => StarsManager.Instance;

    /// <summary>Whether the reward is a set, which has a larger card.</summary>
    bool IsBig => look.ButtonType == QRVisualizatorStars.ButtonTypes.Big;

    public static StarsRewardButton Add(SceneObject parent, StarsRoadConfig config, float y)
    {
        var button = new StarsRewardButton { config = config, look = QRVisualizatorStars.Describe(config.MainReward) };
        var size = button.IsBig ? bigSize : mediumSize;
        parent.AddRect("reward", TextAnchor.LowerCenter, 0, y, size.X, size.Y).Object.Add(button);
        button.Build(size);
        return button;
    }

    void Build(Vector2 size)
    {
        var face = Object.AddStretched("face").Object;
        Object.Add(new GreenButton { Clicked = PerformClaim });
        sign = face.AddWindow(TextAnchor.MiddleCenter, 0, 0, size.X, size.Y);
        rewardLight = sign.AddRays(look.Light, TextAnchor.MiddleCenter, 0, 14, 104);

        // people stay in colour when the card turns grey
        var pictureParent = look.Unit == null ? sign : face;
        var pictureHolder = pictureParent.AddRect("hop", TextAnchor.MiddleCenter, 0, IsBig ? 30 : 15, 0, 0).Object;
        picture = look.AddPicture(pictureHolder, TextAnchor.MiddleCenter, 0, 0, IsBig ? 126 : 56);
        jumpAnimation = pictureHolder.Add(new JumpingAnimation { Enabled = false });
        AddNameAndAmount(size.X - 18);

        checkmark = face.AddIcon("ui/glyph-check", TextAnchor.UpperRight, -14, -14, 1.7f).Object;
        nextGoalText = face.AddCaption(Texts.GetUpper("menu.StarsRewardMenu.NextGoal"),
            TextAnchor.UpperCenter, 0, 8, size.X, 12, TextColorPalette.Title);

        var collect = face.AddYellowButton(Texts.GetUpper("gui.balloon.upgradetutorial.collect"), TextAnchor.LowerCenter, 0, -16, 84, 32);
        collect.Clicked = PerformClaim;
        collect.RequireGlow = true;
        claim = collect.Object;

        if (IsBig)
            newStageText = sign.AddCaption(Texts.GetUpper("menu.StarsRewardMenu.NewStage"),
                TextAnchor.LowerCenter, 0, 40, size.X, 8, TextColorPalette.Title).Object;

        if (look.Description is { } description)
        {
            var toggle = face.AddRoundButton("ui/glyph-info", TextAnchor.UpperRight, -7, -8, 0.7f, 0.7f);
            toggle.Clicked = () => WantToSpawnBalloon(description, this);
            info = toggle.Object;
        }
    }

    /// <summary>Most rewards have either a name or an amount. An event has both: its name, and the tickets that come with it.</summary>
    void AddNameAndAmount(float maxWidth)
    {
        const float lowerLineY = 27, upperLineY = 40;
        if (look.MainText is { } name)
            sign.AddCaption(name, TextAnchor.LowerCenter, 0, look.ShowPanel ? upperLineY : lowerLineY, maxWidth, 12);

        if (!look.ShowPanel)
            return;

        bool isEvent = config.MainReward.Features.Contains(WeeklyEventManager.FeatureKey);
        var amountArea = sign.AddRect("amount", TextAnchor.LowerCenter, 0, lowerLineY, 0, 0).Object;
        RewardPanel.Template.Create(amountArea).Require<RewardPanel>().Set(isEvent ? config.ExtraReward : config.MainReward);
    }

    /// <summary>Shows whether the gift is claimed, available or not yet reached.</summary>
    public void Setup()
    {
        int stars = Road.Stars ?? 0;
        bool isReached = stars >= config.Stars;
        bool isClaimed = Road.IsClaimed(config);
        bool isNextToClaim = config == Road.NextToClaim(stars);
        bool isNextGoal = config == Road.NextToReach(stars);

        jumpAnimation.Enabled = isNextToClaim;
        claim.Active = isNextToClaim;
        checkmark.Active = isClaimed;
        // a set's card says "new stage" instead
        nextGoalText.Object.Active = isNextGoal && !IsBig;
        info?.Active = !isReached;
        newStageText?.Active = !isClaimed;
        rewardLight.Object.Active = !isClaimed && look.Light != null;

        var colorAhead = isNextGoal ? LightsStorage.Color.LightBlue : LightsStorage.Color.Blue;
        rewardLight.Sprite = Game.LightsStorage.Get(isReached ? LightsStorage.Color.Yellow : colorAhead);
        Disabler.SetUIElementGrayscale(sign, isClaimed, Materials.UILocked);
    }

    /// <summary>
    /// Gives the reward, offers a replacement for a unit that the player already owns, or explains why it can't be claimed.
    /// </summary>
    public void PerformClaim()
    {
        Clicked();

        // Both GetAlternativeReward and ClaimProgress show a warning if the gift can't be claimed, so only one may be called then.
        bool isNextToClaim = config == Road.NextToClaim(Road.Stars ?? 0);
        if (isNextToClaim && Road.GetAlternativeReward(config.ConfigIndex) is { } alternative)
        {
            MenuManager.Instance.Present<CompensationMenu>(menu => menu.Init(
                alternative, "menu.CompensationMenu.StarsRewardAlternativeTitle", "menu.CompensationMenu.StarsRewardAlternativeDescription",
                () => Road.DirectClaimProgress(config.Stars)));
            return;
        }

        var given = new QuestReward();
        if (Road.ClaimProgress(config.ConfigIndex, animate: true, part => given += part) == null)
            return;

        var start = new FlyingMoney.AnimPosition(picture.WorldPosition);
        FlyingMoneyExplosion.Show(Object, picture.WorldPosition);
        Game.FlyingRewardAnimator.AnimateReward(given, (_, positions) => positions.StartPosition = start);
    }
}
