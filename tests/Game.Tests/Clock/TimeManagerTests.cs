using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

public sealed class TimeManagerTests
{
    static readonly DateTime noon = new(2026, 5, 1, 12, 0, 0);

    DateTime now = noon;

    TimeManager Load(SaveGameJsonSaver saved)
    {
        var manager = new TimeManager(() => now - TimeUtils.TimezoneOffset, () => true);
        Assert.Throws<InvalidOperationException>(() => manager.LocalDate);
        manager.OnLoad(SaveGameLoaders.Default, SaveGameJsonLoader.FromServerJsonObject(saved.JsonObject));
        return manager;
    }

    [Fact]
    public void The_players_calendar_never_goes_back_not_even_between_two_runs()
    {
        var saved = new SaveGameJsonSaver();
        var manager = Load(saved);
        Assert.Equal(noon, manager.LocalDate);
        now = noon.AddHours(-3);
        Assert.Equal(noon, manager.LocalDate);
        manager.OnSave(saved, saved);

        manager = Load(saved);
        Assert.Equal(noon, manager.LocalDate);
        Assert.Equal(TimeSpan.FromHours(3), manager.GetTimeRemainingUntil(noon));
        Assert.Equal(TimeSpan.Zero, manager.GetTimeRemainingUntil(noon.AddDays(-1)));
        now = noon.AddHours(1);
        Assert.Equal(now, manager.LocalDate);
    }

    [Fact]
    public void A_new_profile_saves_today_even_if_nobody_asked_for_the_date()
    {
        var saved = new SaveGameJsonSaver();
        Load(saved).OnSave(saved, saved);
        now = noon.AddDays(-1);
        Assert.Equal(noon, Load(saved).LocalDate);
    }
}
