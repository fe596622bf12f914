using static Skelmoor.Corners;

namespace Skelmoor;

/// <summary>
/// A balloon's position beside its source: the side, and the offset along it while the arrow stays in place. <see cref="Find"/> returns
/// the one that covers least. All areas use the same units.
/// </summary>
/// <param name="Corner">the side of the balloon that faces the source</param>
/// <param name="Offset">offset to the right or upwards</param>
/// <param name="Hidden">square units of important content that the balloon covers</param>
readonly record struct BalloonPlacement(CornerType Corner, float Offset, float Hidden)
{
    /// <summary>Keeps the arrow away from the bubble's round corners.</summary>
    const float ArrowMargin = 12;

    const float OffsetStep = 6;

    /// <summary>Width of the arrow's part between the bubble and the source.</summary>
    const float ArrowWidth = 10;

    /// <summary>Cost of using another side than the preferred one, and of each unit of offset. A covered square unit costs 1.</summary>
    const float OtherSideCost = 2, OffsetCost = 0.01f;

    /// <summary>Cost of each square unit outside the visible area, where the text can't be read.</summary>
    const float OutsideCost = 5;

    static readonly CornerType[] sides = [CornerType.Bottom, CornerType.Top, CornerType.Right, CornerType.Left];

    /// <summary>Returns the position with the lowest cost: where the balloon covers least and is closest to the preferred one.</summary>
    /// <param name="overlap">units by which the arrow overlaps the source, by side</param>
    /// <param name="visibleArea">the area that should contain the whole bubble</param>
    /// <param name="obstacles">areas that should stay visible</param>
    public static BalloonPlacement Find(
        Bounds source, Vector2 bubbleSize, CornerType preferred, Func<CornerType, float> overlap,
        Bounds visibleArea, IReadOnlyList<Bounds> obstacles)
    {
        var best = new BalloonPlacement(preferred, Offset: 0, Hidden: 0);
        float lowestCost = float.PositiveInfinity;
        foreach (var side in sides)
        {
            var start = GetBubbleArea(side, source, bubbleSize, overlap(side));
            float areaUnderArrow = GetArrowCoverage(start, source, side, obstacles);
            foreach (float offset in GetOffsets(side, start, visibleArea))
            {
                var area = Shift(start, side, offset);
                float outsideArea = GetSurfaceArea(area) - GetSurfaceArea(area.Intersect(visibleArea));
                float cost = (side == preferred ? 0 : OtherSideCost) + MathF.Abs(offset) * OffsetCost + outsideArea * OutsideCost;
                float hiddenArea = areaUnderArrow;
                // Once the cost exceeds the lowest one, this position can't be the best any more.
                for (int i = 0; i < obstacles.Count && cost + hiddenArea < lowestCost; i++)
                    hiddenArea += GetSurfaceArea(area.Intersect(obstacles[i]));

                if (cost + hiddenArea < lowestCost)
                {
                    best = new BalloonPlacement(side, offset, hiddenArea);
                    lowestCost = cost + hiddenArea;
                }
            }
        }

        return best;
    }

    /// <summary>Returns the possible offsets: first the one closest to 0 that fits the area, then others in steps.</summary>
    static IEnumerable<float> GetOffsets(CornerType side, Bounds start, Bounds visibleArea)
    {
        // Between the low and the high offset, the whole bubble is in the area.
        var (low, high, length) = IsVertical(side)
            ? (visibleArea.Left - start.Left, visibleArea.Right - start.Right, start.Width)
            : (visibleArea.Bottom - start.Bottom, visibleArea.Top - start.Top, start.Height);
        float neededOffset = low > 0 ? low : Math.Min(0, high);
        yield return neededOffset;

        float max = Math.Max(0, length / 2 - ArrowMargin);
        for (float offset = -max; offset <= max; offset += OffsetStep)
        {
            if (offset >= low && offset <= high)
                yield return offset;
        }
    }

    static Bounds GetBubbleArea(CornerType side, Bounds source, Vector2 size, float overlap)
    {
        float gap = ArrowSpace - overlap;
        var distance = source.Size / 2 + size / 2 + new Vector2(gap);
        return Bounds.FromCenter(source.Center - GetSourceDirection(side) * distance, size);
    }

    static Bounds Shift(Bounds area, CornerType side, float offset) =>
        Bounds.FromCenter(area.Center + GetOffsetDirection(side) * offset, area.Size);

    static float GetArrowCoverage(Bounds bubble, Bounds source, CornerType side, IReadOnlyList<Bounds> obstacles)
    {
        var direction = GetSourceDirection(side);
        var bubbleEdge = bubble.Center + direction * bubble.Size / 2;
        var sourceEdge = source.Center - direction * source.Size / 2;
        var arrowSize = IsVertical(side) ? new Vector2(ArrowWidth, ArrowSpace) : new Vector2(ArrowSpace, ArrowWidth);
        var arrow = Bounds.FromCenter((bubbleEdge + sourceEdge) / 2, arrowSize);

        float hiddenArea = 0;
        for (int i = 0; i < obstacles.Count; i++)
            hiddenArea += GetSurfaceArea(arrow.Intersect(obstacles[i]));

        return hiddenArea;
    }

    static float GetSurfaceArea(Bounds area) => area.Width * area.Height;

    static bool IsVertical(CornerType side) => side is CornerType.Bottom or CornerType.Top;

    /// <summary>Returns the direction in which a balloon with its arrow on this side can be shifted.</summary>
    public static Vector2 GetOffsetDirection(CornerType side) => IsVertical(side) ? Vector2.UnitX : Vector2.UnitY;

    /// <summary>Returns the direction from the balloon to its source.</summary>
    public static Vector2 GetSourceDirection(CornerType side) => side switch
    {
        CornerType.Right => Vector2.UnitX,
        CornerType.Left => -Vector2.UnitX,
        CornerType.Bottom => -Vector2.UnitY,
        _ => Vector2.UnitY,
    };
}
