/*
 * Nearly all display state is derived afresh in UpdateReward from the star count that StarsManager
 * currently displays. Add builds the objects and only then attaches the component, so OnEnable can
 * subscribe and do a first refresh without animation. After that, landed stars and claimed gifts
 * trigger animated refreshes until OnDisable unsubscribes. Between refreshes the bar remembers the
 * milestone pictured and the number of claimable gifts, to decide whether to rebuild the picture
 * or make it jump.
 */
namespace Skelmoor;

/// <summary>The map's bar for the stars road: progress to the next milestone, and its reward. A tap opens the whole road.</summary>
public sealed class StarBar : Component
{
    const float WideBarWidth = 164, NarrowBarWidth = 100, NarrowHudWidth = 600;

    /// <summary>The maximum width of the balloon, narrow enough not to cover the buttons beside it.</summary>
    const int MaxBalloonWidth = 92;

    StarBarFillingEffect progress = null!;
    TextV2 counter = null!;
    SceneObject lights = null!, rewardHolder = null!, currentReward = null!;
    RedNotification untappedRewardCounter = null!;
    /// <summary>
    /// The milestone whose picture currentReward holds. It is kept while the holder is hidden,
    /// because the picture stays there too.
    /// </summary>
    StarsManager.StarsRoadConfig? shownMilestone;
    BalloonMessage? balloonUnitForStars;
    Sequence? lightScaling;

    /// <summary>How many gifts could be claimed at the last update. The picture jumps when this changes.</summary>
    int prevClaimCount;

    /// <summary>Where flying stars land.</summary>
    public Image StarImage { get; private set; } = null!;

    static StarsManager Road => StarsManager.Instance;

    /// <summary>Adds the bar on the lower edge, between the set's button and those at the right.</summary>
    public static StarBar Add(SceneObject hud)
    {
        bool isNarrow = hud.Rect.Size.X < NarrowHudWidth;
        float width = isNarrow ? NarrowBarWidth : WideBarWidth;
        // The root is 36 wider than the bar, which leaves room for the reward at the right: 136 on
        // a HUD narrower than 600, otherwise 200.
        var root = hud.AddRect("star bar", TextAnchor.LowerCenter, isNarrow ? -70 : -14, 4, width + 36, 40).Object;
        root.Add<RaycastableGraphic>();

        // built before it is added, because OnEnable fills the bar
        var bar = new StarBar();
        bar.Build(root.AddStretched("face").Object, width);
        root.Add(new GreenButton { Clicked = StarsRewardMenu.Open });

        return root.Add(bar);
    }

    void Build(SceneObject face, float width)
    {
        progress = StarBarFillingEffect.Add(face, TextAnchor.MiddleLeft, 12, -3, width, 17);
        string title = Texts.GetUpper("gui.bar.starreward.title");
        face.AddCaption(title, TextAnchor.MiddleLeft, 30, 12, width - 36, size: 10, TextColorPalette.Title);
        counter = progress.Object.AddBold("", TextAnchor.MiddleCenter, 0, 0, size: 11);
        StarImage = face.AddStar(isWon: true, TextAnchor.MiddleLeft, 12, -2, scale: 0.92f);

        // An empty holder, so that the rays can be hidden and scaled together.
        lights = face.AddRect("lights", TextAnchor.MiddleRight, -18, 0, 0, 0).Object;
        lights.AddRays(Game.LightsStorage.Get(LightsStorage.Color.Yellow), TextAnchor.MiddleCenter, 0, 0, size: 84);
        rewardHolder = face.AddIcon("ui/button-round", TextAnchor.MiddleRight, -18, 0).Object;
        currentReward = rewardHolder.AddRect("reward", TextAnchor.MiddleCenter, 0, 2, 0, 0).Object;
        untappedRewardCounter = rewardHolder.AddCountBadge(0, TextAnchor.UpperRight, -3, -4);
    }

    protected override void OnEnable()
    {
        Road.VisualStarsChanged += Animate;
        Road.ProgressClaimed += Animate;
        TutorialStorage.Instance.TutorialPassed += OnTutorialPassed;
        UpdateReward(animate: false);
    }

    protected override void OnDisable()
    {
        Road.VisualStarsChanged -= Animate;
        Road.ProgressClaimed -= Animate;
        TutorialStorage.Instance.TutorialPassed -= OnTutorialPassed;
        // Completing the tween leaves the picture and lights at their final position and scale,
        // not stuck in mid-jump.
        TweenUtils.KillAndNull(ref lightScaling, complete: true);
    }

