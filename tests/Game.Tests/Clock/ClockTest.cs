using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>A test of a game that gets its date from a time server, which answers only when the test says so.</summary>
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

    /// <summary>Lets frames of a millisecond pass until this is so, which another thread brings about.</summary>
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
