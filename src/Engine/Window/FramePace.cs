namespace Skelmoor.Engine;

/// <summary>Decides when each frame begins. All times are in seconds.</summary>
/// <param name="start">when the first frame could begin</param>
sealed class FramePace(double start)
{
    /// <summary>Time by which a frame may begin too early.</summary>
    const double MaxEarlySeconds = 0.0005;

    /// <summary>Share of a frame that the game makes up for after a slow one. Anything longer delays all later frames.</summary>
    const double MaxLateness = 0.9;

    /// <summary>
    /// Share of its lateness by which a late frame delays all later ones, so that the game follows a screen that is slightly slower.
    /// </summary>
    const double DelayPerLateness = 0.05;

    /// <summary>Minimum average length of frames on a slow computer, in normal frames.</summary>
    const double MinSlowLength = 1.25;

    /// <summary>Share of the last frame in <see cref="averageLength"/>.</summary>
    const double LastFrameShare = 0.2;

    /// <summary>How many more frames have to wait than not before it is clear that the screen doesn't set the pace.</summary>
    const int MaxWaits = 600;

    double dueTime = start;

    /// <summary>When the last frame ended.</summary>
    double lastEnd = start;

    /// <summary>Average length of the latest frames, in normal frames.</summary>
    double averageLength = 1;

    /// <summary>Whether the last frame was shorter than a normal one.</summary>
    bool wasShort;

    /// <summary>Frames that had to wait for their due time minus those that didn't, but at least 0.</summary>
    int waits;

    /// <summary>
    /// Returns when the next frame is due. If that was shortly before now, the frame begins at once, but counts as begun in time, so that a
    /// fight takes one step per frame.
    /// </summary>
    /// <param name="now">when the last frame ended</param>
    /// <param name="isScreenAwaited">
    /// whether frames should end when the screen shows a picture. Not all drivers wait for that, and some screens are faster than the game.
    /// </param>
    public double PlanFrame(double now, double frameSeconds, bool isScreenAwaited)
    {
        // If the screen sets the pace, aim slightly higher, or each frame might wait for the screen and then for its due time. If it
        // doesn't, aiming higher would add frames between two steps of a fight, in which nothing moves.
        if (isScreenAwaited && waits < MaxWaits)
            frameSeconds *= 0.998;

        // The last frame began before it was due if the player has returned to the window.
        dueTime = Math.Min(dueTime, now) + frameSeconds;
        double late = now - dueTime;

        // A slow computer can't make up for its late frames. If it tried, some frames would have one step of a fight, and others three.
        // But if a frame was short, the next may only have missed a picture of the screen.
        double length = (now - lastEnd) / frameSeconds;
        averageLength = double.Lerp(averageLength, length, LastFrameShare);
        bool isSlow = averageLength >= MinSlowLength && !wasShort;
        bool canMakeUp = late <= MaxLateness * frameSeconds && !isSlow;
        lastEnd = now;
        wasShort = length < 1;

        if (late > 0)
            dueTime = canMakeUp ? dueTime + late * DelayPerLateness : now;

        // If the last frame has waited for a screen that is slightly faster, waiting again would miss a picture now and then.
        bool hasToWait = dueTime - now > MaxEarlySeconds;
        if (isScreenAwaited)
            waits = Math.Clamp(waits + (hasToWait ? 1 : -1), 0, MaxWaits);

        if (!hasToWait)
            dueTime = Math.Min(dueTime, now);

        return dueTime;
    }
}
