namespace Skelmoor.Tests;

public sealed class ThreadOperationWithRetryTests : EngineTest
{
    sealed class Work(int failures, TimeSpan delay, bool throws = false) : ThreadOperationWithRetry<int>(maxRetries: 2, delay)
    {
        public int Attempts { get; private set; }

        protected override OperationResult DoWork()
        {
            Attempts++;
            if (throws)
                throw new InvalidOperationException("broken");

            return Attempts > failures ? OperationResult.Success(Attempts) : OperationResult.Failure($"failed {Attempts}");
        }
    }

    public ThreadOperationWithRetryTests() => MainThreadQueue.Init();

    [Theory]
    [InlineData(0, false, 1, null)]
    [InlineData(2, false, 3, null)]
    [InlineData(9, false, 3, "failed 3")]
    [InlineData(9, true, 1, "broken")]
    public void Failures_are_retried_twice_and_exceptions_never(int failures, bool throws, int attempts, string? error)
    {
        var work = new Work(failures, TimeSpan.FromMilliseconds(1), throws);
        work.Start();
        Assert.True(SpinWait.SpinUntil(() => work.IsDone, TimeSpan.FromSeconds(10)));
        Assert.Equal((attempts, error, error == null), (work.Attempts, work.Result.Error, work.Result.IsSuccess));
        Assert.Equal(attempts > 1, work.DidRetry);

        if (throws)
            TakeErrorLines("broken");
    }

    [Fact]
    public void A_cancel_ends_the_wait_for_the_next_attempt()
    {
        var work = new Work(9, TimeSpan.FromHours(1));
        work.Start();
        Assert.True(SpinWait.SpinUntil(() => work.DidRetry, TimeSpan.FromSeconds(10)));
        work.CancelAndWaitUntilDone();
        Assert.Equal((1, "isCanceling"), (work.Attempts, work.Result.Error));
    }
}
