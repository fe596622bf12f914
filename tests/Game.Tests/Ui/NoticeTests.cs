namespace Skelmoor.Tests;

/// <summary>Questions and short messages to the player, and temporary blocks of his input.</summary>
public sealed class NoticeTests : TouchTest
{
    public NoticeTests() : base(new TwoFingerInputModule())
    {
        Assets.Load();
        FontsController.Create();
    }

    [Theory]
    [InlineData("ui/button-green", true)]
    [InlineData("ui/button-blue", false)]
    [InlineData("ui/button-round", false)]
    [InlineData(null, false)]
    public void Only_the_yes_button_quits_the_game(string? button, bool quits)
    {
        new SceneObject("game").Add<Game>();

        var stack = Canvas.AddStretched("screens").Object.Add<MenuManager>();
        var menu = stack.Present<QuitConfirmMenu>()!;
        // The question is asked again while its screen is still closing.
        menu.RaiseMenuClosed();
        stack.Present<QuitConfirmMenu>();
        Hand.Wait(60);
        Assert.Equal(Character.State.Active, menu.Object.GetInChildren<Character>().Single().CurrentState);

        var answer = menu.Object.GetInChildren<Button>().Find(it => it.Object.Name == button);
        var position = button == null ? new Vector2(20) : Canvas.CanvasCamera.ToScreen(answer!.Object.Rect.GetWorldCenter());
        Hand.Press(position.X, position.Y).Release();
        Assert.Equal(quits, Game.IsQuitting);
        // every other answer closes the question
        Assert.Equal(quits, menu.IsShowing);
    }

    sealed class Question : YesNoMenu
    {
        public bool IsConfirmed { get; private set; }

        protected override void SetTexts() { }

        protected override void OnClickClose() { }

        protected override void OnClickNo() { }

        protected override void OnClickYes() => IsConfirmed = true;
    }

    [Fact]
    public void Enter_confirms_only_the_top_screen_and_never_one_that_is_covered_or_closing()
    {
        new SceneObject("game").Add<Game>();

        var stack = Canvas.AddStretched("screens").Object.Add<MenuManager>();
        var question = stack.Present<Question>()!;
        question.RaiseMenuClosed();
        Assert.False(ConfirmsByEnter());

        // a screen that the player has asked for accepts Enter at once
        stack.Present<Question>(options: MenuManager.PresentMenuOptions.RequestedByPlayer);

        var balloonMenu = stack.Present<FullscreenBalloonMenu>()!;
        Assert.False(ConfirmsByEnter());
        balloonMenu.RaiseMenuClosed();
        Assert.True(ConfirmsByEnter());

        bool ConfirmsByEnter()
        {
            Press(Key.Enter);
            return question.IsConfirmed;
        }
    }

    [Fact]
    public void Enter_does_not_quit_the_game()
    {
        new SceneObject("game").Add<Game>();

        var stack = Canvas.AddStretched("screens").Object.Add<MenuManager>();
        var menu = stack.Present<QuitConfirmMenu>(options: MenuManager.PresentMenuOptions.RequestedByPlayer)!;
        Press(Key.Enter);
        Assert.False(Game.IsQuitting || menu.IsShowing);
    }

    [Fact]
    public void The_last_message_before_a_new_scene_is_shown_in_it_until_another_replaces_it()
    {
        Clock.Scale = 0;
        WarningMessageManager.ShowMessage("lost");
        WarningMessageManager.ShowMessage("kept", showTime: 0);

        var toast = WarningMessageManager.Add(Canvas).Object.GetInChildren<WarningMessage>(includeInactive: true).Single();
        float start = toast.Object.Position.Y;

        // a message rises for half a second, by 26 units, or by 2 if it is small
        Hand.Wait(33);
        Assert.Equal(("kept", start + 26), (toast.Message.Text, toast.Object.Position.Y));

        WarningMessageManager.ShowMessage("tiny", small: true);

        // it rises and stays for half a second each, and then fades for 0.2 seconds: 72 frames
        Hand.Wait(71);
        Assert.Equal("tiny", toast.Message.Text);
        Assert.Equal(start + 2, toast.Object.Position.Y);
        Assert.True(toast.IsActiveInScene);
        Hand.Wait(2);
        Assert.False(toast.IsActiveInScene);
    }

    [Theory]
    [InlineData("A gift for staying. Only time at the wheel counts.", 3.8f)]
    [InlineData("坐得住的人有礼物。只算开车的时间。", 3.4f)]
    public void A_long_message_stays_until_it_can_be_read(string text, float seconds)
    {
        var toast = WarningMessageManager.Add(Canvas).Object.GetInChildren<WarningMessage>(includeInactive: true).Single();
        WarningMessageManager.ShowMessage(text);
        Hand.Wait((int)(60 * seconds));
        Assert.Equal(1, toast.CanvasGroup.Opacity);
    }

    [Fact]
    public void A_message_does_not_cover_a_screen_that_opens_after_it()
    {
        var toast = WarningMessageManager.Add(Canvas).Object.GetInChildren<WarningMessage>(includeInactive: true).Single();
        var stack = Canvas.AddStretched("screens").Object.Add<MenuManager>();
        WarningMessageManager.ShowMessage("Clear the stop beside it first");
        stack.Present<FullscreenBalloonMenu>();
        Assert.False(toast.IsActiveInScene);
    }

    [Fact]
    public void A_message_does_not_flash_if_the_player_keeps_causing_it()
    {
        var toast = WarningMessageManager.Add(Canvas).Object.GetInChildren<WarningMessage>(includeInactive: true).Single();
        WarningMessageManager.ShowMessage("No coins");
        Hand.Wait(33);

        float height = toast.Object.Position.Y;
        for (int i = 0; i < 10; i++)
        {
            WarningMessageManager.ShowMessage("No coins");
            Hand.Wait(10);
            Assert.Equal((1, height), (toast.CanvasGroup.Opacity, toast.Object.Position.Y));
        }
    }

    [Fact]
    public void An_active_blocker_also_blocks_elements_that_were_added_later()
    {
        int clicks = 0;
        var blocker = UIBlocker.Add(Canvas);
        AddPlate(100, 100, 50, 50).Add(new Button { Clicked = () => clicks++ });
        blocker.SetBlocked(true);
        Hand.Press(120, 120).Release();
        Assert.Equal(0, clicks);
        blocker.SetBlocked(false);
        Hand.Press(120, 120).Release();
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void The_systems_edge_gestures_stay_blocked_until_the_last_blocker_is_disabled()
    {
        var blocker = Canvas.Add<LowerGesturesBlocker>();
        Canvas.Add<LowerGesturesBlocker>();
        blocker.Enabled = false;
        Assert.Equal(1, GestureManager.Instance.EnabledCount[GestureManager.DownLeftRightGestures]);
    }
}
