namespace Skelmoor.Tests;

public sealed class TouchTests() : TouchTest(new TwoFingerInputModule())
{
    /// <summary>The button is from 100 to 200. The finger is lifted slightly beside it, over another element.</summary>
    [Theory]
    [InlineData(1, 204, true)]
    [InlineData(1, 205, false)]
    [InlineData(2, 208, true)]
    [InlineData(2, 210, false)]
    public void A_finger_that_slides_slightly_off_a_button_still_clicks_it(int scale, float releaseX, bool expectsClick)
    {
        Canvas.Require<Canvas>().ScaleFactor = scale;
        Frames(1);

        bool isClicked = false;
        AddPlate(100f / scale, 0, 100f / scale, 100).Add(new Button { Clicked = () => isClicked = true });
        AddPlate(200f / scale, 0, 100f / scale, 100);
        Hand.Press(150, 50).MoveBy(releaseX - 150, 0).Release();
        Assert.Equal(expectsClick, isClicked);
    }

    [Fact]
    public void An_element_that_covers_part_of_a_button_blocks_the_click_there()
    {
        bool isClicked = false;
        AddPlate(100, 0, 100, 100).Add(new Button { Clicked = () => isClicked = true });
        AddPlate(150, 0, 100, 100);
        Hand.Press(120, 50).MoveBy(50, 0).Release();
        Assert.False(isClicked);
    }

    [Fact]
    public void An_inverse_scroll_view_moves_against_the_finger()
    {
        var view = AddPlate(0, 0, 400, 400);
        var content = AddPlate(-300, 0, 1000, 400, view);
        view.Add(new InverseScrollRect { Content = content.Rect });
        Hand.Press(200, 200).MoveBy(5, 0).MoveBy(50, 0);
        Assert.Equal(-350, content.Rect.AnchoredPosition.X);
    }

    [Fact]
    public void The_frame_rate_stays_high_until_a_scroll_view_has_stopped()
    {
        var view = AddPlate(0, 0, 400, 400);
        var content = AddPlate(-300, 0, 1000, 400, view);
        var scroll = view.Add(new InverseScrollRect { Content = content.Rect });
        view.Add<InverseScrollRectWatchDog>();

        bool IsFrameRateHigh() => FpsManager.Instance.RequestsToString().Contains(nameof(InverseScrollRectWatchDog));

        Hand.Press(200, 200);
        Assert.True(IsFrameRateHigh());
        Hand.Release();
        Assert.False(IsFrameRateHigh());

        Hand.Press(200, 200).MoveBy(60, 0, frames: 4).Release();
        Assert.True(IsFrameRateHigh());

        while (scroll.Velocity != default)
            Hand.Wait();

        Hand.Wait();
        Assert.False(IsFrameRateHigh());

        Hand.Press(200, 200);
        view.Active = false;
        Assert.False(IsFrameRateHigh());
    }

    [Fact]
    public void The_content_of_a_held_button_sinks_while_the_pointer_is_on_it()
    {
        var plate = AddPlate(100, 0, 100, 100);
        var label = AddPlate(10, 20, 10, 10, plate);
        var button = plate.Add<PressableButton>();
        string events = "";
        button.Pressed += () => events += "pressed ";
        button.Released += () => events += "released";
        plate.Add(new MovableButton { Content = label });

        float Height() => label.Rect.AnchoredPosition.Y;

        Hand.Press(150, 50);
        Assert.Equal(12, Height());
        Hand.MoveBy(100, 0);
        Assert.Equal(20, Height());
        Hand.MoveBy(-100, 0);
        Assert.Equal(12, Height());
        Hand.MoveBy(100, 0).Release();
        Assert.Equal((20, "pressed released"), (Height(), events));

        button.Interactable = false;
        Hand.Press(150, 50);
        Assert.Equal(20, Height());
    }

    [Fact]
    public void Objects_on_the_road_take_clicks_after_the_interface_and_before_the_ground()
    {
        string hit = "";

        void AddButton(SceneObject it, string name) => it.Add(new Button { Clicked = () => hit += name + " " });

        AddButton(AddPlate(0, 0, 100, 720), "interface");
        Canvas.Require<Canvas>().Camera!.Order = 1;

        var roadCamera = new SceneObject("road camera") { Position = new Vector3(1000, 50, 0) }.Add(new Camera { Zoom = 2 });
        var ground = new SceneObject("ground");
        ground.Add(new Canvas { Camera = roadCamera, ScaleFactor = 2, Order = -1 });
        ground.Add<RaycastableGraphic>();
        AddButton(ground, "ground");

        var farBarrel = new SceneObject("far barrel") { Position = new Vector3(1000, 50, 20) };
        var nearBarrel = new SceneObject("near barrel") { Position = new Vector3(1010, 50, 10) };
        AddButton(farBarrel, "far");
        AddButton(nearBarrel, "near");
        RaycastableGraphic.AddTouchArea(farBarrel, new Bounds(-10, 0, 10, 30), roadCamera);

        var touch = RaycastableGraphic.AddTouchArea(nearBarrel, new Bounds(-10, 0, 10, 30), roadCamera);
        Frames(1);

        // on the button, beside it, on the far barrel, and where the near barrel covers it
        Hand.Tap(50, 360).Tap(200, 360).Tap(625, 400).Tap(645, 400);
        Assert.Equal("interface ground far near ", hit);
        touch.IsRaycastTarget = false;
        Hand.Tap(645, 400);
        Assert.EndsWith("near far ", hit);
    }
}
