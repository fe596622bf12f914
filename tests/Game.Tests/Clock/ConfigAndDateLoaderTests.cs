using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class ConfigAndDateLoaderTests : ClockTest
{
    static readonly TimeSpan hour = TimeSpan.FromHours(1);
    static readonly DateTime start = new(2026, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    readonly List<string> events = [];
    readonly ConfigAndDateLoader loader;
    bool canReadProgress = true;
    int ticks;

    public ConfigAndDateLoaderTests()
    {
        loader = new ConfigAndDateLoader(applyConfig: callback => callback(true, null), loadUserData: () => canReadProgress);
        loader.Loaded += () => events.Add($"loaded before tick {ticks}");
        loader.NTPDateChanged += _ => ticks++;
    }

    /// <summary>Loads configuration and date while the server answers with this date, and returns the error, if any.</summary>
    string? Load(DateTime date)
    {
        string? error = "not finished";
        loader.BeginLoading(it => error = it);
        Server.Answer(date);
        FramesUntil(() => loader.DateLoadStatus != LoadOperation.InProgress);
        Frames(1);
        return error;
    }

    [Fact]
    public void The_first_successful_load_reads_the_progress_and_starts_the_date()
    {
        Assert.Throws<InvalidOperationException>(() => loader.NTPBasedDate);
        Assert.Null(Load(start));
        Assert.Equal(["loaded before tick 0"], events);
        Assert.Equal(1, ticks);

        var before = loader.NTPBasedDate;
        Frames(60);
        Assert.Equal(before.AddSeconds(1), loader.NTPBasedDate, TimeSpan.FromSeconds(0.05));
        Assert.Equal(Clock.StepLength, loader.DeltaTime.TotalSeconds, 3);
    }

    [Fact]
    public void Later_loads_dont_wait_and_the_date_goes_back_only_if_it_was_wrong()
    {
        Load(start);
        loader.BeginLoading();
        Assert.Equal(LoadOperation.Success, loader.AllLoadStatus);

        // slightly behind, so the game's date stays
        Server.Answer(start.AddSeconds(-9));
        FramesUntil(() => NTP.Instance.Date < start);
        Assert.True(loader.NTPBasedDate >= start);
        loader.BeginLoading();
        Server.Answer(start - hour);
        FramesUntil(() => NTP.Instance.Date <= start - hour);
        AssertNear(start - hour, loader.NTPBasedDate);

        // the date is requested again when the player returns
        Game.SetPaused(true);
        Game.SetPaused(false);
        Server.Answer(start + hour);
        FramesUntil(() => NTP.Instance.Date > start);
        Assert.InRange(loader.NTPBasedDate, start + hour - TimeSpan.FromSeconds(1), start + 2 * hour);
        Assert.Equal(["loaded before tick 0"], events);
    }

    [Fact]
    public void The_fallback_sets_only_its_own_date_back()
    {
        // this machine's clock is slow
        var confirmed = Clock.UtcNow + hour;
        Load(confirmed);
        RequestFromFallback();
        AssertNear(confirmed, loader.NTPBasedDate);

        // it is a day ahead for a while, and then right
        NTP.Instance.Offset = 24 * hour;
        RequestFromFallback();
        AssertNear(Clock.UtcNow + 24 * hour, loader.NTPBasedDate);
        NTP.Instance.Offset = TimeSpan.Zero;
        RequestFromFallback();
        AssertNear(Clock.UtcNow, loader.NTPBasedDate);
    }

    /// <summary>Requests the date while the server's answers are unusable.</summary>
    void RequestFromFallback()
    {
        var before = NTP.Instance.Date;
        NTP.Instance.RequestDate();

        // the first attempt and both others
        for (int attempt = 0; attempt < 3; attempt++)
            Server.Answer(before, reply => reply[..3]);

        FramesUntil(() => NTP.Instance.Date != before);
    }

    [Fact]
    public void A_date_from_this_machine_counts_as_soon_as_the_map_loads()
    {
        SettingsFile.Set("time.ask", "no");
        loader.BeginLoading();
        NTP.Instance.Offset = hour;
        loader.BeginLoading();
        AssertNear(Clock.UtcNow + hour, loader.NTPBasedDate);
    }

    [Fact]
    public void The_date_is_right_after_the_machine_was_asleep_even_if_the_window_kept_the_focus()
    {
        Load(start);
        // the game's clock has stood still for a night
        Clock.SetUtcNow(Clock.UtcNow + 9 * hour);
        Frames(1);
        Server.Answer(start + 9 * hour);
        FramesUntil(() => NTP.Instance.Date > start);
        AssertNear(start + 9 * hour, loader.NTPBasedDate);
    }

    [Fact]
    public void The_time_zone_is_read_again_when_the_player_returns()
    {
        Load(start);
        var zone = TimeZoneInfo.Local;
        Assert.Same(zone, TimeZoneInfo.Local);
        Game.SetPaused(true);
        Game.SetPaused(false);
        Assert.NotSame(zone, TimeZoneInfo.Local);

        // on Windows, the first frame after a night of sleep takes the whole night, and the window may have kept the focus
        Clock.SetUtcNow(Clock.UtcNow);
        zone = TimeZoneInfo.Local;
        Frame.Run(9 * hour.TotalSeconds);
        Assert.NotSame(zone, TimeZoneInfo.Local);
    }

    /// <summary>If the setting is on, the clocks may differ by a quarter of an hour, or more if the player insists.</summary>
    [Theory]
    [InlineData("yes", 60, false, false)]
    [InlineData("yes", -16, false, false)]
    [InlineData("yes", 14, false, true)]
    [InlineData("yes", 60, true, true)]
    [InlineData("no", 60, false, true)]
    public void A_wrong_clock_can_stop_the_start(string mustAgree, int minutes, bool isIgnored, bool isLoaded)
    {
        SettingsFile.Set("time.mustAgree", mustAgree);
        loader.IgnoreInvalidLocalClock = isIgnored;

        string? error = Load(DateTime.UtcNow.AddMinutes(-minutes));
        Assert.Equal(isLoaded ? LoadOperation.Success : LoadOperation.Failed, loader.AllLoadStatus);
        Assert.Equal(isLoaded, error == null);

        if (!isLoaded)
            Assert.Equal(minutes / 60.0, loader.InvalidLocalTimeOffset!.Value, 0.01);
    }

    [Fact]
    public void Progress_of_a_newer_game_stops_the_loading_for_good()
    {
        canReadProgress = false;
        Load(start);
        loader.BeginLoading();
        Assert.Equal(LoadOperation.InProgress, loader.AllLoadStatus);
        Assert.Empty(events);
    }

    [Fact]
    public void The_date_is_requested_again_at_the_moment_set_for_it()
    {
        Load(start);
        loader.DateWhenForceRequestDate = start.AddSeconds(5);
        Frames(6 * 60);
        Server.Answer(start + hour);
        FramesUntil(() => loader.NTPBasedDate >= start + hour);
        Assert.Equal(DateTime.MinValue, loader.DateWhenForceRequestDate);
    }

    [Fact]
    public void Skipped_days_count_at_once_and_stay_when_the_server_answers_again()
    {
        Load(start);
        loader.SkipAhead(48 * hour);
        Assert.Equal(48, loader.DeltaTime.TotalHours, 0.01);
        loader.BeginLoading();
        Server.Answer(start + hour);
        FramesUntil(() => NTP.Instance.Date > start);
        AssertNear(start + 49 * hour, loader.NTPBasedDate);
    }
}
