namespace Skelmoor;

/// <summary>Turns a loop that never waits into an error that names the unit.</summary>
public sealed class TimelessWhileChecker
{
    const int MaxIterations = 1000;

    int lastTick = -1;
    int iterationsInTick;

    /// <summary>Notes a pass of a loop, at its top.</summary>
    public void CheckTimelessWhile(Func<string> getLogData)
    {
        if (lastTick != Game.Ticks)
        {
            lastTick = Game.Ticks;
            iterationsInTick = 0;
            return;
        }
        if (++iterationsInTick > MaxIterations)
            throw new InvalidOperationException($"TimelessWhileChecker. Detected max iterations: {getLogData()}");
    }
}
