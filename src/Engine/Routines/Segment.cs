namespace Skelmoor.Skedra;

/// <summary>The point of a frame at which a routine is stepped, and with it the clock that its waits follow.</summary>
public enum Segment
{
    Invalid = -1,

    /// <summary>Once a frame on scaled time: stands still in a pause.</summary>
    Frame,

    /// <summary>Sixty times a second of game time: all that decides a fight.</summary>
    FixedStep,

    /// <summary>As <see cref="Frame"/>, after all other work of the frame.</summary>
    LateFrame,

    /// <summary>About seven times a second of real time.</summary>
    Slow,

    /// <summary>Once a frame on real time: goes on in a pause.</summary>
    Realtime,
}
