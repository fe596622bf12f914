namespace Skelmoor;

public static class UnitMath
{
    /// <summary>How long two stretches run side by side: 0 if they only touch, negative for the gap between them.</summary>
    public static float GetIntersectionSizeOf2Segments(float seg1left, float seg1right, float seg2left, float seg2right) =>
        MathF.Min(seg1right, seg2right) - MathF.Max(seg1left, seg2left);
}
