namespace Skelmoor.Engine;

/// <summary>Pulls a value to its goal, softly at both ends and never beyond it.</summary>
static class Spring
{
    /// <summary>Returns where the value is after one frame.</summary>
    /// <param name="speed">kept by the caller for the next frame</param>
    /// <param name="seconds">about how long the whole way takes</param>
    public static float Step(float from, float to, ref float speed, float seconds, float delta)
    {
        float pull = 2 / MathF.Max(0.0001f, seconds);
        float x = pull * delta;
        // Nearly e to the power of -x, and steady however long the frame took.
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
