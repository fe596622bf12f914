namespace Skelmoor.Tests;

public sealed class TimeUtilsTests : EngineTest
{
    public TimeUtilsTests()
    {
        Assets.Load();
        LocalizationManager.Instance.LoadLanguage(Language.English, LocalizationManager.AssetLocation.Resources);
    }

    [Theory]
    [InlineData("1.02:03:00", 2, "1d 2h")]
    [InlineData("1.00:05:00", 2, "1d")]
    [InlineData("03:00:07", 2, "3h")]
    [InlineData("00:05:00", 2, "5m 0s")]
    [InlineData("00:00:42.9", 2, "42s")]
    [InlineData("0", 2, "0s")]
    [InlineData("1.02:03:00", 1, "1d")]
    [InlineData("1.02:03:00", 0, "")]
    public void A_duration_shows_its_largest_units(string duration, int components, string text) =>
        Assert.Equal(text, TimeUtils.GetDurationText(TimeUtils.ParseInvariant(duration), components));

    [Theory]
    [InlineData("00:05:00", "5m")]
    [InlineData("00:05:30", "5m 30s")]
    [InlineData("01:05:00", "1h 5m")]
    public void A_short_duration_text_leaves_out_zero_seconds(string span, string text) =>
        Assert.Equal(text, TimeUtils.GetShortDurationText(TimeUtils.ParseInvariant(span)));

    [Theory]
    [InlineData("00:01:05.9", "01:05")]
    [InlineData("01:15:03", "75:03")]
    public void A_timer_shows_minutes_and_seconds(string remaining, string text) =>
        Assert.Equal(text, TimeUtils.GetFormatTimerTextMS(TimeUtils.ParseInvariant(remaining)));

    [Fact]
    public void Whole_seconds_round_to_even()
    {
        Assert.Equal("2s", TimeUtils.GetDurationTextTotalSeconds(TimeSpan.FromSeconds(2.5)));
        Assert.Equal("4s", TimeUtils.GetDurationTextTotalSeconds(TimeSpan.FromSeconds(3.5)));
    }

    [Theory]
    [InlineData("4:00:00", 4 * 3600)]
    [InlineData(" 3.00:30 ", (3 * 24 * 60 + 30) * 60)]
    [InlineData("2", 2 * 24 * 3600)]
    [InlineData("24:00:00", null)]
    [InlineData("four hours", null)]
    public void Configured_spans_are_read_in_one_fixed_format(string text, int? seconds)
    {
        if (seconds == null)
            Assert.ThrowsAny<Exception>(() => TimeUtils.ParseInvariant(text));
        else
            Assert.Equal(TimeSpan.FromSeconds(seconds.Value), TimeUtils.ParseInvariant(text));
    }
}
