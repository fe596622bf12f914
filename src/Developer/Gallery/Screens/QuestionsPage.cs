/*
 * Shows one of four demos on a plain backdrop, without a map or a player. Build creates a
 * MenuManager that uses the page's own camera and shows the first demo. The row of choices calls
 * ShowDemo again on that same manager, so each demo starts by clearing the bars.
 */
using static Skelmoor.Corners;

namespace Skelmoor.Debugging;

/// <summary>Screens that ask, explain or make the player wait.</summary>
/// <param name="firstDemo">the demo at the start: one of <see cref="demos"/></param>
sealed class QuestionsPage(string firstDemo) : GalleryPage
{
    /// <summary>
    /// Each name is the page's suffix, the label of a choice and a case in ShowDemo. A name without
    /// a case there would leave the screen empty.
    /// </summary>
    static readonly string[] demos = ["quit", "balloons", "waiting", "blocker"];

    MenuManager screens = null!;

    public static IEnumerable<NamedPage> Pages => CreatePages("questions", demos, demo => new QuestionsPage(demo));

    public override double ScreenshotDelaySeconds => 1.2;

    public override void Build()
    {
        var stop = new SceneObject("stop", Root).Add(new StartBackdrop { Camera = Camera }).Object;
        screens = stop.AddStretched("screens").Object.Add(new MenuManager { Cameras = [Camera] });
        ShowDemo(firstDemo);
    }

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows => [[.. demos.Select(demo => new Choice(demo, () => ShowDemo(demo)))]];

    void ShowDemo(string demo)
    {
        // Removes the buttons, balloons or indicators that the previous demo added to the bars;
        // without this they would pile up with each choice.
        screens.BackBars.DestroyChildren();

        switch (demo)
        {
            case "quit":
                screens.Present<QuitConfirmMenu>();
                break;
            case "balloons":
                // Offsets count from the anchor, with y pointing up: 24, -70 is right and down
                // from the upper left corner, while -24, 90 is left and up from the lower right.
                // Both lead into the screen. The four calls use each of the four corner types
                // once.
                AddBalloonButton(TextAnchor.UpperLeft, 24, -70, CornerType.Top, "At the edge the bubble gives way, and the arrow stays.");
                AddBalloonButton(TextAnchor.LowerRight, -24, 90, CornerType.Bottom, "A tap on a balloon closes it.");
                AddBalloonButton(TextAnchor.MiddleCenter, 60, 60, CornerType.Right, "A tap on the button asks again.");
                AddBalloonButton(TextAnchor.MiddleCenter, 120, 60, CornerType.Left, "Short.");
                screens.BackBars.AddBackButton(TextAnchor.LowerLeft, 14, 50);
                break;
            case "waiting":
                WaitingIndicator.Add(screens.BackBars).Show();
                break;
            case "blocker":
                var blocker = UIBlocker.Add(screens.BackBars);
                blocker.Text = "Waiting for the depot";
                blocker.SetBlocked(true);
                break;
        }
    }

    /// <summary>
    /// The balloon is shown at once, and a tap on its button presents the same text at the same
    /// corner again, as a full-screen menu.
    /// </summary>
    void AddBalloonButton(TextAnchor anchor, float x, float y, CornerType corner, string text)
    {
        var button = screens.BackBars.AddRoundButton("icons/menu_book", anchor, x, y, iconScale: 0.8f);
        BalloonMessageManager.SpawnBalloon(
            text, button.Object, screens.BackBars, corner, closeOnClick: true, BalloonMessage.DefaultOverlap, closeOnScroll: false);
        button.Clicked = () => screens.Present<FullscreenBalloonMenu>(menu => menu.Init(text, button.Object, corner));
    }
}
