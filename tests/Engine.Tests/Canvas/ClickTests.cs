namespace Skelmoor.Tests;

public sealed class ClickTests : EngineTest
{
    readonly Hand hand = new();
    readonly SceneObject canvas;

    public ClickTests()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        canvas = new SceneObject("canvas");
        canvas.Add(new Canvas { Camera = camera });
        new SceneObject("events").Add<PointerModule>();
        // A canvas lies before its camera from the first frame on.
        Frames(1);
    }

    /// <summary>A plate whose lower left corner stands at that place of the screen.</summary>
    SceneObject AddPlate(float x, float y, float size, SceneObject? parent = null)
    {
        var plate = new SceneObject("plate", parent ?? canvas);
        var rect = plate.Add<Rect>();
        rect.Pivot = rect.AnchorMin = rect.AnchorMax = default;
        rect.SizeDelta = new Vector2(size);
        rect.AnchoredPosition = new Vector2(x, y);
        plate.Add<Image>();
        return plate;
    }

    [Fact]
    public void A_button_hears_each_click_even_one_shorter_than_a_frame()
    {
        int clicks = 0;
        var button = AddPlate(100, 100, 50).Add(new Button { Clicked = () => clicks++ });
        AddPlate(0, 0, 20, button.Object);
        hand.Tap(110, 110);
        Assert.Equal(1, clicks);
        hand.Press(140, 140);
        Assert.Equal(SelectableState.Pressed, button.State);
        hand.MoveBy(100, 0).Release();
        Assert.Equal(1, clicks);

        button.Interactable = false;
        hand.Tap(110, 110);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void What_lies_above_takes_the_click_away()
    {
        int clicks = 0;
        AddPlate(100, 100, 50).Add(new Button { Clicked = () => clicks++ });
        var overlay = AddPlate(0, 0, 500);
        hand.Tap(110, 110);
        Assert.Equal(0, clicks);

        overlay.Active = false;
        hand.Press(110, 110);
        overlay.Active = true;
        hand.Release();
        Assert.Equal(0, clicks);

        overlay.Get<Image>()!.CatchesPointer = false;
        hand.Tap(110, 110);
        Assert.Equal(1, clicks);
    }
}
