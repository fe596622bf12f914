using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class SplashTests : DataFolderTest
{
    /// <summary>Otherwise the game's name flickers before the loading screen appears.</summary>
    [Fact]
    public void The_splash_screen_stays_until_the_black_screen_behind_it_is_gone()
    {
        SettingsFile.Set("time.ask", "no");
        SettingsFile.Set("services.sync", "no");
        Launch.StartGame();

        WholeGame.RunUntil(() => SceneSwitcher.Instance.IsScreenBlack);
        WholeGame.RunUntil(() => Scene.Find(GameScenes.Splash) == null);
        Assert.False(SceneSwitcher.Instance.IsScreenBlack);
    }
}
