namespace Skelmoor.Engine;

/// <summary>Moves a value smoothly to its target without overshooting, like a critically damped spring.</summary>
static class Spring
{
    /// <summary>Returns the value after one frame.</summary>
    /// <param name="speed">current speed, which the caller keeps for the next frame</param>
    /// <param name="seconds">approximate duration of the whole movement</param>
    public static float Step(float from, float to, ref float speed, float seconds, float delta)
    {
        float frequency = 2 / MathF.Max(0.0001f, seconds);
        float x = frequency * delta;
        // Approximates e to the power of -x, which is stable for any frame time.
        float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);

        float offset = from - to;
        float impulse = (speed + frequency * offset) * delta;
        speed = (speed - frequency * impulse) * decay;
        float next = to + (offset + impulse) * decay;

        bool isRising = to > from;
        bool isAbove = next > to;
        bool hasOvershot = isRising == isAbove;
        if (!hasOvershot)
            return next;

        speed = 0;
        return to;
    }
}