    void Animate() => UpdateReward(animate: true);

    /// <summary>
    /// Rechecks only the balloon; the picture, counter and fill stay as they are.
    /// </summary>
    void OnTutorialPassed(string id) => CheckBalloon();

    void UpdateReward(bool animate)
    {
        // Stars still in flight are left out: with 12 stars of which 2 are stashed, everything
        // below works with 10.
        int stars = Road.VisualStars;
        int claimCount = Road.StepsCountToClaim(stars);
        // A gift waiting to be claimed takes precedence over the next one to reach, so the picture
        // can belong to an earlier milestone than the one the bar fills towards.
        ShowReward(Road.NextToClaim(stars) ?? Road.NextToReach(stars));
        untappedRewardCounter.Object.Active = claimCount > 0;
        untappedRewardCounter.Text = $"{claimCount}";
        lights.Active = claimCount > 0;

        // The count starts at 0, so a new bar with gifts waiting jumps on its first refresh, even
        // without animation. Claiming a gift makes it jump too.
        if (claimCount != prevClaimCount)
            Pulse();

        prevClaimCount = claimCount;
        UpdateBar(stars, animate);
        CheckBalloon();
    }

    void ShowReward(StarsManager.StarsRoadConfig? milestone)
    {
        rewardHolder.Active = milestone != null;
        if (milestone == null || milestone == shownMilestone)
            return;

        shownMilestone = milestone;
        currentReward.DestroyChildren();

        var look = QRVisualizatorStars.Describe(milestone.MainReward);
        if (look.Unit is not { } unit)
        {
            float size = look.ButtonType == QRVisualizatorStars.ButtonTypes.Big ? 34 : 24;
            look.AddPicture(currentReward, TextAnchor.MiddleCenter, 0, 0, size);
            return;
        }

        // Units are drawn as a 52 by 54 portrait scaled by 0.58, so about 30 by 31.
        var frame = currentReward.AddRect("frame", TextAnchor.MiddleCenter, 0, 0, 52, 54).Object;
        frame.Scale = new Vector2(0.58f);
        Portrait.AddTo(frame, unit);
    }

    void Pulse()
    {
        // Finishes a running jump first, so that two never move the same objects. The originalY
        // below must match the y given to currentReward in Build.
        TweenUtils.KillAndNull(ref lightScaling, complete: true);
        lightScaling = JumpingAnimation.GetOnceSequence(currentReward.Rect, originalY: 2, JumpingAnimation.BigJump)
            .Insert(0, lights.TweenScale(2, 0.1f))
            .Insert(0.1f, lights.TweenScale(1, 0.6f));
    }

    void UpdateBar(int stars, bool animate)
    {
        var next = Road.NextToReach(stars);
        // at the end of the road, the bar is full and counts all stars
        int before = next == null ? 0 : Road.GetReachedMilestoneStars(stars);
        int targetStars = next?.Stars ?? stars;
        // With milestones at 10 and 25, 14 stars give "4/15"; at the end of the road, 40 stars
        // give "40/40". The next milestone is above the stars and the reached one isn't, so the
        // divisor stays positive.
        counter.Text = $"{stars - before}/{targetStars - before}";

        // While animating, stashed stars mean that more steps will follow. The stash is reduced
        // before the event is raised, so the last star to land no longer waits.
        if (next == null)
            progress.SetFilled();
        else if (animate)
            progress.Animate(stars, before, next.Stars, waitNextAnimation: Road.StashedStars != 0);
        else
            progress.SetValue(stars, before, next.Stars);
    }

    /// <summary>
    /// Runs on each refresh and after a passed tutorial; the field keeps the balloon between these
    /// calls.
    /// </summary>
    void CheckBalloon() => BalloonMessageManager.CheckBalloon(
        UnitUpgradeBalloonController.NeedStarRoadRewardBalloon(), ref balloonUnitForStars, SpawnBalloon);

    BalloonMessage SpawnBalloon()
    {
        var balloon = BalloonMessageManager.SpawnBalloon(
            Texts.Get("btn.get"), rewardHolder, Corners.CornerType.Bottom, closeOnClick: false, overlap: 0, closeOnScroll: false);
        balloon.SetMaxWidth(MaxBalloonWidth);
        return balloon;
    }
}
