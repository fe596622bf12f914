/*
 * Checks tweens frame by frame on one object's x position. Durations are given in frames and
 * converted with Clock.Step, so that linear moves reach round numbers after each frame. Handlers
 * append letters to the recorded string, and comparing it with the expected text checks the order
 * of calls together with the values.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Tests;

public sealed class TweenTests : EngineTest
{
    readonly SceneObject it;
    string recorded = "";

    public TweenTests() => it = new("it");

    /// <summary>Makes a tween that moves the object to this x at constant speed.</summary>
    Tweener Move(float target, int frames) => it.TweenX(target, frames * Clock.Step).WithEase(Ease.Linear);

    /// <summary>
    /// Tweens take seconds, while these tests count in frames.
    /// </summary>
    static float Seconds(int frames) => frames * Clock.Step;

    void Record(char what) => recorded += what;

    /// <summary>Records "s" when the tween starts, "c" when it completes and "k" when it ends for any reason.</summary>
    T RecordCalls<T>(T tween) where T : Tween => tween.OnStart(() => Record('s')).OnComplete(() => Record('c')).OnKill(() => Record('k'));

    /// <summary>Tweens and their expected results for each frame: the recorded letters, then the object's x.</summary>
    Dictionary<string, (Func<Tween> Make, string Expected)> Runs => new()
    {
        ["from now to a goal"] = (() => RecordCalls(Move(4, 4)), "s1 2 3 ck4 4"),
        ["without any duration"] = (() => RecordCalls(Move(4, 0)), "sck4 4"),
        ["after a delay"] = (() => RecordCalls(Move(2, 2).WithDelay(Seconds(2))), "0 s0 1 ck2"),
        ["in whole numbers"] = (() => Move(3, 5).Snapped(), "1 1 2 2 3"),
        ["relative to the start"] = (() => new Sequence().Append(Move(2, 2)).Append(Move(3, 1).Relative()), "1 2 5"),
        ["in rounds"] = (() => RecordCalls(Move(2, 2).WithLoops(3)), "s1 2 1 2 1 ck2"),
        ["back and forth"] = (() => RecordCalls(Move(2, 2).WithYoyo(3)), "s1 2 1 0 1 ck2"),
        ["without end"] = (() => Move(2, 2).WithYoyo(), "1 2 1 0 1 2 1 0 1"),
        ["at half speed"] = (() => Move(2, 2).WithTimeScale(0.5f), "0.5 1 1.5 2 2"),
        ["out quad unless told"] = (() => it.TweenX(4, Seconds(4)), "1.75 3 3.75 4"),
        ["falling onto a floor"] = (() => it.TweenX(16, Seconds(11)).WithEase(Ease.OutBounce), "1 4 9 16 13 12 13 16 15 16 16"),
        ["one after the other"] = (
            () => RecordCalls(new Sequence().Append(Move(2, 2)).AppendInterval(Seconds(1)).Append(Move(0, 2))), "s1 2 2 1 ck0"),
        ["side by side"] = (
            () => new Sequence().Append(Move(3, 3)).Join(it.TweenY(1, Seconds(1)).OnComplete(() => Record('y'))), "y1 2 3"),
        ["a call after two frames, and one at the end"] = (
            () => new Sequence().Append(Move(3, 3)).InsertCallback(Seconds(2), () => Record('!')).AppendCallback(() => Record('.')),
            "1 !2 .3"),
        ["a sequence in rounds"] = (
            () => new Sequence().Append(Move(2, 2)).AppendCallback(() => Record('!')).Append(Move(3, 1)).WithLoops(2), "1 !2 3 1 !2 3 3"),
        ["a sequence back and forth"] = (() => new Sequence().Append(Move(2, 2)).Append(Move(5, 1)).WithYoyo(2), "1 2 5 2 1 0 0"),
        ["a sequence in a sequence"] = (
            () => new Sequence().Append(new Sequence().Append(Move(1, 1)).Append(Move(0, 1)).WithLoops(2)).Append(Move(9, 1)), "1 0 1 0 9"),
    };

    [Fact]
    public void A_tween_moves_a_value()
    {
        foreach (var (name, run) in Runs)
        {
            // All runs share one object, so each must begin at 0 with an empty record.
            it.Position = default;
            recorded = "";

            // Without WithEase a tween slows down towards its goal: after one of four frames on
            // the way to 4, x is 4 * (1 - 0.75 * 0.75) = 1.75.
            var tween = run.Make();
            // Each word of the expected text stands for one frame. "s1 2 3 ck4 4" has five, and
            // the last shows that x stays at the goal after the tween has ended.
            foreach (string _ in run.Expected.Split(' '))
            {
                Frames(1);
                // Letters recorded during the frame are already in the string, so they come
                // directly before its x.
                recorded += $"{MathF.Round(it.Position.X, 3)} ";
            }

            // Ends the tweens that run without end, so they can't move the object in the next run.
            // A tween with an OnKill handler that should have ended by itself would add a "k" here
            // and fail the comparison.
            tween.Kill();
            // The name is on both sides so that a failure shows which run it was.
            Assert.Equal((name, run.Expected), (name, recorded.TrimEnd()));
        }
    }

    [Theory]
    [InlineData(TweenClock.Frame, 0)]
    [InlineData(TweenClock.Fixed, 0)]
    [InlineData(TweenClock.Unscaled, 3)]
    public void A_pause_stops_all_tweens_but_those_on_unscaled_time(TweenClock clock, float expected)
    {
        // Nine units in nine frames, so x counts the frames in which the tween ran.
        Move(9, 9).On(clock);
        Clock.Scale = 0;
        Frames(3);
        Assert.Equal(expected, it.Position.X, 0.001f);
        Clock.Scale = 1;
        // With time running again, each clock adds two frames, also to the three that unscaled
        // time has already made.
        Frames(2);
        Assert.Equal(expected + 2, it.Position.X, 0.001f);
    }

    [Theory]
    [InlineData(false, "k1")]
    [InlineData(true, "!ck4")]
    public void A_killed_tween_jumps_to_its_goal_only_on_request(bool complete, string expected)
    {
        Tween? tween = new Sequence().Append(Move(4, 4)).InsertCallback(Seconds(3), () => Record('!'))
            .OnComplete(() => Record('c')).OnKill(() => Record('k'));
        Frames(1);
        // Completing passes the callback at frame 3 on the way, so "!" comes before "c" and "k",
        // and x jumps to 4. A plain kill records just "k" and leaves x at 1, where the first frame
        // put it.
        TweenUtils.KillAndNull(ref tween, complete);
        // now the variable is null, and nothing happens
        TweenUtils.KillAndNull(ref tween, complete);
        Frames(1);
        Assert.Equal(expected, recorded + MathF.Round(it.Position.X));
    }

    [Fact]
    public void A_tween_ends_in_spite_of_an_exception_in_a_handler()
    {
        static void Fail() => throw new InvalidOperationException();

        // Completes without any frame. The exception in OnComplete must not keep OnKill from being
        // called.
        Move(4, 4).OnComplete(Fail).OnKill(() => Record('k')).Kill(complete: true);
        TakeError();
        // Here a callback inside the sequence fails, and the move after it must still reach 1.
        new Sequence().AppendCallback(Fail).Append(Move(1, 1)).OnKill(() => Record('k'));
        Frames(2);
        TakeError();
        Assert.Equal("kk1", recorded + it.Position.X);
    }

    [Fact]
    public void Tweens_can_kill_each_other_and_themselves()
    {
        // in its first frame, the first tween kills the second ("k"), then completes itself ("c"), which starts a third
        var first = Move(4, 4).OnComplete(() => Record('c')).OnKill(() => Move(8, 1));
        var second = RecordCalls(Move(4, 4));
        // The second tween dies before its own first update, so its "s" is missing from the
        // record. The first then completes inside its own update, and its OnKill adds a tween
        // while the running ones are being updated.
        first.OnUpdate(() =>
        {
            second.Kill();
            first.Kill(complete: true);
        });

        Frames(2);
        Assert.Equal("kc", recorded);
        Assert.Equal(8, it.Position.X);
    }

    [Fact]
    public void A_kept_tween_can_start_again()
    {
        // KeepAlive lets the tween survive its completion. While it is paused, not even OnStart is
        // called.
        var tween = RecordCalls(Move(2, 2)).KeepAlive().StartPaused();
        Frames(3);
        Assert.Equal("", recorded);

        for (int i = 0; i < 2; i++)
        {
            // Puts x back to the start at once, before any frame runs. In the second round that is
            // a jump from 2 to 0.
            tween.Restart();
            Assert.Equal(0, it.Position.X);
            Frames(5);
            Assert.Equal(2, it.Position.X);
        }

        // Each round starts and completes, but "k" comes only with the explicit Kill.
        Assert.Equal("scsc", recorded);
        tween.Kill();
        Assert.Equal("scsck", recorded);
    }

    [Fact]
    public void A_tween_ends_after_an_error_or_with_its_object()
    {
        // Unlike a failing OnComplete or callback, an exception in OnUpdate ends the tween early:
        // "k" without a "c".
        RecordCalls(Move(2, 2)).OnUpdate(() => throw new InvalidOperationException());
        Frames(2);
        TakeError();
        Assert.Equal("sk", recorded);

        // two endless ones, started ("ss") and killed with the object ("kk")
        RecordCalls(Move(2, 2).WithLoops());
        // The interval lasts a second, so the inner move hasn't begun when the object is
        // destroyed. The outer sequence must end all the same, although its link to the object is
        // a tween two levels down.
        RecordCalls(new Sequence().AppendInterval(1).Append(new Sequence().Append(Move(2, 2))).WithYoyo());
        Frames(1);
        it.Destroy();
        Frames(3);
        Assert.Equal("sksskk", recorded);
    }

    /// <summary>Waits for the tween, then records "!".</summary>
    IEnumerator<float> WaitFor(Tween tween)
    {
        yield return Timing.WaitFor(tween);
        Record('!');
    }

    [Fact]
    public void A_routine_can_wait_for_a_tween()
    {
        // The tween takes two frames, and the third gives the routine time to continue.
        Timing.RunRoutine(WaitFor(Move(2, 2)), it);
        Frames(3);
        Assert.Equal("!", recorded);
    }

    [Fact]
    public void An_inactive_object_ends_a_routine_and_the_tween_that_it_waits_for()
    {
        // The tween is endless, so it would record "u" in each frame if it outlived the routine.
        // Neither that nor "!" may appear.
        Timing.RunRoutine(WaitFor(Move(4, 2).WithLoops().OnUpdate(() => Record('u'))), it);
        it.Active = false;
        Frames(3);
        Assert.Equal("", recorded);
    }

    [Fact]
    public void A_running_tween_allocates_nothing()
    {
        // One way takes 4 frames and a second, about 64 frames, so the 100 frames before the
        // measurement include a turn and the way back.
        new Sequence().Append(Move(4, 4)).Append(it.TweenScale(2, 1)).WithYoyo();
        // the first frames prepare lists and compile code
        Frames(100);

        // Counts the bytes allocated by this thread, so a single object created in the next 100
        // frames makes the test fail.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
