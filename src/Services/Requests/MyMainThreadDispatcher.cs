using Skelmoor.Engine;
using Skelmoor.Services;

namespace Skelmoor.KORV;

/// <summary>Carries the calls of cloud functions, gives their answers to the main thread, and halts what is open at the end.</summary>
public sealed class MyMainThreadDispatcher : Component, IFrame
{
    readonly List<(ServiceRequest Request, Action<ServiceAnswer> OnAnswer)> activeWebRequests = [];
    bool didShutdown;

    /// <summary>Sends a request. After the shutdown none is sent, and no answer delivered.</summary>
    public void Send(ServiceRequest request, Action<ServiceAnswer> onAnswer)
    {
        if (didShutdown)
            return;
        activeWebRequests.Add((request, onAnswer));
        request.Send();
    }

    public void OnFrame()
    {
        while (activeWebRequests.FindIndex(active => active.Request.IsDone) is >= 0 and int done)
        {
            var (request, onAnswer) = activeWebRequests[done];
            activeWebRequests.RemoveAt(done);
            request.Dispose();
            Log.Guard(onAnswer, request.Answer);
        }
    }

    public void Shutdown()
    {
        if (didShutdown)
            return;
        didShutdown = true;
        Log.Line($"MyMainThreadDispatcher.Shutdown, halting {activeWebRequests.Count} requests");
        foreach (var (request, _) in activeWebRequests)
            request.Dispose();
        activeWebRequests.Clear();
    }
}
