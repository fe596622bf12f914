namespace Skelmoor.Tests;

public sealed class WindowPlacementTests
{
    /// <summary>Two screens side by side.</summary>
    static readonly WindowPlacement[] screens =
        [new(0, 0, 1920, 1080, IsFullScreen: false), new(1920, 0, 2560, 1440, IsFullScreen: false)];

    [Theory]
    [InlineData("100 80 1280 720 window", "100 80 1280 720 window")]
    [InlineData("2000 300 1280 720 full", "2000 300 1280 720 full")]
    [InlineData("0 23 1920 1009 maximized", "0 40 1920 1009 maximized")]
    [InlineData("0 23 1920 1009 full-maximized", "0 40 1920 1009 full-maximized")]
    [InlineData("-900 -50 1280 720 window", "0 40 1280 720 window")] // with room for the title bar
    [InlineData("6000 4000 1280 720 window", "640 360 1280 720 window")] // from no screen to the nearest corner of the first
    [InlineData("1000 0 9000 9000 window", "1920 40 2560 1400 window")] // as large as the screen that it covers most
    public void A_window_is_always_placed_on_a_screen(string remembered, string expected) =>
        Assert.Equal(expected, WindowPlacement.Parse(remembered)!.Value.ClampTo(screens).ToString());

    [Theory]
    [InlineData(1920, 1080, 1, "320 180 1280 720 window")]
    [InlineData(1920, 1080, 1.5f, "0 72 1920 936 window")] // a small laptop with large text
    [InlineData(1366, 768, 1, "43 48 1280 672 window")]
    public void A_new_window_is_not_covered_by_the_taskbar(int width, int height, float scale, string expected) =>
        Assert.Equal(expected, WindowPlacement.GetCentered(new(0, 0, width, height, IsFullScreen: false), scale).ToString());

    [Theory]
    [InlineData("")]
    [InlineData("1 2 3 4")]
    [InlineData("1 2 0 4 window")]
    [InlineData("1 2 3 99999999999 full")]
    public void A_damaged_window_placement_is_ignored(string text) => Assert.Null(WindowPlacement.Parse(text));
}
