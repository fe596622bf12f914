using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// Knows what answers at which host: a handler on this machine, or a real address if the player's settings name one. No other host is ever
/// asked.
/// </summary>
public static class ServiceHosts
{
    /// <summary>The header in which a real service says that a cloud function failed.</summary>
    const string FunctionErrorHeader = "Function-Error";

    /// <summary>Several times the length of any answer. The main thread reads them, so a longer one would stop the picture.</summary>
    const int MostBytes = 8 << 20;

    /// <summary>Follows no redirection: a request may hold proofs and tokens, so it goes only where the settings say.</summary>
    static readonly HttpClient net = new(new SocketsHttpHandler { AllowAutoRedirect = false })
    {
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = MostBytes,
    };

    static readonly Dictionary<string, Func<ServiceRequest, Task<ServiceAnswer>>> handlers = new(StringComparer.OrdinalIgnoreCase);
    static readonly Dictionary<string, (string Address, string Key)> realAddresses = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The addresses of the real services that are used in place of this machine's.</summary>
    public static IEnumerable<string> RealAddresses => realAddresses.Values.Select(static it => it.Address);

    /// <summary>Lets trials change every answer that this machine gives. Called on any thread.</summary>
    public static Func<ServiceRequest, ServiceAnswer, ServiceAnswer>? Changing { get; set; }

    /// <summary>How many handlers other threads run now.</summary>
    static int working;

    /// <summary>Lets a handler answer at this host. It runs on the main thread, inside the call that sends the request.</summary>
    public static void Serve(string host, Func<ServiceRequest, ServiceAnswer> handler) =>
        handlers[host] = request => Task.FromResult(AskHandler(handler, request));

    /// <summary>Lets a handler answer at this host on another thread, so that no frame waits for its disk.</summary>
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

    /// <summary>Waits until no handler runs on another thread. For tests and tools, which remove the services' folder.</summary>
    public static void WaitUntilIdle() => SpinWait.SpinUntil(static () =>
    {
        Worker.CatchUp();
        return Volatile.Read(ref working) == 0;
    });

    /// <summary>Sends requests for this host to a real address from now on.</summary>
    /// <param name="key">goes along as the caller's proof, unless it is empty</param>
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

    /// <summary>Returns what the handler answers, or status 500 if it throws.</summary>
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
