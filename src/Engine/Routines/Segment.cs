namespace Skelmoor.Skedra;

/// <summary>When routines run within a frame, and which clock their waits use.</summary>
public enum Segment
{
    Invalid = -1,

    /// <summary>Once per frame on scaled time, which stops during a pause.</summary>
    Frame,

    /// <summary>Sixty times per second of game time, for everything that affects a fight.</summary>
    FixedStep,

    /// <summary>Like <see cref="Frame"/>, but after all other work of the frame.</summary>
    LateFrame,

    /// <summary>About seven times per second of real time.</summary>
    Slow,

    /// <summary>Once per frame on real time, which continues during a pause.</summary>
    Realtime,
}
