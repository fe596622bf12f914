using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class PublisherTests : SaveTest
{
    [Theory]
    [InlineData("", 180)]
    [InlineData("""{"missionTime": "90"}""", 90)]
    [InlineData("""{"missionTime": 90}""", 90)]
    [InlineData("""{"missionTime": "soon"}""", 0)]
    [InlineData("""{"other": "missionTime"}""", 180)]
    [InlineData("""{"missionTime": 9""", 180)]
    public void The_time_of_a_mission_is_the_publishers_to_change(string delivered, int seconds)
    {
        SettingsFile.Set("publisher.parameters", delivered);
        int read = TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.LevelTime);
        SettingsFile.Reload();
        Assert.Equal(seconds, read);
    }

    [Fact]
    public void Scrambled_preferences_read_back_and_give_nothing_away()
    {
        CryptoPrefs.SetString("Ticket", "sixteen letters.");
        CryptoPrefs.SetInt("ticket", 5);
        CryptoPrefs.Save();
        Preferences.Reload();
        Assert.Equal(("sixteen letters.", 5), (CryptoPrefs.GetString("Ticket"), CryptoPrefs.GetInt("ticket")));
        Assert.Equal((0, 7), (CryptoPrefs.GetInt("Ticket", 7), CryptoPrefs.GetInt("absent", 7)));
        Assert.DoesNotMatch("icket|letters", File.ReadAllText(Path.Combine(DataFolder.Path, "preferences.json")));
    }
}
