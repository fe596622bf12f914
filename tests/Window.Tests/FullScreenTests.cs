using Raylib_cs;

namespace Skelmoor.Tests;

public sealed class FullScreenTests : WindowTest
{
    /// <summary>Waits until the window has its usual size again, which the other tests need.</summary>
    static void LeaveFullScreen()
    {
        Window.ToggleFullScreen();
        PollUntil(() => Raylib.GetScreenWidth() == WindowPlacement.DefaultWidth, Window.Poll);
    }

    static void PollUntil(Func<bool> isDone, Action poll)
    {
        bool isDoneInTime = SpinWait.SpinUntil(() =>
        {
            poll();
            return isDone();
        }, millisecondsTimeout: 5000);
        Assert.True(isDoneInTime);
    }

    [Fact]
    public void Another_program_can_come_to_the_front_while_the_game_fills_the_screen() => InWindow(() =>
    {
        Window.ToggleFullScreen();
        bool isFullScreen = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        bool isAlwaysOnTop = Raylib.IsWindowState(ConfigFlags.TopmostWindow);
        LeaveFullScreen();
        Assert.Equal((true, false), (isFullScreen, isAlwaysOnTop));
    });

    /// <summary>On Windows, the window stays smaller than its screen after that was switched off, or had another resolution.</summary>
    [Fact]
    public void The_picture_fills_the_screen_again_after_the_window_was_made_smaller() => InWindow(() =>
    {
        Window.ToggleFullScreen();
        Window.FollowScreen();
        Raylib.SetWindowSize(800, 600);
        Window.FollowScreen();
        var windowSize = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var pictureSize = (Screen.WindowWidth, Screen.WindowHeight);
        int monitor = Raylib.GetCurrentMonitor();
        LeaveFullScreen();
        var screenSize = (Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        Assert.Equal((screenSize, screenSize), (windowSize, pictureSize));
    });

    /// <summary>On Windows, the game's button for full screen changes the size in the middle of a frame, which ends with a poll.</summary>
    [Fact]
    public void The_picture_fits_into_the_window_even_if_that_became_smaller_before_the_last_poll() => InWindow(() =>
    {
        Raylib.SetWindowSize(1000, 600);
        PollUntil(() => Raylib.IsWindowResized(), Raylib.PollInputEvents);
        Raylib.PollInputEvents();
        Window.Poll();
        var pictureSize = (Screen.WindowWidth, Screen.WindowHeight);

        Raylib.SetWindowSize(WindowPlacement.DefaultWidth, WindowPlacement.DefaultHeight);
        PollUntil(() => Raylib.IsWindowResized(), Window.Poll);
        Assert.Equal((1000, 600), pictureSize);
    });
}
