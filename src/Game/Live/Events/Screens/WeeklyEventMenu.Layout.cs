namespace Skelmoor;

/// <summary>The banner on top; below it the description and the start button on the left, and the top list on the right.</summary>
public sealed partial class WeeklyEventMenu
{
    const float Margin = 10, SideWidth = 168;

    static readonly Vector2 listSize = new(WeeklyEventHead.Width - SideWidth - 6, 192);

    WeeklyEventHead head = null!;
    WeeklyEventMenuPanelsController topList = null!;
    WaitingIndicator waitingIndicator = null!;
    TextV2 infoText = null!, playersText = null!, pumpkinsLeftText = null!;
    WeeklyEventPoster poster = null!;
    SceneObject snow = null!, signInButton = null!, price = null!;

    public GreenButton StartButton { get; private set; } = null!;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -18, WeeklyEventHead.Width + 2 * Margin, 316);
        head = WeeklyEventHead.Add(window);
        AddSnow();
        WeeklyEventMenuLight.Add(head.Object, TextAnchor.UpperLeft, 14, -14);
        WeeklyEventMenuLight.Add(head.Object, TextAnchor.UpperRight, -14, -14);
        WeeklyEventMenuLight.Add(head.Object, TextAnchor.LowerLeft, 14, 14);
        WeeklyEventMenuLight.Add(head.Object, TextAnchor.LowerRight, -14, 14);

        var tray = window.AddSunkenPanel(TextAnchor.LowerRight, -Margin, 14, listSize.X, listSize.Y);
        topList = WeeklyEventMenuPanelsController.Add(tray, listSize);
        poster = WeeklyEventPoster.Add(tray);

        var side = window.AddRaisedPanel(TextAnchor.LowerLeft, Margin, 14, SideWidth, listSize.Y);
        infoText = side.AddSentence("", TextAnchor.UpperLeft, 10, -8, SideWidth - 20);
        pumpkinsLeftText = side.AddCaption("", TextAnchor.LowerCenter, 0, 83, SideWidth - 20, size: 10, TextColorPalette.Title);
        playersText = side.AddCaption("", TextAnchor.LowerCenter, 0, 68, SideWidth - 20, size: 10);
        StartButton = side.AddGreenButton("", TextAnchor.LowerCenter, 0, 8, SideWidth - 16, 50);
        StartButton.Face.AddCaption(Texts.GetUpper("weeklyevent.menu.button.start"),
            TextAnchor.MiddleLeft, 12, 0, maxWidth: 84, size: 20, TextColorPalette.OnGreen);
        price = StartButton.Face.AddRect("price", TextAnchor.MiddleRight, -12, 0, 0, 0).Object;
        price.Add(new RewardPanel { Style = RewardPanel.PanelStyle.Line });
        StartButton.IsPriced = true;
        StartButton.Clicked = OnStartClicked;

        // Replaces the start button until the player has signed in.
        var signIn = side.AddBlueButton(
            Texts.GetUpper(KeyPrefix + "bottomPanel.gcLoginText"), TextAnchor.LowerCenter, 0, 8, SideWidth - 16, 50, size: 20);
        signIn.Clicked = () => Leaderboard.AuthenticateOrShowWarning();
        signInButton = signIn.Object;

        ButtonClose = window.AddCloseButton();
        waitingIndicator = WaitingIndicator.Add(window);
    }

    /// <summary>Adds snow on both sides of the banner, so that no flake falls between the letters in the middle.</summary>
    void AddSnow()
    {
        const float width = 130;
        snow = head.Object.AddStretched("snow").Object;
        // The snow is drawn behind the title, which may be long.
        snow.SiblingIndex = 0;

        foreach (var side in (TextAnchor[])[TextAnchor.MiddleLeft, TextAnchor.MiddleRight])
            snow.AddRect("side", side, 0, 0, width, WeeklyEventHead.Height).Object.AddSnow(new Vector2(width, WeeklyEventHead.Height));
    }
}
