using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor.Tests;

public sealed class RequestTests : EngineTest
{
    sealed class Deck : EngineWebRequestUtils.Response
    {
        public List<int> Units { get; set; } = [];
    }

    sealed class Greeting : AWSLambdaUtils.Response
    {
        public string? Text { get; set; }
    }

    readonly List<AWSLambdaUtils.Response> answers = [];

    public RequestTests() => AWSManager.Instance.Init();

    /// <summary>Sends a request, and returns its answer, which comes in a later frame.</summary>
    static Deck Ask(string address, string json = "{}", int timeout = 5)
    {
        Deck? deck = null;
        var request = new ServiceRequest("POST", address) { TimeoutSeconds = timeout };
        Timing.RunRoutine(EngineWebRequestUtils.CoSendRequest<Deck>("test", request, JsonNode.Parse(json)!.AsObject(), it => deck = it));
        Assert.Null(deck);

        for (int i = 0; i < 5000 && deck == null; i++)
        {
            Frames(1);
            Thread.Sleep(1);
        }

        return deck!;
    }

    void Call<T>(string function) where T : AWSLambdaUtils.Response, new()
    {
        var json = new JsonObject { ["Name"] = "Bill" };
        AWSLambdaUtils.SendRequest<T>("test", new CloudFunctionClient(), function, "Test", json, answers.Add);
    }

    static int FindFreePort()
    {
        using var socket = new TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }

    [Theory]
    [InlineData(200, """{"units":[1,2],"Pass":"secret"}""", null)]
    [InlineData(200, "<html>", "200 Failed to deserialize Deck")]
    [InlineData(404, "no such deck", "404 no such deck")]
    public void A_service_on_this_machine_answers_in_a_later_frame(int code, string body, string? error)
    {
        ServiceHosts.Register("decks", request => RawResponse.Ok(body) with { Code = code });
        var deck = Ask("https://decks/get", """{"Auth":{"Pass":"secret"}}""");
        Assert.Equal((code, error, body), (deck.HttpCode, deck.Error, deck.ResponseBody));

        if (error == null)
            Assert.Equal([1, 2], deck.Units);

        Assert.DoesNotContain(Lines, line => line.Contains("secret"));
    }

    [Fact]
    public void A_real_address_replaces_the_local_service_and_unknown_hosts_are_never_contacted()
    {
        using var listener = new HttpListener();
        int port = FindFreePort();
        listener.Prefixes.Add($"http://127.0.0.1:{port}/");
        listener.Start();

        _ = Task.Run(() =>
        {
            var context = listener.GetContext();
            string body = new StreamReader(context.Request.InputStream).ReadToEnd();
            string request = $"{context.Request.HttpMethod} {context.Request.RawUrl} {context.Request.Headers["Authorization"]} {body}";
            context.Response.StatusCode = 503;
            context.Response.Close(Encoding.UTF8.GetBytes(request), willBlock: false);
        });

        ServiceHosts.Redirect("faraway", $"http://127.0.0.1:{port}/game/", "key");
        Assert.Equal("""503 POST /game/get?x=1 Bearer key {"a":1}""", Ask("https://faraway/get?x=1", """{"a":1}""").Error);
        listener.Stop();

        var answer = Ask("https://faraway/get");
        Assert.Equal(0, answer.HttpCode);
        Assert.False(string.IsNullOrEmpty(answer.Error));
        Assert.Equal("No service at example.org", Ask("https://example.org/").Error);
    }

    /// <summary>The service is silent for 100 seconds, or sends 100 MB.</summary>
    [Theory]
    [InlineData(100, 0, "Request timed out")]
    [InlineData(0, 100 << 20, "")]
    public void A_request_fails_if_its_service_doesnt_answer_or_sends_too_much(int silentSeconds, int bytes, string error)
    {
        using var listener = new HttpListener();
        int port = FindFreePort();
        listener.Prefixes.Add($"http://127.0.0.1:{port}/");
        listener.Start();
        using var finishSignal = new ManualResetEventSlim();
        _ = Task.Run(() =>
        {
            var context = listener.GetContext();
            finishSignal.Wait(TimeSpan.FromSeconds(silentSeconds));
            context.Response.SendChunked = true;

            for (byte[] piece = new byte[1 << 20]; bytes > 0; bytes -= piece.Length)
                context.Response.OutputStream.Write(piece);
        });

        ServiceHosts.Redirect("faraway", $"http://127.0.0.1:{port}");

        // the shortest timeout, which is 1 second
        var answer = Ask("https://faraway/", timeout: 0);
        finishSignal.Set();
        Assert.Equal(0, answer.HttpCode);
        Assert.Contains(error, answer.Error);
    }

    [Fact]
    public void Cloud_functions_answer_with_records_data_or_errors()
    {
        CloudFunctions.Register("greet", json => Encoding.UTF8.GetBytes($$"""{"Text":"Hello {{json["Name"]}}"}"""));
        CloudFunctions.Register("refuse", _ => throw new CloudFunctionException(HttpStatusCode.NotFound, "no such player"));
        CloudFunctions.Register("say nothing", _ => []);

        Call<Greeting>("greet");
        Call<AWSLambdaUtils.BinaryResponse>("greet");
        Call<Greeting>("refuse");
        Call<AWSLambdaUtils.BinaryResponse>("say nothing");
        Call<Greeting>("say nothing");
        Assert.Empty(answers);

        Frames(1);
        Assert.Equal([200, 200, 404, 500, 500], answers.Select(answer => answer.Code));
        Assert.Equal("Hello Bill", ((Greeting)answers[0]).Text);
        // the same answer as bytes
        Assert.Equal(21, ((AWSLambdaUtils.BinaryResponse)answers[1]).Data!.Length);
        Assert.Equal("Handled: NotFound no such player", answers[2].Error);
        Assert.Equal("no payload", answers[3].Error);
        Assert.StartsWith("Failed to deserialize Greeting <>", answers[4].Error);
    }

    [Theory]
    [InlineData("""{"errorType":"Error","errorMessage":"404 gone away"}""", 404, "gone away")]
    [InlineData("""{"errorType":"Exception","errorMessage":"NotFound"}""", 404, "")]
    [InlineData("""{"errorType":"Error","errorMessage":"gone away"}""", 500, null)]
    [InlineData("""{"errorType":"Other","errorMessage":"404 gone"}""", 500, null)]
    [InlineData("plain", 500, null)]
    public void An_error_of_a_cloud_function_may_begin_with_its_status(string payload, int code, string? message) =>
        Assert.Equal(new(message ?? payload, code), AWSLambdaUtils.GetErrorFromPayload(payload));

    [Fact]
    public void Answers_after_the_shut_down_are_dropped()
    {
        Call<Greeting>("anything");
        AWSManager.Instance.MainThreadDispatcher.Shutdown();
        Call<Greeting>("anything");
        Frames(2);
        Assert.Empty(answers);
    }
}
