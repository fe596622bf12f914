using Options = Skelmoor.MenuManager.PresentMenuOptions;

namespace Skelmoor.Tests;

public sealed class ScreenStackTests : EngineTest
{
    readonly List<string> events = [];
    readonly MenuManager stack;

    public ScreenStackTests()
    {
        Assets.Load();
        _ = new FontsController();
        var canvas = new SceneObject("canvas");
        canvas.Add(new Canvas { Camera = new SceneObject("eye").Add<Camera>() });
        stack = canvas.AddStretched("screens").Object.Add(new MenuManager { Menus = [new First(events), new Second(events), new Third(events)] });
    }

    /// <summary>Notes what the stack does with it.</summary>
    abstract class NotedMenu(List<string> events) : WindowMenu
    {
        void Note(string what) => events.Add($"{MenuName} {what}");

        protected override void Build(SceneObject content) => HideFinished += _ => Note("gone");

        public override void Show()
        {
            base.Show();
            Note("shows");
        }

        public override void Hide()
        {
            base.Hide();
            Note("hides");
        }

        public override void Focus() => Note("focused");

        public override void FocusLost() => Note("covered");
    }

    sealed class First(List<string> events) : NotedMenu(events);

    sealed class Second(List<string> events) : NotedMenu(events);

    sealed class Third(List<string> events) : NotedMenu(events);

    /// <summary>Long enough for every screen that goes.</summary>
    static void Wait() => Frames(12);

    void Expect(params string[] expected)
    {
        Assert.Equal(expected, events);
        events.Clear();
    }

    static void PressBack()
    {
        Input.Press(Key.Escape);
        Frames(1);
        Input.Release(Key.Escape);
    }

    [Fact]
    public void Screens_open_cover_one_another_and_go_in_order()
    {
        int backKeys = 0;
        stack.BackKeyPressed = () => backKeys++;
        PressBack();
        Assert.Equal(1, backKeys);

        stack.Present<First>(_ => events.Add("told"));
        Expect("told", "First shows", "First focused");
        Assert.Null(stack.Present<First>());
        stack.Present<Second>();
        Expect("First covered", "Second shows", "Second focused");
        Assert.False(stack.GetMenu<First>().IsRendering);
        Wait();

        // Whom the top screen names follows it when it has gone.
        stack.EnqueuePresent<Third>();
        PressBack();
        Expect("Second hides", "First focused");
        Assert.True(stack.GetMenu<First>().IsRendering);
        Wait();
        Expect("Second gone", "First covered", "Third shows", "Third focused");

        stack.Present<Second>(options: Options.HideAllMenus);
        Expect("Third hides", "First focused", "First hides");
        Assert.Null(stack.CurrentMenu);
        Assert.False(stack.AllMenusAreClosedAndNotBusy);
        Wait();
        Expect("Third gone", "First gone", "Second shows", "Second focused");

        stack.GetMenu<Second>().RaiseMenuClosed();
        // Wanted back while it still goes.
        stack.Present<Second>();
        Expect("Second hides", "Second gone", "Second shows", "Second focused");
        Wait();
        stack.HideAllMenus();
        Wait();
        Expect("Second hides", "Second gone");
        Assert.True(stack.AllMenusAreClosedAndNotBusy);
        Assert.Equal(1, backKeys);
    }

    /// <summary>A battle rests while its pause screen is open, and so does everything on the game's own time.</summary>
    [Fact]
    public void In_a_pause_only_screens_on_real_time_move()
    {
        Clock.Scale = 0;
        stack.Present<First>();
        stack.Present<Second>(options: Options.RealtimeUpdate);
        Wait();
        Assert.Equal((false, true), (stack.GetMenu<First>().IsShowCompleted, stack.GetMenu<Second>().IsShowCompleted));
        stack.GetMenu<Second>().RaiseMenuClosed();
        Wait();
        Assert.False(stack.GetMenu<Second>().Object.Active);
    }
}
