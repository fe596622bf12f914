/*
 * Checks the life of scene objects and their components: the order of hooks, changes to the tree
 * from inside a hook, delayed destruction, parenting, scene loading and fixed steps. Most tests
 * attach a HookRecorder, which appends its name and the hook to the shared list of calls. They
 * then run frames and compare the text from TakeCalls, which also empties the list, so that each
 * check covers just what happened since the last one.
 */
namespace Skelmoor.Tests;

public sealed class SceneObjectTests : EngineTest
{
    readonly List<string> calls = [];

    /// <summary>
    /// Gets the list as a parameter because a nested class can't reach the fields of the test
    /// instance. A test that passes a fresh list instead throws these lines away and uses OnHook
    /// alone.
    /// </summary>
    sealed class HookRecorder(string name, List<string> calls) : Component, IFrameHandler, IFixedStepHandler
    {
        public Action<string> OnHook { get; set; } = delegate { };

        void Record(string hook)
        {
            // The line is added before OnHook runs, so a hook that throws or removes its component
            // is still recorded.
            calls.Add($"{name} {hook}");
            OnHook(hook);
        }

        protected override void OnCreate() => Record("create");
        protected override void OnEnable() => Record("enable");
        protected override void OnStart() => Record("start");
        protected override void OnDisable() => Record("disable");
        protected override void OnDestroy() => Record("destroy");
        public void OnFrame() => Record("frame");
        public void OnFixedStep() => Record("step");
    }

    /// <summary>Returns the hooks that were called since the last check.</summary>
    string TakeCalls()
    {
        string text = string.Join(", ", calls);
        calls.Clear();
        return text;
    }

    [Fact]
    public void A_component_calls_its_hooks_in_order()
    {
        var parent = new SceneObject("parent", active: false);
        // The parent is inactive, so adding a component calls nothing yet, not even create.
        parent.Add(new HookRecorder("p", calls));

        var child = new SceneObject("child", parent);
        child.Add(new HookRecorder("c", calls));
        Assert.Equal("", TakeCalls());

        parent.Active = true;
        Assert.Equal("p create, p enable, c create, c enable", TakeCalls());

        // All starts come before the first step, and all steps before the first frame hook, with
        // the parent ahead of its child in each group.
        Frames(1);
        Assert.Equal("p start, c start, p step, c step, p frame, c frame", TakeCalls());

        parent.Active = false;
        Assert.Equal("p disable, c disable", TakeCalls());
        Frames(1);
        Assert.Equal("", TakeCalls());

        parent.Active = true;
        // Destroy disables the whole branch at once, but the destroy hooks and the removal wait
        // for the next frame. Until then the child still exists. The reactivation before it calls
        // enable without a second create.
        parent.Destroy();
        Assert.True(child.Exists());
        Assert.Equal("p enable, c enable, p disable, c disable", TakeCalls());
        Frames(1);
        Assert.Equal("p destroy, c destroy", TakeCalls());
        Assert.False(child.Exists());
        Assert.Null(Scene.Find("parent"));
    }

    [Fact]
    public void An_object_destroyed_while_inactive_calls_no_hook()
    {
        // Create never ran for this object, so there must be no destroy to match it.
        var it = new SceneObject("it", active: false);
        it.Add(new HookRecorder("w", calls));
        it.Destroy();
        Frames(1);
        Assert.Equal("", TakeCalls());
    }

    [Fact]
    public void Hooks_can_change_the_tree_while_their_parent_is_activated()
    {
        var parent = new SceneObject("parent", active: false);
        var once = parent.Add(new HookRecorder("once", calls));
        // This runs in each of its hooks, beginning with create. The removal there leads straight
        // to destroy, without an enable, and the destroy hook then calls Remove once more, which
        // must do no harm.
        once.OnHook = hook => once.Remove();
        parent.Add(new HookRecorder("p", calls));

        var first = new SceneObject("first", parent);
        // Index 9 is beyond the last child, so "first" moves behind "second" while the parent is
        // still going through its children. A walk by plain index would then skip "second" or
        // visit "first" twice.
        first.Add(new HookRecorder("first", calls)).OnHook = hook => first.SiblingIndex = 9;
        // Each hook adds another child during the same walk. The late objects have no recorder, so
        // they leave no trace in the expected text.
        new SceneObject("second", parent).Add(new HookRecorder("second", calls)).OnHook = hook => new SceneObject("late", parent);
        parent.Active = true;
        Assert.Equal(
            "once create, once destroy, p create, p enable, first create, first enable, second create, second enable", TakeCalls());
    }

    [Fact]
    public void An_object_that_is_being_destroyed_cannot_be_activated_or_moved()
    {
        var it = new SceneObject("it", active: false);
        it.Add(new HookRecorder("w", calls));
        it.Destroy();
        // The object is still waiting for its removal here, and activating it must not call create
        // or enable.
        it.Active = true;
        Frames(1);
        // The frame has removed the object by now. Moving it must neither throw nor bring it back
        // into the scene, even under a living parent.
        it.SiblingIndex = 0;
        it.SetParent(new SceneObject("late"));
        Assert.Equal("", TakeCalls());
        Assert.Null(Scene.Find("it"));
    }

