namespace Skelmoor;

/// <summary>
/// Blocking work on a worker thread, which is retried after growing delays if it fails. Its owner checks every frame whether it is done,
/// and only waits for it when cancelling.
/// </summary>
public abstract class ThreadOperationWithRetry<T>(int maxRetries, TimeSpan firstRetryTimeout)
{
    /// <param name="Error">null on success</param>
    public readonly record struct OperationResult(bool IsSuccess, T? Result, string? Error)
    {
        public static OperationResult Success(T result) => new(true, result, null);

        public static OperationResult Failure(string error) => new(false, default, error);
    }

    readonly CancellationTokenSource canceling = new();
    readonly ManualResetEventSlim done = new();
    volatile bool didRetry;
    bool isStarted;

    public bool IsDone => done.IsSet;

    /// <summary>Whether at least one retry has begun.</summary>
    public bool DidRetry => didRetry;

    public OperationResult Result { get; private set; }

    /// <summary>Set when the owner cancels. The work must then end immediately.</summary>
    protected CancellationToken Canceling => canceling.Token;

    /// <summary>Makes one attempt, on the worker thread. An exception prevents further attempts.</summary>
    protected abstract OperationResult DoWork();

    public void Start()
    {
        if (isStarted)
            throw new InvalidOperationException("The operation has been started already.");
        isStarted = true;
        MainThreadQueue.Instance!.BeginInvokeOnNonMainThread(Work);
    }

    /// <summary>Cancels the work and blocks until it has ended. Call this only after <see cref="Start"/>.</summary>
    public void CancelAndWaitUntilDone()
    {
        canceling.Cancel();
        done.Wait();
    }

    void Work()
    {
        var result = Try();
        Result = canceling.IsCancellationRequested ? OperationResult.Failure("isCanceling") : result;
        done.Set();
    }

    OperationResult Try()
    {
        for (int attempt = 1; ; attempt++)
        {
            var result = TryOnce(out bool isFinal);
            if (isFinal || result.IsSuccess || canceling.IsCancellationRequested)
                return result;
            if (attempt > maxRetries)
            {
                Log.Warning("ThreadOperationWithRetry, max retries reached");
                return result;
            }
            didRetry = true;
            var delay = firstRetryTimeout * (1 << (attempt - 1));
            Log.Line($"ThreadOperationWithRetry, retry #{attempt}, delay {delay}");
            if (canceling.Token.WaitHandle.WaitOne(delay))
                return result;
        }
    }

    OperationResult TryOnce(out bool isFinal)
    {
        isFinal = false;
        try
        {
            return DoWork();
        }
        catch (Exception error)
        {
            Log.Error($"ThreadOperationWithRetry exception in func: {error}");
            isFinal = true;
            return OperationResult.Failure(error.Message);
        }
    }
}
