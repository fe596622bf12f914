namespace Skelmoor.Tests;

public sealed class PinchTests : TouchTest
{
    readonly TwoFingerInputModule module;
    readonly SceneObject map;
    readonly List<string> events = [];

    public PinchTests() : this(new TwoFingerInputModule()) { }

    PinchTests(TwoFingerInputModule module) : base(module)
    {
        this.module = module;
        map = AddPlate(0, 0, 1000, 700);
        var pinches = map.Add<PinchEvents>();
        pinches.BeginPinch += it => events.Add($"begin pinch {it.PinchDistance}");
        pinches.Pinch += it => events.Add($"pinch {it.PinchDistance} at {it.PointBetweenFingers.X}");
        pinches.EndPinch += _ => events.Add("end pinch");

        var drags = map.Add<DragEvents>();
        drags.BeginDrag += it => events.Add($"begin drag {it.Position.X}");
        drags.Drag += it => events.Add($"drag {it.Position.X}");
        drags.EndDrag += _ => events.Add("end drag");
    }

    string TakeEvents()
    {
        string text = string.Join(", ", events);
        events.Clear();
        return text;
    }

    [Fact]
    public void A_drag_becomes_a_pinch_and_a_drag_again()
    {
        Hand.Press(100, 100).MoveBy(20, 0);
        Assert.Equal("begin drag 120, drag 120", TakeEvents());
        Hand.PressSecond(220, 100);
        Assert.Equal("end drag, begin pinch 100, begin drag 170", TakeEvents());
        Hand.MoveSecondBy(100, 0, frames: 2);
        Assert.Equal("pinch 150 at 195, drag 195, pinch 200 at 220, drag 220", TakeEvents());
        Hand.ReleaseSecond();
        Assert.Equal("pinch 200 at 220, drag 220, end pinch, end drag", TakeEvents());
        Hand.MoveBy(30, 0);
        Assert.Equal("begin drag 150, drag 150", TakeEvents());
        Hand.Release();
        Assert.Equal("end drag", TakeEvents());

        // The other finger stays.
        Hand.Press(100, 100).PressSecond(200, 100).Release();
        TakeEvents();
        Hand.MoveSecondBy(20, 0).ReleaseSecond();
        Assert.Equal("begin drag 220, drag 220, end drag", TakeEvents());
    }

    [Fact]
    public void One_turn_of_the_mouse_wheel_is_a_complete_pinch()
    {
        Hand.Hover(300, 300).Scroll(-1);
        Assert.Equal("begin pinch 0, pinch -100 at 300, end pinch", TakeEvents());
    }

    [Fact]
    public void Fingers_on_different_things_do_not_pinch()
    {
        int clicks = 0;
        AddPlate(500, 0, 100, 100).Add(new Button { Clicked = () => clicks++ });
        Hand.Press(100, 100).MoveBy(20, 0).PressSecond(550, 50).MoveBy(20, 0).ReleaseSecond().Release();
        Assert.Equal("begin drag 120, drag 120, end drag, begin drag 140, drag 140, end drag", TakeEvents());
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void A_drag_is_no_tap_even_if_another_finger_lands_elsewhere()
    {
        int taps = 0;
        map.Add(new Button { Clicked = () => taps++ });
        AddPlate(500, 0, 100, 100);
        Hand.Press(100, 100).MoveBy(20, 0).PressSecond(550, 50).ReleaseSecond().Release();
        Assert.Equal(0, taps);
    }

    [Fact]
    public void A_screen_that_opens_during_a_pinch_ends_it_until_the_fingers_are_lifted()
    {
        var content = AddPlate(0, 0, 2000, 700, map);
        var scroll = map.Add(new InverseScrollRect { Content = content.Rect });
        Hand.Press(100, 100).PressSecond(200, 100).MoveSecondBy(10, 0);
        TakeEvents();
        module.ResetFingers();
        Hand.MoveSecondBy(50, 0).MoveBy(50, 0).ReleaseSecond().Release();
        Assert.Equal("", TakeEvents());
        scroll.Velocity = new Vector2(-100, 0);
        Hand.Wait(10);
        Assert.NotEqual(0, content.Rect.AnchoredPosition.X);

        Hand.Press(100, 100).MoveBy(20, 0).Release();
        Assert.Equal("begin drag 120, drag 120, end drag", TakeEvents());
    }

    /// <summary>
    /// Otherwise the map behind a new window would follow the pointer, or be clicked if the window has closed before the release.
    /// </summary>
    [Theory]
    [InlineData(20, "begin drag 120, drag 120, end drag")]
    [InlineData(0, "")]
    public void A_screen_that_opens_while_the_mouse_is_held_ends_its_drag(float movement, string expectedEvents)
    {
        map.Add(new Button { Clicked = () => events.Add("click") });
        Hand.Press(100, 100).MoveBy(movement, 0);
        module.ResetFingers();
        Hand.Wait().MoveBy(50, 0).Release();
        Assert.Equal(expectedEvents, TakeEvents());
    }

    /// <summary>A new screen may take so long to build that the player has already released the map and pressed something else.</summary>
    [Fact]
    public void A_press_that_follows_a_drag_in_the_frame_after_a_screen_has_opened_counts()
    {
        Hand.Press(100, 100).MoveBy(20, 0);
        module.ResetFingers();
        Input.Release(Input.PointerPosition);
        TakeEvents();
        Hand.Press(200, 100).MoveBy(20, 0).Release();
        Assert.Equal("end drag, begin drag 220, drag 220, end drag", TakeEvents());
    }

    /// <summary>The player closes a balloon and drags the list under it.</summary>
    [Fact]
    public void A_press_that_follows_in_the_slow_frame_in_which_a_screen_has_closed_becomes_a_drag()
    {
        var balloon = AddPlate(0, 0, 1000, 700);
        balloon.Add(new Button { Clicked = () => { balloon.Active = false; module.ResetFingers(); } });
        Input.Press(new Vector2(100, 100));
        Input.Release(new Vector2(100, 100));
        Hand.Press(100, 100).MoveBy(20, 0).Release();
        Assert.Equal("begin drag 120, drag 120, end drag", TakeEvents());
    }

    /// <summary>The first finger presses the map alone, because the second one lands on a button and then slides onto the map.</summary>
    [Fact]
    public void A_pressed_object_is_released_when_a_pinch_begins()
    {
        int held = 0;
        var presses = map.Add<PointerEvents>();
        presses.PointerDown += _ => held++;
        presses.PointerUp += _ => held--;
        AddPlate(500, 0, 100, 100).Add(new Button());
        Hand.Press(100, 100).PressSecond(550, 50).MoveSecondBy(-100, 0).Release().ReleaseSecond();
        Assert.Equal(0, held);
    }

    [Fact]
    public void The_global_touch_listener_hears_the_first_finger_of_every_touch()
    {
        int taps = 0;
        new SceneObject("listener").Add<GlobalTouchListener>().Tap += () => taps++;
        Hand.Press(2000, 2000).PressSecond(200, 100).ReleaseSecond().Release();
        Assert.Equal(1, taps);
        Hand.Tap(100, 100);
        Assert.Equal(2, taps);
    }
}