    /// <summary>Fights must have the same result on a slow machine, whose frames have three steps.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void Between_two_steps_new_components_start_and_expired_objects_vanish(int steps)
    {
        SceneObject? flame = null;
        var newComponent = new HookRecorder("starts", calls);
        int step = 0;
        // records the step's number, and whether the flame exists and the new component has started
        new SceneObject("it").Add(new HookRecorder("it", [])).OnHook = hook =>
        {
            // The recorder also passes on start and frame, which must not count as steps.
            if (hook != "step")
                return;

            step++;
            if (step == 1)
            {
                flame = new SceneObject("flame");
                // Four steps long: created in step 1, the flame is still there in step 5 and gone
                // in step 6.
                flame.DestroyAfter(4 / 60.0);
                new SceneObject("new").Add(newComponent);
            }

            // The new component writes its own hooks to the same list, so these lines begin with a
            // digit to tell them apart.
            calls.Add($"{step} {flame.Exists()} {newComponent.Started}");
        };

        // Six frames of one step or two frames of three: both make six steps and must give the
        // same lines.
        Frames(6 / steps, steps);

        string[] expected = ["1 True False", "2 True True", "3 True True", "4 True True", "5 True True", "6 False True"];
        Assert.Equal(expected, calls.Where(call => char.IsDigit(call[0])));
    }

    [Fact]
    public void An_exception_in_a_hook_does_not_stop_the_others()
    {
        var bad = new SceneObject("bad").Add(new HookRecorder("bad", calls));
        new SceneObject("good").Add(new HookRecorder("good", calls));
        // Set after both components were added, so create and enable have passed without an
        // exception. Their lines are cleared below.
        bad.OnHook = hook => throw new InvalidOperationException(hook);
        calls.Clear();

        // a frame without fixed steps
        Frame.Run(0);
        Assert.Equal("bad start, good start, bad frame, good frame", TakeCalls());
        // Each exception is collected with the hook's name as its message. The one in start
        // doesn't keep the bad component from its frame hook either.
        Assert.Equal(["start", "frame"], Errors.Select(error => error.Message));
        Errors.Clear();
    }

    [Fact]
    public void SetParent_keeps_the_world_position_or_the_local_one()
    {
        // The parent is turned, mirrored and twice as large, so the child's local values must
        // change in all these respects to keep its place.
        var turned = new SceneObject("turned") { Position = new(10, 20, 5), Angle = 90, Scale = new(-2, 2) };
        var it = new SceneObject("it") { Position = new(3, 4, 1), Angle = 30 };
        it.SetParent(turned);
        Assert.True(Vector3.Distance(new(3, 4, 1), it.WorldPosition) < 1e-4);

        // The object's own x axis in world space. It must still point 30 degrees up with length 1,
        // (0.866, 0.5), which shows that angle and scale were kept as well as the position.
        var ahead = Vector2.Transform(Vector2.UnitX, it.World) - it.World.Translation;
        Assert.True(Vector2.Distance(ahead, new(MathF.Cos(MathF.PI / 6), 0.5f)) < 1e-4);

        var position = it.Position;
        // The local numbers stay as they are, and without a parent they are the world position.
        it.SetParent(null, keepWorld: false);
        Assert.Equal(position, it.WorldPosition);

        // in a window that is about to pop up, there is no position that would keep the object in its place
        var window = new SceneObject("window") { Scale = Vector2.Zero };
        // A scale of zero can't be inverted, so the local position is kept. At full scale the
        // window, which is at the origin, then shows the object at these same numbers.
        it.SetParent(window);
        window.Scale = Vector2.One;
        Assert.Equal(position, it.WorldPosition);
    }

    [Fact]
    public void Loading_a_scene_destroys_all_objects_but_the_persistent_ones()
    {
        new SceneObject("kept") { Persistent = true };
        // Each hook that "old" still gets makes another root object, and the load must clear these
        // away too.
        new SceneObject("old").Add(new HookRecorder("w", calls)).OnHook = hook => new SceneObject("left behind by " + hook);
        Scene.Register("next", () => new SceneObject("new"));
        // Load leaves the current scene in place until the next frame, so "old" can still be
        // found.
        Scene.Load("next");
        Assert.NotNull(Scene.Find("old"));
        Frames(1);
        Assert.Equal(["kept", "new"], Scene.Roots.Select(root => root.Name));
    }

    /// <summary>A step is 1/60 s, and a frame has three at most, so that a slow machine slows the game down.</summary>
    [Theory]
    [InlineData(1.0, 1 / 60.0, 1)]
    [InlineData(2.0, 1 / 60.0, 2)]
    [InlineData(100.0, 1 / 60.0, 3)]
    [InlineData(1.0, 1.0, 3)]
    [InlineData(0.0, 1.0, 0)]
    public void A_frame_runs_as_many_fixed_steps_as_fit_into_its_time_but_at_most_three(double scale, double seconds, int steps)
    {
        new SceneObject("it").Add(new HookRecorder("w", calls));
        Clock.Scale = scale;
        // The scaled time counts: 1/60 s at scale 2 gives two steps, at scale 100 it would give a
        // hundred but stops at three, and at scale 0 none run.
        Frame.Run(seconds);
        Assert.Equal(steps, calls.Count(call => call == "w step"));
    }
}
