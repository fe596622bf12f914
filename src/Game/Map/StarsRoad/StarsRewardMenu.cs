using StarsRoadConfig = Skelmoor.StarsManager.StarsRoadConfig;

namespace Skelmoor;

/// <summary>The whole stars road, scrollable: its milestones, and the bus at the player's number of stars.</summary>
public sealed partial class StarsRewardMenu : WindowMenu
{
    const float ScrollSeconds = 0.5f;

    readonly List<StarsProgressBarPart> spawnedBarParts = [];
    Tweener? scrollTween;
    BalloonMessage? balloonDescription;

    /// <summary>The button whose description is open.</summary>
    StarsRewardButton? lastButtonToSpawnBalloon;

    public override MenuManager.Bar RequiredFrontBars =>
        MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.TicketBar | MenuManager.Bar.FuelBar;

    static StarsManager Road => StarsManager.Instance;
    static int Stars => Road.Stars ?? 0;

    StarsProgressBarPart? NextToClaim => spawnedBarParts.Find(part => part.Config == Road.NextToClaim(Stars));

    float ContentX
    {
        get => barPartsScroll.Content.AnchoredPosition.X;
        set => barPartsScroll.Content.AnchoredPosition = new Vector2(value, 0);
    }

    public static void Open() => MenuManager.Instance.Present<StarsRewardMenu>(menu => menu.Init(starsRoadConfigForScroll: null));

    /// <param name="starsRoadConfigForScroll">the milestone to scroll to; null for the next one to claim, or else the bus</param>
    public void Init(StarsRoadConfig? starsRoadConfigForScroll)
    {
        Setup();
        barPartsScroll.StopMovement();

        var requestedPart = spawnedBarParts.Find(part => part.Config == starsRoadConfigForScroll);
        ContentX = GetContentX(requestedPart ?? NextToClaim);
        // activates the milestones that are now in view
        OnScrollRectValueChanged(default);
    }

    /// <summary>Returns the scroll position that centres a milestone, or the bus if there is none.</summary>
    float GetContentX(StarsProgressBarPart? part) => barPartsScroll.GetCenteredX(part?.MilestoneX ?? bus.AnchoredPosition.X);

    protected override void OnEnable()
    {
        Road.ProgressClaimed += OnClaimed;
        Road.StarsChanged += Setup;
        Road.ClaimRefused += OnClaimRefused;
    }

    protected override void OnDisable()
    {
        Road.ProgressClaimed -= OnClaimed;
        Road.StarsChanged -= Setup;
        Road.ClaimRefused -= OnClaimRefused;
        StopAutoScroll();
        ClosePreviousDescriptionBalloon();
    }

    /// <summary>Makes Enter claim the next gift.</summary>
    public override void Focus()
    {
        var next = NextToClaim;
        // a milestone that has never been in view has no button yet
        next?.Object.Active = true;
        EventSystem.Select(next?.Button!.Object);
    }

    void OnClaimed()
    {
        NeedSyncOnHide = true;
        Setup();
        ScrollToClaim();
    }

    /// <summary>Scrolls to the next gift, or to the bus if all are claimed.</summary>
    void ScrollToClaim()
    {
        StopAutoScroll();
        scrollTween = Tweener.To(() => ContentX, x => ContentX = x, GetContentX(NextToClaim), ScrollSeconds)
            .WithEase(Ease.InOutQuart).LinkedTo(Object);
    }

    void StopAutoScroll()
    {
        barPartsScroll.StopMovement();
        TweenUtils.KillAndNull(ref scrollTween);
    }

    static void OnClaimRefused(string reason) => WarningMessageManager.ShowMessage(reason);

    void Setup()
    {
        foreach (var part in spawnedBarParts.Where(it => it.IsActiveInScene))
            part.Setup();

        var lastReachedPart = spawnedBarParts.FindLast(part => part.Progress > 0) ?? spawnedBarParts.FirstOrDefault();
        bus.AnchoredPosition = bus.AnchoredPosition with { X = lastReachedPart?.ProgressX ?? 0 };
        starsLabel.Text = $"{Stars}";

        bool isFinished = Road.RoadElements.All(Road.IsClaimed);
        explanation.Text = Texts.Get(isFinished ? "menu.SetSelect.Complete" : "menu.StarsRewardMenu.Description");

        if (MenuManager.Instance.CurrentMenu == this)
            Focus();
    }

    /// <summary>Activates only the milestones in view, those beside it, which the arrow keys look for, and the one that Enter claims.</summary>
    void OnScrollRectValueChanged(Vector2 _)
    {
        ClosePreviousDescriptionBalloon();
        var next = NextToClaim;
        const float margin = 150;
        float left = -ContentX - margin;
        float right = left + barPartsScroll.Viewport.Size.X + 2 * margin;
        foreach (var part in spawnedBarParts)
            part.Object.Active = part == next || part.Overlaps(left, right);
    }

    void ToggleDescription(string description, StarsRewardButton button)
    {
        bool wasOpen = lastButtonToSpawnBalloon == button;
        ClosePreviousDescriptionBalloon();

        if (wasOpen)
            return;

        lastButtonToSpawnBalloon = button;
        balloonDescription = BalloonMessageManager.SpawnBalloon(
            description, button.Object, Object, Corners.CornerType.Bottom, closeOnClick: false, overlap: 8, closeOnScroll: false);
    }

    void ClosePreviousDescriptionBalloon()
    {
        if (balloonDescription.Exists())
            balloonDescription.Close();

        balloonDescription = null;
        lastButtonToSpawnBalloon = null;
    }
}
