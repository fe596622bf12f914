using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class CrashTests : SaveTest
{
    readonly Game game;
    readonly CrashHandler handler;

    public CrashTests()
    {
        Assets.Load();
        FontsController.Create();
        MainThreadQueue.Init();
        game = new SceneObject("game").Add<Game>();
        NativeAlert.Instance = new NativeAlert();
        handler = new CrashHandler();
        handler.Init();
    }

    static string[] Alerts =>
        [.. Scene.Roots.Where(it => it.Name == "alert").SelectMany(it => it.GetInChildren<TextV2>()).Select(it => it.Text)];

    static void Click(string caption)
    {
        var button = Scene.Roots.SelectMany(it => it.GetInChildren<GreenButton>()).Single(it => it.Text.Text == caption);
        button.Clicked!();
        Frames(1);
    }

    /// <summary>Removes the logged exceptions. Fails if one has another message, as when the crash window itself throws.</summary>
    void TakeErrors(string message)
    {
        Assert.All(Errors, it => Assert.Equal(message, it.Message));
        Errors.Clear();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_exception_shows_one_window_and_marks_the_game_as_crashed(bool isProduction)
    {
        Game.IsProduction = isProduction;
        game.Updated += () => throw new InvalidOperationException("brakes");
        Frames(3);
        TakeErrors("brakes");
        Assert.True(game.IsCrashed);

        string alert = Assert.Single(Alerts, text => text.StartsWith("GAME CRASHED"));
        bool showsException = alert.Contains("brakes");
        Assert.Equal(!isProduction, showsException);
        Assert.Contains("brakes", File.ReadAllText(GetPath("LastLaunchException.txt")));

        Click("Exit");
        Assert.True(Game.IsQuitting);
        TakeErrors("brakes");
    }

    /// <summary>The game shows no alert, because its font may be among the damaged files.</summary>
    [Fact]
    public void A_file_whose_bytes_have_changed_ends_the_game_with_the_reason()
    {
        string folder = Assets.Folder;

        // the list expects other bytes of the same length
        File.WriteAllText(GetPath(BakedFiles.Pictures), "brakes");
        File.WriteAllText(GetPath(ContentManifest.File), ContentManifest.FormatLine(BakedFiles.Pictures, "breaks"u8));

        game.Updated += () => Assets.Load(DataFolder.Path);
        Frames(3);
        Assets.Load(folder);
        TakeErrors($"{BakedFiles.Pictures} is missing or damaged.");
        Assert.Equal((true, CrashHandler.BrokenInstallationMessage), (Game.IsQuitting, ExitMessage.Text));
        Assert.Empty(Alerts);
    }

    [Fact]
    public void A_logged_error_without_an_exception_isnt_a_crash()
    {
        Log.Error("no bread left");
        Frames(2);
        Assert.Equal((false, 0), (game.IsCrashed, Alerts.Length));
        TakeErrorLines("no bread left");
    }

    /// <summary>Developers have to confirm before the game continues; players don't.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_start_after_a_crash_continues_and_deletes_the_report(bool isProduction)
    {
        Game.IsProduction = isProduction;
        File.WriteAllText(GetPath("LastLaunchException.txt"), "brakes");

        int startCount = 0;
        handler.OnSplashSceneLoaded(() => startCount++);

        if (!isProduction)
            Click("Continue");

        Assert.Equal((1, true), (startCount, handler.HasCrashedInLastSession()));
        Assert.Empty(Directory.GetFiles(DataFolder.Path, "*.txt"));
    }

    /// <summary>A crash in native code leaves no exception.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_run_that_ends_without_being_closed_counts_as_a_crash(bool isClosed)
    {
        if (isClosed)
            handler.Dispose();

        var nextRun = new CrashHandler();
        nextRun.Init();
        nextRun.OnSplashSceneLoaded(() => { });
        Assert.Equal(!isClosed, nextRun.HasCrashedInLastSession());
        nextRun.Dispose();
    }

    [Fact]
    public void Alerts_are_shown_one_after_the_other()
    {
        var answers = new List<string>();
        NativeAlert.Instance.Show("one", isNegative => answers.Add($"one {isNegative}"), "yes", "no");
        NativeAlert.Instance.Show("two", isNegative => answers.Add($"two {isNegative}"));
        Clock.Scale = 0;
        Assert.Equal(["one", "yes", "no"], Alerts);
        Click("no");
        Assert.Equal("two", Alerts[0]);

        // its only button
        Click(Alerts[1]);
        Assert.Equal(["one True", "two False"], answers);
        Assert.Empty(Alerts);
    }

    [Theory]
    [InlineData(Key.Enter, "no", false)]
    [InlineData(Key.Escape, "no", true)]
    [InlineData(Key.Escape, "", false)]
    public void An_alert_stops_the_game_and_takes_the_key_that_answers_it(Key key, string negative, bool isNegative)
    {
        var answers = new List<bool>();
        int keysBelow = 0;
        var below = new SceneObject("button below");
        below.Add(new Button { Clicked = () => keysBelow++ });
        below.Add<TwoFingerInputModule>();
        game.Updated += () => keysBelow += Input.IsPressed(key) ? 1 : 0;

        NativeAlert.Instance.Show("one", answers.Add, "yes", negative);
        NativeAlert.Instance.Show("two", answers.Add, "yes", negative);
        EventSystem.Select(below);
        Frames(5);

        Input.Press(key);
        Frames(5);
        Assert.Equal(("two", 0), (Alerts[0], Clock.Fixed));

        Input.Press(key);
        Frames(5);
        Assert.Equal([isNegative, isNegative], answers);
        Assert.Equal(0, keysBelow);
        Assert.True(Clock.Fixed > 0);

        // a screen below an alert may only then select its button
        Assert.Equal(below, EventSystem.Selected);
    }

    public override void Dispose()
    {
        handler.Dispose();
        base.Dispose();
    }
}
