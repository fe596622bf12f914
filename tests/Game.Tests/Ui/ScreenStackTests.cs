using Options = Skelmoor.MenuManager.PresentMenuOptions;

namespace Skelmoor.Tests;

public sealed class ScreenStackTests : EngineTest
{
    readonly List<string> events = [];
    readonly MenuManager stack;

    public ScreenStackTests()
    {
        Assets.Load();
        FontsController.Create();

        var canvas = new SceneObject("canvas");
        canvas.Add(new Canvas { Camera = new SceneObject("camera").Add<Camera>() });

        stack = canvas.AddStretched("screens").Object.Add(new MenuManager
        {
            PrebuiltMenus = [new First(events), new Second(events), new Third(events)],
        });
    }

    /// <summary>A screen that records when it opens, closes, is covered and comes to the top.</summary>
    abstract class RecordingMenu(List<string> events) : WindowMenu
    {
        void Record(string what) => events.Add($"{MenuName} {what}");

        protected override void Build(SceneObject content) => HideFinished += _ => Record("gone");

        public override void Show()
        {
            base.Show();
            Record("shows");
        }

        public override void Hide()
        {
            base.Hide();
            Record("hides");
        }

        public override void Focus() => Record("focused");

        public override void FocusLost() => Record("covered");
    }

    sealed class First(List<string> events) : RecordingMenu(events);

    sealed class Second(List<string> events) : RecordingMenu(events);

    sealed class Third(List<string> events) : RecordingMenu(events);

    [BundleMenu]
    sealed class Large() : RecordingMenu([]);

    sealed class CoveringWindow : WindowMenu
    {
        protected override void Build(SceneObject content) => AddCover();
    }

    /// <summary>A screen that closes itself as soon as it is on top.</summary>
    sealed class SelfClosing : WindowMenu
    {
        protected override void Build(SceneObject content) { }

        public override void Focus() => RaiseMenuClosed();
    }

    sealed class WideWindow : WideMenu
    {
        protected override void Build(SceneObject content) { }
    }

    /// <summary>Waits until closing screens are gone, and a screen that opened automatically takes keys.</summary>
    static void Wait() => Frames(31);

    /// <summary>Checks the events that the screens have recorded since the last check.</summary>
    void ExpectEvents(params string[] expected)
    {
        Assert.Equal(expected, events);
        events.Clear();
    }

    [Fact]
    public void A_screen_that_closes_as_it_opens_leaves_the_one_below_visible()
    {
        stack.Present<First>();
        stack.Present<SelfClosing>();
        Assert.Equal(stack.GetMenu<First>(), stack.CurrentMenu);
        Assert.True(stack.CurrentMenu!.IsRendering);
    }

    [Fact]
    public void Screens_open_cover_one_another_and_close_in_order()
    {
        int backKeyCount = 0;
        stack.BackKeyPressed = () => backKeyCount++;
        Press(Key.Escape);
        Assert.Equal(1, backKeyCount);

        stack.Present<First>(_ => events.Add("initialized"));
        ExpectEvents("initialized", "First shows", "First focused");

        // it is open already
        Assert.Null(stack.Present<First>());
        stack.Present<Second>();
        ExpectEvents("First covered", "Second shows", "Second focused");
        Assert.False(stack.GetMenu<First>().IsRendering);
        Wait();

        // A queued screen opens when the top one is gone.
        stack.EnqueuePresent<Third>();
        Press(Key.Escape);
        ExpectEvents("Second hides", "First focused");
        Assert.True(stack.GetMenu<First>().IsRendering);
        Wait();
        ExpectEvents("Second gone", "First covered", "Third shows", "Third focused");

        stack.Present<Second>(options: Options.HideAllMenus);
        ExpectEvents("Third hides", "First focused", "First hides");
        Assert.Null(stack.CurrentMenu);
        Assert.False(stack.AllMenusAreClosedAndNotBusy);
        Wait();
        ExpectEvents("Third gone", "First gone", "Second shows", "Second focused");

        stack.GetMenu<Second>().RaiseMenuClosed();

        // Reopened while still closing.
        stack.Present<Second>();
        ExpectEvents("Second hides", "Second gone", "Second shows", "Second focused");
        Wait();
        stack.HideAllMenus();
        Wait();
        ExpectEvents("Second hides", "Second gone");
        Assert.True(stack.AllMenusAreClosedAndNotBusy);
        Assert.Equal(1, backKeyCount);
    }

