namespace Skelmoor.Tests;

/// <summary>Scrolling a list that is 1000 units high in a view of 400. At first the view shows the top of the list.</summary>
public sealed class ScrollRectTests : TouchTest
{
    readonly ScrollRect scroll;
    int clicks;

    public ScrollRectTests() : base(new PointerModule())
    {
        var view = AddPlate(0, 0, 400, 400);
        var content = AddPlate(0, -600, 400, 1000, view);
        // the list's first entry, at the top of the view
        AddPlate(0, 900, 400, 100, content).Add(new Button { Clicked = () => clicks++ });
        scroll = view.Add(new ScrollRect { Content = content.Rect, Horizontal = false });
        Frames(1);
    }

    /// <summary>How many units the list has moved up.</summary>
    float ScrollOffset => scroll.Content.AnchoredPosition.Y + 600;

    [Fact]
    public void A_few_pixels_are_a_click_and_more_are_a_scroll()
    {
        Hand.Press(200, 350).MoveBy(0, 4).Release();
        Assert.Equal((1, 0), (clicks, ScrollOffset));

        // the five pixels that start the drag don't count, and a finger that has rested before its release doesn't fling the list
        Hand.Press(200, 350).MoveBy(0, 5).MoveBy(0, 30, frames: 3).Wait(60).Release();
        Assert.Equal((1, 30), (clicks, ScrollOffset));
    }

    [Fact]
    public void After_a_fling_the_content_glides_until_it_slows_down_or_is_touched()
    {
        Hand.Press(200, 100).MoveBy(0, 100, frames: 5).Release();

        float atRelease = ScrollOffset;
        Assert.True(scroll.Velocity.Y > 500);
        Hand.Wait(400);
        Assert.Equal(0, scroll.Velocity.Y);
        Assert.InRange(ScrollOffset, atRelease + 100, 600);

        // a fling back, stopped by a touch
        float before = ScrollOffset;
        Hand.Press(200, 100).MoveBy(0, -100, frames: 5).Release().Wait(3).Press(200, 100).Wait(10);
        Assert.Equal(0, scroll.Velocity.Y);
        Assert.True(ScrollOffset < before);
    }

    [Fact]
    public void In_slow_frames_the_content_stays_under_the_finger_and_can_still_be_flung()
    {
        // without the five pixels that start the drag
        Hand.Press(200, 100).MoveBy(0, 105).Wait(60).Release();
        Assert.Equal(100, ScrollOffset);

        Input.Press(new Vector2(200, 100));
        Input.Release(new Vector2(200, 205));
        Frames(1, steps: 6);
        Assert.True(scroll.Velocity.Y > 500);
    }

    /// <summary>The pointer moves ten pixels in the frame of its release.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(6)]
    public void A_click_that_slips_moves_the_content_only_a_little_at_any_frame_rate(int stepsPerFrame)
    {
        Input.Press(new Vector2(200, 100));
        Input.Release(new Vector2(200, 110));
        Frames(1, stepsPerFrame);
        Hand.Wait(200);
        Assert.InRange(ScrollOffset, 5, 35);
    }

    /// <summary>How far the top of the list moves when it is pulled down by 100 units, and then by 300 in total.</summary>
    [Theory]
    [InlineData(ScrollRect.MovementType.Unrestricted, 100, 300)]
    [InlineData(ScrollRect.MovementType.Elastic, 48.35, 116.81)]
    [InlineData(ScrollRect.MovementType.Clamped, 0, 0)]
    [InlineData(ScrollRect.MovementType.ElasticClamped, 75, 100)]
    public void The_movement_type_decides_how_content_moves_past_an_edge(ScrollRect.MovementType movement, double by100, double by300)
    {
        scroll.Movement = movement;

        // the first five pixels only start the drag
        Hand.Press(200, 395).MoveBy(0, -5).MoveBy(0, -100);
        Assert.Equal(-by100, ScrollOffset, 0.01);
        Hand.MoveBy(0, -200);
        Assert.Equal(-by300, ScrollOffset, 0.01);

        scroll.Inertia = false;
        Hand.Release().Wait(60);
        Assert.Equal(0, scroll.Velocity.Y);
        Assert.InRange(ScrollOffset, movement == ScrollRect.MovementType.Unrestricted ? -300 : -0.5, 0);
    }

    [Fact]
    public void The_wheel_and_the_scrollbar_agree_on_the_position()
    {
        var bar = AddPlate(500, 0, 20, 400).Add(new Scrollbar { IsVertical = true, Handle = AddPlate(500, 0, 0, 0).Rect });
        scroll.VerticalScrollbar = bar;

        var positions = new List<float>();
        scroll.ValueChanged = position => positions.Add(position.Y);
        scroll.ScrollSensitivity = 60;
        Hand.Hover(200, 200).Scroll(-1).Wait(3);

        // one step is a tenth of the 600 units that don't fit into the view; 1 is the top
        Assert.Equal([0.9f], positions);
        Assert.Equal((0.9f, 0.4f), (bar.Value, bar.Size));

        // from the middle of the handle to the lower end of the bar
        Hand.Press(510, 300).MoveBy(0, -1000).Release().Wait(2);
        Assert.Equal(600, ScrollOffset);
    }

    [Fact]
    public void A_horizontal_list_follows_a_sideways_swipe_on_a_touchpad()
    {
        (scroll.Horizontal, scroll.Vertical) = (true, false);
        scroll.Content.SizeDelta = new(1000, 400);
        scroll.ScrollSensitivity = 60;
        Frames(1);
        float before = scroll.Content.AnchoredPosition.X;

        Hand.Hover(200, 200);
        Input.Scroll(wheel: 0.2f, sideways: -1);
        Frames(1);
        Assert.Equal(-60, scroll.Content.AnchoredPosition.X - before);
    }

    [Fact]
    public void A_scrollbar_with_auto_hide_is_hidden_while_all_content_fits()
    {
        var bar = AddPlate(500, 0, 20, 400).Add(new Scrollbar { IsVertical = true });
        scroll.VerticalScrollbar = bar;
        scroll.VerticalScrollbarVisibility = ScrollRect.ScrollbarVisibility.AutoHide;

        scroll.Content.SizeDelta = new(400, 401);
        Frames(1);
        Assert.True(bar.Object.Active);

        scroll.Content.SizeDelta = new(400, 400);
        Frames(1);
        Assert.False(bar.Object.Active);
    }

    [Fact]
    public void Only_code_moves_a_locked_scroll_view()
    {
        scroll.IsUpdatingPosition = false;
        Hand.Press(200, 100).MoveBy(0, 100, frames: 5).Release().Scroll(-5).Wait(10);
        Assert.Equal(0, ScrollOffset);
        scroll.VerticalNormalizedPosition = 0;
        Assert.Equal(600, ScrollOffset);
    }

    [Fact]
    public void A_scroll_view_on_game_time_stops_during_a_pause()
    {
        scroll.UseIndependentUpdate = false;
        scroll.Velocity = new Vector2(0, 1000);
        Clock.Scale = 0;
        Frames(5);
        Assert.Equal(0, ScrollOffset);
        Clock.Scale = 1;
        Frames(5);
        Assert.True(ScrollOffset > 50);
    }
}
