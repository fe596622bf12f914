namespace Skelmoor.Engine;

/// <summary>Moves a value smoothly to its goal without overshooting, like a critically damped spring.</summary>
static class Spring
{
    /// <summary>Returns the value after one frame.</summary>
    /// <param name="speed">current speed, which the caller keeps for the next frame</param>
    /// <param name="seconds">approximate duration of the whole movement</param>
    public static float Step(float from, float to, ref float speed, float seconds, float delta)
    {
        float pull = 2 / MathF.Max(0.0001f, seconds);
        float x = pull * delta;
        // Approximates e to the power of -x, which is stable for any frame time.
        float kept = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float way = from - to;
        float push = (speed + pull * way) * delta;
        speed = (speed - pull * push) * kept;
        float next = to + (way + push) * kept;
        bool isBeyond = to > from == next > to;
        if (!isBeyond)
            return next;
        speed = 0;
        return to;
    }
}
