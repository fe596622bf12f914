using static Skelmoor.Corners;

namespace Skelmoor;

/// <summary>
/// A balloon's position beside its source: the side, and the offset along it while the arrow stays in place. <see cref="Find"/> returns
/// the one that covers least. All areas use the same units.
/// </summary>
/// <param name="Corner">the side of the balloon that faces the source</param>
/// <param name="Slide">offset to the right or upwards</param>
/// <param name="Hidden">square units of important content that the balloon covers</param>
readonly record struct FreePlace(CornerType Corner, float Slide, float Hidden)
{
    /// <summary>Keeps the arrow away from the bubble's round corners.</summary>
    const float ArrowMargin = 12;

    const float SlideStep = 6;

    /// <summary>Width of the arrow's part between the bubble and the source.</summary>
    const float ArrowWidth = 10;

    /// <summary>Cost of using another side than the preferred one, and of each unit of offset. A covered square unit costs 1.</summary>
    const float OtherSideCost = 2, SlideCost = 0.01f;

    /// <summary>Cost of each square unit outside the visible area, where the text can't be read.</summary>
    const float OutsideCost = 5;

    static readonly CornerType[] sides = [CornerType.Bottom, CornerType.Top, CornerType.Right, CornerType.Left];

    /// <summary>Returns the position with the lowest cost: where the balloon covers least and is closest to the preferred one.</summary>
    /// <param name="overlap">units by which the arrow overlaps the source, by side</param>
    /// <param name="room">the area that should contain the whole bubble</param>
    /// <param name="sights">areas that should stay visible</param>
    public static FreePlace Find(
        Area source, Vector2 bubble, CornerType wanted, Func<CornerType, float> overlap, Area room, IReadOnlyList<Area> sights)
    {
        var best = new FreePlace(wanted, 0, 0);
        float least = float.PositiveInfinity;
        foreach (var side in sides)
        {
            var start = BubbleAt(side, source, bubble, overlap(side));
            float underArrow = HiddenByArrow(start, source, side, sights);
            foreach (float slide in SlidesOf(side, start, room))
            {
                var place = Moved(start, side, slide);
                float outside = Surface(place) - Surface(place.Within(room));
                float cost = (side == wanted ? 0 : OtherSideCost) + MathF.Abs(slide) * SlideCost + outside * OutsideCost;
                float hidden = underArrow;
                for (int i = 0; i < sights.Count && cost + hidden < least; i++)
                    hidden += Surface(place.Within(sights[i]));
                if (cost + hidden < least)
                {
                    best = new FreePlace(side, slide, hidden);
                    least = cost + hidden;
                }
            }
        }
        return best;
    }

    /// <summary>Returns the possible offsets: first the smallest one that fits the area, then in steps.</summary>
    static IEnumerable<float> SlidesOf(CornerType side, Area start, Area room)
    {
        var (low, high, length) = IsUpright(side)
            ? (room.Left - start.Left, room.Right - start.Right, start.Width)
            : (room.Bottom - start.Bottom, room.Top - start.Top, start.Height);
        float needed = low > 0 ? low : Math.Min(0, high);
        yield return needed;
        float most = Math.Max(0, length / 2 - ArrowMargin);
        for (float slide = -most; slide <= most; slide += SlideStep)
        {
            if (slide >= low && slide <= high)
                yield return slide;
        }
    }

    static Area BubbleAt(CornerType side, Area source, Vector2 size, float overlap)
    {
        float away = ArrowRoom - overlap;
        var middle = source.Middle + Towards(side) * -(source.Size / 2 + size / 2 + new Vector2(away));
        return Area.Around(middle, size);
    }

    static Area Moved(Area place, CornerType side, float slide) => Area.Around(place.Middle + Along(side) * slide, place.Size);

    static float HiddenByArrow(Area bubble, Area source, CornerType side, IReadOnlyList<Area> sights)
    {
        var towards = Towards(side);
        var bubbleEdge = bubble.Middle + towards * bubble.Size / 2;
        var middle = (bubbleEdge + source.Middle - towards * source.Size / 2) / 2;
        var arrow = Area.Around(middle, IsUpright(side) ? new Vector2(ArrowWidth, ArrowRoom) : new Vector2(ArrowRoom, ArrowWidth));
        float hidden = 0;
        for (int i = 0; i < sights.Count; i++)
            hidden += Surface(arrow.Within(sights[i]));
        return hidden;
    }

    static float Surface(Area area) => area.Width * area.Height;

    static bool IsUpright(CornerType side) => side is CornerType.Bottom or CornerType.Top;

    /// <summary>Returns the direction in which a balloon with its arrow on this side can be shifted.</summary>
    public static Vector2 Along(CornerType side) => IsUpright(side) ? Vector2.UnitX : Vector2.UnitY;

    /// <summary>Returns the direction from the balloon to its source.</summary>
    public static Vector2 Towards(CornerType side) => side switch
    {
        CornerType.Right => Vector2.UnitX,
        CornerType.Left => -Vector2.UnitX,
        CornerType.Bottom => -Vector2.UnitY,
        _ => Vector2.UnitY,
    };
}
