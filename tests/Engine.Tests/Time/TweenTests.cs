using Skelmoor.Skedra;

namespace Skelmoor.Tests;

public sealed class TweenTests : EngineTest
{
    readonly SceneObject it;
    string said = "";

    public TweenTests() => it = new("it");

    /// <summary>Makes a tween that moves the object to this x at constant speed.</summary>
    Tweener Go(float target, int frames) => it.TweenX(target, frames * Clock.Step).WithEase(Ease.Linear);

    static float Seconds(int frames) => frames * Clock.Step;

    void Say(char what) => said += what;

    /// <summary>Records "s" when the tween starts, "c" when it completes and "k" when it ends for any reason.</summary>
    T Witness<T>(T tween) where T : Tween => tween.OnStart(() => Say('s')).OnComplete(() => Say('c')).OnKill(() => Say('k'));

    /// <summary>Tweens and their expected results for each frame: the recorded letters, then the object's x.</summary>
    Dictionary<string, (Func<Tween> Make, string Expected)> Runs => new()
    {
        ["from now to a goal"] = (() => Witness(Go(4, 4)), "s1 2 3 ck4 4"),
        ["without any duration"] = (() => Witness(Go(4, 0)), "sck4 4"),
        ["later, relative, snapped"] = (() => Witness(Go(3, 5).Relative().Snapped().WithDelay(Seconds(2))), "0 s0 1 1 2 2 ck3"),
        ["in rounds"] = (() => Witness(Go(2, 2).WithLoops(3)), "s1 2 1 2 1 ck2"),
        ["back and forth"] = (() => Witness(Go(2, 2).WithYoyo(3)), "s1 2 1 0 1 ck2"),
        ["without end"] = (() => Go(2, 2).WithYoyo(), "1 2 1 0 1 2 1 0 1"),
        ["at half speed"] = (() => Go(2, 2).WithTimeScale(0.5f), "0.5 1 1.5 2 2"),
        ["out quad unless told"] = (() => it.TweenX(4, Seconds(4)), "1.75 3 3.75 4"),
        ["falling onto a floor"] = (() => it.TweenX(16, Seconds(11)).WithEase(Ease.OutBounce), "1 4 9 16 13 12 13 16 15 16 16"),
        ["one after the other"] = (
            () => Witness(new Sequence().Append(Go(2, 2)).AppendInterval(Seconds(1)).Append(Go(0, 2))), "s1 2 2 1 ck0"),
        ["side by side"] = (
            () => new Sequence().Append(Go(3, 3)).Join(it.TweenY(1, Seconds(1)).OnComplete(() => Say('y')))
                .InsertCallback(Seconds(2), () => Say('!')).AppendCallback(() => Say('.')).OnKill(() => Say('k')),
            "y1 !2 .k3"),
        ["a sequence in rounds"] = (
            () => new Sequence().Append(Go(2, 2)).AppendCallback(() => Say('!')).Append(Go(3, 1)).WithLoops(2), "1 !2 3 1 !2 3 3"),
        ["a sequence back and forth"] = (() => new Sequence().Append(Go(2, 2)).Append(Go(5, 1)).WithYoyo(2), "1 2 5 2 1 0 0"),
        ["a sequence in a sequence"] = (
            () => new Sequence().Append(new Sequence().Append(Go(1, 1)).Append(Go(0, 1)).WithLoops(2)).Append(Go(9, 1)), "1 0 1 0 9"),
    };

    [Fact]
    public void A_tween_moves_a_value()
    {
        foreach (var (name, run) in Runs)
        {
            it.Position = default;
            said = "";
            var tween = run.Make();
            for (int frame = run.Expected.Count(letter => letter == ' '); frame >= 0; frame--)
            {
                Frames(1);
                said += $"{MathF.Round(it.Position.X, 3)} ";
            }
            tween.Kill();
            Assert.Equal((name, run.Expected), (name, said.TrimEnd()));
        }
    }

