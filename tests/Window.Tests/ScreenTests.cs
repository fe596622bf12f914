/*
 * Checks how Screen.Fit derives the picture's size from the window's: outside the allowed ratios
 * one side is cut, and a window without area changes nothing.
 */
namespace Skelmoor.Tests;

/// <summary>The size of the picture in a window. This needs no window.</summary>
public sealed class ScreenTests : EngineTest
{
    /// <summary>
    /// 1024 by 768 is too tall, so the height becomes 1024 / 1.6 = 640; 3440 by 1440 is too wide,
    /// so the width becomes 1440 * 13 / 6 = 3120.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1280, 720)]
    [InlineData(944, 590, 944, 590)]
    [InlineData(1024, 768, 1024, 640)]
    [InlineData(1080, 1920, 1080, 675)]
    [InlineData(3440, 1440, 3120, 1440)]
    [InlineData(2340, 1080, 2340, 1080)]
    public void The_picture_keeps_a_ratio_between_16_10_and_13_6(int windowWidth, int windowHeight, int width, int height)
    {
        int resizeCount = 0;
        Screen.Resized += () => resizeCount++;
        Screen.Fit(windowWidth, windowHeight);
        Assert.Equal((width, height), (Screen.Width, Screen.Height));

        // The picture has this size before Fit is called, so here no event may come.
        bool isInitialSize = (width, height) == (1280, 720);
        Assert.Equal(isInitialSize ? 0 : 1, resizeCount);

        var camera = new SceneObject("camera") { Position = new(10, 20, 0) }.Add<Camera>();
        camera.Zoom = 2;
        Assert.Equal(Bounds.FromCenter(new(10, 20), new Vector2(width, height) / 2), camera.ViewBounds);
    }

    [Fact]
    public void The_picture_keeps_its_size_while_the_window_has_none()
    {
        Screen.Fit(1600, 900);
        Screen.Fit(0, 0);
        Assert.Equal((1600, 900), (Screen.Width, Screen.Height));
    }
}
