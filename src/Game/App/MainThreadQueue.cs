using System.Collections.Concurrent;

namespace Skelmoor;

/// <summary>
/// The bridge between worker threads and the game, whose state belongs to the main thread: a worker posts an action and
/// the next frame runs it; the main thread hands work to the thread pool the same way.
/// </summary>
public sealed class MainThreadQueue : Component, IFrame
{
    readonly ConcurrentQueue<Action> mainThreadActions = new();
    readonly int mainThreadId = Environment.CurrentManagedThreadId;

    public static MainThreadQueue? Instance { get; private set; }

    bool IsMainThread => Environment.CurrentManagedThreadId == mainThreadId;

    /// <summary>Makes the queue when there is none yet; the first caller's thread is the main one.</summary>
    public static void Init()
    {
        if (!Instance.Exists())
            new SceneObject(nameof(MainThreadQueue)) { Persistent = true }.Add<MainThreadQueue>();
    }

    protected override void OnCreate()
    {
        if (Instance.Exists())
            throw new InvalidOperationException("There is a main-thread queue already.");
        Instance = this;
    }

    /// <summary>Runs the action on the main thread: at once if that is the caller's, else in the next frame.</summary>
    public void BeginInvokeOnMainThread(Action action)
    {
        if (IsMainThread)
            action();
        else
            mainThreadActions.Enqueue(action);
    }

    /// <summary>Runs the action on the main thread in the next frame, whichever thread calls.</summary>
    public void InvokeInNextFrame(Action action) => mainThreadActions.Enqueue(action);

    /// <summary>Runs the action on the main thread and waits for its end. Its exception reaches the caller.</summary>
    public void InvokeOnMainThread(Action action)
    {
        if (IsMainThread)
        {
            action();
            return;
        }
        var task = new Task(action);
        mainThreadActions.Enqueue(() => task.RunSynchronously());
        task.GetAwaiter().GetResult();
    }

    /// <summary>Runs the action away from the main thread: on the thread pool if the main thread calls, else at once.</summary>
    public void BeginInvokeOnNonMainThread(Action action)
    {
        if (IsMainThread)
            Worker.Run(() => RunGuarded(action));
        else
            action();
    }

    void RunGuarded(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Error($"BeginInvokeOnNonMainThread, exception: {error}");
            BeginInvokeOnMainThread(() => throw new InvalidOperationException("BeginInvokeOnNonMainThread exception", error));
        }
    }

    /// <summary>Throws on any other thread than the main one.</summary>
    public void EnsureMainThread()
    {
        if (!IsMainThread)
            throw new InvalidOperationException("not main thread");
    }

    /// <summary>Runs all waiting actions. If one throws, those behind it wait for the next frame.</summary>
    public void OnFrame()
    {
        while (mainThreadActions.TryDequeue(out var action))
            action();
    }
}
