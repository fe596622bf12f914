using Skelmoor.Skedra;

namespace Skelmoor.Tests;

public sealed class TimingTests : EngineTest
{
    readonly Dictionary<char, string> scripts = [];
    readonly Dictionary<char, RoutineHandle> started = [];
    readonly SceneObject owner;
    string recorded = "";

    public TimingTests() => owner = new("owner");

    /// <summary>
    /// Runs a routine that writes its letter whenever it continues, and then executes the next character of its script: "." waits for a
    /// frame, "1" to "9" for the time of that many frames, "0" for a time in the past, a letter for the child of that name; "+a" starts a,
    /// "=a" waits for the running a, "-a" kills a; "!" throws, "~" waits forever.
    /// </summary>
    IEnumerator<float> Play(char name)
    {
        recorded += name;

        string script = scripts[name];
        for (int i = 0; i < script.Length; i++)
        {
            char next = script[i];
            switch (next)
            {
                case '+':
                    Start(script[++i]);
                    continue;
                case '-':
                    Timing.KillRoutines(started[script[++i]]);
                    continue;
                case '!':
                    throw new InvalidOperationException(name.ToString());
                case '=':
                    yield return Timing.WaitUntilDone(started[script[++i]]);
                    break;
                case '~':
                    yield return Timing.WaitForever();
                    break;
                case '.':
                    yield return Timing.WaitForFrame;
                    break;
                case '0':
                    yield return 0;
                    break;
                case > '0' and <= '9':
                    yield return Timing.WaitForSeconds((next - '0') * Clock.Step);
                    break;
                default:
                    yield return Timing.WaitFor(Play(next));
                    break;
            }

            recorded += name;
        }
    }

    void Start(char name, Segment segment = Segment.Frame) => started[name] = Timing.RunRoutine(Play(name), segment, owner);

    /// <summary>Stores the scripts in a text such as "a:b. b:..".</summary>
    void Read(string text)
    {
        foreach (string line in text.Split(' '))
            scripts[line[0]] = line[2..];
    }

    /// <summary>In the expected text, "|" is the start of a frame.</summary>
    [Theory]
    [InlineData("a:..", "a|a|a|")]
    [InlineData("a:0", "a|a|")] // a time in the past still costs a frame
    [InlineData("a:2.", "a|||a|a")] // strictly later than the time waited for
    [InlineData("a:+b. b:..", "ab|ab|b")] // a new routine runs at once
    [InlineData("a:.+b. b:0", "a|ab|ab|")] // a new routine isn't stepped twice in one pass
    [InlineData("a:b. b:", "aba|a|")] // a child that ends at once costs no frame
    [InlineData("a:b. b:..", "ab|b|ba|a")] // a parent continues in the pass in which its child ends
    [InlineData("a:b. b:c c:.", "abc|cba|a|")] // a whole chain ends in one pass
    [InlineData("a:+b=b b:..", "ab|b|ba|")] // a routine that waits for another continues in the same pass, too
    [InlineData("a:+b+c.. b:.. c:=b.", "abc|ab|abc|c")] // a routine that waited runs after the others of its pass
    [InlineData("a:+d+b+c. b:=d c:=d d:.", "adbc|adbc|")] // two can wait for the same routine
    [InlineData("a:+b..-b b:c. c:~", "abc|a|a|")] // killing a parent kills its child
    [InlineData("a:+b+d.-c. b:c. c:~ d:+c~", "abcdc|a|a|")] // a kills the c that d has started, so b still waits for its own
    [InlineData("a:+b=b. b:.!", "ab|ba|a|")] // an error ends one routine and resumes those that wait for it
    [InlineData("a:+b.. b:.-bc. c:~", "ab|ab|a|")] // a routine that has killed itself starts no child
    [InlineData("a:+b.. b:.c c:-b.", "ab|abc|a|")] // a child that kills its parent ends with it
    [InlineData("a:.=a", "a|a|a|")] // waiting for itself is waiting for a frame
    public void Routines_continue_in_order(string script, string expected)
    {
        Read(script);
        Start('a');

        for (int frames = expected.Count(it => it == '|'); frames > 0; frames--)
        {
            recorded += '|';
            Frames(1);
        }

        Assert.Equal(expected, recorded);
        Assert.Equal(script.Count(it => it == '!'), Errors.Count);
        Errors.Clear();
    }

