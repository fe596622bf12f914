/*
 * Plays pointer input at fixed positions on a canvas and checks which buttons and toggles react.
 * AddPlate places a graphic by its lower left corner and size, relative to its parent, and Hand
 * then taps, presses or hovers there. Callbacks count the clicks or record the changes, so the
 * expected counts add up over the steps of a test.
 */
namespace Skelmoor.Tests;

public sealed class ClickTests() : TouchTest(new PointerModule())
{
    [Fact]
    public void A_press_and_release_on_an_enabled_button_is_a_click_even_within_one_frame()
    {
        int clicks = 0;
        var button = AddPlate(100, 100, 50, 50).Add(new Button { Clicked = () => clicks++ });

        // a picture on the button, which passes its clicks on
        AddPlate(0, 0, 20, 20, button.Object);
        Hand.Tap(110, 110);
        Assert.Equal(1, clicks);

        // released beside the button: no click
        Hand.Press(140, 140);
        // 140,140 is on the button but outside its picture. The plate ends at 150, so the move by
        // 100 leaves it.
        Assert.Equal(SelectableState.Pressed, button.State);
        Hand.MoveBy(100, 0).Release();
        Assert.Equal(1, clicks);
        Assert.Equal(SelectableState.Normal, button.State);

        // Switching the window during a press ends it without a click.
        Hand.Press(110, 110).SwitchWindow();
        Assert.Equal(1, clicks);

        button.Interactable = false;
        Hand.Tap(110, 110);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void The_button_for_Enter_also_shows_the_pointer_over_it()
    {
        var button = AddPlate(100, 100, 50, 50).Add(new Button());
        EventSystem.Select(button.Object);
        Assert.Equal(SelectableState.Selected, button.State);

        // State has a single value, in which the pointer's highlight outranks the selection.
        Hand.Hover(110, 110);
        Assert.Equal(SelectableState.Highlighted, button.State);
    }

    [Fact]
    public void A_graphic_above_a_button_blocks_its_clicks()
    {
        int clicks = 0;
        AddPlate(100, 100, 50, 50).Add(new Button { Clicked = () => clicks++ });

        var overlay = AddPlate(0, 0, 500, 500);
        Hand.Tap(110, 110);
        Assert.Equal(0, clicks);

        var hits = new List<Graphic>();
        CanvasWalk.RaycastAll(new Vector2(110, 110), hits);
        // Hits are ordered from the top down: the overlay was added later, so it lies above the
        // button's plate.
        Assert.Equal([overlay.Require<Graphic>(), Canvas.Children[0].Require<Graphic>()], hits);

        // the overlay appears between press and release
        overlay.Active = false;
        Hand.Press(110, 110);
        overlay.Active = true;
        Hand.Release();
        Assert.Equal(0, clicks);

        // The overlay stays active and on top, but taps now pass through it.
        overlay.Require<Image>().IsRaycastTarget = false;
        Hand.Tap(110, 110);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Only_one_toggle_of_a_group_is_on_at_a_time()
    {
        var group = new SceneObject("group").Add<ToggleGroup>();
        var recorded = new List<string>();

        Toggle Add(string name, float x)
        {
            var toggle = AddPlate(x, 0, 50, 50).Add(new Toggle { ValueChanged = isOn => recorded.Add($"{name} {isOn}") });
            toggle.Group = group;
            return toggle;
        }

        var a = Add("a", 0);
        var b = Add("b", 100);
        // Switches "a" on without a record, so that the list holds only what the taps cause.
        a.SetIsOnWithoutNotify(true);

        // a, b and b again; taps on the toggle that is already on change nothing
        Hand.Tap(10, 10).Tap(110, 10).Tap(110, 10);
        // The old toggle reports that it is off before the new one reports that it is on.
        Assert.Equal(["a False", "b True"], recorded);
        Assert.Equal(b, group.Selected);

        // Now a tap may switch off the only toggle that is on, which leaves the group without a
        // selection.
        group.AllowsNone = true;
        Hand.Tap(110, 10);
        Assert.Null(group.Selected);
    }
}
