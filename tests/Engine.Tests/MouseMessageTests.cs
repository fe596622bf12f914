namespace Skelmoor.Tests;

/// <summary>How Windows reports the mouse. This needs no window.</summary>
public sealed class MouseMessageTests
{
    const uint WheelMessage = 0x20A;

    [Theory]
    [InlineData(0x0078_0000, 1)]
    [InlineData(0xFF10_0000, -2)] // a fast wheel reports several steps at once
    [InlineData(0x001E_0008, 0.25f)] // a touchpad, while Ctrl is held
    public void The_wheel_scrolls_by_all_that_it_was_turned(long parameter, float steps) =>
        Assert.Equal(steps, MouseEvents.ReadMessage(WheelMessage, (nint)parameter, lParam: 0)!.Value.WheelSteps);
}
