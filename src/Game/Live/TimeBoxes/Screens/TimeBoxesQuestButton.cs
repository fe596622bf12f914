namespace Skelmoor;

/// <summary>
/// The time boxes' button at the map's right edge. A balloon suggests a first visit, and announces when a box can be opened.
/// </summary>
public sealed class TimeBoxesQuestButton : Component, IFrameHandler
{
    const double BalloonSeconds = 2;
    const string OpenedKey = "menu.TimeBoxes.Opened";

    BalloonMessage? balloon;
    bool couldClaim = Boxes.CanClaim;

    /// <summary>The <see cref="Clock.PlayerTime"/> until which the balloon announces a box.</summary>
    double balloonUntil;

    public static IEnumerable<TimedText> TimedTexts => [new(OpenedKey, BalloonSeconds - BalloonMessage.FadeSeconds)];

    public GreenButton Button { get; private set; } = null!;

    static TimeBoxes Boxes => TimeBoxes.Instance;

    public static TimeBoxesQuestButton Add(SceneObject hud, UpgradeNotification marks)
    {
        var entry = hud.AddStretched("time boxes").Object.Add<TimeBoxesQuestButton>();
        string name = Texts.GetUpper("menu.TimeBoxes.Button");
        entry.Button = entry.Object.AddSquareButton(name, "icons/menu_luggage", TextAnchor.UpperRight, -8, -42);
        entry.Button.Clicked = () => TimeBoxesMenu.Open();
        entry.Button.Object.Active = Boxes.IsFeatureAvailable;
        // The spins of the last box may have landed after the player had left the screen.
        marks.AddNewMark(entry.Button, () => Boxes.CanClaim || Boxes.CanExchangeSpins);
        MenuManager.Instance.FlyingMoney.SetGoal(FlyingMoney.Goal.TimeBoxes, entry.Button.Icon);

        return entry;
    }

    public void OnFrame()
    {
        Button.Object.Active = Boxes.IsFeatureAvailable;
        if (!Button.Object.Active)
            return;

        bool canClaim = Boxes.CanClaim;
        if (canClaim && !couldClaim)
            balloonUntil = Clock.PlayerTime + BalloonSeconds;

        couldClaim = canClaim;
        // The first box is announced until the player has opened it, because the others only start then.
        bool isFirstBoxReady = canClaim && !Boxes.IsTutorialDone;
        bool needsBalloon = Boxes.IsUnseen || isFirstBoxReady || Clock.PlayerTime < balloonUntil;
        BalloonMessageManager.CheckBalloon(needsBalloon, ref balloon, SpawnBalloon);
    }

    BalloonMessage SpawnBalloon() => StaticButtonsPanel.CommonBalloonSpawn(
        Boxes.IsUnseen ? "gui.balloon.openBox" : OpenedKey, Button.Object, Corners.CornerType.Right, overlap: 0);
}
