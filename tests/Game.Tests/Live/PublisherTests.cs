using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class PublisherTests : SaveTest
{
    [Theory]
    [InlineData("", 180)]
    [InlineData("""{"missionTime": "90"}""", 90)]
    [InlineData("""{"missionTime": 90}""", 90)]
    // an unreadable number is 0; the default only replaces a missing one
    [InlineData("""{"missionTime": "soon"}""", 0)]
    [InlineData("""{"other": "missionTime"}""", 180)]
    [InlineData("""{"missionTime": 9""", 180)]
    public void The_publisher_can_set_the_time_of_a_mission(string parameters, int seconds)
    {
        SettingsFile.Set("publisher.parameters", parameters);
        int missionTime = TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.LevelTime);
        SettingsFile.Reload();
        Assert.Equal(seconds, missionTime);
    }

    [Fact]
    public void Encrypted_preferences_can_be_read_back_but_not_in_their_file()
    {
        CryptoPrefs.SetString("Ticket", "sixteen letters.");
        CryptoPrefs.SetInt("ticket", 5);
        CryptoPrefs.Save();
        Preferences.Reload();
        Assert.Equal(("sixteen letters.", 5), (CryptoPrefs.GetString("Ticket"), CryptoPrefs.GetInt("ticket")));
        // a text read as a number is 0; the default is only for missing entries
        Assert.Equal(0, CryptoPrefs.GetInt("Ticket", 7));
        Assert.Equal(7, CryptoPrefs.GetInt("absent", 7));
        Assert.DoesNotMatch("icket|letters", File.ReadAllText(Path.Combine(DataFolder.Path, "preferences.json")));
    }
}
