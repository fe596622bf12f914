namespace Skelmoor;

/// <summary>Tells of every first contact with the screen, wherever it lands.</summary>
public sealed class GlobalTouchListener : Component, IFrame
{
    bool wasTouched;

    public event Action Tap = delegate { };

    public void OnFrame()
    {
        // A tap may have begun and ended since the last frame.
        if (!wasTouched && (EventSystem.IsTouched || IsTouched))
            Log.Guard(Tap);
        wasTouched = IsTouched;
    }

    static bool IsTouched => Input.IsHeld || Input.SecondFinger != null;
}
