/*
 * Shows the loading screen at 62 % and offers choices that change its progress, flags and
 * visibility, or that cause an alert or a crash. Build creates the screen and must run before Rows
 * is read, because the Hide choice binds to the screen at once, whereas the lambdas look it up on
 * a click.
 */
namespace Skelmoor.Debugging;

/// <summary>The loading screen in progress, and windows over everything.</summary>
sealed class StartPage : GalleryPage
{
    LoadScreen screen = null!;
    /// <summary>
    /// Kept here because the toggles flip it and the choice reads it back to show its state.
    /// </summary>
    bool isSlow;
    bool hasFailed;

    public static IEnumerable<NamedPage> Pages => [new("start", () => new StartPage())];

    public override void Build()
    {
        screen = new SceneObject("load screen", Root).Add<LoadScreen>();
        screen.Show();
        screen.SetText(Texts.Get("gui.loadingBarText"));
        screen.SetProgress(0.62f);
    }

    void ToggleSlow()
    {
        isSlow = !isSlow;
        screen.SetSlowLoadingIndicatorVisible(isSlow);
    }

    void ToggleFailed()
    {
        hasFailed = !hasFailed;
        screen.SetButtonEnabled(hasFailed);
    }

    /// <summary>
    /// Called directly, it throws into the click's handler; started in a thread, it throws on a
    /// stack that no catch around the click can reach.
    /// </summary>
    static void Crash() => throw new InvalidOperationException("Somebody asked for it.");

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            .. new[] { 0, 0.25f, 0.62f, 1 }.Select(share => new Choice($"{share * 100:0} %", () => screen.SetProgress(share))),
            new Choice("Slow", ToggleSlow, () => isSlow),
            new Choice("Failed", ToggleFailed, () => hasFailed),
            new Choice("Hide", screen.Hide),
        ],
        [
            new Choice("Alert", () => NativeAlert.Instance.Show("Is this seat taken?", callback: null, "YES", "NO")),
            new Choice("Crash", Crash),
            new Choice("Crash in a thread", () => new Thread(Crash).Start()),
        ],
    ];
}
