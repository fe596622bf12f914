using System.Text;
using Skelmoor.Engine;
using Skelmoor.Skedra;

namespace Skelmoor.Services;

/// <summary>
/// A question to a service, for routines to wait for. The answer is there in a later frame, even if this machine gives it.
/// </summary>
/// <param name="address">its host is the name of a service; <see cref="ServiceHosts"/> knows where that is</param>
public sealed class ServiceRequest(string method, string address) : IOperation, IDisposable
{
    readonly CancellationTokenSource halted = new();
    Task<ServiceAnswer>? answer;
    int sentInFrame;

    public string Method => method;
    public Uri Address { get; } = new(address);
    public Dictionary<string, string> Headers { get; } = [];

    public byte[] Body { get; set; } = [];
    public string ContentType { get; set; } = "application/octet-stream";

    /// <summary>Whole seconds after which the game goes on without an answer; at least one.</summary>
    public int Timeout { get; set; } = 30;

    public bool IsDone => answer is { IsCompleted: true } && Clock.Frame > sentInFrame;

    public ServiceAnswer Answer => IsDone ? answer!.Result : throw new InvalidOperationException($"{address} has not answered yet");

    public void SetJson(string json)
    {
        Body = Encoding.UTF8.GetBytes(json);
        ContentType = "application/json";
    }

    public void Send()
    {
        if (answer != null)
            throw new InvalidOperationException($"The request to {address} has been sent already");
        sentInFrame = Clock.Frame;
        answer = ServiceHosts.Ask(this, halted.Token);
    }

    /// <summary>Halts the request if it is still waiting for its answer.</summary>
    public void Dispose() => halted.Cancel();
}