    [Fact]
    public void Segments_run_in_a_fixed_order_and_a_pause_stops_those_on_game_time()
    {
        foreach (char name in "flrxs")
            scripts[name] = new string('.', 20);

        Start('f');
        Start('l', Segment.LateFrame);
        Start('r', Segment.Realtime);
        Start('x', Segment.FixedStep);
        Start('s', Segment.Slow);
        Assert.Equal("flrxs", recorded);

        recorded = "";
        Frames(2, steps: 2);
        Assert.Equal("xxfrlxxfrl", recorded);

        recorded = "";
        Clock.Scale = 0;
        Frames(2);
        Frame.Run(0.1);

        // the slow segment is on real time, too, but runs only every seventh of a second
        Assert.Equal("rrsr", recorded);
    }

    [Fact]
    public void A_routine_ends_if_its_scene_object_is_inactive_when_it_should_continue()
    {
        Read("a:b b:9");

        // the object is active again before the nine frames are over
        Start('a');
        owner.Active = false;
        Frames(5);
        owner.Active = true;
        Frames(5);
        Assert.Equal("abba", recorded);

        // here it is still inactive when they are over
        Start('a');
        owner.Active = false;
        Frames(10);
        Assert.Equal("abbaab", recorded);
        Assert.False(Timing.KillRoutines(started['a']));

        // an inactive object starts nothing
        Start('a');
        Assert.Equal("abbaab", recorded);
    }

    [Fact]
    public void A_routine_that_waits_for_another_ends_when_its_scene_object_is_destroyed()
    {
        Read("a:~ b:=a");
        const int routinesWithoutOwner = 1;
        started['a'] = Timing.RunRoutine(Play('a'));
        Start('b');
        owner.Destroy();
        Frames(2);
        Assert.Equal(routinesWithoutOwner, Timing.KillRoutines());
    }

    [Fact]
    public void Routines_that_wait_for_a_killed_one_continue_in_the_next_frame()
    {
        Read("a:=b. b:~ c:~");
        Start('b');
        Start('a');
        Start('c');
        Assert.True(Timing.KillRoutines(started['b']));
        Assert.False(Timing.KillRoutines(started['b']));
        Assert.Equal("bac", recorded);
        Frames(1);
        Assert.Equal("baca", recorded);

        RoutineHandle? handle = started['a'];
        Assert.True(Timing.KillAndNull(ref handle));
        Assert.False(Timing.KillAndNull(ref handle));

        // only c is left
        Assert.Equal(1, Timing.KillRoutines());
        Frames(1);
        Assert.Equal("baca", recorded);
    }

    [Fact]
    public void An_error_in_the_first_step_is_thrown_to_the_caller()
    {
        Read("a:b b:!");
        Assert.Throws<InvalidOperationException>(() => Start('a'));
        Assert.Equal(0, Timing.KillRoutines());
        Assert.False(Timing.CurrentRoutine.IsValid);
    }

    [Fact]
    public void Waits_stay_exact_after_days_of_play()
    {
        const int waitCount = 20;
        Clock.Scale = 0;
        Frame.Run(48 * 3600);
        Read("a:" + new string('1', waitCount));
        Start('a', Segment.Realtime);

        // each wait for the time of one frame ends strictly later: in the second frame
        Frames(2 * waitCount - 1);
        Assert.Equal(waitCount, recorded.Length);
        Frames(1);
        Assert.Equal(waitCount + 1, recorded.Length);
    }

    [Fact]
    public void A_pause_does_not_count_towards_a_wait()
    {
        Read("a:5");
        Start('a');
        Frames(2);
        Assert.True(Timing.PauseRoutines(started['a']));
        Assert.False(Timing.PauseRoutines(started['a']));

        // a lock holds the routine on its own, even after the pause
        Assert.True(Timing.LockRoutine(started['a'], this));
        Frames(20);
        Assert.Equal(1, Timing.ResumeRoutines());
        Frames(20);
        Assert.True(Timing.UnlockRoutine(started['a'], this));

        // the wait ends in the sixth frame that counts: 2 + 3 + 1
        Frames(3);
        Assert.Equal("a", recorded);
        Frames(1);
        Assert.Equal("aa", recorded);
    }

    [Fact]
    public void Actions_are_called_after_a_delay_and_repeatedly()
    {
        // the delay of three frames ends in the fourth, and each period of one frame takes two; the last call is beyond the time frame
        Timing.CallDelayed(3 * Clock.Step, () => recorded += "d", owner);
        Timing.CallPeriodically(4 * Clock.Step, Clock.Step, () => recorded += "p", onDone: () => recorded += "!");

        for (int i = 0; i < 8; i++)
        {
            Frames(1);
            recorded += "|";
        }

        Assert.Equal("|p||dp||p!|||", recorded);
    }
}
