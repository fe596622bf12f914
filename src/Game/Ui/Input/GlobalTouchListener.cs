namespace Skelmoor;

/// <summary>Reports every first touch of the screen, wherever it is.</summary>
public sealed class GlobalTouchListener : Component, IFrameHandler
{
    bool wasTouched;

    public event Action Tap = delegate { };

    public void OnFrame()
    {
        // A tap may have started and ended since the last frame.
        if (!wasTouched && (EventSystem.WasPointerPressed || IsTouched))
            Log.SafeInvoke(Tap);

        wasTouched = IsTouched;
    }

    static bool IsTouched => Input.IsPointerDown || Input.SecondFinger != null;
}
