namespace Skelmoor;

/// <summary>Turns an endless loop without waits into an error that names the unit.</summary>
public sealed class TimelessWhileChecker
{
    const int MaxIterations = 1000;

    int lastTick = -1;
    int iterationsInTick;

    /// <summary>Counts a pass of the loop, and throws if there are too many within one tick.</summary>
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