    [Fact]
    public void A_screen_that_was_closed_under_another_is_visible_when_it_opens_again()
    {
        var first = stack.Present<First>()!;
        stack.Present<Second>();
        first.RaiseMenuClosed();
        Wait();
        stack.Present<First>();
        Assert.True(first.IsRendering);
    }

    [Fact]
    public void Opening_a_covered_screen_again_brings_it_to_the_top_and_closing_it_leads_back()
    {
        var routine = stack.CoPresentMenuAndWaitUntilFinished<First>();
        routine.MoveNext();
        stack.Present<Second>();
        stack.Present<Third>();
        Wait();
        events.Clear();

        var first = stack.Present<First>(_ => events.Add("initialized"))!;
        ExpectEvents("First hides", "Third covered", "initialized", "First gone", "First shows", "First focused");
        Wait();

        bool[] AreRendering() => [first.IsRendering, stack.GetMenu<Second>().IsRendering, stack.GetMenu<Third>().IsRendering];

        Assert.Equal([true, false, false], AreRendering());

        // the routine waits for the screen, although it was reopened
        Assert.True(routine.MoveNext());

        foreach (string next in (string[])["Third focused", "Second focused"])
        {
            Press(Key.Escape);
            Assert.Equal(next, events[^1]);
            Assert.True(stack.CurrentMenu!.IsRendering);
            Wait();
        }

        Assert.False(routine.MoveNext());
        Press(Key.Escape);
        Wait();
        Assert.True(stack.AllMenusAreClosedAndNotBusy);
    }

    /// <summary>While a battle is paused, game time stops, but its pause screen must open.</summary>
    [Fact]
    public void During_a_pause_only_screens_on_real_time_are_animated()
    {
        Clock.Scale = 0;
        stack.Present<First>();
        stack.Present<Second>(options: Options.RealtimeUpdate);
        Wait();
        Assert.False(stack.GetMenu<First>().IsShowCompleted);
        Assert.True(stack.GetMenu<Second>().IsShowCompleted);
        stack.GetMenu<Second>().RaiseMenuClosed();
        Wait();
        Assert.False(stack.GetMenu<Second>().Object.Active);
    }

    [Fact]
    public void A_screen_closes_only_once_and_ignores_the_back_key_while_it_is_locked()
    {
        void RecordAny() => events.Add("any");

        var menu = stack.Present<First>(it => it.MenuClosed += (_, how) => events.Add($"closed {how}"))!;
        events.Clear();
        menu.Lock();
        Press(Key.Escape);
        ExpectEvents();

        CommonMenu.AnyMenuClosed += RecordAny;
        menu.RaiseMenuClosed();
        menu.RaiseMenuClosed();
        CommonMenu.AnyMenuClosed -= RecordAny;
        ExpectEvents("any", "any", "First hides", "closed Default");
    }

    [Fact]
    public void A_screen_that_replaces_the_top_one_opens_before_queued_ones_and_a_routine_waits_for_all()
    {
        var routine = stack.CoPresentMenuAndWaitUntilFinished<First>();
        Assert.True(routine.MoveNext());
        stack.EnqueuePresent<Third>();
        stack.Present<Second>(options: Options.HideTopMenu);
        ExpectEvents("First shows", "First focused", "First hides");
        Wait();
        ExpectEvents("First gone", "Second shows", "Second focused", "Second covered", "Third shows", "Third focused");
        Assert.Same(stack.GetMenu<Second>(), stack.GetMenuBelow(stack.CurrentMenu!));
        Assert.Null(stack.GetMenuBelow(stack.GetMenu<First>()));
        Assert.True(routine.MoveNext());

        Assert.Throws<InvalidOperationException>(() => stack.HideAllAbove<First>());
        stack.HideAllAbove<Second>(() => events.Add("clear"));
        Wait();
        ExpectEvents("Third hides", "Second focused", "Third gone", "clear");
        Assert.False(routine.MoveNext());
    }

