using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// Routes requests by host: to a handler on this machine, or to a real address if the settings name one. No other host is ever contacted.
/// </summary>
public static class ServiceHosts
{
    /// <summary>The header with which a real service reports that a cloud function failed.</summary>
    const string FunctionErrorHeader = "Function-Error";

    /// <summary>Several times the size of any answer. Larger ones would freeze the game, because the main thread parses them.</summary>
    const int MostBytes = 8 << 20;

    /// <summary>Doesn't follow redirects, because requests can contain proofs and tokens.</summary>
    static readonly HttpClient net = new(new SocketsHttpHandler { AllowAutoRedirect = false })
    {
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = MostBytes,
    };

    static readonly Dictionary<string, Func<ServiceRequest, Task<ServiceAnswer>>> handlers = new(StringComparer.OrdinalIgnoreCase);
    static readonly Dictionary<string, (string Address, string Key)> realAddresses = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The addresses of real services that are used instead of local ones.</summary>
    public static IEnumerable<string> RealAddresses => realAddresses.Values.Select(static it => it.Address);

    /// <summary>Lets tests change every answer of a local service. Called on any thread.</summary>
    public static Func<ServiceRequest, ServiceAnswer, ServiceAnswer>? Changing { get; set; }

    /// <summary>The number of running handlers on other threads.</summary>
    static int working;

    /// <summary>Registers a handler that runs on the main thread, inside the call that sends the request.</summary>
    public static void Serve(string host, Func<ServiceRequest, ServiceAnswer> handler) =>
        handlers[host] = request => Task.FromResult(AskHandler(handler, request));

    /// <summary>Registers a handler that runs on another thread, so that its disk access doesn't block the game.</summary>
    public static void ServeAside(string host, Func<ServiceRequest, ServiceAnswer> handler) =>
        handlers[host] = request =>
        {
            Interlocked.Increment(ref working);
            return Worker.Run(() =>
            {
                try
                {
                    return AskHandler(handler, request);
                }
                finally
                {
                    Interlocked.Decrement(ref working);
                }
            });
        };

    /// <summary>Waits until no handler is running on another thread. For tests and tools, which delete the services' folder.</summary>
    public static void WaitUntilIdle() => SpinWait.SpinUntil(static () =>
    {
        Worker.CatchUp();
        return Volatile.Read(ref working) == 0;
    });

    /// <summary>Redirects requests for this host to a real address.</summary>
    /// <param name="key">sent along to authenticate the caller, unless it is empty</param>
    public static void Redirect(string host, string address, string key = "") => realAddresses[host] = (address.TrimEnd('/'), key);

    internal static Task<ServiceAnswer> Ask(ServiceRequest request, CancellationToken halted)
    {
        string host = request.Address.Host;
        if (realAddresses.TryGetValue(host, out var real))
            return AskNet(request, real.Address, real.Key, halted);
        if (handlers.TryGetValue(host, out var handler))
            return handler(request);
        return Task.FromResult(ServiceAnswer.Nobody($"No service at {host}"));
    }

    /// <summary>Returns the handler's answer, or status 500 if it throws.</summary>
    static ServiceAnswer AskHandler(Func<ServiceRequest, ServiceAnswer> handler, ServiceRequest request)
    {
        try
        {
            var answer = handler(request);
            return Changing?.Invoke(request, answer) ?? answer;
        }
        catch (Exception error)
        {
            Log.Error($"The service at {request.Address} failed: {error}");
            return new ServiceAnswer(500, []) { Error = error.Message };
        }
    }

    static async Task<ServiceAnswer> AskNet(ServiceRequest request, string address, string key, CancellationToken halted)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(halted);
        limit.CancelAfter(TimeSpan.FromSeconds(Math.Max(1, request.Timeout)));
        try
        {
            using var message = Compose(request, address, key);
            using var reply = await net.SendAsync(message, limit.Token).ConfigureAwait(false);
            byte[] body = await reply.Content.ReadAsByteArrayAsync(limit.Token).ConfigureAwait(false);
            return new ServiceAnswer((int)reply.StatusCode, body)
            {
                Error = reply.IsSuccessStatusCode ? null : reply.ReasonPhrase,
                FunctionError = reply.Headers.TryGetValues(FunctionErrorHeader, out var errors) ? string.Join(", ", errors) : null,
            };
        }
        catch (OperationCanceledException)
        {
            return ServiceAnswer.Nobody(halted.IsCancellationRequested ? "Request halted" : "Request timed out");
        }
        catch (Exception error) when (error is HttpRequestException or IOException or UriFormatException or InvalidOperationException)
        {
            return ServiceAnswer.Nobody(error.Message);
        }
    }

    static HttpRequestMessage Compose(ServiceRequest request, string address, string key)
    {
        var message = new HttpRequestMessage(new HttpMethod(request.Method), address + request.Address.PathAndQuery);
        if (request.Body.Length > 0)
        {
            message.Content = new ByteArrayContent(request.Body);
            message.Content.Headers.TryAddWithoutValidation("Content-Type", request.ContentType);
        }
        foreach (var (name, value) in request.Headers)
            message.Headers.TryAddWithoutValidation(name, value);
        if (key != "")
            message.Headers.TryAddWithoutValidation("Authorization", "Bearer " + key);
        return message;
    }
}
