namespace Skelmoor.Tests;

public sealed class ScreenUtilsTests : EngineTest
{
    [Theory]
    [InlineData(1280, 720, 2, 2)]
    [InlineData(1920, 1080, 3, 3)]
    [InlineData(1366, 768, 2, 2)]
    [InlineData(2340, 1080, 3, 4)]
    [InlineData(766, 410, 1, 1)]
    [InlineData(960, 600, 2, 2)]
    [InlineData(2960, 1440, 4, 4)]
    [InlineData(3840, 2160, 6, 6)]
    [InlineData(600, 300, 1, 1)]
    public void Zooms_are_whole_numbers_that_fit_the_screen(int width, int height, int hud, int battle)
    {
        Screen.Fit(width, height);
        Assert.Equal((hud, battle), (ScreenUtils.GetZoomForHUD(), ScreenUtils.GetZoomForBattleCamera()));
        // the same distance on every screen, in pixels
        const float fingerPixels = 23.56f;
        Assert.Equal(fingerPixels / battle, ScreenUtils.GetFingerDistance(), 0.01f);
        Assert.True(width / (float)battle <= 766 && height / (float)battle <= 410, "backdrops end at 766 x 410");
    }

    [Theory]
    [InlineData(944, 590)]
    [InlineData(1280, 720)]
    [InlineData(1387, 640)]
    [InlineData(1440, 900)]
    [InlineData(1600, 900)]
    [InlineData(2560, 1182)]
    [InlineData(3840, 2400)]
    public void A_battle_shows_its_road_from_the_bus_to_the_barricade_and_nothing_beyond_its_scenery(int width, int height)
    {
        Screen.Fit(width, height);
        var viewSize = new Vector2(width, height) / ScreenUtils.GetZoomForRoad();
        Assert.InRange(viewSize.X, 639, 780);
        Assert.InRange(viewSize.Y, 295, 410);
    }
}
