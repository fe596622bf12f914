using System.Collections.Concurrent;

namespace Skelmoor.Engine;

/// <summary>Runs slow work (disk, services, music) on other threads, so that it doesn't block frames.</summary>
public static class Worker
{
    static readonly QueuedScheduler queuedScheduler = new();

    /// <summary>
    /// Whether all work runs between frames instead of in parallel. It then always finishes in the same frame, so that a run can be
    /// repeated exactly.
    /// </summary>
    public static bool IsSynchronous { get; set; }

    static TaskScheduler Scheduler => IsSynchronous ? queuedScheduler : TaskScheduler.Default;

    // Both do the same as Task.Run, which always uses the default scheduler.
    public static Task Run(Action work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Scheduler);

    public static Task<T> Run<T>(Func<T> work) =>
        Task.Factory.StartNew(work, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Scheduler);

    /// <summary>Runs the work that <see cref="IsSynchronous"/> has delayed.</summary>
    public static void RunPending() => queuedScheduler.RunPending();

    internal static void Reset()
    {
        RunPending();
        IsSynchronous = false;
    }

    /// <summary>Queues tasks until <see cref="RunPending"/>. Waiting for a queued task runs it immediately.</summary>
    sealed class QueuedScheduler : TaskScheduler
    {
        readonly ConcurrentQueue<Task> queuedTasks = new();

        public void RunPending()
        {
            // Tasks started by these wait for the next frame.
            for (int left = queuedTasks.Count; left > 0 && queuedTasks.TryDequeue(out var task); left--)
                TryExecuteTask(task);
        }

        protected override void QueueTask(Task task) => queuedTasks.Enqueue(task);

        protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => TryExecuteTask(task);

        protected override IEnumerable<Task> GetScheduledTasks() => queuedTasks;
    }
}
