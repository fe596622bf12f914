namespace Skelmoor.Tests;

/// <summary>
/// Simulates the mouse and a second finger frame by frame, so that a script always gives the same result. Positions are in pixels from the
/// lower left corner of the picture.
/// </summary>
public sealed class Hand
{
    /// <summary>Called after each frame.</summary>
    public Action AfterFrame { get; init; } = delegate { };

    public Hand Wait(int frames = 1)
    {
        for (int i = 0; i < frames; i++)
        {
            Frame.Run(Clock.StepLength);
            AfterFrame();
        }

        return this;
    }

    public Hand Hover(float x, float y)
    {
        Input.Move(new Vector2(x, y));
        return Wait();
    }

    public Hand Press(float x, float y)
    {
        Input.Press(new Vector2(x, y));
        return Wait();
    }

    /// <summary>Moves in equal steps, with or without a pressed button.</summary>
    public Hand MoveBy(float x, float y, int frames = 1)
    {
        var from = Input.PointerPosition;
        for (int i = 1; i <= frames; i++)
        {
            Input.Move(from + new Vector2(x, y) * i / frames);
            Wait();
        }

        return this;
    }

    public Hand Release()
    {
        Input.Release(Input.PointerPosition);
        return Wait();
    }

    /// <summary>Opens another window while the button is held. It is released there.</summary>
    public Hand SwitchWindow()
    {
        Input.CancelPress();
        return Wait();
    }

    /// <summary>Presses and releases within one frame, as a touchpad does.</summary>
    public Hand Tap(float x, float y)
    {
        Input.Press(new Vector2(x, y));
        Input.Release(new Vector2(x, y));
        return Wait();
    }

    public Hand Scroll(float wheel)
    {
        Input.Scroll(wheel);
        return Wait();
    }

    /// <summary>Puts a second finger down.</summary>
    public Hand PressSecond(float x, float y)
    {
        Input.SecondFinger = new Vector2(x, y);
        return Wait();
    }

    /// <summary>Moves the second finger; the first stays where it is.</summary>
    public Hand MoveSecondBy(float x, float y, int frames = 1)
    {
        var from = Input.SecondFinger!.Value;
        for (int i = 1; i <= frames; i++)
        {
            Input.SecondFinger = from + new Vector2(x, y) * i / frames;
            Wait();
        }

        return this;
    }

    public Hand ReleaseSecond()
    {
        Input.SecondFinger = null;
        return Wait();
    }
}