    [Theory]
    [InlineData(TweenClock.Frame, 0)]
    [InlineData(TweenClock.Fixed, 0)]
    [InlineData(TweenClock.Unscaled, 3)]
    public void A_pause_stops_all_tweens_but_those_on_unscaled_time(TweenClock clock, float expected)
    {
        Go(9, 9).On(clock);
        Clock.Scale = 0;
        Frames(3);
        Assert.Equal(expected, it.Position.X, 0.001f);
        Clock.Scale = 1;
        Frames(2);
        Assert.Equal(expected + 2, it.Position.X, 0.001f);
    }

    [Theory]
    [InlineData(false, "k1")]
    [InlineData(true, "!ck4")]
    public void A_killed_tween_jumps_to_its_goal_only_if_asked(bool complete, string expected)
    {
        Tween? tween = new Sequence().Append(Go(4, 4)).InsertCallback(Seconds(3), () => Say('!'))
            .OnComplete(() => Say('c')).OnKill(() => Say('k'));
        Frames(1);
        TweenUtils.KillAndNull(ref tween, complete);
        TweenUtils.KillAndNull(ref tween, complete);
        Frames(1);
        Assert.Equal(expected, said + MathF.Round(it.Position.X));
    }

    [Fact]
    public void An_exception_in_a_handler_keeps_no_tween_from_ending()
    {
        static void Fail() => throw new InvalidOperationException();
        Go(4, 4).OnComplete(Fail).OnKill(() => Say('k')).Kill(complete: true);
        TakeError();
        new Sequence().AppendCallback(Fail).Append(Go(1, 1)).OnKill(() => Say('k'));
        Frames(2);
        TakeError();
        Assert.Equal("kk1", said + it.Position.X);
    }

    [Fact]
    public void Tweens_may_kill_each_other_and_themselves()
    {
        var first = Go(4, 4).OnComplete(() => Say('c')).OnKill(() => Go(8, 1));
        var second = Witness(Go(4, 4));
        first.OnUpdate(() =>
        {
            second.Kill();
            first.Kill(complete: true);
        });
        Frames(2);
        Assert.Equal("kc", said);
        Assert.Equal(8, it.Position.X);
    }

    [Fact]
    public void A_kept_tween_can_start_again()
    {
        var blink = Witness(Go(2, 2)).KeepAlive().StartPaused();
        Frames(3);
        Assert.Equal("", said);
        for (int i = 0; i < 2; i++)
        {
            blink.Restart();
            Assert.Equal(0, it.Position.X);
            Frames(5);
            Assert.Equal(2, it.Position.X);
        }
        Assert.Equal("scsc", said);
        blink.Kill();
        Assert.Equal("scsck", said);
    }

    [Fact]
    public void An_error_or_the_loss_of_its_object_ends_a_tween()
    {
        Witness(Go(2, 2)).OnUpdate(() => throw new InvalidOperationException());
        Frames(2);
        TakeError();
        Assert.Equal("sk", said);

        Witness(Go(2, 2).WithLoops());
        Witness(new Sequence().AppendInterval(1).Append(new Sequence().Append(Go(2, 2))).WithYoyo());
        Frames(1);
        it.Destroy();
        Frames(3);
        Assert.Equal("sksskk", said);
    }

    [Fact]
    public void A_routine_can_wait_for_a_tween()
    {
        IEnumerator<float> Wait(Tween tween)
        {
            yield return Timing.WaitFor(tween);
            Say('!');
        }

        Timing.RunRoutine(Wait(Go(2, 2)), it);
        Frames(3);
        Assert.Equal("!", said);

        Timing.RunRoutine(Wait(Go(4, 2).WithLoops().OnUpdate(() => Say('u'))), it);
        it.Active = false;
        Frames(3);
        Assert.Equal("!", said);
    }

    [Fact]
    public void A_running_tween_allocates_nothing()
    {
        new Sequence().Append(Go(4, 4)).Append(it.TweenScale(2, 1)).WithYoyo();
        Frames(100);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
