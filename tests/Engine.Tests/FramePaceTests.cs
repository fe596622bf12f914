namespace Skelmoor.Tests;

public sealed class FramePaceTests
{
    const double FrameSeconds = 1 / 60.0;

    /// <summary>On most screens the driver waits for each picture. In a virtual machine, for example, it never waits.</summary>
    [Theory]
    [InlineData(0, 60)]
    [InlineData(144, 60)]
    [InlineData(59.95, 59.95)]
    [InlineData(50, 50)]
    public void A_fight_has_a_step_in_each_frame_unless_the_screen_is_slower(double screenRate, double expectedRate)
    {
        var pace = new FramePace(start: 0);
        double dueTime = 0, begin = 0;
        double RunFrames(int count)
        {
            double first = dueTime;
            for (int i = 0; i < count; i++)
            {
                double end = GetEnd(begin + 0.005, screenRate);
                dueTime = pace.PlanFrame(end, FrameSeconds, isScreenAwaited: true);
                begin = Math.Max(dueTime, end);
            }

            return count / (dueTime - first);
        }

        // it takes some seconds to find out whether the screen sets the pace
        RunFrames(1000);
        Assert.Equal(expectedRate, RunFrames(1000), tolerance: 0.02);
    }

    [Fact]
    public void A_fight_has_a_step_in_each_frame_after_a_slow_one_too()
    {
        var pace = new FramePace(start: 0);
        double afterSlowFrame = pace.PlanFrame(now: 0.022, FrameSeconds, isScreenAwaited: false);
        double next = pace.PlanFrame(now: 0.027, FrameSeconds, isScreenAwaited: false);
        Assert.Equal(FrameSeconds, afterSlowFrame, tolerance: 0.001);
        Assert.Equal(FrameSeconds, next - afterSlowFrame, tolerance: 0.001);
    }

    /// <summary>Some frames wait for one picture and some for two, but the computer isn't slow.</summary>
    [Fact]
    public void A_fight_has_a_step_in_each_frame_on_a_screen_with_90_pictures_per_second()
    {
        var pace = new FramePace(start: 0);
        double dueTime = 0, begin = 0;
        for (int number = 0; number < 100; number++)
        {
            double drawSeconds = number % 3 == 0 ? 0.012 : 0.009;
            double end = GetEnd(begin + drawSeconds, screenRate: 90);
            double next = pace.PlanFrame(end, FrameSeconds, isScreenAwaited: true);
            Assert.Equal(FrameSeconds, next - dueTime, tolerance: 0.001);
            dueTime = next;
            begin = Math.Max(dueTime, end);
        }
    }

    [Fact]
    public void After_a_long_frame_a_screen_with_72_pictures_per_second_shows_as_many_as_before()
    {
        var pace = new FramePace(start: 0);
        double begin = 0;
        double RunFrames(int count, double drawSeconds)
        {
            double first = begin;
            for (int i = 0; i < count; i++)
            {
                double end = GetEnd(begin + drawSeconds, screenRate: 72);
                begin = Math.Max(pace.PlanFrame(end, FrameSeconds, isScreenAwaited: true), end);
            }

            return count / (begin - first);
        }

        double before = RunFrames(200, drawSeconds: 0.0125);
        RunFrames(1, drawSeconds: 0.1);
        Assert.Equal(before, RunFrames(200, drawSeconds: 0.0125), tolerance: 1);
    }

    /// <param name="slowFrameSeconds">the second is the time of two pictures on a screen with 90 per second</param>
    /// <param name="exceptions">how many slow frames could still be exceptions</param>
    [Theory]
    [InlineData(0.03, 1)]
    [InlineData(2 / 90.0, 6)]
    public void On_a_slow_computer_a_fight_advances_by_the_same_time_in_each_frame(double slowFrameSeconds, int exceptions)
    {
        var pace = new FramePace(start: 0);
        double last = 0;
        for (int number = 1; number < 20; number++)
        {
            double next = pace.PlanFrame(number * slowFrameSeconds, FrameSeconds, isScreenAwaited: false);
            if (number > exceptions + 1)
                Assert.Equal(slowFrameSeconds, next - last, tolerance: 0.001);

            last = next;
        }
    }

    /// <summary>Returns when a drawn frame ends: at once, or with the screen's next picture.</summary>
    static double GetEnd(double drawn, double screenRate) => screenRate == 0 ? drawn : Math.Ceiling(drawn * screenRate) / screenRate;
}