    [Theory]
    [InlineData(Options.HideTopMenu)]
    [InlineData(Options.HideAllMenus)]
    public void A_routine_waits_for_its_screen_even_if_another_has_to_close_first(Options options)
    {
        stack.Present<First>();
        var routine = stack.CoPresentMenuAndWaitUntilFinished<Second>(options: options);
        Assert.True(routine.MoveNext());
        Wait();
        Assert.True(routine.MoveNext());
        stack.CurrentMenu!.RaiseMenuClosed();
        Wait();
        Assert.False(routine.MoveNext());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_background_stays_dark_when_a_screen_reopens_or_is_replaced(bool canBlur)
    {
        static void AssertDark(CommonMenu menu, bool isBlurred)
        {
            Assert.True(menu.FadeImage!.IsActiveInScene);
            Assert.Equal(isBlurred, menu.FadeImage.Sprite != null);
            Assert.Equal(isBlurred ? 1 : Colors.FadeBlack.A, menu.FadeImage.Color.A);
        }

        var menu = stack.Present<First>()!;
        Press(Key.Escape);
        Wait();
        stack.CanBlur = canBlur;
        stack.Present<First>();
        AssertDark(menu, canBlur);

        Press(Key.Escape);
        stack.Present<First>();
        Wait();
        AssertDark(menu, canBlur);

        stack.Present<Second>(options: Options.HideTopMenu);
        Frames(4);
        AssertDark(menu, canBlur);
    }

    [Fact]
    public void A_covered_screen_gets_its_old_background_back_and_a_copy_of_it_outlasts_closing_all_screens()
    {
        var fade = stack.Present<First>()!.FadeImage!;
        var picture = fade.Sprite;
        stack.Present<Second>()!.RaiseMenuClosed();
        Wait();
        Assert.Same(picture, fade.Sprite);

        stack.HideAllMenus();
        Frames(4);

        var copy = stack.GetMenusParent(MenuManager.MenuPriority.Normal).FindChild("First fade copy")!;
        Assert.Equal((picture, 1), (copy.Require<Image>().Sprite, copy.Require<Image>().Color.A));
        Wait();
        Assert.True(copy.Destroyed);
    }

    [Theory]
    [InlineData(typeof(First), 7)]
    [InlineData(typeof(CoveringWindow), 18)]
    [InlineData(typeof(WideWindow), 6)]
    public void Each_kind_of_screen_takes_its_own_time_to_close(Type kind, int frames)
    {
        var menu = stack.Present(kind, initializer: null, Options.None)!;
        Frames(60);
        stack.HideAllMenus();
        Frames(frames - 1);
        Assert.False(stack.AllMenusAreClosedAndNotBusy);
        Frames(1);
        Assert.True(stack.AllMenusAreClosedAndNotBusy);
        Assert.False(menu.Object.Active);
    }

    [Fact]
    public void A_large_screen_is_destroyed_after_it_has_closed_unless_it_was_reopened()
    {
        var menu = stack.Present<Large>(options: Options.RequestedByPlayer)!;
        Press(Key.Escape);
        Assert.Same(menu, stack.Present<Large>());
        Wait();
        Assert.True(menu.IsShowCompleted);
        Press(Key.Escape);
        Wait();
        Assert.True(menu.Destroyed);
        Assert.NotSame(menu, stack.Present<Large>());
    }

    [Fact]
    public void No_queued_screen_opens_when_the_scene_ends()
    {
        stack.Present<First>();
        stack.EnqueuePresent<Third>();
        stack.Present<Second>(options: Options.HideTopMenu);
        stack.SetHudExceptMenusLocked(true);
        events.Clear();
        stack.Object.Destroy();
        Wait();
        ExpectEvents("First gone");
    }
}
