/*
 * Stores a rectangle as four edges and derives the rest on demand; the constructor doesn't check
 * that Left and Bottom are the lower values.
 */
namespace Skelmoor.Engine;

/// <summary>An upright rectangle in units, y upwards.</summary>
public readonly record struct Area(float Left, float Bottom, float Right, float Top)
{
    /// <summary>
    /// Neutral for Within: the other area comes back unchanged.
    /// </summary>
    public static readonly Area Everywhere = new(
        float.NegativeInfinity, float.NegativeInfinity, float.PositiveInfinity, float.PositiveInfinity);

    public float Width => Right - Left;
    public float Height => Top - Bottom;
    public Vector2 Size => new(Width, Height);
    public Vector2 Middle => new((Left + Right) / 2, (Bottom + Top) / 2);

    public static Area Around(Vector2 middle, Vector2 size) =>
        new(middle.X - size.X / 2, middle.Y - size.Y / 2, middle.X + size.X / 2, middle.Y + size.Y / 2);

    /// <summary>
    /// Right and top edges are excluded, so areas sharing an edge never both contain a point.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= Left && point.X < Right && point.Y >= Bottom && point.Y < Top;

    /// <summary>What both cover; nothing is left if they don't meet.</summary>
    public Area Within(Area other)
    {
        float left = Math.Max(Left, other.Left);
        float bottom = Math.Max(Bottom, other.Bottom);
        // From 0–2 and 5–8, left is 5 and right is raised from 2 to 5, so Width is 0, not
        // negative.
        return new Area(left, bottom, Math.Max(left, Math.Min(Right, other.Right)), Math.Max(bottom, Math.Min(Top, other.Top)));
    }
}
