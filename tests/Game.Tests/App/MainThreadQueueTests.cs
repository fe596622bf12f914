namespace Skelmoor.Tests;

public sealed class MainThreadQueueTests : EngineTest
{
    readonly List<string> done = [];

    public MainThreadQueueTests() => MainThreadQueue.Init();

    static MainThreadQueue Queue => MainThreadQueue.Instance!;

    static void RunOnWorker(Action action)
    {
        var worker = new Thread(() => action());
        worker.Start();
        worker.Join();
    }

    [Fact]
    public void Actions_from_workers_run_in_the_next_frame_and_those_of_the_main_thread_at_once()
    {
        RunOnWorker(() =>
        {
            Queue.BeginInvokeOnMainThread(() => Queue.BeginInvokeOnMainThread(() => done.Add("first")));
            Queue.BeginInvokeOnMainThread(() => throw new InvalidOperationException("second"));
            Queue.BeginInvokeOnMainThread(() => done.Add("third"));
        });

        Queue.BeginInvokeOnMainThread(() => done.Add("at once"));
        Frames(1);
        Assert.Equal("second", TakeError().Message);
        // an exception postpones the remaining actions to the next frame
        Assert.Equal(["at once", "first"], done);
        Frames(1);
        Assert.Equal(["at once", "first", "third"], done);
    }

    [Fact]
    public void A_worker_that_waits_for_an_action_receives_its_exception()
    {
        var worker = Task.Run(() => Queue.InvokeOnMainThread(() => throw new InvalidOperationException("no")));
        SpinWait.SpinUntil(() =>
        {
            Frames(1);
            return worker.IsCompleted;
        }, TimeSpan.FromSeconds(10));

        Assert.Equal("no", Assert.IsType<InvalidOperationException>(worker.Exception?.InnerException).Message);
    }

    [Fact]
    public void An_error_on_the_thread_pool_reaches_the_main_thread()
    {
        Queue.BeginInvokeOnNonMainThread(() => throw new InvalidOperationException("lost"));

        SpinWait.SpinUntil(() =>
        {
            Frames(1);
            return Errors.Count > 0;
        }, TimeSpan.FromSeconds(10));

        Assert.Equal("lost", TakeError().InnerException?.Message);
        TakeErrorLines("lost");
    }
}
