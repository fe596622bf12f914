namespace Skelmoor.Tests;

public sealed class KeyboardNavigationTests : HudTest
{
    const int Rows = 12;

    string pressedButton = "";

    /// <summary>Two buttons side by side, and below them a list that shows three of its rows. Its last rows have no buttons.</summary>
    sealed class ButtonsMenu : WindowMenu
    {
        const int LastRows = 2;

        SceneObject? main;

        public ScrollRect List { get; private set; } = null!;

        public Action<string> Pressed { get; set; } = delegate { };

        public override void Focus() => EventSystem.Select(main);

        protected override void Build(SceneObject content)
        {
            var sheet = content.AddRect("sheet", TextAnchor.MiddleCenter, 0, 0, 400, 300).Object;
            main = Add(sheet, "left", 0, 0);
            Add(sheet, "right", 200, 10);

            var view = sheet.AddRect("view", TextAnchor.UpperLeft, 0, -60, 400, 120).Object;
            view.Add<ClipRect>();
            view.Add<RaycastableGraphic>();

            var list = view.AddRect("list", TextAnchor.UpperLeft, 0, 0, 400, (Rows + LastRows) * 40);
            List = view.Add(new ScrollRect { Content = list, Horizontal = false, Movement = ScrollRect.MovementType.Clamped });

            for (int row = 0; row < Rows; row++)
                Add(list.Object, $"row {row}", 20, -row * 40);
        }

        SceneObject Add(SceneObject parent, string name, float x, float y)
        {
            var plate = parent.AddRect(name, TextAnchor.UpperLeft, x, y, 120, 30).Object;
            plate.Add<Image>();
            plate.Add(new GreenButton { Clicked = () => Pressed(name) });
            return plate;
        }
    }

    public KeyboardNavigationTests() : base(new ButtonsMenu()) { }

    void OpenScreen()
    {
        Menus.Present<ButtonsMenu>(menu => menu.Pressed = name => pressedButton = name);
        Frames(60);
    }

    static SceneObject? KeyMark => EventSystem.Selected?.Children.FirstOrDefault(it => it.Name == "key mark");

    [Fact]
    public void Arrows_reach_every_button_even_where_a_list_must_be_scrolled()
    {
        OpenScreen();

        // the first press only shows the mark
        Press(Key.Up);
        Assert.NotNull(KeyMark);

        for (int i = 0; i < Rows; i++)
            Press(Key.Up);

        Press(Key.Left);
        Press(Key.Enter);
        Assert.Equal("left", pressedButton);

        Press(Key.Right);
        Press(Key.Enter);
        Assert.Equal("right", pressedButton);

        Press(Key.Left);
        for (int i = 0; i < Rows; i++)
            Press(Key.Down);

        Press(Key.Enter);
        Assert.Equal($"row {Rows - 1}", pressedButton);
        Assert.True(EventSystem.Selected!.Require<Button>().IsClickable);

        for (int i = 0; i < 2; i++)
            Press(Key.Down);

        var list = ((ButtonsMenu)Menus.CurrentMenu!).List;
        Assert.Equal(0, list.VerticalNormalizedPosition, 0.01f);
    }

    [Fact]
    public void The_arrow_keys_skip_balloons()
    {
        OpenScreen();
        var button = EventSystem.Selected!;
        BalloonMessageManager.SpawnBalloon("Press here", button, button.Parent, Corners.CornerType.Bottom, closeOnClick: true,
            BalloonMessage.DefaultOverlap, closeOnScroll: false);
        Frames(30);
        Press(Key.Up);
        Press(Key.Up);
        Assert.Equal(button, EventSystem.Selected);
    }

    [Fact]
    public void The_mark_for_keys_disappears_with_the_next_click_and_with_its_screen()
    {
        OpenScreen();
        Press(Key.Down);
        Assert.True(KeyboardNavigation.IsOn);
        Hand.Tap(1, 1);
        Frames(1);
        Assert.False(KeyboardNavigation.IsOn);
        Press(Key.Down);
        Press(Key.Escape);
        Frames(30);
        Assert.False(KeyboardNavigation.IsOn);
        Assert.Null(KeyMark);
    }

