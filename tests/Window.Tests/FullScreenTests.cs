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
}
