using System.Text;
using Skelmoor.Engine;
using Skelmoor.Skedra;

namespace Skelmoor.Services;

/// <summary>A request to a service. The answer arrives in a later frame, even if it comes from this machine.</summary>
/// <param name="address">its host is the service's name, which <see cref="ServiceHosts"/> resolves</param>
public sealed class ServiceRequest(string method, string address) : IOperation, IDisposable
{
    readonly CancellationTokenSource cancelSource = new();
    Task<RawResponse>? response;
    int sentFrame;

    public string Method => method;
    public Uri Address { get; } = new(address);
    public Dictionary<string, string> Headers { get; } = [];

    public byte[] Body { get; set; } = [];
    public string ContentType { get; set; } = "application/octet-stream";

    /// <summary>The timeout in whole seconds; at least one.</summary>
    public int TimeoutSeconds { get; set; } = 30;

    public bool IsDone => response is { IsCompleted: true } && Clock.Frame > sentFrame;

    public RawResponse Response => IsDone ? response!.Result : throw new InvalidOperationException($"{address} has not answered yet");

    public void SetJson(string json)
    {
        Body = Encoding.UTF8.GetBytes(json);
        ContentType = "application/json";
    }

    /// <returns>a task that ends with the answer, for code that can't wait for a later frame</returns>
    public Task Send()
    {
        if (response != null)
            throw new InvalidOperationException($"The request to {address} has been sent already");

        sentFrame = Clock.Frame;
        response = ServiceHosts.SendAsync(this, cancelSource.Token);
        return response;
    }

    /// <summary>Sends the request, and blocks until it is answered. Only for the end of the game, which no later frame follows.</summary>
    public RawResponse SendAndWait()
    {
        Send();
        return response!.Result;
    }

    /// <summary>Cancels the request if it is still waiting for its answer.</summary>
    public void Dispose() => cancelSource.Cancel();
}
