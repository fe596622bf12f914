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
        public static OperationResult Success(T result) => new(IsSuccess: true, result, Error: null);

        public static OperationResult Failure(string error) => new(IsSuccess: false, Result: default, error);
    }

    readonly CancellationTokenSource cancelSource = new();
    readonly ManualResetEventSlim done = new();
    volatile bool didRetry;
    bool isStarted;

    public bool IsDone => done.IsSet;

    /// <summary>Whether at least one retry has begun.</summary>
    public bool DidRetry => didRetry;

    public OperationResult Result { get; private set; }

    /// <summary>Set when the owner cancels. The work must then end immediately.</summary>
    protected CancellationToken CancelToken => cancelSource.Token;

    /// <summary>Makes one attempt, on the worker thread. An exception prevents further attempts.</summary>
    protected abstract OperationResult DoWork();

    public void Start()
    {
        if (isStarted)
            throw new InvalidOperationException("The operation has been started already.");

        isStarted = true;
        MainThreadQueue.Instance!.BeginInvokeOnNonMainThread(Run);
    }

    /// <summary>Cancels the work and blocks until it has ended. Call this only after <see cref="Start"/>.</summary>
    public void CancelAndWaitUntilDone()
    {
        cancelSource.Cancel();
        done.Wait();
    }

    void Run()
    {
        var result = RunAttempts();
        Result = cancelSource.IsCancellationRequested ? OperationResult.Failure("isCanceling") : result;
        done.Set();
    }

    OperationResult RunAttempts()
    {
        for (int attempt = 1; ; attempt++)
        {
            var result = RunAttempt(out bool isFinal);
            if (isFinal || result.IsSuccess || cancelSource.IsCancellationRequested)
                return result;

            if (attempt > maxRetries)
            {
                Log.Warning("ThreadOperationWithRetry, max retries reached");
                return result;
            }

            didRetry = true;

            var delay = firstRetryTimeout * (1 << (attempt - 1));
            Log.Info($"ThreadOperationWithRetry, retry #{attempt}, delay {delay}");
            if (cancelSource.Token.WaitHandle.WaitOne(delay))
                return result;
        }
    }

    OperationResult RunAttempt(out bool isFinal)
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
