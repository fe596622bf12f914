namespace Skelmoor.Engine;

/// <summary>An axis-aligned rectangle in units, with y pointing up.</summary>
public readonly record struct Bounds(float Left, float Bottom, float Right, float Top)
{
    public static readonly Bounds Infinite = new(
        float.NegativeInfinity, float.NegativeInfinity, float.PositiveInfinity, float.PositiveInfinity);

    public float Width => Right - Left;
    public float Height => Top - Bottom;
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new((Left + Right) / 2, (Bottom + Top) / 2);

    public static Bounds FromCenter(Vector2 center, Vector2 size) =>
        new(center.X - size.X / 2, center.Y - size.Y / 2, center.X + size.X / 2, center.Y + size.Y / 2);

    public bool Contains(Vector2 point) => point.X >= Left && point.X < Right && point.Y >= Bottom && point.Y < Top;

    public bool Overlaps(Bounds other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;

    /// <summary>Returns this area with a margin around it.</summary>
    public Bounds Expand(float margin) => new(Left - margin, Bottom - margin, Right + margin, Top + margin);

    /// <summary>Returns the intersection. Its width or height is 0 if the areas don't meet.</summary>
    public Bounds Intersect(Bounds other)
    {
        float left = Math.Max(Left, other.Left);
        float bottom = Math.Max(Bottom, other.Bottom);
        float right = Math.Min(Right, other.Right);
        float top = Math.Min(Top, other.Top);
        return new Bounds(left, bottom, Math.Max(left, right), Math.Max(bottom, top));
    }

    /// <summary>Returns the smallest area that contains both.</summary>
    public Bounds Union(Bounds other) =>
        new(Math.Min(Left, other.Left), Math.Min(Bottom, other.Bottom), Math.Max(Right, other.Right), Math.Max(Top, other.Top));

    /// <summary>Returns the bounding box of this area after a transformation.</summary>
    public Bounds Transform(in Matrix3x2 matrix)
    {
        var a = Vector2.Transform(new Vector2(Left, Bottom), matrix);
        var b = Vector2.Transform(new Vector2(Left, Top), matrix);
        var c = Vector2.Transform(new Vector2(Right, Bottom), matrix);
        var d = Vector2.Transform(new Vector2(Right, Top), matrix);
        var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new Bounds(low.X, low.Y, high.X, high.Y);
    }
}
