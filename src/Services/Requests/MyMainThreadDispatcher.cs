using Skelmoor.Engine;
using Skelmoor.Services;

namespace Skelmoor.KORV;

/// <summary>Sends calls of cloud functions, passes their answers to the main thread, and cancels pending ones at the end.</summary>
public sealed class MyMainThreadDispatcher : Component, IFrameHandler
{
    readonly List<(ServiceRequest Request, Action<RawResponse> OnAnswer)> activeWebRequests = [];
    bool didShutdown;

    /// <summary>Sends a request. After the shutdown, nothing is sent or delivered.</summary>
    public void Send(ServiceRequest request, Action<RawResponse> onAnswer)
    {
        if (didShutdown)
            return;

        activeWebRequests.Add((request, onAnswer));
        request.Send();
    }

    public void OnFrame()
    {
        // A callback may send new requests or shut the dispatcher down, so search from the start each time.
        int doneIndex = FindDoneRequest();
        while (doneIndex >= 0)
        {
            var (request, onAnswer) = activeWebRequests[doneIndex];
            activeWebRequests.RemoveAt(doneIndex);
            request.Dispose();
            Log.SafeInvoke(onAnswer, request.Response);
            doneIndex = FindDoneRequest();
        }
    }

    int FindDoneRequest() => activeWebRequests.FindIndex(active => active.Request.IsDone);

    public void Shutdown()
    {
        if (didShutdown)
            return;

        didShutdown = true;
        Log.Info($"MyMainThreadDispatcher.Shutdown, halting {activeWebRequests.Count} requests");

        foreach (var (request, _) in activeWebRequests)
            request.Dispose();

        activeWebRequests.Clear();
    }
}
