namespace Skelmoor;

public static class UnitMath
{
    /// <summary>Returns the overlap of two segments: 0 if they only touch, negative for a gap.</summary>
    public static float GetIntersectionSizeOf2Segments(float seg1left, float seg1right, float seg2left, float seg2right) =>
        MathF.Min(seg1right, seg2right) - MathF.Max(seg1left, seg2left);

    /// <summary>Whether the two overlap or touch.</summary>
    public static bool Intersects(IBounds one, IBounds other) =>
        GetIntersectionSizeOf2Segments(one.Left, one.Right, other.Left, other.Right) >= 0
        && GetIntersectionSizeOf2Segments(one.Front, one.Back, other.Front, other.Back) >= 0;
}
