using System.Collections.Concurrent;

namespace Skelmoor.Engine;

/// <summary>Works beside the frames, on threads of their own, for what the game waits to hear from: disk, services, music.</summary>
public static class Worker
{
    static readonly BetweenFrames betweenFrames = new();

    /// <summary>
    /// All work is done between two frames, and not beside them. So it is over at the same frame each time, and a trial can be played
    /// again.
    /// </summary>
    public static bool KeepsPace { get; set; }

    static TaskScheduler Scheduler => KeepsPace ? betweenFrames : TaskScheduler.Default;

    public static Task Run(Action work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Scheduler);

    public static Task<T> Run<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Scheduler);

    /// <summary>Does what waits for the next frame.</summary>
    public static void CatchUp() => betweenFrames.Work();

    internal static void Reset()
    {
        CatchUp();
        KeepsPace = false;
    }

    /// <summary>Whoever waits for a task in here does it himself.</summary>
    sealed class BetweenFrames : TaskScheduler
    {
        readonly ConcurrentQueue<Task> waiting = new();

        public void Work()
        {
            // what these begin is for the next frame
            for (int left = waiting.Count; left > 0 && waiting.TryDequeue(out var task); left--)
                TryExecuteTask(task);
        }

        protected override void QueueTask(Task task) => waiting.Enqueue(task);

        protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => TryExecuteTask(task);

        protected override IEnumerable<Task> GetScheduledTasks() => waiting;
    }
}
