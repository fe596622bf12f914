using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class NTPTests : ClockTest
{
    static readonly DateTime someDate = new(2023, 11, 14, 22, 13, 20, 500, DateTimeKind.Utc);

    readonly List<DateTime> dates = [];

    public NTPTests() => NTP.DateChanged += dates.Add;

    [Fact]
    public void Simultaneous_requests_ask_the_time_server_once()
    {
        NTP.Instance.RequestDate();
        NTP.Instance.RequestDate();
        Server.Answer(someDate);
        FramesUntil(() => NTP.Instance.IsSuccess);
        Assert.Equal([someDate], dates);
    }

    /// <summary>Time servers count seconds in a number that overflows in February 2036.</summary>
    [Theory]
    [InlineData("2036-02-07 06:28:15")]
    [InlineData("2036-02-07 06:28:17")]
    [InlineData("2040-02-29 23:59:59")]
    [InlineData("2100-01-01 00:00:00")]
    public void The_date_is_right_in_any_year(string text)
    {
        var date = DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        NTP.Instance.RequestDate();
        Server.Answer(date);
        FramesUntil(() => NTP.Instance.IsSuccess);
        Assert.Equal([date], dates);
    }

    [Fact]
    public void The_game_waits_two_seconds_for_a_silent_server_and_still_accepts_its_late_answer()
    {
        var date = DateTime.UtcNow.AddYears(3);
        Clock.SetUtcNow(date);
        NTP.Instance.RequestDate();

        // less than two seconds
        Frames(110);
        Assert.Empty(dates);
        Frames(15);
        AssertNear(date.AddSeconds(2), Assert.Single(dates));
        Server.Answer(someDate);
        FramesUntil(() => dates.Count == 2);
        Assert.Equal(someDate, NTP.Instance.Date);
    }

    /// <summary>The byte at this place is replaced by the value, or else inverted. Without a place, the answer is cut short.</summary>
    [Theory]
    [InlineData("cut short")]
    [InlineData("no server", 0, 0x1B)]
    [InlineData("a clock that doesn't run", 0, 0xDC)]
    [InlineData("a refusal", 1, 0)]
    [InlineData("the answer to somebody else", 24, null)]
    public void After_an_invalid_answer_of_the_time_server_the_fallback_is_used_immediately(string _, int? place = null, int? value = null)
    {
        NTP.Instance.RequestDate();

        Server.Answer(someDate, reply =>
        {
            if (place is not { } index)
                return reply[..3];

            reply[index] = (byte)(value ?? ~reply[index]);
            return reply;
        });

        FramesUntil(() => NTP.Instance.IsSuccess);
        AssertNear(DateTime.UtcNow, Assert.Single(dates));
    }

    [Fact]
    public void If_time_server_and_service_fail_the_machines_own_clock_is_used()
    {
        ServiceHosts.Register(CloudFunctions.Host, _ => RawResponse.Ok("<html>") with { Code = 502 });
        NTP.Instance.RequestDate();
        FramesUntil(() => NTP.Instance.IsSuccess);
        AssertNear(DateTime.UtcNow, Assert.Single(dates));
    }

    [Fact]
    public void After_a_quit_no_date_is_requested_any_more()
    {
        NTP.Instance.RequestDate();
        Game.Quit();
        NTP.Instance.RequestDate();
        Frames(200);
        Assert.Empty(dates);
    }
}
