using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

public sealed class TimeManagerTests
{
    static readonly DateTime noon = new(2026, 5, 1, 12, 0, 0);

    DateTime now = noon;
    TimeSpan zone = TimeSpan.FromHours(2);

    TimeManager CreateManager() => new(getTrustedDate: () => now, isDateKnown: () => true, getZone: () => zone);

    /// <summary>Returns a manager that has loaded this save, and writes its state back into it.</summary>
    TimeManager Load(SaveGameJsonSaver saver)
    {
        var manager = CreateManager();
        Assert.Throws<InvalidOperationException>(() => manager.LocalDate);

        var loader = SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject);
        manager.OnLoad(loader, loader);

        // reading the date updates the one that is saved
        _ = manager.LocalDate;
        manager.OnSave(saver, saver);
        return manager;
    }

    [Fact]
    public void Travelling_west_doesnt_set_the_local_date_back()
    {
        var saver = new SaveGameJsonSaver();
        Assert.Equal(noon.AddHours(2), Load(saver).LocalDate);

        // one hour later, and five zones further west
        now = noon.AddHours(1);
        zone = TimeSpan.FromHours(-3);

        var manager = Load(saver);
        Assert.Equal(noon.AddHours(2), manager.LocalDate);
        // the clocks here show 10, and the remembered date is 14 o'clock
        Assert.Equal(TimeSpan.FromHours(4), manager.GetTimeRemainingUntil(noon.AddHours(2)));
        Assert.Equal(TimeSpan.Zero, manager.GetTimeRemainingUntil(noon.AddDays(-1)));
        now = noon.AddHours(6);
        Assert.Equal(noon.AddHours(3), manager.LocalDate);
    }

    [Fact]
    public void A_date_from_a_clock_that_was_far_ahead_is_corrected()
    {
        var saver = new SaveGameJsonSaver();
        now = noon.AddDays(366);
        Load(saver);
        now = noon;

        var manager = Load(saver);
        Assert.Equal(noon.AddHours(2), manager.LocalDate);
        now = noon.AddHours(-1);
        Assert.Equal(noon.AddHours(1), manager.LocalDate);
    }

    [Fact]
    public void The_first_question_after_the_date_has_gone_back_gets_the_new_rollback()
    {
        var manager = Load(new SaveGameJsonSaver());
        foreach (var wrongDate in (DateTime[])[noon.AddDays(-1), noon.AddDays(1)])
        {
            now = wrongDate;
            _ = manager.LocalDate;
        }

        now = noon;
        Assert.Equal(noon, manager.GetLastRollback(now));
    }

    [Fact]
    public void A_new_profile_saves_the_current_date_without_a_request_for_it()
    {
        var saver = new SaveGameJsonSaver();
        var manager = CreateManager();
        manager.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        now = noon.AddHours(1);
        manager.OnSave(saver, saver);
        Assert.Equal(noon.AddHours(3),
            SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject).LoadItem(TimeManager.LocalDateKey, default(DateTime)));
    }
}
