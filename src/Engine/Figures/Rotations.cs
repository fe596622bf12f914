namespace Skelmoor.Engine;

/// <summary>Rotations as unit vectors (cosine, sine), so that adding two angles is one complex product.</summary>
static class Rotations
{
    public static Vector2 FromDegrees(float degrees)
    {
        if (degrees == 0)
            return Vector2.UnitX;

        var (sine, cosine) = MathF.SinCos(degrees * (MathF.PI / 180));
        return new Vector2(cosine, sine);
    }

    public static Vector2 Add(Vector2 a, Vector2 b) => new(a.X * b.X - a.Y * b.Y, a.X * b.Y + a.Y * b.X);

    public static Vector2 Subtract(Vector2 a, Vector2 b) => new(a.X * b.X + a.Y * b.Y, a.Y * b.X - a.X * b.Y);

    /// <summary>Interpolates between two rotations, along the shorter way.</summary>
    public static Vector2 Lerp(Vector2 from, Vector2 to, float amount)
    {
        var difference = Subtract(to, from);
        var (sine, cosine) = MathF.SinCos(MathF.Atan2(difference.Y, difference.X) * amount);
        return Add(from, new Vector2(cosine, sine));
    }
}
