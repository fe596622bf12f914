using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class LocalSaveTests : SaveTest
{
    static Settings.LocalSaveData Load(bool isProduction) => new(SaveGameLoaders.Default, isProduction);

    [Fact]
    public void A_first_launch_uses_the_defaults_of_the_players_or_the_developers_game()
    {
        var settings = Load(isProduction: true);
        Assert.True(settings is
        {
            IsSoundOn: true, IsMusicOn: true, IsTipsEnabled: true,
            IsNotificationsEnabled: true, IsSyncOn: true, MapZoom: 0
        });
        Assert.True(settings is { LastDebugMissionToStartId: -1, UseProductionConfig: true, DebugSimulation: false });
        Assert.True(Load(isProduction: false) is { LastDebugMissionToStartId: 0, UseProductionConfig: false, DebugSimulation: true });
    }

    /// <summary>Otherwise players who know the names of the switches could add them to a save.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Developer_switches_have_no_effect_in_the_players_game(bool isProduction)
    {
        var save = SaveGameJsonLoader.FromServerJsonObject(new JsonObject
        {
            ["Settings.IgnoreRequiredUpdate"] = true,
            ["Settings.IsSyncOn"] = false,
            ["Settings.MillionHP"] = true,
        });
        var settings = new Settings.LocalSaveData(save, isProduction);
        Assert.Equal((!isProduction, isProduction, !isProduction), (settings.IgnoreRequiredUpdate, settings.IsSyncOn, settings.MillionHP));
    }

    [Fact]
    public void A_wipe_switches_sync_off_for_one_start()
    {
        // as a wipe does
        Preferences.Set("SyncOff", 1);
        Preferences.Save();
        Preferences.Reload();

        // only the developers' game has this switch
        Assert.True(Load(isProduction: true).IsSyncOn);
        Assert.False(Load(isProduction: false).IsSyncOn);
        Preferences.Reload();
        Assert.True(Load(isProduction: false).IsSyncOn);
    }
}
