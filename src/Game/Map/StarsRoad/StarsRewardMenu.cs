using StarsRoadConfig = Skelmoor.StarsManager.StarsRoadConfig;

namespace Skelmoor;

/// <summary>The whole stars road, to be scrolled along: its milestones, and the bus where the player's stars have brought it.</summary>
public sealed partial class StarsRewardMenu : WindowMenu
{
    readonly List<StarsProgressBarPart> spawnedBarParts = [];
    BalloonMessage? balloonDescription;
    StarsRewardButton? lastButtonToSpawnBalloon;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar;

    static StarsManager Road => StarsManager.Instance;
    static int Stars => Road.Stars ?? 0;

    public static void Open() => MenuManager.Instance.Present<StarsRewardMenu>(static menu => menu.Init(null));

    /// <param name="starsRoadConfigForScroll">none is the next to claim, or else the bus</param>
    public void Init(StarsRoadConfig? starsRoadConfigForScroll)
    {
        Setup();
        var target = starsRoadConfigForScroll ?? Road.NextToClaim(Stars);
        float x = spawnedBarParts.Find(part => part.Config == target)?.MilestoneX ?? bus.AnchoredPosition.X;
        barPartsScroll.StopMovement();
        barPartsScroll.Content!.AnchoredPosition = new Vector2(barPartsScroll.ToCentre(x), 0);
        OnScrolled(default);
    }

    protected override void OnEnable()
    {
        Road.ProgressClaimed += OnClaimed;
        Road.StarsChanged += Setup;
        Road.ClaimRefused += Refuse;
    }

    protected override void OnDisable()
    {
        Road.ProgressClaimed -= OnClaimed;
        Road.StarsChanged -= Setup;
        Road.ClaimRefused -= Refuse;
        CloseDescription();
    }

    /// <summary>Enter takes what is next.</summary>
    public override void Focus() =>
        EventSystem.Select(spawnedBarParts.Find(part => part.Config == Road.NextToClaim(Stars))?.Button?.Object);

    void OnClaimed()
    {
        NeedSyncOnHide = true;
        Setup();
    }

    void Refuse(string reason)
    {
        WarningMessageManager.ShowMessage(reason);
        Focus();
    }

    void Setup()
    {
        foreach (var part in spawnedBarParts.Where(static it => it.Running))
            part.Setup();
        var reached = spawnedBarParts.FindLast(static part => part.Progress > 0) ?? spawnedBarParts.FirstOrDefault();
        bus.AnchoredPosition = bus.AnchoredPosition with { X = reached?.ProgressX ?? 0 };
        starsLabel.Text = $"{Stars}";
        if (MenuManager.Instance.CurrentMenu == this)
            Focus();
    }

    /// <summary>Of the fifty milestones only those in view are put together.</summary>
    void OnScrolled(Vector2 position)
    {
        CloseDescription();
        float left = -barPartsScroll.Content!.AnchoredPosition.X;
        foreach (var part in spawnedBarParts)
            part.Object.Active = part.IsBetween(left, left + barPartsScroll.Viewport.Size.X);
    }

    void ToggleDescription(string description, StarsRewardButton button)
    {
        bool wasOpen = lastButtonToSpawnBalloon == button;
        CloseDescription();
        if (wasOpen)
            return;
        lastButtonToSpawnBalloon = button;
        balloonDescription = BalloonMessageManager.SpawnBalloon(
            description, button.Object, Object, Corners.CornerType.Bottom, closeOnClick: false, 8, closeOnScroll: false, fitToScreen: true);
    }

    void CloseDescription()
    {
        if (balloonDescription.Exists())
            balloonDescription.Close();
        (balloonDescription, lastButtonToSpawnBalloon) = (null, null);
    }
}
