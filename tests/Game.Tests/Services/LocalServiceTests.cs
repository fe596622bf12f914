using System.Text;
using System.Text.Json.Nodes;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class LocalServiceTests : SaveTest
{
    public sealed class Till
    {
        public List<int> Paid { get; set; } = [];
    }

    /// <summary>
    /// A service that adds up payments. It changes its state before it validates them, so a refusal has to undo the change.
    /// </summary>
    sealed class TillService() : LocalService<Till>("till")
    {
        sealed record Payment(int Coins, string Payer);

        protected override JsonNode Handle(JsonObject request, Till state, int now)
        {
            var payment = ServiceJson.Read<Payment>(request);
            state.Paid.Add(payment.Coins);
            ServiceException.ThrowUnless(payment.Coins > 0, "Too little.");
            return new JsonObject { ["sum"] = state.Paid.Sum(), ["now"] = now };
        }
    }

    const string FiveCoins = """{"coins":5,"payer":"Ada"}""";

    static string File => new TillService().Store.Path;

    /// <summary>Sends a request to a new service, which knows only what the earlier ones have stored.</summary>
    static RawResponse Ask(string json) =>
        new TillService().Handle(new ServiceRequest("POST", "https://till/") { Body = Encoding.UTF8.GetBytes(json) });

    static int Pay(string member = "sum") => (int)JsonNode.Parse(Ask(FiveCoins).Body)![member]!;

    [Theory]
    [InlineData("""{"coins":-3,"payer":"Ada"}""")]
    [InlineData("""{"coins":"secret","payer":"Ada"}""")]
    [InlineData("""{"coins":3,"payer":null}""")]
    [InlineData("""{"coins":3,"coins":4,"payer":"Ada"}""")]
    [InlineData("""{"coins":3}""")]
    [InlineData("""{"coins":3,"pa""")]
    [InlineData("[]")]
    [InlineData("")]
    public void A_bad_request_is_refused_and_changes_nothing(string request)
    {
        Pay();
        var response = Ask(request);
        Assert.Equal(400, response.Code);
        Assert.DoesNotContain("secret", response.Text);
        Assert.Equal(10, Pay());
    }

    [Theory]
    [InlineData("""{"Time":1,"State":{"Paid":[5""")]
    [InlineData("""{"Time":1,"State":{"Paid":null}}""")]
    [InlineData("""{"somebody":"else's"}""")]
    public void A_damaged_file_is_renamed_and_the_service_starts_with_an_empty_one(string content)
    {
        Pay();
        System.IO.File.WriteAllText(File, content);
        Assert.Equal(5, Pay());
        Assert.Equal(content, System.IO.File.ReadAllText(File + ".unreadable1"));
    }

    [Fact]
    public void A_request_whose_result_cannot_be_stored_fails()
    {
        System.IO.File.WriteAllText(ServicesFolder.Path, "in the way");
        Assert.Equal(503, Ask(FiveCoins).Code);
    }

    [Fact]
    public void A_services_time_never_runs_backwards()
    {
        int before = Pay("now");
        ServiceClock.Source = () => DateTime.UtcNow.AddDays(-3);
        Assert.Equal(before, Pay("now"));
    }

    /// <summary>When the clock is right again, the service's time continues from where it was.</summary>
    [Theory]
    [InlineData(365)]
    [InlineData(-365)]
    [InlineData(20 * 365)]
    [InlineData(1)]
    public void A_clock_that_was_wrong_once_doesnt_stop_the_time_of_a_service(int daysWrong)
    {
        const int daysAfter = 2;
        var right = DateTime.UtcNow;

        int At(double days)
        {
            ServiceClock.Source = () => right.AddDays(days);
            return Pay("now");
        }

        // two requests while the clock is right
        At(-1);
        At(0);

        int wrongTime = At(daysWrong);
        int back = At(0.01);
        int laterTime = At(daysAfter);
        Assert.InRange(back, wrongTime, wrongTime + 0.02 * 86400);
        Assert.InRange(laterTime - back, (daysAfter - 0.02) * 86400, daysAfter * 86400);
    }
}
