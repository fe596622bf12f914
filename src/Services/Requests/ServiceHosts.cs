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
    const int MaxBytes = 8 << 20;

    /// <summary>Doesn't follow redirects, because requests can contain proofs and tokens.</summary>
    static readonly HttpClient httpClient = new(new SocketsHttpHandler { AllowAutoRedirect = false })
    {
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = MaxBytes,
    };

    static readonly Dictionary<string, Func<ServiceRequest, Task<RawResponse>>> handlers = new(StringComparer.OrdinalIgnoreCase);
    static readonly Dictionary<string, (string Address, string Key)> realAddresses = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The addresses of real services that are used instead of local ones.</summary>
    public static IEnumerable<string> RealAddresses => realAddresses.Values.Select(it => it.Address);

    /// <summary>Lets tests change every answer of a local service. Called on any thread.</summary>
    public static Func<ServiceRequest, RawResponse, RawResponse>? Interceptor { get; set; }

    /// <summary>The number of running handlers on other threads.</summary>
    static int runningCount;

    /// <summary>Registers a handler that runs on the main thread, inside the call that sends the request.</summary>
    public static void Register(string host, Func<ServiceRequest, RawResponse> handler) =>
        handlers[host] = request => Task.FromResult(RunHandler(handler, request));

    /// <summary>Registers a handler that runs on another thread, so that its disk access doesn't block the game.</summary>
    public static void RegisterOnWorker(string host, Func<ServiceRequest, RawResponse> handler) =>
        handlers[host] = request =>
        {
            Interlocked.Increment(ref runningCount);

            return Worker.Run(() =>
            {
                try
                {
                    return RunHandler(handler, request);
                }
                finally
                {
                    Interlocked.Decrement(ref runningCount);
                }
            });
        };

    /// <summary>Waits until no handler is running on another thread. For tests and tools, which delete the services' folder.</summary>
    public static void WaitUntilIdle() => SpinWait.SpinUntil(() =>
    {
        Worker.RunPending();
        return Volatile.Read(ref runningCount) == 0;
    });

    /// <summary>Redirects requests for this host to a real address.</summary>
    /// <param name="key">sent along to authenticate the caller, unless it is empty</param>
    public static void Redirect(string host, string address, string key = "") => realAddresses[host] = (address.TrimEnd('/'), key);

    internal static Task<RawResponse> SendAsync(ServiceRequest request, CancellationToken cancelToken)
    {
        string host = request.Address.Host;
        if (realAddresses.TryGetValue(host, out var redirect))
            return SendHttpAsync(request, redirect.Address, redirect.Key, cancelToken);
        if (handlers.TryGetValue(host, out var handler))
            return handler(request);

        return Task.FromResult(RawResponse.NoResponse($"No service at {host}"));
    }

    /// <summary>Returns the handler's answer, or status 500 if it throws.</summary>
    static RawResponse RunHandler(Func<ServiceRequest, RawResponse> handler, ServiceRequest request)
    {
        try
        {
            var response = handler(request);
            return Interceptor?.Invoke(request, response) ?? response;
        }
        catch (Exception error)
        {
            Log.Error($"The service at {request.Address} failed: {error}");
            return new RawResponse(500, []) { Error = error.Message };
        }
    }

    static async Task<RawResponse> SendHttpAsync(ServiceRequest request, string address, string key, CancellationToken cancelToken)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(cancelToken);
        timeout.CancelAfter(TimeSpan.FromSeconds(Math.Max(1, request.TimeoutSeconds)));

        try
        {
            using var message = CreateMessage(request, address, key);
            using var reply = await httpClient.SendAsync(message, timeout.Token).ConfigureAwait(false);
            byte[] body = await reply.Content.ReadAsByteArrayAsync(timeout.Token).ConfigureAwait(false);
            return new RawResponse((int)reply.StatusCode, body)
            {
                Error = reply.IsSuccessStatusCode ? null : reply.ReasonPhrase,
                FunctionError = reply.Headers.TryGetValues(FunctionErrorHeader, out var errors) ? string.Join(", ", errors) : null,
            };
        }
        catch (OperationCanceledException)
        {
            return RawResponse.NoResponse(cancelToken.IsCancellationRequested ? "Request halted" : "Request timed out");
        }
        catch (Exception error) when (error is HttpRequestException or IOException or UriFormatException or InvalidOperationException)
        {
            return RawResponse.NoResponse(error.Message);
        }
    }

    static HttpRequestMessage CreateMessage(ServiceRequest request, string address, string key)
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
