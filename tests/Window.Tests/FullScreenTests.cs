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

    [Fact]
    public void The_picture_fills_the_screen_again_after_its_resolution_has_changed() => InWindow(() =>
    {
        Window.ToggleFullScreen();
        // as if the screen had been smaller until now
        Raylib.SetWindowSize(800, 600);
        Window.FollowScreen();
        var pictureSize = (Screen.WindowWidth, Screen.WindowHeight);
        int monitor = Raylib.GetCurrentMonitor();
        Window.ToggleFullScreen();
        Assert.Equal((Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)), pictureSize);
    });
}
