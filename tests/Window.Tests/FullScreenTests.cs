using Raylib_cs;

namespace Skelmoor.Tests;

public sealed class FullScreenTests : WindowTest
{
    [Fact]
    public void Another_program_can_come_to_the_front_while_the_game_fills_the_screen() => InWindow(() =>
    {
        Window.ToggleFullScreen();
        bool isFullScreen = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        bool isAlwaysOnTop = Raylib.IsWindowState(ConfigFlags.TopmostWindow);
        Window.ToggleFullScreen();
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
        var pictureSize = (Screen.WindowWidth, Screen.WindowHeight);
        int monitor = Raylib.GetCurrentMonitor();
        Window.ToggleFullScreen();
        Assert.Equal((Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)), pictureSize);
    });
}