    [Fact]
    public void A_button_outside_the_screens_keeps_the_key_focus_only_while_keys_are_used()
    {
        KeyboardNavigation.BeginInHud();

        var button = EventSystem.Selected;
        Assert.NotNull(button);
        OpenScreen();
        Press(Key.Escape);
        Frames(60);
        Assert.Equal(button, EventSystem.Selected);
        Press(Key.Escape);
        Assert.Null(EventSystem.Selected);

        KeyboardNavigation.BeginInHud();
        OpenScreen();
        Hand.Tap(1, 1);
        Press(Key.Down);
        Press(Key.Escape);
        Frames(60);
        Assert.Null(EventSystem.Selected);
    }

    /// <summary>Disappears immediately.</summary>
    sealed class BriefMenu : CommonMenu
    {
        public override void Hide()
        {
            base.Hide();
            RaiseHideFinished();
        }
    }

    [Fact]
    public void Enter_presses_nothing_below_a_screen_that_opens_as_another_closes()
    {
        OpenScreen();
        Press(Key.Right);
        Press(Key.Right);
        Menus.Present<BriefMenu>();
        Menus.EnqueuePresent<ProfileMenu>();
        Menus.CurrentMenu!.RaiseMenuClosed();
        Frames(60);
        Assert.IsType<ProfileMenu>(Menus.CurrentMenu);
        Press(Key.Enter);
        Assert.Equal("", pressedButton);
    }

    [Theory]
    [InlineData(false, "left")]
    [InlineData(true, "right")]
    public void Enter_presses_the_main_button_again_once_the_chosen_one_is_gone_unless_that_pays_by_surprise(bool isPriced, string expected)
    {
        OpenScreen();
        EventSystem.Selected!.Require<GreenButton>().IsPriced = isPriced;

        Press(Key.Right);
        Press(Key.Right);
        Press(Key.Enter);
        EventSystem.Selected!.Active = false;
        Frames(30);
        Press(Key.Enter);
        Assert.Equal(expected, pressedButton);
    }

    [Fact]
    public void Enter_pressed_again_and_again_pays_only_after_a_pause_or_an_arrow_or_for_the_same_thing()
    {
        OpenScreen();
        var free = EventSystem.Selected!;
        var priced = Menus.CurrentMenu!.Object.GetInChildren<GreenButton>().First(it => it.Object != free);
        priced.IsPriced = true;
        priced.Clicked = () => Wallet.RemoveCurrency(InGameCurrencies.Coins, 1);

        PressEnterQuickly(free, times: 5);
        PressEnterQuickly(priced.Object, times: 3);
        Assert.Equal(100, Wallet.Coins);
        Press(Key.Right);
        PressEnterQuickly(priced.Object, times: 1);
        Assert.Equal(99, Wallet.Coins);

        Frames(60);
        PressEnterQuickly(priced.Object, times: 5);
        Assert.Equal(94, Wallet.Coins);
        PressEnterQuickly(free, times: 1);
        PressEnterQuickly(priced.Object, times: 1);
        Assert.Equal(94, Wallet.Coins);
    }

    [Fact]
    public void On_a_screen_that_opens_by_itself_Enter_pays_only_after_a_pause()
    {
        Menus.Present<ButtonsMenu>(menu => menu.Pressed = name => pressedButton = name);
        EventSystem.Selected!.Require<GreenButton>().IsPriced = true;
        Frames(45);
        Press(Key.Enter);
        Assert.Equal("", pressedButton);
        Frames(60);
        Press(Key.Enter);
        Assert.Equal("left", pressedButton);
    }

    /// <param name="button">what the screen has selected</param>
    static void PressEnterQuickly(SceneObject button, int times)
    {
        EventSystem.Select(button);
        for (int i = 0; i < times; i++)
        {
            Press(Key.Enter);
            Frames(20);
        }
    }

    [Theory]
    [InlineData]
    [InlineData(Key.Right, Key.Right)]
    public void After_a_click_on_an_empty_place_Enter_presses_the_main_button_again(params Key[] keys)
    {
        OpenScreen();
        foreach (var key in keys)
            Press(key);

        Hand.Tap(1, 1);
        Frames(1);
        Press(Key.Enter);
        Assert.Equal("left", pressedButton);
    }
}
