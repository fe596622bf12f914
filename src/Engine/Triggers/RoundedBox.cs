namespace Skelmoor.Engine;

/// <summary>
/// A box around the origin with round corners, met by a point: so meet any two footprints, one shrunk and the other grown by it.
/// </summary>
readonly record struct RoundedBox(Vector2 Half, float Radius)
{
    public bool Contains(Vector2 point) =>
        Vector2.Max(Vector2.Abs(point) - Half, Vector2.Zero).LengthSquared() <= Radius * Radius;

    /// <returns>the share of the way at which a point on it first touches the box; none if it passes by</returns>
    public float? FirstTouch(Vector2 from, Vector2 to)
    {
        if (Contains(from))
            return 0;
        var way = to - from;
        if (EnterSquare(from, way) is not { } entry)
            return null;
        var place = from + way * entry;
        var beyond = Vector2.Abs(place) - Half;
        if (beyond.X <= 0 || beyond.Y <= 0)
            return entry;
        // At a corner of the square around the box only its round part counts.
        return EnterCircle(from - Vector2.CopySign(Half, place), way);
    }

    float? EnterSquare(Vector2 from, Vector2 way)
    {
        float entry = 0, exit = 1;
        for (int axis = 0; axis < 2; axis++)
        {
            float reach = Half[axis] + Radius;
            if (way[axis] == 0)
            {
                if (MathF.Abs(from[axis]) > reach)
                    return null;
                continue;
            }
            float a = (-reach - from[axis]) / way[axis];
            float b = (reach - from[axis]) / way[axis];
            entry = Math.Max(entry, Math.Min(a, b));
            exit = Math.Min(exit, Math.Max(a, b));
        }
        return entry <= exit ? entry : null;
    }

    float? EnterCircle(Vector2 from, Vector2 way)
    {
        float square = way.LengthSquared();
        float half = Vector2.Dot(from, way);
        float root = half * half - square * (from.LengthSquared() - Radius * Radius);
        if (root < 0)
            return null;
        float entry = (-half - MathF.Sqrt(root)) / square;
        return entry is >= 0 and <= 1 ? entry : null;
    }
}
