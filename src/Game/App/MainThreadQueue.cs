using System.Collections.Concurrent;

namespace Skelmoor;

/// <summary>
/// Passes work between threads. The game's state belongs to the main thread: other threads queue actions that it runs in the next frame,
/// and it can hand work to the thread pool.
/// </summary>
public sealed class MainThreadQueue : Component, IFrameHandler
{
    readonly ConcurrentQueue<Action> mainThreadActions = new();
    readonly int mainThreadId = Environment.CurrentManagedThreadId;

    public static MainThreadQueue? Instance { get; private set; }

    bool IsMainThread => Environment.CurrentManagedThreadId == mainThreadId;

    /// <summary>Creates the queue if necessary. The first caller's thread becomes the main thread.</summary>
    public static void Init()
    {
        if (!Instance.Exists())
            new SceneObject(nameof(MainThreadQueue)) { Persistent = true }.Add<MainThreadQueue>();
    }

    protected override void OnCreate()
    {
        if (Instance.Exists())
            throw new InvalidOperationException("There is already a MainThreadQueue.");

        Instance = this;
    }

    /// <summary>Runs the action on the main thread: immediately if called from there, else in the next frame.</summary>
    public void BeginInvokeOnMainThread(Action action)
    {
        if (IsMainThread)
            action();
        else
            mainThreadActions.Enqueue(action);
    }

    /// <summary>Runs the action on the main thread when the queue runs next, never immediately. Can be called from any thread.</summary>
    public void InvokeLater(Action action) => mainThreadActions.Enqueue(action);

    /// <summary>Runs the action on the main thread and waits for it. Its exceptions reach the caller.</summary>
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

    /// <summary>Runs the action outside the main thread: on the thread pool if called from the main thread, else immediately.</summary>
    public void BeginInvokeOnNonMainThread(Action action)
    {
        if (IsMainThread)
            Worker.Run(() => RunAndForwardException(action));
        else
            action();
    }

    void RunAndForwardException(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Error($"BeginInvokeOnNonMainThread, exception: {error}");
            BeginInvokeOnMainThread(() =>
            {
                Log.Warning("BeginInvokeOnNonMainThread, throwing exception on main thread");
                throw new InvalidOperationException("BeginInvokeOnNonMainThread exception", error);
            });
        }
    }

    /// <summary>Throws unless called from the main thread.</summary>
    public void EnsureMainThread()
    {
        if (!IsMainThread)
            throw new InvalidOperationException("not main thread");
    }

    /// <summary>Runs all queued actions. If one throws, the rest run in the next frame.</summary>
    public void OnFrame()
    {
        while (mainThreadActions.TryDequeue(out var action))
            action();
    }
}
