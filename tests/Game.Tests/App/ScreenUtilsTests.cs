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
        Assert.Equal(23.56f / battle, ScreenUtils.GetFingerDistance(), 0.01f);
        Assert.True(width / (float)battle <= 766 && height / (float)battle <= 410, "backdrops end there");
    }
}
