namespace Skelmoor.Engine;

/// <summary>
/// A rounded box around the origin. Two footprints touch if the vector between their centres ends in a box as large as both together.
/// </summary>
readonly record struct RoundedBox(Vector2 HalfSize, float Radius)
{
    public bool Contains(Vector2 point) =>
        Vector2.Max(Vector2.Abs(point) - HalfSize, Vector2.Zero).LengthSquared() <= Radius * Radius;

    /// <summary>Returns the share of its path at which a point first touches the box; null if it misses.</summary>
    public float? FindFirstTouch(Vector2 from, Vector2 to)
    {
        if (Contains(from))
            return 0;

        var movement = to - from;
        if (FindBoxEntry(from, movement) is not { } entry)
            return null;

        var touchPoint = from + movement * entry;
        var beyond = Vector2.Abs(touchPoint) - HalfSize;
        if (beyond.X <= 0 || beyond.Y <= 0)
            return entry;

        // At a corner of the bounding box, only the rounded part counts.
        var circleCenter = Vector2.CopySign(HalfSize, touchPoint);
        return FindCircleEntry(from - circleCenter, movement);
    }

    float? FindBoxEntry(Vector2 from, Vector2 movement)
    {
        float entry = 0;
        float exit = 1;
        for (int axis = 0; axis < 2; axis++)
        {
            float reach = HalfSize[axis] + Radius;
            if (movement[axis] == 0)
            {
                if (MathF.Abs(from[axis]) > reach)
                    return null;

                continue;
            }

            float atLowEdge = (-reach - from[axis]) / movement[axis];
            float atHighEdge = (reach - from[axis]) / movement[axis];
            entry = Math.Max(entry, Math.Min(atLowEdge, atHighEdge));
            exit = Math.Min(exit, Math.Max(atLowEdge, atHighEdge));
        }

        return entry <= exit ? entry : null;
    }

    float? FindCircleEntry(Vector2 from, Vector2 movement)
    {
        // The point is on the circle where |from + share * movement| = Radius: a * share² + 2b * share + c = 0.
        float a = movement.LengthSquared();
        float b = Vector2.Dot(from, movement);
        float c = from.LengthSquared() - Radius * Radius;
        float discriminant = b * b - a * c;
        if (discriminant < 0)
            return null;

        float entry = (-b - MathF.Sqrt(discriminant)) / a;
        return entry is >= 0 and <= 1 ? entry : null;
    }
}
