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

    /// <summary>Takes the money before it looks at it.</summary>
    sealed class TillService() : LocalService<Till>("till")
    {
        sealed record Payment(int Coins, string Payer);

        protected override JsonNode Answer(JsonObject request, Till state, int now)
        {
            var payment = ServiceJson.Read<Payment>(request);
            state.Paid.Add(payment.Coins);
            Refusal.Unless(payment.Coins > 0, "Too little.");
            return new JsonObject { ["sum"] = state.Paid.Sum(), ["now"] = now };
        }
    }

    const string FiveCoins = """{"coins":5,"payer":"Ada"}""";

    static string File => new TillService().Store.Path;

    /// <summary>Each time a new service, which knows only its file.</summary>
    static ServiceAnswer Ask(string json) =>
        new TillService().Answer(new ServiceRequest("POST", "https://till/") { Body = Encoding.UTF8.GetBytes(json) });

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
        var answer = Ask(request);
        Assert.Equal(400, answer.Code);
        Assert.DoesNotContain("secret", answer.Text);
        Assert.Equal(10, Pay());
    }

    [Theory]
    [InlineData("""{"Time":1,"State":{"Paid":[5""")]
    [InlineData("""{"Time":1,"State":{"Paid":null}}""")]
    [InlineData("""{"somebody":"else's"}""")]
    public void A_damaged_file_is_kept_aside_and_the_service_starts_afresh(string content)
    {
        Pay();
        System.IO.File.WriteAllText(File, content);
        Assert.Equal(5, Pay());
        Assert.Equal(content, System.IO.File.ReadAllText(File + ".unreadable1"));
    }

    [Fact]
    public void A_request_whose_result_cannot_be_stored_is_not_answered()
    {
        System.IO.File.WriteAllText(ServicesFolder.Path, "in the way");
        Assert.Equal(503, Ask(FiveCoins).Code);
    }

    [Fact]
    public void A_services_time_never_runs_backwards()
    {
        int before = Pay("now");
        ServiceClock.Source = static () => DateTime.UtcNow.AddDays(-3);
        Assert.Equal(before, Pay("now"));
    }

    /// <summary>It goes on from where it was, whatever was asked meanwhile. A clock that was behind for a while leaves no trace.</summary>
    [Theory]
    [InlineData(365, 2)]
    [InlineData(-365, 2)]
    [InlineData(20 * 365, 2)]
    [InlineData(1, 2)]
    public void A_clock_that_was_wrong_once_doesnt_stop_it(int daysWrong, int daysAfter)
    {
        var right = DateTime.UtcNow;
        int At(double days)
        {
            ServiceClock.Source = () => right.AddDays(days);
            return Pay("now");
        }

        At(-1);
        At(0);
        int wrong = At(daysWrong), back = At(0.01), after = At(daysAfter);
        Assert.InRange(back, wrong, wrong + 0.02 * 86400);
        Assert.InRange(after - back, (daysAfter - 0.02) * 86400, daysAfter * 86400);
    }
}
