using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>A test in which the game gets its date from a time server that answers only on the test's command.</summary>
public abstract class ClockTest : EngineTest
{
    private protected TimeServer Server { get; }
    private protected Game Game { get; }

    protected ClockTest()
    {
        Server = new TimeServer();
        Game = new SceneObject("game").Add<Game>();
        MainThreadQueue.Init();
        AWSManager.Instance.Init();
        new SceneObject("ntp").Add<NTP>();
    }

    /// <summary>Runs frames of a millisecond until the condition is true, which depends on another thread.</summary>
    protected static void FramesUntil(Func<bool> isDone)
    {
        for (int i = 0; i < 5000 && !isDone(); i++)
        {
            Thread.Sleep(1);
            Frame.Run(0.001);
        }

        Assert.True(isDone());
    }

    protected static void AssertNear(DateTime expected, DateTime date) => Assert.Equal(expected, date, TimeSpan.FromSeconds(2));

    public override void Dispose()
    {
        base.Dispose();
        Server.Dispose();
        GC.SuppressFinalize(this);
    }
}
