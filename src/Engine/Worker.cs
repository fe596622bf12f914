using System.Collections.Concurrent;

namespace Skelmoor.Engine;

/// <summary>Runs slow work (disk, services, music) on other threads, so that no frame waits for it.</summary>
public static class Worker
{
    static readonly BetweenFrames betweenFrames = new();

    /// <summary>
    /// Whether all work is done between two frames, and not beside them. Then it ends in the same frame each time, so that a run can be
    /// repeated exactly.
    /// </summary>
    public static bool KeepsPace { get; set; }

    static TaskScheduler Scheduler => KeepsPace ? betweenFrames : TaskScheduler.Default;

    public static Task Run(Action work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Scheduler);

    public static Task<T> Run<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Scheduler);

    /// <summary>Does the work that <see cref="KeepsPace"/> has held back until now.</summary>
    public static void CatchUp() => betweenFrames.Work();

    internal static void Reset()
    {
        CatchUp();
        KeepsPace = false;
    }

    /// <summary>Holds tasks back until <see cref="Work"/>. Code that waits for such a task before then runs it at once.</summary>
    sealed class BetweenFrames : TaskScheduler
    {
        readonly ConcurrentQueue<Task> waiting = new();

        public void Work()
        {
            // Tasks that these begin are for the next frame.
            for (int left = waiting.Count; left > 0 && waiting.TryDequeue(out var task); left--)
                TryExecuteTask(task);
        }

        protected override void QueueTask(Task task) => waiting.Enqueue(task);

        protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => TryExecuteTask(task);

        protected override IEnumerable<Task> GetScheduledTasks() => waiting;
    }
}
